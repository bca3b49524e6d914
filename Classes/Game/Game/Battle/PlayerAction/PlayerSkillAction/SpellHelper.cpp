/*
 * Holds the steps that several spells share: choosing angles and points, following the mage, and
 * adding bolts, arrows and thrown weapons. The functions keep no state between calls; they read
 * the current mage and map each time, so they need a running room. What they add moves and ends by
 * its own actions.
 */
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/SpellHelper.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/LightingSprite.h"
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/SkillWeapons.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/Helper/Cells/MapPosFinder.h"
#include "Classes/Game/Game/Helper/GameEffectHelper.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Service/AnimType.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/Types/SkillAttribute.h"
#include "Classes/Util/RandUtil.h"
#include "engine/node/Stage.h"

namespace spell {

float anyAngle() { return RandUtil::randFloat(0, 1) * 2 * pi; }

float defaultAim() { return GameHelper::getDefaultSkillAttackAngle(false, 0); }

std::vector<Vec2> findStrikePoints(int count, int cellsAway)
{
    return MapPosFinder::createMultEmptyPosAttackEnemy(count, true, cellsAway).getResultPoints();
}

// The points lie at 100, 100 + spacing, 100 + 2 * spacing and so on from the mage. With a spacing
// of 80, three thorns stand at 100, 180 and 260.
std::vector<Vec2> findThornPoints(float angle, int count, float spacing)
{
    constexpr float firstDistance = 100;
    std::vector<Vec2> points;
    for (int i = 0; i < count; ++i) {
        const Vec2 point = current::mage()->getPosition() + Vec2::polar(angle, firstDistance + float(i) * spacing);
        // A blocked point leaves a gap and the row goes on behind it, so the result can be shorter
        // than `count` or even empty.
        if (GameHelper::isActivePoint(point))
            points.push_back(point);
    }
    return points;
}

Node* addMageFollower(Node* parent)
{
    Node* follower = parent->add(make<Node>(), {.at = current::mage()->getBodyCenterPoint()});
    // The timer belongs to the follower itself, so it ends with that node and the captured pointer
    // stays valid.
    follower->everyFrame("updatePosition", [=] { follower->setPosition(current::mage()->getBodyCenterPoint()); });
    return follower;
}

void throwAtWall(PlayerWeapon* weapon, float angle, float speed)
{
    BattleHelper::shootObject(
        weapon, angle, speed, [=] { weapon->weaponDead(); }, false, false, 0);
}

SkyBolt addSkyBolt(Vec2 point)
{
    MapParent* map = current::mapParent();
    // The height is taken in world coordinates, half a screen above the top edge, and then brought
    // into the map's. So the bolt starts out of sight wherever the map has scrolled, and keeping
    // the point's x makes it vertical.
    const Vec2 top = map->toLocal({map->toWorld(point).x, 1.5f * stage::size().height});
    auto* bolt =
        map->add(make<LightingSprite>(AnimType::superLightning, false), {.at = point, .z = mapZ::standingAt(point)});
    bolt->setLightingInfo(top.distance(point), pi / 2);
    return {bolt, top.distance(point)};
}

void dropIceArrow(Node* parent, const GameSkillIceInfo& ice, Vec2 from, Vec2 to, float seconds,
                  Function<void()> onImpact)
{
    IceArrow* arrow = parent->add(make<IceArrow>(ice), {.at = from, .scale = 1.25f});
    // With physics off the arrow touches nobody on its way down; the damage comes from onImpact.
    arrow->setPhysicsEnable(false);
    arrow->setAngle(fallingIceAngle);
    const auto shatter = [=] {
        GameEffectHelper::showCommonAttributeBlastParticle(to, SkillAttribute::ice);
        AudioSer::getInstance()->playEffect(EffectType::blizzardStrike);
    };
    // The arrow leaves last, after the burst and the caller's hit, because its own action runs all
    // of them.
    arrow->run({moveTo(seconds, to), call(shatter), call(std::move(onImpact)), leave()});
}

} // namespace spell
