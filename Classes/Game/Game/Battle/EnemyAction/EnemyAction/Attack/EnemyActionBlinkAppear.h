#pragma once
#include "Classes/Game/Game/Battle/EnemyAction/EnemyActionBase.h"
#include "Classes/Game/Game/Helper/Cells/MapPos.h"

// An enemy vanishes in a burst of colour and shows up elsewhere, all within a given time that its pauses do not
// stretch. Meanwhile it can neither hurt nor be hit.
class EnemyActionBlinkAppear : public EnemyActionBase {
public:
    enum class PosType : int { nearPlayer = 1, center = 2 }; // any other number means `center`

    // It takes at least as long as its "blink" and "appear" animations.
    static void show(BaseEnemy* enemy, float duration, PosType posType, Function<void()> onComplete = {});

    explicit EnemyActionBlinkAppear(BaseEnemy* enemy) : EnemyActionBase(enemy) {}
};

// The same without a fixed total time, to a random cell far from where it was and not near the mage.
struct EnemyDisappearAndReappear {
    static void show(BaseEnemy* enemy, Function<void()> onComplete, float hiddenSeconds);
    static MapPos findTargetPos(const BaseEnemy* enemy);
};
