/*
 * Draws short-lived bolts that hurt, from the listed balls to a centre node or between two balls.
 * The timer set by start() calls updateWayCenter, which serves the balls in turn by m_turn. link()
 * makes a bolt, enters it in m_lightings, lays it between its ends and books its removal.
 */
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/ThunderBallSystem.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/LightingSprite.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/Helper/GameEffectHelper.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Service/AnimType.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/RandUtil.h"
#include <algorithm>

namespace {

constexpr float tickInterval = 0.25f;
// Twice the tick, so bolts of neighbouring ticks overlap.
constexpr float linkSeconds = 0.5f;

} // namespace

ThunderBallSystem::ThunderBallSystem(Node* center, int linksPerTick) : m_center(center), m_linksPerTick(linksPerTick)
{
    expect(linksPerTick >= 1);
}

void ThunderBallSystem::start()
{
    RandUtil::shuffle(m_balls);
    m_turn = 0;
    // The first tick comes after 0.125 s, the next ones 0.25 s apart.
    every(tickInterval, "link", [this] { updateWayCenter(); }, {.firstAfter = tickInterval / 2});
    startUpdates();
}

void ThunderBallSystem::removeThunderBall(Node* ball)
{
    for (TBSLightingInfo& lighting : m_lightings) {
        if (lighting.from == ball || lighting.to == ball) {
            // The entry is only switched off here; its delayed call still erases it together with
            // the sprite. Until then the bolt is hidden, harmless and no longer moved.
            lighting.active = false;
            lighting.sprite->setDiable();
        }
    }
    std::erase(m_balls, ball);
}

void ThunderBallSystem::updateWayCenter()
{
    Node* center = m_center;
    // A single ball gets no bolt, even to the centre.
    if (!center || m_balls.size() < 2)
        return;
    for (int i = 0; i < m_linksPerTick; ++i) {
        // Balls may have been removed since the last tick, so the turn is brought back into range
        // before it is used as an index.
        m_turn %= getThunderBallCount();
        // This ball's last bolt has not been erased yet. The tick ends without moving m_turn on,
        // so the next tick starts from the same place.
        if (hasLightingFrom(m_balls[m_turn]))
            return;
        link(m_balls[m_turn], center);
    }
    if (center->getParent() == current::mage())
        GameEffectHelper::createBodyLightingOnCharacter(current::mage(), linkSeconds);
}

void ThunderBallSystem::updateWayCross()
{
    const int count = getThunderBallCount();
    if (count < 2)
        return;
    for (int i = 0; i < m_linksPerTick; ++i) {
        m_turn %= count;
        Node* first = m_balls[m_turn];
        // An offset from 1 to count - 1 cannot lead back to the first ball: with 4 balls, turn 3
        // and offset 2 it gives 5 % 4 = 1.
        Node* second = m_balls[(m_turn + RandUtil::randInt(1, count - 1)) % count];
        // If either ball already starts a bolt, m_turn stays, and the next round draws another
        // partner for the first.
        if (!hasLightingFrom(first) && !hasLightingFrom(second))
            link(first, second);
    }
}

bool ThunderBallSystem::hasLightingFrom(const Node* ball) const
{
    // Only the starting end counts, so a ball at which a bolt ends may still start one.
    return std::ranges::any_of(m_lightings, [=](const TBSLightingInfo& lighting) { return lighting.from == ball; });
}

void ThunderBallSystem::link(Node* from, Node* to)
{
    LightingSprite* sprite = add(make<LightingSprite>(AnimType::superLightning, true));
    m_lightings.push_back({from, to, sprite});
    // Needs the new entry in the list, and gives the bolt its place and length at once.
    updateLightingPoints();
    removeLightingNodeWithDelay(sprite, linkSeconds);
    ++m_turn;
}

void ThunderBallSystem::updateLightingPoints()
{
    for (const TBSLightingInfo& lighting : m_lightings) {
        const Node* from = lighting.from;
        const Node* to = lighting.to;
        if (!lighting.active || !from || !to)
            continue;
        // The ends may have different parents, so both go through world space into this node's
        // own.
        const Vec2 start = toLocal(from->getWorldPosition());
        const Vec2 way = toLocal(to->getWorldPosition()) - start;
        lighting.sprite->setPosition(start);
        lighting.sprite->setLightingInfo(way.length(), way.heading());
    }
}

void ThunderBallSystem::removeLightingNodeWithDelay(LightingSprite* sprite, float seconds)
{
    const auto removeIt = [=, this] {
        // The entry goes before its sprite, so that the list never holds a bolt that has been
        // removed here.
        std::erase_if(m_lightings, [=](const TBSLightingInfo& lighting) { return lighting.sprite == sprite; });
        sprite->removeSelf();
    };
    runFuncActionWithDelay(removeIt, seconds);
}
