#pragma once
#include "Classes/Game/Game/Entity/GameEntity.h"

class BaseAnimController;
class CharacterMoveInfo;
class CharacterShader;
class HPBarBase;

// The base of the mage and of all enemies: a skeleton, feet that walls stop, and a box in which it can be hit.
// Points are in the parent's space, unless they are called "child" (its own) or "world".
class CharacterEntity : public GameEntity {
public:
    static constexpr int moveTag = 201; // of its move's action

    CharacterEntity();

    void setAnimController(BaseAnimController* controller, Vec2 bodyRatios); // the caller adds it as a child
    void createGroundPhysics(Size size, int kind);
    void createBodyPhysics(Size size, int kind, Vec2 offset); // the offset counts from the centre bone

    int getCharacterID() const { return m_id; }
    void setCharacterID(int id) { m_id = id; }
    BaseAnimController* getAnimController() const { return m_controller; }
    CharacterShader* getCharacterShader() const;
    HPBarBase* getHPBar() const { return m_hpBar; } // null for those that have none
    virtual bool isGroundEntity() const { return true; }

    Size getCharacterSize() const; // of the skeleton
    Size getCurrentSize() const override { return getCharacterSize(); }
    Size getRealBodySize() const { return m_realBodySize; } // without the air around it
    Size getPhysicsSize() const { return m_physicsSize; }
    virtual Vec2 getShootPoint() const { return getPosition() + getChildCenterPoint(); }
    virtual Vec2 getShadowPoint() const { return getPosition(); }
    Vec2 getChildCenterPoint() const { return getChildTopPoint() / 2; }
    Vec2 getChildTopPoint() const { return {0, getCharacterSize().height}; }
    Vec2 getChildCenterBonePoint() const;
    Vec2 getCenterBonePoint() const { return getPosition() + getChildCenterBonePoint(); }
    Vec2 getBodyCenterPoint() const override { return getCenterBonePoint(); }
    Vec2 getWorldBodyCenterPoint() const;
    Rect getWorldBoundBox() const override; // a slim box that stands on the feet
    Rect getGroundBoundBox() const { return Rect::around(getPosition(), m_footSize); }
    Rect getGroundWorldBoundBox() const { return Rect::around(getWorldPosition(), m_footSize); }

    // Flipped: the drawing is mirrored. The mage then looks left, but most enemies look right.
    virtual void setFlippedX(bool flipped);
    bool isFlippedX() const;
    void setFlippedXWithAngle(float heading); // looks that way; straight up or down changes nothing
    bool beingHurt() const;
    bool isAbleToFlipXWhenMoving() const { return !beingHurt(); }

    // With `recover` the box is back after the delay.
    void disableBodyPhysics(bool recover = false, float delay = 0);
    void disableFootPhysics(bool recover = false, float delay = 0);
    void disableBodyAndFootPhysics(bool recover = false, float delay = 0);
    void recoverBodyPhysics();
    void recoverFootPhysics();
    void recoverBodyAndFootPhysics();
    bool isEnableHurt() const;
    bool isFootPhysicsEnable() const;
    bool isPhysicsEnable() const; // a body on the character's own node
    Node* getBodyPhysicsNode() const { return m_bodyNode; }
    bool getEnableUpdateBodyPhysicsPosition() const { return m_bodyFollowsBone; }
    void setEnableUpdateBodyPhysicsPosition(bool follow) { m_bodyFollowsBone = follow; }

    // A move ends early where something blocks the feet. These answer the way (x, y) and the seconds (z) that remain.
    Vec3 setPhysicsBodyVelocity(Vec2 velocity, float seconds);
    Vec3 runMoveAction(Vec2 way, float seconds, bool evenIfDead = false);
    void runMoveActionWithRecord(Vec2 way, float seconds); // looks ahead; can be paused, resumed and foreseen
    void stopPhysicsBody();
    void stopMoveAction(bool clearRecord);
    bool isMoving() const { return bool(getAction(moveTag)); }
    Vec2 getCurrentVelocity() const { return m_velocity; }
    void setCurrentVelocity(Vec2 velocity) { m_velocity = velocity; }
    virtual Vec2 prejudgeMovePointWithTime(float seconds) const; // the way that the recorded move will have gone

    // On: the room leaves its cell and drawing order alone, as while it is in the air.
    bool getManualUpdatePos() const { return m_manualUpdatePos; }
    void setManualUpdatePos(bool manual) { m_manualUpdatePos = manual; }

    void setCharacterDead();
    void setCharacterRelive();

protected:
    // A move has ended at a blocker. Never called in the frame in which that move began.
    virtual void onMoveBlocked(Vec2 /*velocity*/, float /*reflectedAngle*/) {}
    CharacterMoveInfo* getMoveInfo() const;

    HPBarBase* m_hpBar = nullptr;

private:
    int m_id;
    BaseAnimController* m_controller = nullptr;
    Strong<CharacterShader> m_shader;
    Strong<CharacterMoveInfo> m_moveInfo;
    Node* m_footNode = nullptr;
    Node* m_bodyNode = nullptr;
    Size m_footSize;
    Size m_physicsSize;
    Size m_realBodySize;
    Vec2 m_velocity;
    bool m_manualUpdatePos = false;
    bool m_bodyFollowsBone = false;
};
