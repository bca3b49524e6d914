#pragma once

// Every skill that the mage can hold. Saved runs store the numbers. Beside each stands its name in pinyin, by which
// the classes of its effect go. SkillHandlers.cpp says what each one does.
enum class SkillType : int {
    fireMissile = 0,      // Huoyandan
    fireOrb = 1,          // Huoqiu
    frontArrow = 2,       // Zhengxiangjian
    burstArmor = 3,       // Baoliehujia
    fireBomb = 4,         // Yanbaozhadan
    attackUp = 5,         // Gongjilizengjia
    fireballSpell = 6,    // Huoqiushu
    restoreArmor = 7,     // Huifuhujia
    dragonSlash = 8,      // Longpozhan
    iceMissile = 9,       // Hanbingdan
    iceOrb = 10,          // Bingqiu
    wallBounce = 11,      // Qiangbifandan
    frostArmor = 12,      // Bingshuanghujia
    walkingArmor = 13,    // Yidonghujia
    iceBomb = 14,         // Hanbingzhadan
    armorUp = 15,         // Zengjiahujia
    iceArrow = 16,        // Hanbingjian
    regenerate = 17,      // Huixue
    blizzard = 18,        // Baofengxue
    iceWheel = 19,        // Hanbinglunpan
    poisonMissile = 20,   // Duyedan
    poisonOrb = 21,       // Duqiu
    ricochet = 22,        // Danshe
    poisonArmor = 23,     // Liejiaduwu
    swiftArmor = 24,      // Jisuhujia
    poisonBomb = 25,      // Duyezhadan
    dodgeUp = 26,         // Zengjiashanbi
    poisonPotion = 27,    // Duyeyaoji
    poisonShock = 28,     // Duwuchongji
    polymorph = 29,       // Bianxingshu
    thornSpikes = 30,     // Jingjidici
    thunderMissile = 31,  // Leidiandan
    thunderOrb = 32,      // Leiqiu
    scatterShot = 33,     // Sanshe
    chargedArmor = 34,    // Chongnenghujia
    lightningArmor = 35,  // Liejiashandian
    thunderBomb = 36,     // Leidianzhadan
    attackSpeedUp = 37,   // Zengjiagongsu
    energySurge = 38,     // Nengliangyongdong
    lightningNova = 39,   // Shandianxinxing
    thunderWrath = 40,    // Leishenzhinu
    darkMissile = 41,     // Anzhidan
    darkOrb = 42,         // Anqiu
    rapidFire = 43,       // Lianxusheji
    invincibleArmor = 44, // Wudihujia
    deathRayArmor = 45,   // Liejiasiguang
    darkBomb = 46,        // Anyingzhadan
    critChanceUp = 47,    // Zengjiabaojilv
    superMissile = 48,    // Chaojifeidan
    arcaneMissile = 49,   // Aoshufeidan
    shadowRay = 50,       // Anyingshexian
    fireNecklace = 51,    // Huoxianglian
    iceNecklace = 52,     // Bingxianglian
    poisonNecklace = 53,  // Duxianglian
    thunderNecklace = 54, // Leixianglian
    darkNecklace = 55,    // Anxianglian
    fireElf = 56,         // Huojingling
    iceElf = 57,          // Bingjingling
    poisonElf = 58,       // Dujingling
    thunderElf = 59,      // Leijingling
    darkElf = 60,         // Anjingling

    afterLast // no skill: a new one goes above this
};

constexpr int skillTypeCount = int(SkillType::afterLast);
