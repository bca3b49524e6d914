/*
 * Turns short lists of cells into rows of the enemies' XML tables and plays battles with them.
 * TestRows collects the rows; writeAssets() clones a shipped row for each, changes the named cells
 * and writes the table into a scratch folder, from which BattleStage loads. So the rows must be
 * complete before the stage is constructed. After that the stage spawns enemies and watches
 * bullets, time and log.
 */
#include "tests/support/EnemyStage.h"
#include "Classes/Game/Game/Entity/Bullet/BaseBullet.h"
#include "Classes/Game/Game/GameNode/BulletManager.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "engine/app/Loop.h"
#include "tests/support/Folders.h"
#include <algorithm>
#include <cmath>
#include <filesystem>
#include <sstream>

namespace {

namespace fs = std::filesystem;

std::string cell(const char* name, int value) { return std::string(name) + "=" + std::to_string(value) + " "; }

// For action_type=8, split is 12, and the value begins 14 characters after the blank before the
// name, behind the opening quote. That blank keeps type= from matching inside action_type=. Cells
// apply in order, so a later one overrides an earlier one, and a value cannot contain blanks.
void setCells(std::string& row, const std::string& cells)
{
    std::istringstream words(cells);
    for (std::string word; words >> word;) {
        const std::size_t split = word.find('=') + 1;
        const std::size_t name = row.find(" " + word.substr(0, split));
        if (name == row.npos)
            throw std::runtime_error("The table has no column for " + word);
        const std::size_t value = name + split + 2;
        row.replace(value, row.find('"', value) - value, word.substr(split));
    }
}

BattleStage::Setup in(const ScratchFolder& folder, BattleStage::Setup setup)
{
    setup.assetFolder = folder.path();
    return setup;
}

} // namespace

TestRows& TestRows::step(int id, const std::string& cells)
{
    m_rows.push_back({"enemy_loop_config.xml", "loop_id=\"1003\"", cell("loop_id", id) + "action_type=0 " + cells});
    return *this;
}

TestRows& TestRows::barrage(int id, const std::string& cells)
{
    m_rows.push_back({"enemy_barrage_config.xml", "barrage_id=\"1001\"", cell("barrage_id", id) + cells});
    return *this;
}

TestRows& TestRows::bullet(int id, const std::string& cells)
{
    m_rows.push_back({"bullet_config.xml", "bullet_id=\"3\"", cell("bullet_id", id) + cells});
    return *this;
}

TestRows& TestRows::enemy(int id, const std::string& loops, int like, const std::string& cells)
{
    m_rows.push_back(
        {"enemy_config.xml", "monster_id=\"" + std::to_string(like) + '"', cell("monster_id", id) + cells});
    // Enemy 900000 gets chapter row 9000001. The copied normal_loop01 is emptied first, and stays
    // empty unless loops sets it again.
    m_rows.push_back({"enemy_chapter_config.xml", "chapter_id=\"101\"",
                      cell("chapter_id", id * 10 + 1) + "normal_loop01= " + loops});
    return *this;
}

// Only the tables are copied; all else is linked.
void TestRows::writeAssets(const ScratchFolder& folder) const
{
    // res and res/xml are real folders here, since writing through a link would change the shipped
    // tables.
    fs::create_directories(folder.path("res"));
    for (const std::string parent : {"", "res/"})
        for (const fs::path& entry : fs::directory_iterator(folders::assets() + parent))
            if (const std::string name = parent + entry.filename().string(); name == "res/xml")
                fs::copy(entry, folder.path(name));
            else if (name != "res")
                fs::create_symlink(entry, folder.path(name));

    for (const Row& row : m_rows) {
        // Read anew for each row, so that several rows for one table add up. The new row goes in
        // before the table's last closing tag.
        std::string table = folder.read("res/xml/" + row.file);
        const std::size_t start = table.find("<row " + row.like);
        std::string text = table.substr(start, table.find("/>", start) + 2 - start);
        setCells(text, row.cells);
        folder.write("res/xml/" + row.file, table.insert(table.rfind("</"), text + "\n"));
    }
}

// AssetsWithRows is the first base, so the folder is written before BattleStage loads from it. An
// assetFolder given in setup is replaced.
EnemyStage::EnemyStage(const TestRows& rows, Setup setup) : AssetsWithRows(rows), BattleStage(in(folder, setup))
{
    holdFire();
    makeMageTough();
}

BaseEnemy* EnemyStage::begin(int enemyId, MapPos cell)
{
    BaseEnemy* enemy = spawn(enemyId, cell);
    if (!enemy || !until([=] { return enemy->getLoopStarted(); }, 5))
        throw std::runtime_error("Enemy " + std::to_string(enemyId) + " does not begin\n" + log());
    return enemy;
}

BaseEnemy* EnemyStage::enterWith(int enemyId, MapPos cell, const TestRoom& room)
{
    enter(room);
    return begin(enemyId, cell);
}

std::vector<BaseBullet*> EnemyStage::bullets() { return battle()->getBulletManager()->getBulletsWithRadius({}, 1e6f); }

std::vector<Shot> EnemyStage::watchShots(float seconds)
{
    std::vector<Shot> shots;
    for (int frame = 0; frame <= std::lround(seconds / frameInterval); ++frame) {
        if (frame > 0)
            frames(1);
        // Bullets seen at frame 0 count as shots at 0 seconds. Angles are shifted by 3600 so that
        // the remainder is not negative: -90 becomes 3510 and then 270.
        for (BaseBullet* bullet : bullets())
            if (std::ranges::none_of(shots, [=](const Shot& shot) { return shot.bullet == bullet; }))
                shots.push_back({float(frame) * frameInterval, bullet->getPosition(),
                                 int(std::lround(toDegrees(bullet->getAngle())) + 3600) % 360, bullet});
    }
    return shots;
}

float EnemyStage::timeUntil(const std::function<bool()>& condition, float seconds)
{
    // until() looks once before the first frame, so one look is subtracted: true at the fourth
    // look means three frames.
    int looks = 0;
    return until([&] { return ++looks && condition(); }, seconds) ? float(looks - 1) * frameInterval : -1;
}

// The old position is where this piece starts, and the log's present length becomes the start of
// the next.
std::string EnemyStage::takeLog() { return log().substr(std::exchange(m_logRead, log().size())); }
