/*
 * Lays out a fixed column of nine banners in a scroll view, with a spare banner made just to learn
 * their height.
 */
#include "Classes/Home/HomePageAchievement.h"
#include "Classes/Base/Widget/QzScrollView.h"
#include "engine/node/Stage.h"
#include "engine/picture/Sprite.h"
#include "engine/widget/ScrollView.h"

HomePageAchievement::HomePageAchievement()
{
    constexpr int count = 9;
    constexpr float gap = 30;
    addGridBackground();

    const float height = make<AchievementItemNode>(true)->getHeight();
    // The 520 covers nine gaps of 30, one above each banner, and leaves 250 free at the bottom.
    Node* list = addScrollView(this, {{}, stage::size()}, count * height + 520)->getContainer();
    Menu* menu = list->add(make<Menu>(), {.z = -1});
    // Lets a drag that begins on a banner reach the scroll view too.
    menu->getTouchListener().setSwallow(false);
    for (int index = 0; index < count; ++index)
        menu->add(make<AchievementItemNode>(index == 0),
                  {.at = {list->getWidth() / 2, list->getHeight() - gap - height / 2 - index * (height + gap)}});
}

AchievementItemNode::AchievementItemNode(bool achieved)
    : Button(make<Sprite>(achieved ? "home_ach_banner_yes.png" : "home_ach_banner_no.png"))
{
    add(make<Sprite>(achieved ? "home_ach_tag_yes.png" : "home_ach_tag_no.png"),
        {.at = {0, getHeight()}, .anchor = {0, 1}});
}
