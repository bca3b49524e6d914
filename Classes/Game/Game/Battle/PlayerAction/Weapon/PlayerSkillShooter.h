#pragma once
#include "Classes/Base/BaseNode.h"

class BaseSprite;

// Fires a skill's objects one after another, each straight to the wall, where it is removed. It hangs itself on
// the room and leaves after its last shot.
class PlayerSkillShooter : public BaseNode {
public:
    enum class TowardType {
        aimed = 0, // at the skills' target, with a random spread
        ring = 1,  // evenly all around, the first at the target
    };
    struct ShootParameter {
        TowardType toward = TowardType::aimed;
        int reflections = 0;
        int circleCount = 16; // directions of a ring, at most
    };
    // Makes one object and adds it to the map. Null, as from an owner that is gone, skips the shot.
    using Creator = Function<BaseSprite*(int index, float angle)>;

    static void show(int count, float speed, float interval, Creator create, Function<void(Node*)> onEnd,
                     ShootParameter parameter);
    static Function<float(int index)> createAngleFunc(int count, ShootParameter parameter);
};
