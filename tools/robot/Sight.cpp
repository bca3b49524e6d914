/*
 * Finds buttons and thorns for the robot by walking the game's live nodes. The pointers and boxes
 * describe the present frame, so callers ask again instead of keeping them.
 */
#include "tools/robot/Sight.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Main/BitmaskHelper.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Service/LanguageService.h"
#include "engine/node/Stage.h"
#include "engine/text/Label.h"
#include "engine/widget/Button.h"

namespace robot {

std::vector<Button*> findButtons(Node* root)
{
    std::vector<Button*> buttons = findAll<Button>(root);
    // A button is dropped if it is disabled or if its position lies outside the stage.
    std::erase_if(buttons, [](const Button* button) {
        return !button->isEnabled() || !Rect({}, stage::size()).contains(button->getWorldPosition());
    });
    return buttons;
}

Button* findButton(Node* root, const char* chineseText)
{
    // The caption on the screen is in the game's language, so the Chinese text is translated
    // first. The whole caption must match, and hidden labels do not count.
    const std::string text = LanguageService::getText(chineseText);
    for (Button* button : findButtons(root))
        for (const Label* caption : findAll<Label>(button))
            if (caption->getText() == text)
                return button;
    return nullptr;
}

std::vector<Thorn> findThorns()
{
    constexpr Size box = {36, 36};
    std::vector<Thorn> thorns;
    // The box is a fixed 36 by 36 around the body, in the coordinates of the node's parent. Thorns
    // whose body is disabled are listed too, as not up.
    for (const Node* node : current::mapParent()->getChildren())
        if (const PhysicsBody* body = node->getBody(); body && body->getTag() == PhysicsKind::thorn)
            thorns.push_back(
                {Rect::around(node->getParent()->toLocal(body->getWorldPosition()), box), body->isEnabled()});
    return thorns;
}

} // namespace robot
