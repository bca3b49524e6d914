/*
 * Builds the daily challenge's page and starts its battles. The constructor first has today's
 * rooms created, then reads them for the calendar and places the start button by the leaderboard.
 * A start passes checkReadyToStart(), which stops a second start and asks for a missing nickname,
 * and then goes on to GameRoot. The count of today's attempts decides whether the button is free
 * or costs diamonds.
 */
#include "Classes/Home/Challenge/DayChallengeLayer.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Common/DiamondButton.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Entity/BaseAnimController.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/DayChallengeGuankiaManager.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Home/Challenge/DCCreateNameBoard.h"
#include "Classes/Home/Challenge/DCLeaderBoard.h"
#include "Classes/Home/HomeLayer.h"
#include "Classes/Service/DailyDataManager.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/ProxyDataMgr.h"
#include "Classes/Service/Tables/GuankiaInfoSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Util/QzTimeUtil.h"
#include "engine/node/Stage.h"

namespace {

DayChallengeGuankiaManager& todaysRooms() { return *GameRoot::getInstance()->getDayChallengeGuankiaManager(); }
const std::string& challengeDay() { return DailyDataManager::getInstance()->getCurrentDayString(); }

std::string getLeftTimeText()
{
    // Once the date has moved on from the challenge's day, the clock stays at zero instead of
    // counting down the new day.
    const bool over = QzTimeUtil::getTodayString() != challengeDay();
    return LanguageService::getText("剩余时间") + ' ' + (over ? "00:00:00" : QzTimeUtil::getTodayLeftTimeString());
}

// Asks for the nickname where that is what is missing. There is no home layer when the page is a scene of its own.
bool checkReadyToStart()
{
    // Refuses while the home layer has already accepted a start. The diamond button uses this
    // check as its guard and startBattle() asks again, so it must change nothing when it answers
    // true.
    if (const HomeLayer* home = HomeLayer::instanceHomeLayer; home && home->isStartAccepted())
        return false;
    if (DayChallengeSer::getInstance()->getUsernameActive())
        return true;
    make<DCCreateNameBoard>()->show(true, {});
    return false;
}

} // namespace

DayChallengeLayer::DayChallengeLayer()
{
    // While the mode is locked nothing at all is built, and m_leaderBoard stays null.
    if (!LocalDataSer::getInstance()->getValue(LocalDataType::dayChallengeUnlocked))
        return;
    // Has to precede initCalendar(), which reads the first room. Likewise initLeaderBoard() has to
    // precede initMenu(), which takes the button's height from the board.
    todaysRooms().createNewDayChallengeGuankiaDatas();
    addHatBackground();
    initTitle();
    initTimeInfo();
    initCalendar();
    initLeaderBoard();
    initMenu();
    addDiamondUI(false);
}

void DayChallengeLayer::initTitle() { createTitle(LanguageService::getText("每日挑战")); }

void DayChallengeLayer::initTimeInfo()
{
    const float left = m_titlePosition.x - 243;
    const auto addLine = [&](const std::string& text, int fontSize, float belowTitle) {
        BaseLabel* line = m_childCreator.createChildLabel(text, fontSize, true, {left, m_titlePosition.y - belowTitle});
        line->setAnchor({0, 0.5f});
        // A line may run to 100 right of the middle of the screen; the limit is what remains from
        // its left edge.
        line->limitLength(screen::center().x + 100 - left);
        return line;
    };
    addLine("BOSS RUSH", 50, 135);
    addLine(LanguageService::getText("迎接头目的狂轰滥炸"), 40, 210);
    addLine(challengeDay(), 50, 330)->setColor({255, 194, 0});
    BaseLabel* leftTime = addLine(getLeftTimeText(), 50, 405);
    // The label is held as a plain pointer, so it must stay on the page as long as this timer
    // runs.
    every(1, "updateLeftTimeFunc", [leftTime] { leftTime->setText(getLeftTimeText()); });
}

void DayChallengeLayer::initCalendar()
{
    const float width = stage::size().width;
    // The calendar hangs from this point by the middle of its upper edge. The light and the boss
    // are centred 260 below it.
    const Vec2 hook = m_titlePosition + Vec2(630, 75);
    const Vec2 middle = hook - Vec2(0, 260);

    auto* light = add(make<Sprite>("dc_calendar_light.png"), {.at = {width, middle.y}, .anchor = {1, 0.5f}});
    light->setBlend(Blend::brighten);
    light->setOpacity(200);
    // Only the width follows the stage: a stage 1.5 times as wide as the design gets a horizontal
    // scale of 3, while the vertical one stays 2.
    light->setScale(2 * width / screen::designWidth, 2);

    add(make<Sprite>("dc_calendar.png"), {.at = hook, .anchor = {0.5f, 1}});
    // Without a config for the id the calendar simply stays empty.
    if (const EnemyConfig* boss = ResConfigSer::getInstance()->getEnemyConfig(getCalendarBossEnemyId()))
        add(make<Sprite>("calendar_boss_" + boss->name + ".png"), {.at = middle});
}

int DayChallengeLayer::getCalendarBossEnemyId()
{
    constexpr int withoutBoss = 1;
    const GuankiaInfo* room =
        GuankiaInfoSer::getInstance()->getGuankiaInfo(todaysRooms().getDayChallengeGuankiaData(0).guankiaId);
    // Only the first room of the day counts. The fallback is used when the table does not know
    // that room.
    return room ? room->getBossEnemyIDIfExisted() : withoutBoss;
}

void DayChallengeLayer::initLeaderBoard() { m_leaderBoard = add(make<DCLeaderBoardDayChallenge>()); }

void DayChallengeLayer::initMenu()
{
    const std::string text = LanguageService::getText("开始");
    const Vec2 point = {screen::center().x, m_leaderBoard->getLBContentRect().minY() - 200};
    // Read once, while the page is built. An attempt made from this page changes the button only
    // when the page is built again.
    if (DailyDataManager::getInstance()->getCurrentDayChallengeTimes() == 0) {
        m_childCreator.createTextButton(
            text, [] { startBattle(); }, point);
        return;
    }
    DiamondButton* button = DiamondButton::create(
        text, ProxyDataMgr::getInstance()->getDayChallengeDiamond(), [] { startBattle(); },
        VqCostDiamondMethod::DayChallenge, 0.9f);
    button->setGuard([] { return checkReadyToStart(); });
    m_childCreator.checkCreateMenu()->add(button, {.at = point});
}

void DayChallengeLayer::startBattle()
{
    if (!checkReadyToStart())
        return;
    // Accepting the start before anything else makes checkReadyToStart() turn down a further
    // press. The game type is set before GameRoot starts the game, and the attempt is counted only
    // after that call.
    if (HomeLayer* home = HomeLayer::instanceHomeLayer)
        home->acceptStart();
    CommonData::getInstance()->setGameType(GameType::dayChallenge);
    GameRoot::getInstance()->startGameForDayChallenge();
    DailyDataManager::getInstance()->addCurrentDayChallengeTime();
}

void DayChallengeLayer::removeEnemyShadow(BaseEnemy* enemy)
{
    BaseAnimController* figure = enemy->getAnimController();
    std::vector<std::string> slots = figure->getSlotNames();
    // Throws out the slots without "shadow" in their names, so what is left is the list to hide.
    // The match is on lower case anywhere in the name: "foot_shadow" stays in the list, "Shadow"
    // does not.
    std::erase_if(slots, [](const std::string& name) { return name.find("shadow") == name.npos; });
    figure->setHiddenSlots(slots);
}
