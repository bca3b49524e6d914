#pragma once
#include "Classes/Game/Game/Battle/PlayerAction/PlayerTimeCountSkillMgr.h"
#include "Classes/Service/Types/SkillAttribute.h"
#include "Classes/Service/Types/SkillType.h"

class BaseEnemy;
class FollowingElfSystem;
class PlayerRotationCircle;
class PlayerSkillEffectBase;
struct MapPos;
struct RotationBallInfo;
struct SkillDetails;
struct SkillHurtInfo;

struct AttackCountAction {
    Function<void()> action;
    int shots = 1;
};

// Turns the skills that the mage holds into what happens in one room. Every room has one; it hands each skill to its
// handler (SkillHandlers.cpp), which registers orbs, elves, runes or repeated actions here. Artifacts use the repeated
// actions too.
class PlayerSkillManager : public BaseNode {
public:
    PlayerSkillManager();
    ~PlayerSkillManager() override;

    // Makes orbs and elves anew, and counts the armour of skills afresh. Not `all`: in the middle of a room, so timers
    // and streams stay as they are.
    void refreshSkills(bool all);

    void onBattleStart();
    void onBattleStop() { m_timers->setPaused(true); }
    void onBattleResume() { m_timers->setPaused(false); }
    void changeRotationCircleTrackIfNeed(bool moving);
    void shootAttackCountAction(int shotNumber); // the first shot is 1
    void checkCreateRuneOnEnemyDead(BaseEnemy* enemy);

    // Timed actions count only if they are pushed before the battle starts. A first delay below 0 is one period.
    // Periods that are not above 0 are refused with a log line.
    void pushTimeCountAction(Function<void()> action, float period, TimeCountType type = TimeCountType::fixed,
                             float firstDelay = -1);
    void pushAttackCountAction(Function<void()> action, int shots);
    void pushRotationBallInfo(RotationBallInfo orbs);
    void pushElfHurtInfo(const SkillHurtInfo& elf);
    void pushArmor(int amount) { m_armor += amount; }
    void onCommonRuneSkill(const SkillDetails& details, Function<void()> effect); // its runes appear from now on

    void playPlayerSkillEffect(PlayerSkillEffectBase* effect, SkillType type);
    static void showSkillPlayingHint(SkillAttribute attribute, Function<bool()> isOver);
    static void showSkillPlayingHint(SkillAttribute attribute, float seconds);

private:
    void loadSkills(bool all);
    void showRotateBalls();
    void stopRotateBallsIfNeed();

    PlayerTimeCountSkillMgr* m_timers;
    std::vector<AttackCountAction> m_attackCountActions;
    std::vector<Function<void(MapPos)>> m_runesOnEnemyDead;
    std::vector<RotationBallInfo> m_ballInfos;
    Weak<PlayerRotationCircle> m_rotationCircle; // hangs on the map
    FollowingElfSystem* m_elves = nullptr;
    int m_armor = 0; // that skills add to the full armour of this room
};
