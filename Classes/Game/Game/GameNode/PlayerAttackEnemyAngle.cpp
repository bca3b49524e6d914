#include "Classes/Game/Game/GameNode/PlayerAttackEnemyAngle.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"

namespace {

constexpr int guesses = 3;

} // namespace

// Each guess flies an imagined shot as far as the last meeting point, and looks where the enemy will be by then.
float PlayerAttackEnemyAngle::find(Vec2 from, float speed, const BaseEnemy* enemy)
{
    const auto enemyAfter = [enemy](float seconds) {
        return enemy->getAimedPoint() + enemy->prejudgeMovePointWithTime(seconds);
    };
    Vec2 shot = from;
    Vec2 meeting = enemy->getAimedPoint();
    if (speed <= 0)
        return (meeting - from).heading();

    float seconds = 0;
    for (int guess = 1;; ++guess) {
        const float way = shot.distance(meeting);
        const Vec2 ahead = enemyAfter(seconds + way / speed);
        if (guess == guesses)
            return (ahead - from).heading();
        const float flown = std::min(way, shot.distance(ahead));
        shot += Vec2::polar((ahead - shot).heading(), flown);
        seconds += flown / speed;
        meeting = enemyAfter(seconds);
    }
}
