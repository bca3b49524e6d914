#pragma once
#include "engine/core/Function.h"

// Where a rewarded video is offered.
enum class ADPositionType {
    None = 0,
    Diamond = 1,
    RefreshSkill = 2,
    RefreshArtifactElite = 3,
    RefreshArtifactBar = 4, // also every other room that is neither elite nor boss
    RefreshArtifactBoss = 5,
    RefreshMission = 6,
    Revive = 7,
    RandomCoin = 8,
    DayChallengeRefreshSkill = 9,
    DayChallengeRefreshArtifact = 10,
    DayChallengeRevive = 11,
    DoubleDiamond = 12,
};

// After which kind of room an interstitial is shown.
enum class ADIntlPositionType { None = 0, Room = 1, Boss = 2, EndlessBoss = 3 };

// The advertising networks, by the numbers that the Java side knows them by. Any: it chooses itself.
enum class ADPlatformType { Any = 0, Admob = 1, Corvane = 2, Tencent = 3, Baidu = 4, AdmobMedium = 5 };

// A request for a rewarded video. Exactly one of the first three functions closes it.
struct RWADParams {
    Function<void()> onFinish;
    Function<void()> onFail;
    Function<void()> onSkip;
    Function<void()> onShowSuccess;
    Function<void()> onNotReady;
    ADPlatformType platform = ADPlatformType::Any;
    ADPositionType position = ADPositionType::None;
};

// A request for an interstitial. Exactly one of the first two functions closes it.
struct IntlADParams {
    Function<void()> onFinish;
    Function<void()> onFail;
    Function<void()> onShowSuccess;
    Function<void()> onNotReady;
    ADPlatformType platform = ADPlatformType::Any; // the Java side is not told: it always chooses itself
    ADIntlPositionType position = ADIntlPositionType::None;
};
