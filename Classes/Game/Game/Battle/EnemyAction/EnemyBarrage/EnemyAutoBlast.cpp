/*
 * Runs a countdown on the enemy: a warning sound after 0.1 s, four flashes in 0.7 s, then `blast`
 * at 0.8 s. The sequence sits on the enemy itself, and `blast` relies on that when it uses
 * `enemy()` without a test.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/EnemyAutoBlast.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyFastFlash.h"
#include "Classes/Game/Game/Entity/BaseAnimController.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/CommonSoundFilename.h"

namespace {

constexpr float warningDelay = 0.1f;
constexpr float warningSeconds = 0.7f;
constexpr int flashes = 4;
constexpr float blastRadius = 150;
constexpr int blastHurt = 100;

} // namespace

void EnemyAutoBlast::show(BaseEnemy* enemy)
{
    auto* attack = make<EnemyAutoBlast>(enemy);
    attack->attachToEnemy();
    constexpr float flashSeconds = warningSeconds / flashes; // one by one, so that a held enemy keeps the rest
    enemy->runActionWithPauseTag({
        callAfter(warningDelay, [] { AudioSer::getInstance()->playEffect(CommonSoundFilename::ENEMY_POPCORN_WARN); }),
        repeat(flashes, {call([enemy] { EnemyFastFlash::show(enemy, flashSeconds); }), wait(flashSeconds)}),
        call({attack, &EnemyAutoBlast::blast}),
    });
}

void EnemyAutoBlast::blast()
{
    AudioSer::getInstance()->playEffect(CommonSoundFilename::ENEMY_POPCORN_BLAST);
    // `setCharacterState` gives the length of the blast animation. The mage is hurt at once, as it
    // begins, and the enemy is removed only when that time is over, so the animation can be seen.
    const float seconds = enemy()->getAnimController()->setCharacterState(CharacterState::blast);
    current::battle()->checkHurtPlayer(enemy()->getPosition(), blastRadius, blastHurt, false);
    runFuncActionWithDelay([this] { enemy()->deadWithType(BaseEnemy::DeadType::removed); }, seconds);
}
