#pragma once
#include "engine/core/Object.h"
#include <vector>

class TableRow;
struct BulletConfig;

enum class BarrageType : int { plain = 1, turning = 2 }; // a turning one spreads its waves over a full circle
enum class BarrageToward : int { fixedAngle = 1, player = 2, callersAngle = 4, lastWave = 5, facing = 6 };

// One fan of bullets. Those from gapFrom to gapTo, counted from 0, are left out.
struct BarrageScatter {
    int bulletCount = 0;
    float angleStep = 0; // radians
    int gapFrom = -1;
    int gapTo = -1;
};

// A pattern of enemy bullets, a row of "enemy_barrage_config.xml".
// It has waves, a wave has volleys, a volley is a fan, and each ray of the fan may be a row of bullets side by side.
struct EnemyBarrageConfig : Object {
    EnemyBarrageConfig() = default;
    explicit EnemyBarrageConfig(const TableRow& row);

    const BulletConfig* getBulletConfig() const;

    int barrageId = 0;
    int bulletId = 0;
    BarrageType barrageType = BarrageType::plain;
    float startDelay = 0;   // seconds
    float waveInterval = 0; // seconds; 0 stands for 0.1
    int waveCount = 1;
    int volleyCount = 0;
    std::vector<BarrageScatter> scatters; // one for all waves, or one for each
    int rowCount = 0;
    int rowSpacing = 0;
    BarrageToward towardType = BarrageToward::callersAngle;
    int towardAngle = 0;  // degrees
    int offsetRandom = 0; // degrees, on every wave after the first
    int offsetStable = 0; // degrees, on odd waves
};
