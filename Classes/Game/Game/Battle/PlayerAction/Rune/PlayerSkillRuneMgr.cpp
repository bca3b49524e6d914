/*
 * Places runes on free cells of the battle map and keeps at most three out at once; further wishes
 * queue up. A rune reports back in two ways: its trigger frees the cell and runs the skill's
 * effect, and its removal gives its place to the first wish in the queue. The grid of taken cells
 * must be set up by init before a cell is asked for or a rune is made.
 */
#include "Classes/Game/Game/Battle/PlayerAction/Rune/PlayerSkillRuneMgr.h"
#include "Classes/Game/Game/Battle/PlayerAction/Rune/SkillRuneNode.h"
#include "Classes/Game/Game/Battle/PlayerAction/Shot/CreateAttBulletOnRuneTrigger.h"
#include "Classes/Game/Game/Common/SkillConfig.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/Helper/Cells/MapPosFinder.h"
#include "Classes/Game/Game/Helper/GameData.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include <algorithm>

namespace {

constexpr int mostRunes = 3;
constexpr MinMaxInt cellsFromMage = {3, 8};

// A little in front of whatever else stands on the cell.
int zOf(MapPos cell)
{
    return mapZ::standingAt(Vec2(float(cell.column) + 0.5f, float(cell.row) + 0.5f) * MapPos::cellSize) + 40;
}

} // namespace

void PlayerSkillRuneMgr::init()
{
    // A copy of the room's obstacles, so marking the border and the runes leaves the room's own
    // grid alone.
    m_taken = current::mageRoom()->getMapObstaclePos();
    const int lastRow = m_taken.getRowCount() - 1;
    const int lastColumn = m_taken.getColumnCount() - 1;
    for (int row = 0; row <= lastRow; ++row)
        for (int column = 0; column <= lastColumn; ++column)
            if (row == 0 || row == lastRow || column == 0 || column == lastColumn)
                m_taken.set({row, column}, true);
}

// The bounds are checked first, as a cell off the map must not be used as an index.
bool PlayerSkillRuneMgr::isRunePosActive(MapPos cell) const { return m_taken.contains(cell) && !m_taken[cell]; }

std::optional<MapPos> PlayerSkillRuneMgr::createNewRunePos() const
{
    // Nothing is reserved here: the cell counts as taken only once createSkillRune has put a rune
    // on it.
    const MapPosFinderResult free = MapPosFinder::createEmptyPos(
        current::mage()->getMapPos(), cellsFromMage, {.checkPath = true, .byOccupancy = true, .excluded = m_taken});
    return free.found ? std::optional(free.cell) : std::nullopt;
}

void PlayerSkillRuneMgr::createSkillRune(const PSRuneInfo& info)
{
    if (!m_taken.contains(info.cell))
        return;
    if (getCurrentRuneCount() >= mostRunes)
        return m_waiting.push_back(info);

    m_taken.set(info.cell, true);
    // The wish is captured by value, because the rune goes off long after the caller's object is
    // gone.
    const Function<void()> onTrigger = {this, [this, info] { trigger(info); }};
    const Function<void(SkillRuneNode*)> onRemove = {this, &PlayerSkillRuneMgr::removeSkillRuneNode};
    SkillRuneNode* rune =
        current::mapParent()->add(make<SkillRuneNode>(info.skillType, onTrigger, onRemove),
                                  {.at = current::map()->getBrickPosition(info.cell), .z = zOf(info.cell)});
    rune->runAppearAction();
    if (info.stayTime > 0)
        rune->setStayTime(info.stayTime);
    m_runes.push_back(rune);
    AudioSer::getInstance()->playEffect(EffectType::runeAppears);
}

// Only this frees a cell: where a rune was left to expire, none comes again.
void PlayerSkillRuneMgr::trigger(const PSRuneInfo& info)
{
    // Freed before the effect runs, so an effect that looks for a new cell may get this one.
    m_taken.set(info.cell, false);
    // The rune still counts as lying here. If three are out and the effect asks for another, that
    // one waits until this rune reports its removal a moment later.
    info.effect();
    AudioSer::getInstance()->playEffect(EffectType::runeTriggered);

    const SkillConfig* config = ResConfigSer::getInstance()->getSkillConfig(info.skillType);
    // Bombs go through this manager too, but earn no missiles.
    if (runValue(PDTypeRuneMissile) != 0 && config->containsStrategyType(StrategyType::rune))
        CreateAttBulletOnRuneTrigger::show(config->attribute);
}

void PlayerSkillRuneMgr::removeSkillRuneNode(SkillRuneNode* rune)
{
    // This must come before the next wish is placed: with three out, the count drops to 2 and
    // createSkillRune lets it through instead of queueing it again.
    std::erase(m_runes, rune);
    if (m_waiting.empty())
        return;
    const PSRuneInfo next = std::move(m_waiting.front());
    m_waiting.pop_front();
    createSkillRune(next);
}

void PlayerSkillRuneMgr::pauseAllRunes()
{
    for (SkillRuneNode* rune : m_runes)
        rune->pauseStay();
}

void PlayerSkillRuneMgr::resumeAllRunes()
{
    for (SkillRuneNode* rune : m_runes)
        rune->resumeStay();
}

void PlayerSkillRuneMgr::clearALLRunesOnPassGame()
{
    m_waiting.clear(); // else a rune that is still flying to the mage would make room for the next
    int left = 0;
    for (SkillRuneNode* rune : m_runes) {
        if (rune->getObsorbing())
            continue;
        // A rune that fades this way does not report its removal, so the list does not change
        // under the loop.
        rune->fadeOut();
        // Adds 1 for a rune and 0 for a bomb.
        left += rune->getRuneType();
    }
    current::roomData()->setNumberOfRunesLeft(left);
}
