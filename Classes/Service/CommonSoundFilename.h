/*
 * Gives names to sound files that are played by name, and builds the file names of enemy poses and
 * attacks from an enemy's name.
 */
#pragma once
#include <string>

// Sounds that enemies and a few others play by file name, through AudioSer.
struct CommonSoundFilename {
    static constexpr const char* DONUT_SWIRL_START_FILE = "甜甜圈_漩涡弹出现.mp3";
    static constexpr const char* DONUT_SWIRL_END_FILE = "甜甜圈_漩涡弹回收.mp3";
    static constexpr const char* ENEMY_CRASH_WALL_FILE = "阳伞_冲刺撞墙.mp3";
    static constexpr const char* ENEMY_APPEAR_FILE = "怪物消失.mp3";          // the sound of vanishing
    static constexpr const char* ENEMY_DISAPPEAR_FILE = "怪物消失后出现.mp3"; // the sound of coming back
    static constexpr const char* ENEMY_SPLIT = "怪物分裂.mp3";
    static constexpr const char* ENEMY_ATTACK_BOSS_BIG = "连续弹幕.mp3";
    static constexpr const char* ENEMY_BOSS_UMBRELLA_SPIN = "阳伞_旋转.mp3";
    static constexpr const char* ENEMY_LASER = "怪物激光.mp3";
    // EffectType::enemyRush has the same file; started by this name, it bypasses that effect's
    // limit.
    static constexpr const char* ENEMY_RUSH = "怪物减速冲刺.mp3";
    static constexpr const char* ENEMY_POPCORN_BLAST = "爆米花爆炸.mp3";
    static constexpr const char* ENEMY_POPCORN_WARN = "爆米花警告.mp3";
    static constexpr const char* OWL_ACTIVE = "猫头鹰激活.mp3";
    static constexpr const char* PLAYER_SKILL_ANYINGSHEXIAN = "暗影射线.mp3";

    // "布丁" gives "pose_布丁.mp3". The name goes in unchecked, so it must match the spelling in the
    // file name exactly.
    static std::string getEnemyPoseSoundFile(const std::string& name) { return "pose_" + name + ".mp3"; }
    static std::string getEnemyAttackSoundFile(const std::string& name) { return "普攻_" + name + ".mp3"; }
};
