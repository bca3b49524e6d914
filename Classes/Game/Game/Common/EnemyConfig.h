#pragma once
#include "Classes/Game/Game/Common/EnemyTraits.h"
#include "Classes/Service/Types/CharacterState.h"
#include "Classes/Service/Types/EnemyType.h"
#include "engine/core/Object.h"
#include "engine/math/Color.h"
#include "engine/math/Vec2.h"
#include <map>
#include <string>
#include <vector>

class TableRow;

// One kind of enemy, a row of "enemy_config.xml": its look, size, strength and sounds.
// What it does in battle stands in its EnemyChapterConfig.
struct EnemyConfig : Object {
    EnemyConfig() = default;
    explicit EnemyConfig(const TableRow& row);

    bool isNormal() const { return type == EnemyType::normal; }
    bool isElite() const { return type == EnemyType::elite; }
    bool isBoss() const { return type == EnemyType::boss; }
    bool isSkeletonExisted() const; // has a look of its own for its rank; an elite without one is tinted
    Color3B getRandColor() const;

    int monsterId = 0;
    EnemyType type = EnemyType::none;
    std::string name;        // the family
    std::string displayName; // simplified Chinese, to be translated where it is shown
    EnemyTraits traits;      // of its family and rank

    std::string animName; // of the skeleton
    float animScale = 0;
    CharacterState defaultAnim = CharacterState::none;
    std::vector<CharacterState> rereAnims;                // taken up again after an interruption
    std::map<CharacterState, CharacterState> appendAnims; // what follows a one-time state
    std::map<CharacterState, float> animTimeScales;
    std::map<CharacterState, float> animDelays; // seconds from the start of a state to its attack

    bool ground = false; // else it flies
    int hp = 0;
    int contactHurt = 0;
    bool repelEnabled = false;
    int normalRepel = 0; // knock-back level of a hit
    int deadRepel = 0;
    bool soft = false;
    std::vector<std::string> particles; // words in the names of the crumbs that it bursts into
    std::vector<Color3B> colors;

    bool enableFlip = false;
    bool enableRotate = false;
    bool hurtFlip = false; // faces a hit that knocks it back, even without enableFlip
    bool useBodyCenterAsShootCenter = false;

    // Ratios are fractions of the skeleton's size.
    float shootCenterRatio = 0;
    int gunDistance = 0; // from the shoot centre to the muzzle
    float bodyCenterRatio = 0;
    float physicsCenterOffsetRatio = 0;
    Size physicsSizeRatio;
    Size bodySizeRatio;
    float headHeightRatio = 0;
    float rotateCenterRatio = 0;

    std::string attackSoundFile; // empty: none
    float poseSoundDelay = 0;    // seconds
    bool shootAble = false;      // else it has neither hit box nor HP bar
};

// Some stores want no red splashes: there the cherry bursts in purple.
void checkAdjustEnemyParticle(EnemyConfig& config, std::string_view channel);
