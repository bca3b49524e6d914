#pragma once
#include "Classes/Service/Types/EnemyType.h"
#include <optional>
#include <string_view>

// What sets a family of enemies apart beyond its rows. The code asks these, never the family's name; the defaults
// are a plain enemy.
struct EnemyTraits {
    static EnemyTraits of(std::string_view family, EnemyType rank); // by the table in EnemyConfig.cpp

    enum class Body { plain, ringedByGears, questionMark };
    enum class OwnAttacks { none, selfBlast, gears, mortar, cobweb, icing, eggRings, heartSplit };

    // The moments at which its animations leave and meet the floor, in seconds.
    struct HighJump {
        float takeOffDelay = 0;
        float landingLead = 0;
    };

    // How its skeleton is made.
    bool drawnLookingRight = false;
    bool turnsOnlyToRush = false;
    const char* breedBone = "breedcenter";

    // What it can do.
    Body body = Body::plain;
    OwnAttacks ownAttacks = OwnAttacks::none; // BaseEnemyAttacks.cpp has them by number
    std::optional<HighJump> highJump = {};    // without one it cannot drop from the high air
    bool bouncesAndSheds = false;             // BossJellyLoopManager leads it, in place of its normal loops

    // How it takes the common steps.
    bool creepsSideways = false;
    bool aimsAtFeet = false;
    bool alwaysHopsHigh = false;
    bool rushLeavesBullets = false;

    // How it enters the room.
    bool startsUnmirrored = false; // in either half of the room: it breeds to the side that it is drawn to
    bool bornRunningAway = false;  // from the enemy that bred it
    bool bornFacingItsJump = false;

    // How it counts, and dies.
    bool cheapKill = false;  // like an enemy that was bred: it leaves no rune, and feeds the staffs little
    bool partOfBoss = false; // one of those that a boss splits into: its HP is a share of hers
    bool sharesBossBar = false;
    bool seldomBurstsByCurse = false;
    bool splashesLikeBlood = false;
};
