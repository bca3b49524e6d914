#pragma once
#include "Classes/Base/Widget/QzCommonButton.h"
#include <string>

class BaseLabel;
class BaseNode;
class BaseSprite;
class ColorLayer;

// Makes a child and puts it in its place, in one call. Every base node, sprite and layer carries one,
// which keeps fonts and buttons alike on all screens. A null parent means the owner.
class ChildCreator {
public:
    ChildCreator() = default; // without an owner: every child needs a parent, and there are no buttons
    explicit ChildCreator(Node* owner) : m_owner(owner) {}

    BaseSprite* createChildSprite(const std::string& picture, Vec2 point, Node* parent = nullptr, int z = 0);
    BaseLabel* createChildLabel(const std::string& text, int fontSize, bool shadow, Vec2 point, Node* parent = nullptr,
                                int z = 0);
    // The text ends at the point, and the picture follows it.
    BaseNode* createLabelAndSprite(const std::string& text, int fontSize, const std::string& picture, Vec2 point,
                                   Node* parent = nullptr);
    ColorLayer* createColorRectNode(const Rect& rect, Color4B color, Node* parent = nullptr, int z = 0);
    ColorLayer* createColorRectNode(Vec2 center, Size size, Color4B color, Node* parent = nullptr, int z = 0);

    QzCommonButton* createTextButton(const std::string& text, Function<void(Object*)> onClick, Vec2 point,
                                     QzCommonButton::ButtonType type = QzCommonButton::YELLOW,
                                     float fontSize = QzCommonButton::standardFontSize,
                                     Size size = QzCommonButton::standardSize);
    QzScaleButton* createImageButton(const std::string& picture, Function<void(Object*)> onClick, Vec2 point);
    Menu* checkCreateMenu(); // the owner's one menu, above its other children

private:
    Node* parentOrOwner(Node* parent) const { return parent ? parent : m_owner; }

    Node* m_owner = nullptr;
    Weak<Menu> m_menu;
};
