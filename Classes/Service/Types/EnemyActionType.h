#pragma once

// What an enemy does in one step of its behaviour. The loop table stores the numbers.
enum class EnemyActionType : int {
    wait = 0,
    faceMoveToPlayer = 1,
    oldWander = 2, // loaded as wander
    move = 3,
    followPlayer = 4,
    jumpToNearBrick = 5,
    crashBounce = 6,
    jumpToPlayer = 7,
    barrage = 8,
    aimPlayer = 9,
    uniqueAttack = 10,
    createEnemys = 11,
    postWall = 12,
    attackFromHighAir = 13,
    wander = 14,
    move45 = 15,
    horAndVer = 16,
    rushSlowDown = 17,
    shootLaser = 18,
    towardToPlayer = 19,
    rushTowardReady = 20,
    jumpLRClose = 21,
    move2 = 22,
    blinkAppear = 23,
    createEnemyWithPoint = 24,
    jumpFollowPlayer = 25,
};
