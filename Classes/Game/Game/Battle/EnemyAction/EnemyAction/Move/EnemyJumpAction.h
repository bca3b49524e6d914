#pragma once
#include "Classes/Game/Game/Helper/Cells/MapPos.h"
#include "engine/core/Function.h"

class BaseEnemy;

// One jump of an enemy onto a cell: take-off, arc and landing, all held by its pauses. The jumping steps of the loops
// use it, and so does an enemy that is born during the battle.
struct EnemyJumpAction {
    enum class JumpHeightType { slide, low, middle, high, higher, highest }; // from `high` on it lands with a thud

    static void show(BaseEnemy* enemy, float delay, float duration, MapPos cell, JumpHeightType height,
                     bool switchPhysics = false, Function<void()> onLanded = {});
    static float getJumpHeight(JumpHeightType height);
};

EnemyJumpAction::JumpHeightType getJumpHeightTypeWithBrickCount(const BaseEnemy* enemy, int cells);

// Onto a free cell that many cells away, in any direction; on the spot when there is none.
struct EnemyJumpToNearBrick {
    static void show(BaseEnemy* enemy, float delay, float duration, int cells, EnemyJumpAction::JumpHeightType height);
};

// Up to that many cells toward the mage. A mark on the floor tells him where.
struct EnemyJumpToPlayer {
    static void show(BaseEnemy* enemy, float delay, float duration, int cells, bool showTarget,
                     EnemyJumpAction::JumpHeightType height);
    static MapPos computeTargetMapPos(const BaseEnemy* enemy, int cells);
};

// A short hop toward the mage, slanting left and right in turn.
struct EnemyJumpLRCloseToPlayer {
    static void show(BaseEnemy* enemy, float delay, float duration);
};
