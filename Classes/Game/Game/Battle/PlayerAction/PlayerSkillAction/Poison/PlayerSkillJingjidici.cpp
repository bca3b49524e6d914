/*
 * Grows poison thorns in two waves. showQueueThorns() starts the rows and answers how long they
 * take; play() derives from that when showRandomThorns() follows and when the spell has finished.
 * Both waves end in showPoisonThorn(), where a thorn appears and hurts at once.
 */
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/Poison/PlayerSkillJingjidici.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/SpellHelper.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/PoisonThorn.h"
#include "Classes/Game/Main/CommonHelper.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Util/RandUtil.h"
#include <algorithm>

namespace {

constexpr float angleBetweenRows = pi / 6;
constexpr float thornSpacing = 150;
constexpr float thornInterval = 0.07f;

} // namespace

PlayerSkillJingjidici::PlayerSkillJingjidici(int rows, int thornsPerRow, int scattered,
                                             const GameSkillPoisonInfo& poison)
    : m_rows(rows), m_thornsPerRow(thornsPerRow), m_scattered(scattered), m_poison(poison)
{
    m_soundEffect = EffectType::thornSpikes;
}

void PlayerSkillJingjidici::play()
{
    PlayerSkillEffectBase::play();
    const float rowSeconds = showQueueThorns();
    // With 10 thorns in a row the second wave comes at 0.95 seconds and the finish at 1.7.
    runFuncActionWithDelay([this] { showRandomThorns(); }, rowSeconds + 0.25f);
    shakeShort();
    setActionFinishDelay(rowSeconds + 1);
}

float PlayerSkillJingjidici::showQueueThorns()
{
    for (float angle : CommonHelper::createDisAngles(spell::defaultAim(), m_rows, angleBetweenRows)) {
        Action row;
        float scale = 0.7f;
        for (Vec2 point : spell::findThornPoints(angle, m_thornsPerRow, thornSpacing)) {
            // The scale is captured by value, so each thorn keeps its own: 0.7, 0.75 and so on,
            // full size from the seventh.
            row += {call([=, this] { showPoisonThorn(point, scale); }), wait(thornInterval)};
            scale = std::min(scale + 0.05f, 1.f);
        }
        // Each row is an action of its own, so all rows advance together and their number does not
        // lengthen the time below.
        run(row);
    }
    return float(m_thornsPerRow) * thornInterval;
}

void PlayerSkillJingjidici::showRandomThorns()
{
    for (Vec2 point : spell::findStrikePoints(m_scattered))
        showPoisonThorn(point, RandUtil::randFloat(0.6f, 1));
    AudioSer::getInstance()->playEffect(EffectType::thornSpikesAgain);
    ShakeScreen::shakeMiddle(pi / 2);
}

void PlayerSkillJingjidici::showPoisonThorn(Vec2 point, float scale)
{
    SkillCreator::createPoisonThorn(m_poison, point, scale)->checkHurtEnemy();
}
