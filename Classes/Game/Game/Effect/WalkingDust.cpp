/*
 * Puffs dust at the walker's feet in a chain of timers: showDust() places a puff and schedules its
 * own next call, until stopShow() stops the timer. The puffs belong to the map, so they stay where
 * they were kicked up.
 */
#include "Classes/Game/Game/Effect/WalkingDust.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Game/Game/Battle/Cache/CacheFactory.h"
#include "Classes/Game/Game/Effect/Hit/CommonDustEffect.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Util/RandUtil.h"

namespace {

constexpr std::string_view nextDust = "showDustDelay";
constexpr float longestSettling = 0.75f;

} // namespace

WalkingDust::WalkingDust(Node* walker, float interval) : m_walker(walker), m_interval(interval) {}

void WalkingDust::startShow() { showDust(); }

void WalkingDust::stopShow() { stopTimer(nextDust); }

void WalkingDust::showDust()
{
    const Node* walker = m_walker;
    MapParent* map = current::mapParent();
    // Returning here ends the chain, as no timer is set.
    if (!walker || !map)
        return;
    Weak<Node>& turn = m_dusts[m_counter++ % m_dusts.size()];
    // Seven puffs take turns. One is made for an empty place or when the map's node is gone.
    if (!turn)
        turn = map->addChildWithZorderTag(CacheFactory::getInstance()->createSprite(dust::picture), mapZ::walkingDust);

    Node* puff = turn;
    const float scale = RandUtil::randFloat(0.3f, 0.4f);
    puff->setPosition(walker->getPosition());
    puff->setScale(scale / 2);
    puff->setColor(dust::drawGray(200));
    puff->stopActions();
    puff->run({scaleTo(0.12f, 1.2f * scale), scaleTo(0.03f, scale), scaleTo(RandUtil::randFloat(0.5f, 0.6f), 0)});

    // Varies by an eighth: 0.2 gives 0.175 to 0.225.
    after(m_interval * (1 + RandUtil::randFloat(-1, 1) / 8), nextDust, [this] { showDust(); });
    m_onDust(puff);
}

void WalkingDust::onLeaving()
{
    BaseNode::onLeaving();
    // The longest shrinking takes 0.12 + 0.03 + 0.6 seconds, so no puff leaves while visible.
    for (Node* puff : std::exchange(m_dusts, {}))
        if (puff)
            puff->run({wait(longestSettling), leave()});
}
