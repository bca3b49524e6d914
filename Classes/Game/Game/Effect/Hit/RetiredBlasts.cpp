/*
 * Builds five blasts out of tinted sprites whose actions move, scale and fade them. BombBlast,
 * ExplosiveCircle and FireBlastEffect put themselves on the map, while the two bullet effects draw
 * into themselves and rely on the caller to add them. Pieces that do not leave by their own
 * actions go with the effect, so its removal delay has to outlast them. In BombBlast, show()
 * stores the radius and tint that the other methods read, so it comes first.
 */
#include "Classes/Game/Game/Effect/Hit/RetiredBlasts.h"
#include "Classes/Game/Component/RingEffects.h"
#include "Classes/Game/Game/Effect/Hit/CommonDustEffect.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/MapZ.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Main/CommonHelper.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Util/QzVarActions.h"
#include "Classes/Util/RandUtil.h"
#include "engine/app/Loop.h"
#include <cmath>

namespace {

// The width is in the parent's units, so a holder that is scaled later scales the sprite along
// with it.
Sprite* addTinted(Node* parent, std::string_view picture, Color3B color, float width, Vec2 point = {})
{
    auto* sprite = make<Sprite>(picture);
    sprite->setColor(color);
    return parent->add(sprite, {.at = point, .scale = scaleForWidth(sprite, width)});
}

// 10 by 4 gives 13 / 4 = 3. The divisor must be above zero.
int divideUpward(int count, int by) { return (count + by - 1) / by; }

} // namespace

// The growth is returned even when there is no mage and nothing is drawn, so a caller can still
// time itself by it.
BlastGrowth BombBlast::show(float radius, SkillAttribute attribute)
{
    m_growth.endRadius = radius;
    m_tint = GameHelper::getAttributeColor(attribute);
    if (const PlayerEntity* mage = current::mage()) {
        addSelfToMapAndRomoveWithDelay(2.35f, mage->getPosition(), mapZ::bombBlasts);
        showBlast();
    }
    return m_growth;
}

void BombBlast::showBlast()
{
    constexpr int rings = 25;
    constexpr float widthForRadius = 2 / 0.6423841f; // the ring does not fill its picture
    // Bound by position: the names must keep the order of BlastGrowth's members.
    const auto [startRadius, endRadius, seconds] = m_growth;
    auto* holder = add(make<Node>());
    for (int i = 0; i < rings; ++i) {
        // From 80 for the first ring down to 30 for the last, about 2.1 apart, which makes the
        // band 50 thick.
        const float radius = startRadius - i * (startRadius - 30) / (rings - 1);
        Sprite* ring = addTinted(holder, "bomb_ring_white.png", m_tint, widthForRadius * radius);
        // Every ring grows to the start radius within the holder, so the band thins out while the
        // holder's own scaling carries it outward. For an end radius of 200 the holder grows 2.5
        // times, and 80 becomes 200.
        ring->run(scaleTo(seconds, scaleForWidth(ring, widthForRadius * startRadius)));
        // The outermost ring stays opaque, as it marks the edge of the blast until the holder
        // leaves.
        if (i > 0)
            ring->run({fadeOut(seconds), vanish()});
    }
    holder->run(scaleTo(seconds, endRadius / startRadius));
    // The turn lasts a little longer than the growth of 0.3465 seconds, so the holder does not
    // leave before full size is reached.
    holder->run({rotateBy(0.35f, -135), leave()});
}

// The flash stays opaque for the first half of its growth and fades in the second.
void BombBlast::showVagueCircle()
{
    constexpr float seconds = 0.2333f;
    Sprite* flash = addTinted(this, "bmob_vague_circle.png", {}, 300);
    flash->run({
        together({scaleTo(seconds, scaleForWidth(flash, 2000)), {wait(seconds / 2), fadeOut(seconds / 2)}}),
        leave(),
    });
}

// The puffs start at the start radius and drift outward for as long as the rings grow, then fade
// at slightly different times so that the mist does not vanish all at once.
void BombBlast::showMist()
{
    constexpr int puffs = 40;
    auto* holder = add(make<Node>());
    for (int i = 0; i < puffs; ++i) {
        const Vec2 outward = dust::drawWay(i, puffs, 1, 1);
        auto* puff = holder->add(make<Sprite>("common_mist.png"), {.at = outward * m_growth.startRadius,
                                                                   .scale = 0.5f * RandUtil::randFloat(0.9f, 1.1f),
                                                                   .rotation = RandUtil::randFloat(0, 360)});
        puff->setColor(m_tint);
        puff->setOpacity(RandUtil::randInt(230, 255));
        puff->run({
            moveTo(m_growth.seconds, outward * RandUtil::randFloat(198, 202)),
            fadeOut(RandUtil::randFloat(0.1f, 0.3f)),
            leave(),
        });
    }
}

