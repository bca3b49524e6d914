/*
 * Sets one sprite near each given point, with a random offset and scale, then shuffles the list,
 * so that the twinkling jumps about the sky and repeats its order each round.
 */
#include "Classes/Game/Game/GameNode/Map/GameStarGroup.h"
#include "Classes/Util/RandUtil.h"
#include "engine/picture/Sprite.h"

GameStarGroup::GameStarGroup(std::span<const Vec2> points, const Stars& stars) : m_interval(stars.interval)
{
    for (const Vec2 point : points) {
        const Vec2 offset{RandUtil::randFloat(-1, 1), RandUtil::randFloat(-1, 1)};
        m_stars.push_back(add(make<Sprite>(stars.picture), {.at = point + offset * stars.jitter,
                                                            .scale = RandUtil::randFloat(stars.smallestScale, 1)}));
    }
    RandUtil::shuffle(m_stars);
    // Twinkling needs at least one star, as the blink indexes the list and takes a remainder by
    // its size.
    if (stars.twinkling && !m_stars.empty())
        updateStarBlink();
}

void GameStarGroup::updateStarBlink()
{
    constexpr int twinkleTag = 1;
    Node* star = m_stars[m_next];
    m_next = (m_next + 1) % m_stars.size();
    if (!star->getAction(twinkleTag)) { // else it would take its swollen size for its own
        const float scale = star->getScale();
        star->run(together({{scaleTo(0.25f, 3 * scale), scaleTo(0.25f, scale)}, rotateBy(0.5f, 360)}), twinkleTag);
    }
    // An interval of 0.85 gives waits of 0.68 to 1.02 seconds.
    runFuncActionWithDelay([this] { updateStarBlink(); }, m_interval * RandUtil::randFloat(0.8f, 1.2f));
}
