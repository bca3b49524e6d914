#pragma once
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "tests/support/BattleStage.h"
#include "tests/support/ScratchFolder.h"

class BaseBullet;

// Rows that a test adds to the enemies' tables. Each names only the cells that matter: 'action_type="8"' is
// written action_type=8, with blanks between the cells. Ids from 900000 on are free; for bullets, from 900 to 999.
class TestRows {
public:
    TestRows& step(int id, const std::string& cells);    // else one rest of 0.1 s that gives way to hits
    TestRows& barrage(int id, const std::string& cells); // else one pellet at the mage
    TestRows& bullet(int id, const std::string& cells);  // else that pellet: straight, 480 a second
    // An enemy with the looks of a shipped one, and the loops of its first chapter.
    TestRows& enemy(int id, const std::string& loops, int like = 10, const std::string& cells = "");

    void writeAssets(const ScratchFolder& folder) const; // the shipped ones, with these rows

private:
    struct Row {
        std::string file;
        std::string like; // the first cell of the row that it copies
        std::string cells;
    };
    std::vector<Row> m_rows;
};

// An enemy's bullet, as it first appeared.
struct Shot {
    float seconds; // since the watch began
    Vec2 point;
    int degrees; // 0 to 359
    Weak<BaseBullet> bullet;
};

struct AssetsWithRows {
    explicit AssetsWithRows(const TestRows& rows) { rows.writeAssets(folder); }
    ScratchFolder folder;
};

// A BattleStage for watching enemies: the mage holds his fire and takes any beating.
//   EnemyStage test(TestRows().step(900001, "action_type=3 action_data=200").enemy(900000, "once_loop=900001"));
//   BaseEnemy* walker = test.enterWith(900000, {8, 5});
class EnemyStage : private AssetsWithRows, public BattleStage {
public:
    explicit EnemyStage(const TestRows& rows = {}, Setup setup = {});

    BaseEnemy* begin(int enemyId, MapPos cell); // spawns it, and returns in the frame in which its loops start
    BaseEnemy* enterWith(int enemyId, MapPos cell, const TestRoom& room = {}); // the same in a new room

    static std::vector<BaseBullet*> bullets(); // the enemies' that are alive
    std::vector<Shot> watchShots(float seconds);
    float timeUntil(const std::function<bool()>& condition, float seconds); // -1 when it does not come true
    std::string takeLog();                                                  // what is new in it

private:
    std::size_t m_logRead = 0;
};
