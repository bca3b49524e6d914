/*
 * Puts the battle page together in one pass of its constructor: scenery, start button, rank and
 * diamonds, then the small buttons of both columns. The season and the edition are read only
 * there, so a later change shows on a new page but not on this one. The click handlers hold no
 * pointer to the page, and the start button looks up the home layer at the moment of the press.
 * The flight scenery has three methods of its own, which the constructor does not call.
 */
#include "Classes/Home/Battle/HomePageBattle.h"
#include "Classes/Base/BaseNode.h"
#include "Classes/Base/BaseSkeletonAnimation.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Common/Store/GiftPackButtonNode.h"
#include "Classes/Common/Store/RemoveADButtonNode.h"
#include "Classes/Game/Component/ClippingLayer.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Home/Battle/HPBattleView.h"
#include "Classes/Home/Battle/HPBattleXmasView.h"
#include "Classes/Home/Battle/HomeWind.h"
#include "Classes/Home/Battle/IAPButtonGroup.h"
#include "Classes/Home/Endless/HPEEndlessInfoMail.h"
#include "Classes/Home/HomeLayer.h"
#include "Classes/Home/Settings/HomePageSet.h"
#include "Classes/Platform/PlatformHelper.h"
#include "Classes/Service/GameDefineData.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Test/TestData.h"
#include "engine/node/Stage.h"
#include <cmath>

HomePageBattle::HomePageBattle()
{
    if (GameDefineData::s_xmas)
        add(make<HPBattleXmasView>());
    else
        add(make<HPBattleView>());
    initMenu();
    addExpRank();
    addDiamondUI(true);
    createOtherBtn();
    if (GameDefineData::isBrastow())
        createIAPButton();
}

void HomePageBattle::startGame()
{
    // The home layer and the difficulty are both read at the press, not when the button is made.
    // Without a home layer the press does nothing.
    if (HomeLayer* home = HomeLayer::instanceHomeLayer)
        home->startNormalGame(TestData::s_hardMode ? GameDifficulty::hard : GameDifficulty::easy);
}

void HomePageBattle::initMenu()
{
    // Truncation keeps the button on a whole unit: a design bottom of 101 gives a y of 550, not
    // 550.5.
    m_childCreator.createTextButton(LanguageService::getText("开始"), [] { startGame(); },
                                    {screen::center().x, std::trunc(screen::designBottom() / 2 + 500)});
}

void HomePageBattle::createOtherBtn()
{
    // A place is used up only when a button is really added, so the column has no gaps: without
    // the more-games button the mail button gets place 1 instead of 2. The lambda holds this
    // counter by reference and must not outlive the method.
    int nextPlace = 0;
    const auto addButton = [this, &nextPlace](const char* picture, Function<void(Object*)> onClick) {
        return m_childCreator.createImageButton(picture, std::move(onClick), getSmallBtnPoint(false, nextPlace++));
    };

    QzScaleButton* settings = addButton("home_selector_setting.png", [] { make<HomePageSet>()->runEnter(); });
    settings->setInitScale(scaleForWidth(settings, 103.5f));
    settings->createBubble();

    if (PlatformHelper::getInstance()->isMoreGameButtonActive()) {
        QzScaleButton* more = addButton("btn_moregame.png", [] { PlatformHelper::getInstance()->showMoreGamePage(); });
        more->setInitScale(scaleForWidth(more, 69));
        more->createBubble();
    }
    if (GameDefineData::isBrastow())
        addButton("home_endless_mail_btn.png", [] { make<HPEEndlessInfoMail>()->runEnter(); })->setInitScale(1.3f);
}

void HomePageBattle::createIAPButton()
{
    // The order of these calls is the order in the column: while both offers are active, the first
    // gets place 0 and the second place 1.
    auto* group = add(make<IAPButtonGroup>());
    group->addButton(make<RemoveADButtonNode>());
    group->addButton(GiftPackButtonNode::create(GiftPackType::battlePage));
}

void HomePageBattle::initBuildings()
{
    // Puts the "_2" pictures behind the "_1" pictures, which stand at 0. The side pieces hang from
    // the upper corners of the window, so their doubled size grows inward and downward.
    constexpr int farZ = -5;
    const auto [width, height] = stage::size();
    const auto addBuilding = [this](const char* picture, Vec2 point, Vec2 anchor, float scale, int z) {
        add(make<Sprite>(picture), {.at = point, .z = z, .scale = scale, .anchor = anchor});
    };
    addBuilding("home_battle_building_center_2.png", {width / 2, 164}, {0.5f, 0}, 1, farZ);
    addBuilding("home_battle_building_left_2.png", {0, height}, {0, 1}, 2, farZ);
    addBuilding("home_battle_building_right_2.png", {width, height}, {1, 1}, 2, farZ);
    addBuilding("home_battle_building_center_1.png", {width / 2, height}, {0.5f, 1}, 1, 0);
    addBuilding("home_battle_building_left_1.png", {0, height}, {0, 1}, 2, 0);
    addBuilding("home_battle_building_right_1.png", {width, height}, {1, 1}, 2, 0);
}

void HomePageBattle::initPlayer()
{
    // The figure's z of 1 keeps it in front of the near buildings at 0. The wind starts 220 above
    // the figure's own point.
    const Vec2 point = screen::bandPoint(0, 683);
    add(BaseSkeletonAnimation::create("home_battle_player", 0.55f), {.at = point, .z = 1})->setRepeatAnimation("main");
    add(make<PlayerWindLine>(), {.at = point + Vec2(0, 220)});
}

// Clipped, so that they do not blow over the next page during a slide.
void HomePageBattle::initFlows()
{
    add(ClippingLayer::createWindow({{}, stage::size()}))->addNode(make<HomePageFlows>());
}
