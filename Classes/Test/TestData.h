#pragma once
#include <string>

// The developer's switches. The shipped game leaves them as they stand here; the setting
// "dev.NAME" raises s_NAME for one start, for instance dev.logEnable=1.
struct TestData {
    static void readSettings(); // once at start-up, before anything looks at a switch
    static void reset();        // all as shipped

    // Everywhere
    static inline bool s_logEnable = false;               // LogUtil writes its lines
    static inline bool s_devConfig = false;               // A/B tag 1; a double tap at home opens the developer page
    static inline bool s_closeSound = false;              // no sound effect is played or preloaded
    static inline bool s_testOriSound = false;            // sounds come from res/audio/sound_old/
    static inline bool s_testStandResolutionSize = false; // design size 1242 x 2689.344, with borders
    static inline bool s_physicsDebug = false;            // physics shapes are drawn

    // Progress
    static inline bool s_whiteVerson = false; // every artifact unlocked, 99 refreshes, diamonds and progress at start
    static inline bool s_diamondMax = false;  // 9999999 diamonds at start
    static inline bool s_passNormalMoode = false;        // start as if the normal mode had been won
    static inline bool s_openEndlessMode = false;        // endless mode never locked; test menu at the magic arrays
    static inline bool s_openAllArtifact = false;        // every artifact can be drawn
    static inline bool s_testMaxRefreshArtifact = false; // 999 refreshes on an artifact board
    static inline bool s_testMaxUseGameProgressDataTime = false; // a saved run can be resumed 999 times

    // Rooms and runs
    static inline bool s_readLocalData = true;     // the level table comes from the assets, not from the server
    static inline bool s_testingEnemyData = false; // level table guankias_test_enemy.xml
    static inline bool s_vqEditor = false;         // the server's level table is guankias_vq.xml
    static inline bool s_testNewMapInNormalProgress = false; // map 7 for the first three chapters
    static inline bool s_hardMode = false;        // the battle page starts the hard mode, which no button leads to
    static inline bool s_testEndlessLoop = false; // endless laps of two rooms a chapter, no bars or elites
    static inline bool s_useTestDataForEndless = false; // new endless runs get the test artifacts, skills and curses
    static inline int s_startTurnForEndless = 0;        // above 0: the lap in which a new endless run starts
    static inline bool s_disableDrops = false;          // a cleared room has neither its board of coins nor drops
    static inline bool s_testTurntable = false;         // every cleared room drops the wheel
    static inline bool s_testRewardNPC = false;         // the owl is in every lobby, and pays again and again

    // Enemies
    static inline bool s_testingMinEnemyHP = false;   // bosses have 50 HP, others 20
    static inline bool s_testingMaxEnermyHP = false;  // 100000 HP in test games
    static inline float s_testingMultEnermyHP = 0;    // above 0: factor on their HP in test games
    static inline bool s_disableEnemyLoop = false;    // no behaviour step runs
    static inline bool s_testEnemyBarrage = false;    // only steps of type 8 and 10 run
    static inline bool s_bossLoopInOrder = false;     // loops in order instead of at random
    static inline bool s_disableEnemyBarrage = false; // barrages fire nothing
    static inline bool s_disableRepel = false;        // living enemies are not knocked back
    static inline bool s_freezeBossEasily = false;    // as often as other enemies
    static inline bool s_disableContacts = false;     // no bullet, weapon or thorn touches anything

    // The player
    static inline bool s_disablePlayerBarrage = false;  // no normal shot
    static inline bool s_minHurtPlayer = false;         // every hit hurts by 1
    static inline bool s_maxHurtPlayer = false;         // every hit hurts by 10000
    static inline bool s_disableHurtPlayer = false;     // no hit hurts
    static inline bool s_testMaxRelive = false;         // 9999 revives in a run
    static inline bool s_testingDownTimeSkill = false;  // timed skills fire every 3 s
    static inline bool s_testingDownCountSkill = false; // counted skills fire every 5 shots

    // What a battle shows
    static inline bool s_disableCacheBullet = false;   // fresh bullets instead of pooled ones
    static inline bool s_disableBulletBlast = false;   // no bullet blasts
    static inline bool s_disableBulletShadow = false;  // no bullet shadows
    static inline bool s_disableShake = false;         // no screen shake
    static inline bool s_disableShowScoreText = false; // no damage numbers

    // Publisher and server
    static inline bool s_multLanguageForVelmora = false; // variants 0 and 1 offer languages too
    static inline bool s_noAD = false;                   // no interstitials; videos pay at once
    static inline bool s_testInteAD = false;             // a button in the settings shows an interstitial
    static inline bool s_testAskComment = false;         // the rating board comes after every run
    static inline bool s_testLocalServer = false;        // the server is port 8801 of the address below
    static inline constinit std::string s_testLocalServerIPString;
};
