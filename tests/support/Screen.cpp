/*
 * Opens an off-screen display, lets a test stage render to it, and reads single pixels back.
 */
#include "tests/support/Screen.h"
#include "engine/app/Host.h"
#include <stdexcept>

namespace {

Size windowOf(const TestStage::Options& options) { return options.window.width > 0 ? options.window : Size(540, 960); }

std::unique_ptr<Display> openDisplay(Size pixels)
{
    std::string problem;
    std::unique_ptr<Display> display = Display::open({.size = pixels, .offScreen = true}, problem);
    if (!display)
        throw std::runtime_error("cannot draw off screen: " + problem);
    return display;
}

TestStage::Options drawingWith(Graphics& graphics, TestStage::Options options)
{
    options.window = windowOf(options);
    options.machine.graphics = &graphics;
    return options;
}

} // namespace

OffScreenGraphics::OffScreenGraphics(Size pixels) : display(openDisplay(pixels)), graphics(*display) {}

// The graphics are a base class listed first, so they exist before TestStage receives their
// address and outlive it.
Screen::Screen(Options options) : OffScreenGraphics(windowOf(options)), TestStage(drawingWith(graphics, options)) {}

Color3B Screen::pixelAt(Vec2 point)
{
    const Rect viewport = host::viewport();
    const Size window = display->getSize();
    const int x = int(viewport.minX() + point.x / stage::size().width * viewport.size.width);
    const int y = int(viewport.minY() + point.y / stage::size().height * viewport.size.height);
    // Rows are stored from the top down while y counts from the bottom, with four bytes to a
    // pixel. In a 540 x 960 window, pixel (100, 100) lies in row 859 and starts at byte 4 * (859 *
    // 540 + 100) = 1855840.
    const std::size_t first = 4 * std::size_t((int(window.height) - 1 - y) * int(window.width) + x);
    const std::vector<std::uint8_t> rgba = graphics.read(0);
    return {rgba.at(first), rgba.at(first + 1), rgba.at(first + 2)};
}
