/*
 * Gives screen tests white pictures, sound counts, and taps aimed by text. The searches walk the
 * current scene's tree in drawing order, so results depend on what is in it at the time of the
 * call.
 */
#include "tests/support/UiStage.h"
#include "engine/node/Touch.h"
#include "engine/picture/Picture.h"
#include "engine/test/SilentMachine.h"
#include "engine/text/Label.h"
#include <algorithm>
#include <ostream>

void UiStage::addPicture(std::string_view name, Size size)
{
    // Four bytes to a pixel: 10 x 20 needs 800. Sizes should be whole numbers, as the texture
    // truncates each side separately.
    const std::vector<std::uint8_t> white(std::size_t(size.width * size.height) * 4, 255);
    pictures::add(name, make<SpriteFrame>(make<Texture>(white, int(size.width), int(size.height)), Rect({}, size)));
}

int UiStage::countSounds(std::string_view file) const
{
    // Compares endings, so "hit.mp3" also counts a path ending in "bighit.mp3".
    return int(std::ranges::count_if(silent().speaker.started, [&](const auto& path) { return path.ends_with(file); }));
}

void UiStage::tapOn(std::string_view text)
{
    const Label* topmost = nullptr;
    for (const Label* label : findAll<Label>(scene()))
        if (label->getText() == text && label->isShown())
            topmost = label;
    if (!topmost)
        throw std::runtime_error("Nothing on the screen says " + std::string(text));
    tap(topmost->getWorldPosition());
}

void UiStage::replaceScene()
{
    stage::show(make<Scene>());
    frames(1);
}

int& UiStage::countTouchesBelow()
{
    scene()->add(make<Node>(), {.z = -1000})->listenToTouches({.began = [this] { return ++m_touchesBelow > 0; }});
    return m_touchesBelow = 0;
}

// Takes the first match in drawing order, shown or not, unlike tapOn().
Label* findLabel(Node* root, std::string_view text)
{
    for (Label* label : findAll<Label>(root))
        if (label->getText() == text)
            return label;
    return nullptr;
}

// GoogleTest finds this by its name and prints points with it in failure messages.
void PrintTo(Vec2 point, std::ostream* out) { *out << '(' << point.x << ", " << point.y << ')'; }
