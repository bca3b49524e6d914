#pragma once
#include "Classes/Service/Types/CharacterState.h"
#include "Classes/Service/Types/EnemyActionType.h"
#include "engine/core/Object.h"
#include <string>
#include <vector>

class TableRow;

// How the step after this one is found. Any other number means `next`.
enum class LoopCompleteType : int {
    next = 0,
    byPlayerDistance = 1, // the next one if the player is near and in sight, else completeOffset further on
    byAction = 2,         // the step's action goes on by itself
};

enum class LoopAnimFlip : int { keep = 0, unmirrored = 1, mirrored = 2 };

// One step of an enemy's behaviour, a row of "enemy_loop_config.xml": an action, its animation and its sound.
// Each run draws a repeat count, which multiplies both its amount and its time. Times are seconds.
struct EnemyLoopConfig : Object {
    EnemyLoopConfig() = default;
    explicit EnemyLoopConfig(const TableRow& row);

    int loopId = 0;
    EnemyActionType actionType = EnemyActionType::wait;
    int actionSubType = 0;
    int firstData = 0;
    std::vector<int> actionData; // never shorter than its kind needs
    bool isMove = false;         // only such steps follow the enemy's speed
    float firstDataValue = 0;    // the amount of one repeat

    int barrageId = 0;
    int barrageValue = 0;
    bool barrageFlag = false; // fired from the centre, without the step's sound
    float barrageDelay = 0;

    int jumpCells = 0;
    float jumpTime1 = 0; // waiting
    float jumpTime2 = 0; // in the air

    int createEnemyId = 0;
    int createEnemyCount = 0;

    int laserValue1 = 0;   // kind of beam
    int laserValue2 = 0;   // number of beams
    float laserAngle = 0;  // the sweep, radians
    float laserValue4 = 0; // greatest length
    bool hasLaserData = false;
    float laserTime = 0; // of the warning line

    float actionTime = 0; // of one repeat
    int ratioMin = 1;     // the repeat count
    int ratioMax = 1;
    float extentMin = 1; // a random factor, handed to the shots
    float extentMax = 1;

    CharacterState actionAnim = CharacterState::none;
    CharacterState appendAnim = CharacterState::none;
    float animTimeScale = 0; // playback speed
    LoopAnimFlip animFlip = LoopAnimFlip::keep;
    std::vector<CharacterState> actionSpecAnims;

    LoopCompleteType completeType = LoopCompleteType::next;
    int completeDistance = 0;
    int completeOffset = 0;

    bool enableRepel = false;
    float frequenceTag = 0; // how much the run's frenzy shortens this step; 0: not at all
    std::string soundFile;
    float soundTime = 0; // for how long it repeats; 0: once
};

bool isMoveAction(EnemyActionType type);
