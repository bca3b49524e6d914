#pragma once

// The sound effects that AudioSer plays. The numbers left out are silent.
enum class EffectType {
    none = 0,

    // Screens and the shop
    confirm = 1,
    close = 2,
    invalidTap = 3,
    scoreLineIn = 4,
    skinChanged = 5,
    skillBookChanged = 6,
    diamondsCollected = 7,
    envelopeOpened = 8,
    gemstoneDraw = 9,
    gemstoneDrawn = 10,
    curseReceived = 11,

    // The player
    magicArrow = 12,
    footstep1 = 13,
    footstep2 = 14,
    playerDies = 15,
    hpRestored = 16,
    armorRestored = 17,
    playerHurt = 18,
    beadGained = 19,
    beadsFull = 20,

    // Enemies
    enemyHit = 21,
    enemyBursts = 24,
    enemyLands = 27,
    enemyDies = 28,
    softBossBursts = 29,
    hardBossBursts = 30,
    enemyFrozen = 32,
    bigBulletSplits = 33,
    enemyJumps = 34,
    enemyRush = 35,
    parasolRush = 36,
    teapotSlam = 37,
    teapotMortarFired = 38,
    teapotMortarLands = 39,

    // Skills by element
    fireCast = 40,
    fireHit = 41,
    fireUltimate = 42,
    iceCast = 43,
    iceHit = 44,
    iceUltimate = 45,
    thunderCast = 46,
    thunderHit = 47,
    thunderUltimate = 48,
    darkCast = 49,
    darkHit = 50,
    darkUltimate = 51,
    poisonCast = 52,
    poisonHit = 53,

    // Single skills, artifacts and runes
    thorns = 54,
    bomb = 55,
    criticalHit = 56,
    shadowSurge = 57,
    arcaneMissile = 58,
    thornSpikes = 59,
    thornSpikesAgain = 60,
    shieldUp = 61,
    shieldGone = 62,
    bigFireBallBlast = 63,
    runeTriggered = 64,
    runeAppears = 65,
    turnedIntoSheep = 66,
    blizzardStrike = 67,

    // Rooms and rewards
    coinFlips = 68,
    coinCollected = 69,
    chestOpens = 70,
    chestAppears = 71,
    liftOpens = 72,
    liftLeft = 73,
    barKeeperWakes = 74,
    barPurchaseDone = 75,
    barHeals = 76,
    skillBookAppears = 77,
    bossBanner = 78,
    artifactGained = 79,
    turntableAppears = 86,
    turntableSpins = 88,

    // The skill page
    skillBookOpened = 80,
    cardPlaced = 81,
    cardUpgraded = 82,
    cardsRefreshed = 83,
    cardTapped = 84,
    elementCombo = 85,
};

constexpr int effectTypeCount = 89; // one more than the highest number
