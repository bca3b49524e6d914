#pragma once

// What the game names when it reports to VelmoraEventMgr. The numbers go into the events.

enum class VqGuideType { Move = 0, Attack = 1, ChooseSkill = 2 };

enum class VqUnlockSystem { Normal = 0, Hard = 1, Challenge = 2, Endless = 3 };

enum class VqItemType { Skin = 0, SkillBook = 1, Skill = 2, Artifact = 3 };

enum class VqGetDiamondMethod {
    None = 0, // is not reported
    Video = 1,
    Settlement = 2,
    Comment = 3,
    Purchase = 4,
    Compensation = 5,
    RedeemCode = 6,
};

enum class VqCostDiamondMethod { Skin = 0, SkillBook = 1, DayChallenge = 2, Mission = 3, Gemstone = 4 };

enum class VqModuleType { Init = 0 };

enum class VelmoraADResult { Success = 0, Fail = 1, Skip = 2 };
