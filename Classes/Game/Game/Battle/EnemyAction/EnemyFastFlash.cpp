/*
 * Hangs a node on the enemy that turns on the danger shader for 0.05 seconds after every 0.15, so
 * a warning of one second gives six flashes.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyFastFlash.h"
#include "Classes/Game/Game/Entity/CharacterShader.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Service/ShaderType.h"

namespace {

constexpr float flashInterval = 0.15f;
constexpr float flashSeconds = 0.05f;

} // namespace

void EnemyFastFlash::show(BaseEnemy* enemy, float seconds)
{
    auto* flash = enemy->add(make<EnemyFastFlash>());
    flash->removeSelfWithDelay(seconds);
    flash->run(forever(callAfter(
        flashInterval, [enemy] { enemy->getCharacterShader()->setShader(ShaderType::danger, flashSeconds); })));
}
