/*
 * Opens a window with an OpenGL ES 2 context, on the desktop or off screen, and translates between
 * window units and pixels. open() goes step by step, and gives null and a reason when one fails.
 * The window is created hidden and appears with show(). Off screen, show(), alert() and present()
 * do nothing.
 */
#include "host/Display.h"
#include <SDL.h>
#include <algorithm>
#include <cmath>
#include <dlfcn.h>
#include <link.h>
#include <vector>

namespace {

constexpr Size offScreenSize = {540, 960};

Size sizeForDesktop()
{
    SDL_Rect usable = {};
    if (SDL_GetDisplayUsableBounds(0, &usable) != 0 || usable.h <= 0)
        return offScreenSize;
    // The largest whole step of a 9 to 16 shape that fits both ways. For 1920 by 1040 usable, the
    // height gives 956 / 16 = 59 and the width 213, so the window becomes 531 by 944.
    const int sixteenth = std::min(usable.h * 92 / 100 / 16, usable.w / 9); // leaves room for the title bar
    return {float(9 * sixteenth), float(16 * sixteenth)};
}

// SDL can start with these drivers although no window would be seen, so open() has to ask after
// the start which one it got.
bool isWithoutScreen(std::string_view driver)
{
    return driver == "offscreen" || driver == "dummy" || driver == "evdev";
}

// Null leaves the choice to SDL. Wayland is left out where it cannot work, since its library would say so aloud.
const char* driversToTry(bool offScreen)
{
    if (offScreen)
        return "offscreen";
    return SDL_getenv("XDG_RUNTIME_DIR") || SDL_getenv("WAYLAND_DISPLAY") ? nullptr : "x11,kmsdrm,offscreen";
}

// SDL reads these attributes when it creates the window and the context, so they must be set
// before both.
void askForContext(const Application::Buffers& bits)
{
    const std::pair<SDL_GLattr, int> attributes[] = {
        {SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES},
        {SDL_GL_CONTEXT_MAJOR_VERSION, 2},
        {SDL_GL_CONTEXT_MINOR_VERSION, 0},
        {SDL_GL_RED_SIZE, bits.red},
        {SDL_GL_GREEN_SIZE, bits.green},
        {SDL_GL_BLUE_SIZE, bits.blue},
        {SDL_GL_ALPHA_SIZE, bits.alpha},
        {SDL_GL_DEPTH_SIZE, bits.depth},
        {SDL_GL_STENCIL_SIZE, bits.stencil},
    };
    for (const auto& [attribute, value] : attributes)
        SDL_GL_SetAttribute(attribute, value);
}

// The driver keeps memory in its own variables for good. Were it unloaded with the display, the leak
// checker would report all of that, and could not even name the library.
[[maybe_unused]] void keepLibrariesLoaded()
{
    std::vector<std::string> names;
    const auto note = [](dl_phdr_info* library, std::size_t, void* list) {
        static_cast<std::vector<std::string>*>(list)->push_back(library->dlpi_name);
        return 0;
    };
    dl_iterate_phdr(note, &names);
    // RTLD_NOLOAD loads nothing new: the call only marks a library that is already there as one to
    // keep.
    for (const std::string& name : names)
        dlopen(name.c_str(), RTLD_LAZY | RTLD_NOLOAD | RTLD_NODELETE);
}

} // namespace

std::unique_ptr<Display> Display::open(const Options& options, std::string& problem)
{
    const auto fail = [&](const std::string& why) {
        problem = why;
        return nullptr;
    };
    // At the default priority an SDL_VIDEODRIVER in the environment wins over this choice; the
    // override for off screen beats it.
    SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, driversToTry(options.offScreen),
                            options.offScreen ? SDL_HINT_OVERRIDE : SDL_HINT_DEFAULT);
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
        return fail(SDL_GetError());
    // From here on a failure destroys the display, and its destructor takes back as much as had
    // been set up.
    std::unique_ptr<Display> display(new Display);
    display->m_offScreen = options.offScreen;
    if (!options.offScreen && isWithoutScreen(SDL_GetCurrentVideoDriver()))
        return fail("there is no desktop");

    // A width of 0 or less means that no size was asked for.
    const Size size = options.size.width > 0 ? options.size : options.offScreen ? offScreenSize : sizeForDesktop();
    askForContext(options.buffers);
    display->m_window =
        SDL_CreateWindow("", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, int(size.width), int(size.height),
                         SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!display->m_window || !(display->m_context = SDL_GL_CreateContext(display->m_window)))
        return fail(SDL_GetError());
#ifdef __SANITIZE_ADDRESS__
    keepLibrariesLoaded();
#endif
    if (!options.offScreen)
        SDL_GL_SetSwapInterval(1);
    SDL_StopTextInput(); // SDL begins with it, and an input method would swallow keys
    return display;
}

Display::~Display()
{
    // In the reverse order of their making: the context needs its window, and both need the video
    // system.
    if (m_context)
        SDL_GL_DeleteContext(m_context);
    if (m_window)
        SDL_DestroyWindow(m_window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    // Otherwise the driver chosen for this display would still be in force for the next one.
    SDL_ResetHint(SDL_HINT_VIDEODRIVER);
}

void Display::show(std::string_view title, Size size)
{
    if (m_offScreen) // its pixels cannot be resized, and nobody looks
        return;
    SDL_SetWindowTitle(m_window, std::string(title).c_str());
    // The size is in pixels but SDL wants window units: at 2 pixels a unit, 1080 pixels become
    // 540. Without a size the window keeps the one it was created with.
    if (const Size unit = getUnit(); size.width > 0 && size.height > 0)
        SDL_SetWindowSize(m_window, int(std::lround(size.width / unit.width)),
                          int(std::lround(size.height / unit.height)));
    SDL_ShowWindow(m_window);
}

void Display::showKeyboard(bool shown) { shown ? SDL_StartTextInput() : SDL_StopTextInput(); }

void Display::alert(const std::string& text)
{
    if (!m_offScreen)
        SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "Sugarspell", text.c_str(), nullptr);
}

void Display::present()
{
    if (!m_offScreen)
        SDL_GL_SwapWindow(m_window);
}

Size Display::getSize() const
{
    int width = 0, height = 0;
    // The drawable size, not the window size, which can be smaller on a dense screen.
    SDL_GL_GetDrawableSize(m_window, &width, &height);
    return {float(width), float(height)};
}

// Pixels for each window unit in both directions: 1 on a plain screen, 2 where a window of 540 has
// 1080 pixels across. A window size of 0 is taken as 1 to avoid dividing by it.
Size Display::getUnit() const
{
    int width = 0, height = 0;
    SDL_GetWindowSize(m_window, &width, &height);
    const Size pixels = getSize();
    return {pixels.width / float(std::max(width, 1)), pixels.height / float(std::max(height, 1))};
}

Vec2 Display::toPixel(Vec2 mouse) const
{
    const Size unit = getUnit();
    // SDL counts the mouse down from the top, while the result counts up from the bottom. With 2
    // pixels a unit and a height of 1920, the mouse at (10, 100) gives (20, 1720).
    return {mouse.x * unit.width, getSize().height - mouse.y * unit.height};
}
