#pragma once
#include "engine/widget/Button.h"
#include <string>
#include <vector>

// Tabs of which exactly one is chosen, the first one at the start. The two groups below differ in
// what their tabs are made of.
class TabGroup : public Node {
public:
    int getSelectedIndex() const { return m_selected; }
    void setSelected(int index, bool notify); // notify: call the function and click, also for the chosen tab

protected:
    explicit TabGroup(Function<void(int)> onSelect) : m_onSelect(std::move(onSelect)) {}
    void addTab(Button* button, Node* normalPicture, Node* selectedPicture);

private:
    struct Tab {
        Button* button;
        Strong<Node> normalPicture;
        Strong<Node> selectedPicture;
    };
    std::vector<Tab> m_tabs;
    Function<void(int)> m_onSelect;
    int m_selected = 0;
};

// Tabs that are pictures, and shrink under the finger.
class QzCheckBoxGroup : public TabGroup {
public:
    struct ItemInfo {
        std::string selectedImage;
        std::string normalImage;
        Vec2 position;
        std::string text = {};
        Vec2 textOffset = {};
    };

    QzCheckBoxGroup(const std::vector<ItemInfo>& items, Function<void(int)> onSelect);
    static QzCheckBoxGroup* create(const std::vector<ItemInfo>& items, Function<void(int)> onSelect);
};

// Tabs that are plates of one size. Their touches also reach what lies below.
class QzScale9CheckBoxGroup : public TabGroup {
public:
    struct ItemInfo {
        std::string selectedImage;
        std::string normalImage;
        Vec2 position;
        std::string text = {};
        std::string fontFile = {}; // none: the language's
        Vec2 textOffset = {};
    };

    QzScale9CheckBoxGroup(const std::vector<ItemInfo>& items, Function<void(int)> onSelect, Size size);
    static QzScale9CheckBoxGroup* create(const std::vector<ItemInfo>& items, Function<void(int)> onSelect, Size size);
};
