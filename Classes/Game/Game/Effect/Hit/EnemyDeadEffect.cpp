/*
 * Plays the burst of a killed enemy out of four independent parts: stains on the floor, crumbs,
 * mist and a ring of dust. Position, size and colour are first copied into Remains, from which
 * stains and mist are drawn without the enemy; only the crumbs are given the enemy itself. Each
 * part sits on the map in its own node with its own removal time.
 */
#include "Classes/Game/Game/Effect/Hit/EnemyDeadEffect.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Effect/Hit/CommonDustEffect.h"
#include "Classes/Game/Game/Effect/Hit/EnemyExplosiveEffect.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/GameNode/Map/MapZ.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/QzVarActions.h"
#include "Classes/Util/RandUtil.h"
#include <cmath>

namespace {

struct Remains {
    Vec2 feet;
    float height; // of the body's centre
    float width;
    Color3B color;
};

void showGroundResidue(const Remains& remains)
{
    static constexpr const char* blobs[] = {"enemy_residue_1.png", "enemy_residue_2.png", "enemy_residue_3.png",
                                            "enemy_residue_4.png"};
    // No stains where the feet are not on an active point of the room; the other parts still show.
    if (!GameHelper::isActivePoint(remains.feet))
        return;
    auto* holder = make<BaseGameEffect>();
    holder->addSelfToMapAndRomoveWithDelay(5, remains.feet, mapZ::stains);

    // The area is centred on the holder, which stands at the feet, so landing points are relative
    // to them.
    const Rect area = Rect::around({0, 0}, Size(1, CommonDustEffect::floorRatio) * remains.width);
    // Eight blobs for each 100 of width: a width of 150 gives 12.
    const int count = int(std::lround(8 * remains.width / 100));
    for (int i = 0; i < count; ++i) {
        const Vec2 landing = drawLandingPoint(area, i);
        // A blob starts at the height of the body's centre, a third of the way out, and then
        // speeds down to its landing point in a tenth of a second.
        auto* blob = holder->add(make<Sprite>(blobs[RandUtil::randInt(0, int(std::size(blobs)) - 1)]),
                                 {.at = landing / 3 + Vec2(0, remains.height), .scale = 0.5f});
        blob->setColor(remains.color);
        blob->run({
            together({QzMoveVarTo::create(0.1f, landing, QzVarAction::ACCELERATE), scaleTo(0.1f, 1)}),
            wait(RandUtil::randFloat(1, 2)),
            fadeOut(RandUtil::randFloat(0.4f, 0.5f)),
            leave(),
        });
    }
}

void showSplashParticle(BaseEnemy* enemy)
{
    const Rect area = getEnemyDeadArea(enemy);
    // The area is twice as wide as the enemy counts for, so a width of 120 gives 240 and 16
    // crumbs.
    const int count = int(area.size.width / 15);
    LogUtil::log("##EnemyExplosiveEffect parCount:%d", count);
    make<EnemyExplosiveEffect>()->show({area}, enemy, count, true, mapZ::specialEffects);
}

void showMist(const Remains& remains)
{
    auto* holder = make<BaseGameEffect>();
    holder->addSelfToMapAndRomoveWithDelay(3, remains.feet);
    for (int i = 0; i < 10; ++i) {
        const Vec2 start = {RandUtil::randFloat(-25, 25), RandUtil::randFloat(0, remains.height)};
        const float scale = RandUtil::randFloat(0.6f, 1);
        const int opacity = int(RandUtil::randFloat(0.7f, 1) * 200);
        const float rise = RandUtil::randFloat(0, 600);
        // Height and speed are drawn apart, so the puffs thin out at different times: a rise of
        // 300 at 200 a second takes 1.5 seconds.
        const float seconds = rise / RandUtil::randFloat(150, 250);

        auto* mist = holder->add(make<Sprite>("common_mist.png"), {.at = start, .scale = 0.2f * scale});
        mist->setColor(remains.color);
        // Starts at half its opacity and a fifth of its size, so that the mist swells up in the
        // first tenth of a second instead of popping in.
        mist->setOpacity(opacity / 2);
        mist->run({
            together({scaleTo(0.1f, scale), fadeTo(0.1f, opacity)}),
            together({moveBy(seconds, {0, rise}), fadeOut(seconds)}),
            leave(),
        });
    }
}

} // namespace

void EnemyDeadEffect::show(BaseEnemy* enemy)
{
    const EnemyConfig& config = *enemy->getEnemyConfig();
    // The height is measured from the feet, not in map coordinates. An enemy without colours of
    // its own gets the default Color3B.
    const Remains remains = {
        .feet = enemy->getPosition(),
        .height = enemy->getBodyCenterPoint().y - enemy->getY(),
        .width = getEnemyDeadAreaWidth(enemy),
        .color = config.colors.empty() ? Color3B() : config.colors.front(),
    };
    if (!config.isBoss()) // a boss has a sound of its own
        AudioSer::getInstance()->playEffect(EffectType::enemyBursts);
    showGroundResidue(remains);
    showSplashParticle(enemy);
    showMist(remains);
    // A width of 120 makes a dust size of 90, which is nine puffs at full scale.
    make<CommonDustEffect>()->show(enemy->getBodyCenterPoint(), 0.75f * remains.width);
}
