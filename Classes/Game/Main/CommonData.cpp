/*
 * Keeps the state of the present game in memory and writes the lasting part, such as cloak, book
 * and diamonds, through to the saved data when a caller asks for it. Diamond changes pass through
 * one clamp, and a saved balance includes those still flying to the counter. init must run after
 * the tables are loaded, because it checks the saved choices against their row counts.
 */
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Tables/PlayerSkillBookInfoSer.h"
#include "Classes/Service/Tables/PlayerSkinInfoSer.h"
#include "Classes/Util/LogUtil.h"
#include <algorithm>
#include <climits>

namespace {

// A fortune that overflowed would be stored as nothing.
int asDiamonds(std::int64_t amount) { return int(std::clamp<std::int64_t>(amount, 0, INT_MAX)); }

// An update may have shortened the table.
int readIndex(LocalDataType choice, int rowCount)
{
    // A saved index outside the table falls back to row 0, so the getters look up a row that
    // exists.
    const int index = LocalDataSer::getInstance()->getValue(choice);
    return index >= 0 && index < rowCount ? index : 0;
}

} // namespace

void CommonData::init()
{
    m_drawTestingArtifact = m_testBlend = m_inResumedRoom = false;
    m_gameType = GameType::normal;
    m_difficulty = GameDifficulty::easy;

    LocalDataSer* saved = LocalDataSer::getInstance();
    m_expRank = CommonHelper::getExpRankInfo(saved->getValue(LocalDataType::experience));
    LogUtil::log("gg_currentExpRankInfo rank:%d percent:%d", m_expRank.rank, m_expRank.percent);
    m_skinIndex = readIndex(LocalDataType::skinIndex, PlayerSkinInfoSer::getInstance()->getPlayerSkinCount());
    m_bookIndex =
        readIndex(LocalDataType::skillBookIndex, PlayerSkillBookInfoSer::getInstance()->getPlayerSkillBookInfoCount());
    m_diamonds = asDiamonds(saved->getValue(LocalDataType::diamonds));
}

void CommonData::setCurrentPlayerIndex(int index, bool save)
{
    m_skinIndex = index;
    if (save)
        LocalDataSer::getInstance()->setValue(LocalDataType::skinIndex, index);
}

PlayerSkinInfo* CommonData::getCurrentPlayerSkinInfo() const
{
    return PlayerSkinInfoSer::getInstance()->getPlayerSkinInfo(m_skinIndex);
}

void CommonData::setCurrentSkillBookIndex(int index, bool save)
{
    m_bookIndex = index;
    if (save)
        LocalDataSer::getInstance()->setValue(LocalDataType::skillBookIndex, index);
}

PlayerSkillBookInfo* CommonData::getCurrentSkillBookInfo() const
{
    return PlayerSkillBookInfoSer::getInstance()->getPlayerSkillBookInfo(m_bookIndex);
}

void CommonData::setDiamondValue(int diamonds, bool save)
{
    // Only the landed diamonds go into the counter, but the saved number adds the flying ones.
    // With 50 landed and 20 flying, 70 is stored, so a purchase made meanwhile does not lose the
    // 20.
    m_diamonds = asDiamonds(diamonds);
    if (save)
        LocalDataSer::getInstance()->setValue(LocalDataType::diamonds, getFinalDiamondValue());
}

int CommonData::getFinalDiamondValue() const { return asDiamonds(m_diamonds + m_flyingDiamonds); }

void CommonData::addDiamondValue(int diamonds, bool save)
{
    // The sum is made in 64 bits and clamped before it is narrowed; in plain int it could overflow
    // first.
    setDiamondValue(asDiamonds(std::int64_t(m_diamonds) + diamonds), save);
}

void CommonData::minusDiamondValue(int diamonds, bool save)
{
    // Taking more than is held leaves 0, so ask isDiamondEnough beforehand.
    setDiamondValue(asDiamonds(std::int64_t(m_diamonds) - diamonds), save);
}

void CommonData::addDiamondOnlyForLocalData(int diamonds)
{
    // The counter in memory stays as it is. A later saving call of setDiamondValue overwrites this
    // number, so the amount must also be counted as flying or landed by then.
    LocalDataSer* saved = LocalDataSer::getInstance();
    saved->setValue(LocalDataType::diamonds,
                    asDiamonds(std::int64_t(saved->getValue(LocalDataType::diamonds)) + diamonds));
}

void CommonData::setRecoverGuankiaOnStartGame(bool recover, int index)
{
    m_inResumedRoom = recover;
    m_resumedIndex = index;
}

int CommonData::getTurnGuankiaIndex() const
{
    // A challenge has no laps. Otherwise room 4 after laps of 30 rooms in all counts as 34.
    return m_room.index + (isChallengeGame() ? 0 : GameRoot::getInstance()->countRoomsOfPastLaps());
}

int CommonData::getEnemyLoopChapter() const { return std::min(m_room.chapter, 3); }
