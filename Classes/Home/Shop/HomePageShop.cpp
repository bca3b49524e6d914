/*
 * Builds the shop page: a title, a tab switch, and two item boards laid over the same grid area.
 * Both boards are built at once and stay built; changing the tab only shows one, hides the other
 * and renames the title.
 */
#include "Classes/Home/Shop/HomePageShop.h"
#include "Classes/Base/CommonTitleBanner.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Base/Widget/QzCheckBoxGroup.h"
#include "Classes/Home/Shop/ShopSkillBookSelectorBoard.h"
#include "Classes/Home/Shop/ShopSkinSelectorBoard.h"
#include "Classes/Service/LanguageService.h"
#include "engine/picture/Sprite.h"

namespace {

// The values double as positions in the list given to QzCheckBoxGroup, whose callback number
// showTab compares with them, so both orders must agree.
enum Tab { cloaks, books };

std::string nameOf(int tab) { return LanguageService::getText(tab == cloaks ? "斗篷" : "魔法书"); }

} // namespace

HomePageShop::HomePageShop()
{
    constexpr Size gridSize = {1157, 1076};
    const Rect grid = {{screen::center().x - gridSize.width / 2, 0}, gridSize};
    addHatBackground();
    m_title = createTitle(nameOf(cloaks));
    m_title->setY(m_title->getY() - 30);
    m_skinBoard = add(make<ShopSkinSelectorBoard>(grid), {.z = 1});
    m_skillBookBoard = add(make<ShopSkillBookSelectorBoard>(grid), {.z = 1});
    createSelectorBoard(grid);
    // Needed at the start too: without it both boards would be visible on top of each other.
    showTab(cloaks);
    addDiamondUI(false);
}

void HomePageShop::createSelectorBoard(const Rect& grid)
{
    const Vec2 top = {grid.midX(), grid.maxY()};
    const auto tabAt = [&](Tab tab, float x) {
        return QzCheckBoxGroup::ItemInfo{"ui_common_selector_button_on.png", "ui_common_selector_button_off.png",
                                         top + Vec2(x, 170), nameOf(tab)};
    };
    add(QzCheckBoxGroup::create({tabAt(cloaks, -341), tabAt(books, -21)}, [this](int tab) { showTab(tab); }));
    add(make<Sprite>("shop_selector_bg.png"), {.at = top, .scale = 2, .anchor = {0.5f, 1}});
    add(make<Sprite>("home_shelf.png"), {.at = top - Vec2(0, 20), .anchor = {0.5f, 0}});
}

void HomePageShop::showTab(int tab)
{
    m_skinBoard->setVisible(tab == cloaks);
    m_skillBookBoard->setVisible(tab == books);
    m_title->setTitle(nameOf(tab));
}
