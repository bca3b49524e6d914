#pragma once
#include "Classes/Game/Main/PlayerBarrageConfig.h"
#include "Classes/Game/Main/PlayerBaseData.h"
#include "Classes/Game/Main/SkillInfo.h"
#include "engine/core/Function.h"
#include <vector>

// What the room on the screen hears of the mage's HP and armour. Each room hands its own in, with itself as the
// owner of the functions.
struct PlayerBattleLinks {
    Function<void(bool hp, bool loss)> showChangeTips; // not HP: armour
    Function<void(int amount, bool maximumRaised)> showHeal;
    Function<void(int amount)> showMaximumLost;
    Function<void(int amount)> onArmorLost;
};

// The mage's state for one run: HP and armour with their rules, coins, and the skills in the bag. Battles, the skill
// page and artifacts change it; the game root resets it for each run and each room.
class PlayerData : public Object {
public:
    using HeldSkills = std::vector<Strong<HoldingSkillInfo>>;

    void resetDataOnNewGame(); // from the saved-run record, which also holds the start of a new run
    void resetDataOnNewGuankia();
    void resetDataOnDataChanged(); // the same in the middle of a room: the armour stays as it is
    void setBattleLinks(PlayerBattleLinks links) { m_battle = std::move(links); }

    PlayerBarrageConfig* getPlayerBarrageConfig() { return &m_barrage; }

    // HP lasts for the run. With `tips` a room shows the gain.
    void addCurrentHP(int amount, bool tips, bool maximumRaised = false);
    void subCurrentHP(int amount);
    void addHPCountValue(int amount, bool tips); // the maximum, and as much HP
    void subHPCountValue(int amount);
    void recoverFullHP(bool tips);
    bool isFullHP() const { return _getCurrentHPCount() == _getBaseHPCount(); }

    // Armour is full again in each room.
    int getFullArmor() const { return _getFullArmorCount(); }
    int getCurrentArmor() const { return _getCurrentArmorCount(); }
    void addCurrentArmor(int amount, bool tips);
    void subCurrentArmor(int amount);
    void addBaseArmorCountValue(int amount, bool tips); // for the rest of the run
    void addArmorCountValue(int amount);                // for this room
    void recoverFullArmor(bool tips) { addCurrentArmor(getFullArmor(), tips); }

    void isAttacked(int damage); // takes a hit: first on the armour, the rest on HP
    bool getHurtInGuankia() const { return m_hurtInRoom; }
    void setHurtInGuankia(bool hurt) { m_hurtInRoom = hurt; }
    int getNoDamageStreak() const { return m_noDamageStreak; } // rooms cleared in a row without a hit
    void setNoDamageStreak(int rooms) { m_noDamageStreak = rooms; }

    // Two artifacts make the mage grow with each hit, up to a cap. They take back their saved gain on a resume.
    void addHPCountOnHPLose(int amount);
    void addArmorCountOnArmorLose(int amount);
    void recoverLunaHPCount();
    void recoverAilunArmorCount();

    int getCoin() const { return m_coins; }
    bool canGetCoins() const; // a curse forbids it, and so does the artifact that pays for the last time
    void addCoin(int amount);
    void subCoin(int amount); // the caller has made sure that there are enough

    int getLevel() const { return m_level; } // the unlocked slots of the bag
    void setLevel(int level) { m_level = level; }
    void upgrade();
    // False from the opening of the skill page until a skill is taken: who takes none is paid coins.
    bool getSkillTraded() const { return m_skillTraded; }
    void setSkillTraded(bool traded) { m_skillTraded = traded; }

    // The bag and the side list. What is not there is null or -1.
    const HeldSkills& getSkillInfos(bool inBag) const { return inBag ? m_bag : m_sideList; }
    int getPosIndex(bool inBag, int slot) const; // its place in the list
    HoldingSkillInfo* getSkillInfo(bool inBag, int slot) const;
    bool isEnemyPos(bool inBag, int slot) const { return !getSkillInfo(inBag, slot); } // the slot is empty
    bool hasEmptyPos(bool inBag) const { return inBag && int(m_bag.size()) < m_level; }
    int getFirstEmptyPos(bool inBag) const;
    HoldingSkillInfo* pushSkill(bool inBag, SkillType type, int rank, int slot); // however full it is
    HoldingSkillInfo* insertSkill(SkillType type, int rank);                     // null when the bag is full
    void removeSkill(HoldingSkillInfo* skill);
    void pushBuffSkill(SkillType type, int rank); // for this room
    void pushArtifactSkill(SkillType type);       // for this run

    HoldingSkillInfo* getBagSkillInfo(SkillType type) const;
    bool isSkillTypeInBag(SkillType type) const { return getBagSkillInfo(type); }
    int getSkillTypeDrawNumber(SkillType type) const; // the sum of its ranks in both lists
    std::vector<SkillType> getBagSkillTypes() const;
    std::vector<SkillType> getBagSkillTypesWithRank(int rank) const;
    std::vector<HoldingSkillInfo*> getBagSkillInfos(int maxRank) const;
    int getSkillCountWithMaxRank(int maxRank) const { return int(getBagSkillInfos(maxRank).size()); }
    bool hasSkillToUpgrade() const { return getSkillCountWithMaxRank(SkillInfo::s_topRank - 1) > 0; }
    std::vector<HoldingSkillInfo*> getHoldingSkillInfos() const; // bag, then side list
    std::vector<SkillInfo*> getGameSkillInfos() const;           // those in play: bag, buffs, artifacts

    // The elements in the bag, as the start of the room found them.
    void computeSkillAttributeData();
    int getSameAttributeCount() const { return m_sameElementCount; } // skills of the most common one
    int getDiffAttributeCount() const { return m_distinctElementCount; }

    float getPlayerMoveVelocity() const;
    float getRotationBallCircleCycle(bool withSpeed) const; // seconds for one orbit
    float getAttBulletMoveVelocity() const;
    float getAttBulletFollowTime() const;

private:
    void addTestingSkill();
    void addRecordSkill();

    int m_level = 0;
    int m_coins = 0;
    int m_noDamageStreak = 0;
    bool m_hurtInRoom = false;
    bool m_skillTraded = true;
    int m_sameElementCount = 0;
    int m_distinctElementCount = 0;
    PlayerBarrageConfig m_barrage;
    HeldSkills m_bag;
    HeldSkills m_sideList; // has no slots to fill in play
    std::vector<Strong<SkillInfo>> m_buffSkills;
    std::vector<Strong<SkillInfo>> m_artifactSkills;
    PlayerBattleLinks m_battle;
};
