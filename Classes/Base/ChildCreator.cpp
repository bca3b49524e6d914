/*
 * Creates labels, sprites, colour rectangles and buttons and adds them to a parent in the same
 * call. Plain children go to the given parent or else to the owner. Buttons take no parent: they
 * go into one menu, which is made when the first button needs it and found again through a weak
 * pointer.
 */
#include "Classes/Base/ChildCreator.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/BaseNode.h"
#include "Classes/Base/BaseSprite.h"
#include "engine/node/Layer.h"

BaseSprite* ChildCreator::createChildSprite(const std::string& picture, Vec2 point, Node* parent, int z)
{
    return parentOrOwner(parent)->add(BaseSprite::create(picture), {.at = point, .z = z});
}

BaseLabel* ChildCreator::createChildLabel(const std::string& text, int fontSize, bool shadow, Vec2 point, Node* parent,
                                          int z)
{
    return parentOrOwner(parent)->add(BaseLabel::create(text, fontSize, BaseLabel::NORMAL, shadow),
                                      {.at = point, .z = z});
}

BaseNode* ChildCreator::createLabelAndSprite(const std::string& text, int fontSize, const std::string& picture,
                                             Vec2 point, Node* parent)
{
    // Text and picture share this holder, so moving or removing it takes both along. The text's
    // right edge is at the holder's origin, and the picture begins 10 to the right of it and 5
    // higher.
    auto* holder = parentOrOwner(parent)->add(make<BaseNode>(), {.at = point});
    createChildLabel(text, fontSize, true, {0, 0}, holder)->setAnchor({1, 0.5f});
    createChildSprite(picture, {10, 5}, holder)->setAnchor({0, 0.5f});
    return holder;
}

ColorLayer* ChildCreator::createColorRectNode(const Rect& rect, Color4B color, Node* parent, int z)
{
    // The layer is placed by the rectangle's origin, not by its middle.
    return parentOrOwner(parent)->add(make<ColorLayer>(color, rect.size), {.at = rect.origin, .z = z});
}

ColorLayer* ChildCreator::createColorRectNode(Vec2 center, Size size, Color4B color, Node* parent, int z)
{
    // A centre of (300, 200) with a size of 100 by 40 becomes a rectangle that begins at (250,
    // 180).
    return createColorRectNode(Rect::around(center, size), color, parent, z);
}

QzCommonButton* ChildCreator::createTextButton(const std::string& text, Function<void(Object*)> onClick, Vec2 point,
                                               QzCommonButton::ButtonType type, float fontSize, Size size)
{
    return checkCreateMenu()->add(QzCommonButton::create(text, std::move(onClick), fontSize, size, type),
                                  {.at = point});
}

QzScaleButton* ChildCreator::createImageButton(const std::string& picture, Function<void(Object*)> onClick, Vec2 point)
{
    return checkCreateMenu()->add(QzScaleButton::create(picture, std::move(onClick)), {.at = point});
}

Menu* ChildCreator::checkCreateMenu()
{
    // Reads as null once the menu is gone, and the next line then makes a new one.
    Menu* menu = m_menu;
    if (!menu || menu->getParent() != m_owner) // the owner may have cleared its children to build them anew
        m_menu = menu = m_owner->add(make<Menu>(), {.z = 100});
    return menu;
}
