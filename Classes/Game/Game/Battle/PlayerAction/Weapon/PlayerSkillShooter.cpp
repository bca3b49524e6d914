/*
 * Builds the whole volley in advance as one action, a shot and a wait for each index, and runs it
 * on a new shooter. The angle function is chosen once; each shot asks it for a heading, has the
 * creator make the object and sends that off.
 */
#include "Classes/Game/Game/Battle/PlayerAction/Weapon/PlayerSkillShooter.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Game/Game/Battle/Helper/BattleHelper.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBase.h"
#include "Classes/Util/RandUtil.h"
#include <algorithm>

namespace {

constexpr float leastSpread = pi / 8; // to either side
constexpr float spreadPerObject = pi / 160;

float aim() { return GameHelper::getDefaultSkillAttackAngle(false, 0); }

} // namespace

// On the room and not on the scene, so that the pause holds it.
void PlayerSkillShooter::show(int count, float speed, float interval, Creator create, Function<void(Node*)> onEnd,
                              ShootParameter parameter)
{
    const Function<float(int)> angleOf = createAngleFunc(count, parameter);
    Action volley;
    for (int index = 0; index < count; ++index) {
        // Captures copies, because the shots run after show has returned.
        const auto shoot = [=] {
            const float angle = angleOf(index);
            if (BaseSprite* object = create(index, angle))
                BattleHelper::shootObject(
                    object, angle, speed, [object, onEnd] { onEnd(object); }, false, true, parameter.reflections);
        };
        volley += {call(shoot), wait(interval)};
    }
    current::room()->add(make<PlayerSkillShooter>())->run({volley, leave()});
}

Function<float(int)> PlayerSkillShooter::createAngleFunc(int count, ShootParameter parameter)
{
    if (parameter.toward == TowardType::ring) {
        // A count of 5 gives 5 directions, 72 degrees apart; a count of 40 with a circleCount of
        // 16 gives 16, and shot 16 goes the way of shot 0. At least 1, or the remainder below
        // would divide by zero.
        const int directions = std::max(std::min(count, parameter.circleCount), 1);
        // The aim is taken once, so the ring stays even when the target moves.
        return [first = aim(), directions](int index) {
            return first + float(index % directions) * 2 * pi / float(directions);
        };
    }
    // Up to 20 shots spread by pi / 8, and 40 shots by pi / 4. Here each shot takes its aim anew.
    const float spread = std::max(float(count) * spreadPerObject, leastSpread);
    return [spread] { return aim() + RandUtil::randFloat(-spread, spread); };
}
