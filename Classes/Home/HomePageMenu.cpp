/*
 * Keeps the plates of the bar, the highlight and the pages of the home scene in step. A tap runs
 * onTap, which turns away locked pages and taps during a slide; moveToBtnIndex then makes the
 * whole change. The constructor ends with the same call, not animated, so the first state is set
 * up along the same path as later ones.
 */
#include "Classes/Home/HomePageMenu.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Game/Component/ButtonWipeLight.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Home/HomeLayer.h"
#include "Classes/Home/HomeSelectorItem.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Test/TestData.h"
#include "Classes/Util/QzStringUtil.h"
#include "Classes/Util/ToastUtil.h"
#include "engine/node/Stage.h"

namespace {

using Item = HomeSelectorItem;

struct Icon {
    const char* picture;
    float scale;
};

// By HomeLayer::Page.
constexpr Icon icons[] = {
    {"home_selector_shop.png", 1.1f},      {"home_selector_endless.png", 1.1f},   {"home_selector_battle.png", 1},
    {"home_selector_daychallenge.png", 1}, {"home_selector_instructions.png", 1},
};

// Exactly one plate is long at a time, so the total stays 4 * 228 + 322 = 1234 whichever page is
// chosen.
constexpr float barWidth = (std::size(icons) - 1) * Item::shortWidth + Item::longWidth;
constexpr float barY = Item::height / 2;
constexpr int glideTag = 1;

float barLeft() { return screen::center().x - barWidth / 2; }

// Empty for a page that is open.
std::string getLockMessage(int page)
{
    LocalDataSer* saved = LocalDataSer::getInstance();
    if (page == HomeLayer::endless && !saved->getValue(LocalDataType::endlessUnlocked) && !TestData::s_openEndlessMode)
        return QzStringUtil::format(LanguageService::getText("通关或者达到%d级解锁").c_str(),
                                    CommonData::endlessModeRank);
    if (page == HomeLayer::dayChallenge && !saved->getValue(LocalDataType::dayChallengeUnlocked))
        return LanguageService::getText("通关后解锁");
    return {};
}

HomeLayer::Page getPageOfLastRun()
{
    const CommonData* game = CommonData::getInstance();
    return game->isChallengeGame() ? HomeLayer::dayChallenge
           : game->isEndlessMode() ? HomeLayer::endless
                                   : HomeLayer::battle;
}

} // namespace

HomePageMenu::HomePageMenu(HomeLayer* home) : m_home(home)
{
    initShadow();
    initSelector();
    m_wipeLight = add(make<ButtonWipeLight>(Item::shortWidth, Vec2(0, 0), Vec2(0, Item::height)));
    m_highlight = add(make<Sprite>("home_selector_bg_highlight.png"));
    initSideBlock();
    // Needs the buttons, the highlight and the wipe light, and it already calls the home scene,
    // whose pages must be ready to move by then.
    moveToBtnIndex(getPageOfLastRun(), false);
}

void HomePageMenu::initShadow()
{
    auto* shadow = add(make<Sprite>("home_selector_shadow.png"), {.at = {screen::center().x, Item::height}});
    shadow->setAnchor({0.5f, anchorAt(shadow, {0, 240}).y});
    shadow->setScale(stage::size().width / screen::designWidth, 1);
}

void HomePageMenu::initSelector()
{
    Menu* menu = add(make<Menu>());
    for (const Icon& look : icons) {
        const int index = int(m_buttons.size());
        // Read once while the bar is built: a page unlocked later opens only with a new bar.
        const std::string lockMessage = getLockMessage(index);
        Node* icon = add(make<Sprite>(look.picture), {.z = 10, .scale = look.scale});
        m_buttons.push_back(menu->add(make<Item>(icon, lockMessage.empty())));
        m_buttons.back()->setOnClick([this, index, lockMessage] { onTap(index, lockMessage); });
    }
}

// Empty plates fill what a wide screen leaves on both sides.
void HomePageMenu::initSideBlock()
{
    // Each plate ends where the bar begins and is at least one short plate wide. With 400 free on
    // the left it spans 0 to 400, stretched by 400 / 228; with 100 it keeps its 228 and runs 128
    // past the edge.
    const float width = std::max(barLeft(), Item::shortWidth);
    const float leftX = barLeft() - width / 2;
    for (const float x : {leftX, stage::size().width - leftX})
        add(make<Sprite>(Item::shortPicture), {.at = {x, barY}})->setScale(width / Item::shortWidth, 1);
}

void HomePageMenu::onTap(int index, const std::string& lockMessage)
{
    if (!m_buttons[index]->getTouchEnable()) {
        AudioSer::getInstance()->playEffect(EffectType::invalidTap);
        ToastUtil::showToastWithPoint(lockMessage, {screen::center().x, barY + 200});
    } else if (!m_home->isSliding()) { // else the pages would stay, and the bar name the wrong one
        AudioSer::getInstance()->playEffect(EffectType::confirm);
        moveToBtnIndex(index, true);
    }
}

void HomePageMenu::moveToBtnIndex(int index, bool animated)
{
    // The order matters: adjustButtonPoints reads m_selected, and setSelected and moveHighLight
    // read the positions that it sets. The index must be a valid place in m_buttons; locks are
    // checked in onTap alone.
    m_selected = index;
    adjustButtonPoints();
    m_home->moveHomePageToCenter(index, animated);
    for (Item* button : m_buttons)
        button->setSelected(button == m_buttons[index], animated);
    moveHighLight(animated);
    m_wipeLight->setVisible(index != HomeLayer::battle);
    m_wipeLight->setX(m_buttons[HomeLayer::battle]->getX());
}

void HomePageMenu::adjustButtonPoints()
{
    // With the first page chosen, the middles of the plates lie 161, 436, 664, 892 and 1120 from
    // the left end.
    float left = barLeft();
    for (Item* button : m_buttons) {
        const float width = button == m_buttons[m_selected] ? Item::longWidth : Item::shortWidth;
        button->setPosition({left + width / 2, barY});
        left += width;
    }
}

void HomePageMenu::moveHighLight(bool animated)
{
    const Vec2 point = m_buttons[m_selected]->getPosition();
    // A glide still under way would go on pulling the highlight to the page chosen before.
    m_highlight->stopActions(glideTag);
    if (animated)
        m_highlight->run(moveTo(HomeLayer::slideSeconds, point), glideTag);
    else
        m_highlight->setPosition(point);
}
