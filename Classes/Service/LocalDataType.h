#pragma once

// The numbered values that outlive the program. The numbers are part of the saved data.
enum class LocalDataType {
    musicOn = 0,
    soundOn = 1,
    editorRoomId = 2,
    experience = 3,
    firstRoomGuide = 4, // still to be shown
    skinIndex = 5,
    skillBookIndex = 6,
    diamonds = 7,
    shakeOn = 8,
    damageNumbersOn = 9,
    firstStart = 10, // still to be handled
    dayChallengeUnlocked = 11,
    firstRun = 12, // the tutorial run is not won yet
    bestScore = 13,
    sentToRate = 14,
    normalRunWon = 15, // one after the tutorial run
    runsWon = 16,
    fixedJoystick = 17,
    allArtifactsUnlocked = 18, // the one-time unlock has been done
    language = 19,
    bestNormalRoom = 20,
    endlessUnlocked = 21,
    firstStartMark = 22, // written at the first start, read by nobody
    gemstoneDraws = 23,
    bestEndlessRoom = 24,
    abTestTag = 25,
    daysPlayed = 26,

    devSetting1 = 10001,
    devSetting2 = 10002,
    devSetting3 = 10003,
};
