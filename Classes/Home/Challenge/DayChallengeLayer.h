#pragma once
#include "Classes/Home/HomePageBase.h"

class BaseEnemy;
class DCLeaderBoard;

// The home page of the daily challenge: today's bosses one after another, with the first of them on a calendar, above
// the day's leaderboard. An attempt needs a nickname, and the first of a day is free. The page stays empty until the
// player has earned the mode.
class DayChallengeLayer : public HomePageBase {
public:
    DayChallengeLayer();

    static void startBattle(); // or asks for the nickname
    static int getCalendarBossEnemyId();
    static void removeEnemyShadow(BaseEnemy* enemy); // for one that is shown away from any floor

private:
    void initTitle();
    void initTimeInfo();
    void initCalendar();
    void initLeaderBoard();
    void initMenu();

    DCLeaderBoard* m_leaderBoard = nullptr;
};
