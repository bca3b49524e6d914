/*
 * Joins tabs into a choice of one. Both groups build their buttons in a Menu and pass each with
 * two pictures to addTab, which gives it a click that selects its index. setSelected then swaps
 * the pictures of all tabs and, if asked, tells the owner.
 */
#include "Classes/Base/Widget/QzCheckBoxGroup.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/Widget/QzScaleButton.h"
#include "Classes/Service/AudioSer.h"

namespace {

constexpr float captionSize = 60;
constexpr float captionMargin = 50; // both sides together

} // namespace

void TabGroup::addTab(Button* button, Node* normalPicture, Node* selectedPicture)
{
    // The place in m_tabs is the index that the function receives, so the order of the items
    // decides the numbers.
    const int index = int(m_tabs.size());
    // A button shows one of the two pictures at a time; the strong references in Tab keep the
    // other alive for the next swap.
    m_tabs.push_back({button, normalPicture, selectedPicture});
    button->setOnClick([this, index] { setSelected(index, true); });
    button->setNormalPicture(index == m_selected ? selectedPicture : normalPicture);
}

void TabGroup::setSelected(int index, bool notify)
{
    m_selected = index;
    for (int i = 0; const Tab& tab : m_tabs)
        tab.button->setNormalPicture(i++ == index ? tab.selectedPicture : tab.normalPicture);
    if (notify) {
        // Runs after the swap, so the function already finds the new index in getSelectedIndex.
        m_onSelect(index);
        AudioSer::getInstance()->playEffect(EffectType::confirm);
    }
}

QzCheckBoxGroup::QzCheckBoxGroup(const std::vector<ItemInfo>& items, Function<void(int)> onSelect)
    : TabGroup(std::move(onSelect))
{
    Menu* menu = add(make<Menu>());
    for (const ItemInfo& item : items) {
        // Made without a function, because addTab sets the one that selects the tab.
        Button* tab = menu->add(QzScaleButton::create(item.normalImage, nullptr), {.at = item.position});
        addTab(tab, make<Sprite>(item.normalImage), make<Sprite>(item.selectedImage));
        // The caption belongs to the group, so it is placed from the item's position. Its room
        // never falls below 60: a tab 100 wide would leave 50 and gets 60.
        if (!item.text.empty())
            add(BaseLabel::create(item.text, captionSize, BaseLabel::TITLE, true),
                {.at = item.position + item.textOffset})
                ->limitLength(std::max(tab->getWidth() - captionMargin, captionSize));
    }
}

QzCheckBoxGroup* QzCheckBoxGroup::create(const std::vector<ItemInfo>& items, Function<void(int)> onSelect)
{
    return make<QzCheckBoxGroup>(items, std::move(onSelect));
}

QzScale9CheckBoxGroup::QzScale9CheckBoxGroup(const std::vector<ItemInfo>& items, Function<void(int)> onSelect,
                                             Size size)
    : TabGroup(std::move(onSelect))
{
    Menu* menu = add(make<Menu>());
    menu->getTouchListener().setSwallow(false);
    for (const ItemInfo& item : items) {
        // The button starts without a picture and gets its first one in addTab.
        addTab(menu->add(make<Button>(), {.at = item.position}), make<NineSlice>(item.normalImage, size),
               make<NineSlice>(item.selectedImage, size));
        // The plates share one width, so the room comes from size and not from the tab: 300 leaves
        // 250.
        if (!item.text.empty())
            add(BaseLabel::create(item.text, captionSize, Size::ZERO, true, item.fontFile),
                {.at = item.position + item.textOffset})
                ->limitLength(size.width - captionMargin);
    }
}

QzScale9CheckBoxGroup* QzScale9CheckBoxGroup::create(const std::vector<ItemInfo>& items, Function<void(int)> onSelect,
                                                     Size size)
{
    return make<QzScale9CheckBoxGroup>(items, std::move(onSelect), size);
}
