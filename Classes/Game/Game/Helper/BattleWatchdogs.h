#pragma once
#include "engine/node/Node.h"
#include <vector>

class BaseEnemy;
class CharacterEntity;

// Hurts the mage once a second for as long as an enemy touches him. Enemies and he make no physical contact, so it
// compares their places in each frame. A battle room has one as its child.
class PlayerEnemyBodyContactChecker : public Node {
public:
    PlayerEnemyBodyContactChecker() { startUpdates(); }
    void update(float dt) override;

private:
    void enemyPlayerStartContact(BaseEnemy* enemy);
    void enemyPlayerSeparate(BaseEnemy* enemy);

    std::vector<const BaseEnemy*> m_touching;
};

Rect getCharacterBoundBox(const CharacterEntity* character); // a flat box around its feet
Size getTouchArea(const BaseEnemy* enemy); // around its feet: the mage is hurt when his own are within

// Kills an enemy that has got out of the map, where it would keep the room from ever being cleared.
class CheckGameBattleBug : public Node {
public:
    CheckGameBattleBug();
    void update(float) override { checkEnemyOutOfMap(); }

private:
    void checkEnemyOutOfMap() const;

    Rect m_allowed;
};

// Starts what the mage's values do during a battle.
struct BattleActionMgr {
    static void onBattleStart();
};
