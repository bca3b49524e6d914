/*
 * Draws a centred tray with one unlit bead for each slot and lit beads over the first ones.
 * refreshBeeds rebuilds everything from the rank manager, while addNewOnBeed animates from the
 * counts kept here and rebuilds only when the row is full.
 */
#include "Classes/Game/Game/GameNode/Hud/GameBeedNode.h"
#include "Classes/Game/Main/PlayerRankManager.h"
#include "Classes/Service/AudioSer.h"
#include "engine/picture/Sprite.h"
#include <algorithm>

namespace {

constexpr float slotSpacing = 70;
constexpr const char* litBead = "game_beed_on.png";

// Three slots take 238, and each further one adds a spacing of 70: five take 378.
float getBgLength(int slots) { return slots == 1 ? 138 : slots == 2 ? 188 : 238 + (slots - 3) * slotSpacing; }

} // namespace

// Centres the row on the node: three slots lie at -70, 0 and 70.
Vec2 GameBeedNode::getSlotPoint(int slot) const { return {(slot - (m_targetCount - 1) / 2.f) * slotSpacing, 0}; }

void GameBeedNode::refreshBeeds()
{
    m_targetCount = PlayerRankManager::getInstance()->getTargetBeedCount();
    m_litCount = PlayerRankManager::getInstance()->getCurrentBeadNumber();

    removeChildren();
    auto* tray = add(make<NineSlice>("game_beed_bg.png"), {.z = -10});
    tray->setSize({getBgLength(m_targetCount), tray->getHeight()});
    for (int slot = 0; slot < m_targetCount; ++slot) {
        add(make<Sprite>("game_beed_off.png"), {.at = getSlotPoint(slot)});
        if (slot < m_litCount)
            add(make<Sprite>(litBead), {.at = getSlotPoint(slot)});
    }
}

// The rank manager has counted them already, and may have begun the next row: so this goes by its own counts.
void GameBeedNode::addNewOnBeed(int beads)
{
    constexpr float secondsForEach = 0.25f;
    // Worked out before the loop below, which raises m_litCount.
    const bool completes = m_litCount + beads >= m_targetCount;
    AudioSer::getInstance()->playEffect(completes ? EffectType::beadsFull : EffectType::beadGained);

    Action lighting;
    // The count rises at once, while the pictures follow a quarter of a second apart; each call
    // therefore keeps its own slot number. Beads beyond the row's end are not lit here.
    for (const int end = std::min(m_litCount + beads, m_targetCount); m_litCount < end; ++m_litCount)
        lighting += {call([this, slot = m_litCount] { createOnBeed(slot, secondsForEach); }), wait(secondsForEach)};
    run(lighting);
    if (completes)
        runFuncActionWithDelay([this] { refreshBeeds(); }, 1);
}

void GameBeedNode::createOnBeed(int slot, float seconds)
{
    add(make<Sprite>(litBead), {.at = getSlotPoint(slot)})->run({scaleTo(seconds / 2, 1.25f), scaleTo(seconds / 2, 1)});
    add(make<Sprite>("game_beed_light.png"), {.at = getSlotPoint(slot), .z = -1})
        ->run({together({scaleTo(0.5f, 1.25f), fadeIn(0.5f)}), together({scaleTo(0.5f, 1), fadeOut(0.5f)}), leave()});
}
