#pragma once

// The frame animations that AnimationSer knows.
enum class AnimType {
    lightning = 0,
    superLightning = 1,
    bodyLightning = 2, // on a body or on the ground
    bullet = 3,        // one for each animated bullet picture, told apart by its image id
    fireBlast = 4,
    thunderBall = 5,
    fireBall = 6,
    enemyBulletBlast = 7,
    playerBulletBlast = 8,
    playerHitArea = 11,
    thornsRising = 12,
    thornsSinking = 13,
    fireOrb = 14,
    iceOrb = 15,
    thunderOrb = 16,
    poisonOrb = 17,
    darkOrb = 18,
    xmasLights = 19,
};