// Draws a circle of short lines. They fade but do not leave, so they remain as children until the
// effect is removed.
void BombBlast::showBlastFragment(float fadeSeconds, float radius)
{
    constexpr int arcs = 50;
    constexpr float step = 2 * pi / arcs;
    for (int i = 0; i < arcs; ++i) {
        const float angle = i * step;
        // The remainder by half a turn lets one range cut both gaps. With steps of about 0.1257 it
        // skips arcs 19 to 21 and 44 to 46.
        if (const float halfTurn = std::fmod(angle, pi); halfTurn >= 2.2984074f && halfTurn <= 2.7584074f)
            continue; // two gaps, opposite each other
        // A tenth longer than its share of the circumference, so that neighbours overlap: about
        // 13.8 instead of 12.6 for a radius of 100.
        Sprite* arc = addTinted(this, "line.png", {255, 255, 81}, 1.1f * step * radius, Vec2::polar(angle, radius));
        arc->setScale(arc->getScaleX(), scaleForHeight(arc, 1));
        arc->setRotation(rotationForHeading(angle));
        arc->run(fadeOut(fadeSeconds));
    }
}

void BulletBlastEffect::show(Color3B color)
{
    auto* ring = add(make<CircleToRing>(), {.z = 1});
    ring->setColor(color);
    ring->runDisappearAction();

    float delay = 0;
    for (const int sixth : CommonHelper::createRandNumberSequence(6)) {
        // The variation is a factor, so it widens with the heading: 60 degrees vary by 6, 180 by
        // 18.
        const float heading = sixth * pi / 3 * RandUtil::randFloat(0.9f, 1.1f);
        const Vec2 point = Vec2::polar(heading, RandUtil::randFloat(60, 70));
        Sprite* splinter = addTinted(this, "line.png", color, RandUtil::randFloat(25, 35), point);
        // Hidden until its turn, or it would stand there at full size during the wait.
        splinter->setVisible(false);
        splinter->run({wait(delay), appear(), scaleTo(0.25f, 0)});
        delay += 0.02f;
    }
    removeSelfWithDelay(1);
}

void BulletBlastEffect02::show(Color3B color)
{
    for (int i = 0; i < 6; ++i) {
        // Dividing by 5 rather than 6 spreads the dots from 0 to 180 degrees with both ends
        // included, 36 apart.
        const Vec2 way = Vec2::polar(pi * i / 5, RandUtil::randFloat(25, 100));
        addTinted(this, "vague_circle.png", color, 10)
            ->run({QzMoveVarBy::create(0.5f, way, QzVarAction::DECELERATE), leave()});
    }
    removeSelfWithDelay(1);
}

void ExplosiveCircle::show(int count, float seconds, const Function<Color3B()>& drawColor, Vec2 point)
{
    addSelfToMapAndRomoveWithDelay(5, {0, 0});
    // A count of zero would lead to a division by zero below. The effect is already on the map by
    // now and removes itself as usual.
    if (count <= 0)
        return;
    const int mostWaves = std::max(0, int(seconds / frameInterval)) + 1; // one in each frame
    // Rounded up, so more circles than asked for may appear: 10 with room for 4 waves become 4
    // waves of 3, which is 12.
    const int circlesInAWave = divideUpward(count, mostWaves);
    const int waves = divideUpward(count, circlesInAWave);
    // The first wave starts at once and the last after the full time: 4 waves in 0.3 seconds are
    // 0.1 apart. A single wave has no gap to divide by.
    const float spacing = waves > 1 ? seconds / (waves - 1) : 0;

    for (int i = 0; i < waves * circlesInAWave; ++i) {
        constexpr float fading = 0.1f;
        const float distance = RandUtil::randFloat(600, 900);
        // Between 0.375 and 0.643 seconds, which leaves the wait between the two fades below
        // positive.
        const float flight = distance / RandUtil::randFloat(1400, 1600);
        Sprite* circle = addTinted(this, "circle.png", drawColor(), RandUtil::randFloat(150, 250), point);
        circle->setOpacity(0);
        circle->run({
            wait(float(i / circlesInAWave) * spacing),
            together({
                moveBy(flight, Vec2::polar(RandUtil::randFloat(0, 2 * pi), distance)),
                {fadeTo(fading, int(RandUtil::randFloat(0.7f, 1) * 255)), wait(flight - 2 * fading), fadeOut(fading)},
            }),
            leave(),
        });
    }
}

void FireBlastEffect::show(Vec2 point)
{
    constexpr int flames = 25;
    constexpr const char* picture = "fire_blast_par_3.png";
    addSelfToMapAndRomoveWithDelay(2, point);
    setScale(0.7f);

    for (const int place : CommonHelper::createRandNumberSequence(flames)) {
        const Vec2 outward = dust::drawWay(place, flames, 1, 1);
        const Vec2 way = Vec2(outward.x, 0.75f * outward.y) * RandUtil::randFloat(150, 400);
        const float seconds = way.length() / RandUtil::randFloat(400, 600);
        const float size = RandUtil::randFloat(0.7f, 1.2f);
        // Growing, holding and shrinking take a third of the flight each, so the flame is gone
        // just as it arrives.
        const Action blaze = scaleTo(seconds / 3, 2.5f * size, RandUtil::randFloat(6, 6.1f) * size);
        add(make<Sprite>(picture),
            {.at = outward * 5, .scale = 0, .rotation = rotationForHeading(outward.heading()), .anchor = {0.5f, 1}})
            ->run({
                together({easeOut(2, moveBy(seconds, way)), {blaze, wait(seconds / 3), scaleTo(seconds / 3, 0)}}),
                leave(),
            });
    }
    // Stacked on one spot, the additive copies sum up to a bright core.
    for (int i = 0; i < 5; ++i) {
        auto* glow = add(make<Sprite>(picture), {.scale = 3});
        glow->setBlend(Blend::add);
        glow->run(fadeOut(0.3f));
    }
}
