#pragma once
#include "Classes/Base/BaseNode.h"
#include <vector>

class BaseBullet;
class SkillRuneNode;

// Draws the runes near the mage to him, which sets them off. The battle room shows one when its battle starts.
class PlayerAbsorbRune : public BaseNode {
public:
    static void show(); // on the mage
    static void absorbRune(SkillRuneNode* rune);

    PlayerAbsorbRune();

protected:
    void update(float dt) override;

private:
    float m_radius;
};

// The circle on the floor that shows how far he draws runes in. The rune magnet adds it to the map parent.
class PlayerAbsorbArea : public BaseNode {
public:
    PlayerAbsorbArea();

protected:
    void update(float dt) override;
};

// A hole that swallows the enemy bullets that touch it. The room's contact handling hands them to it.
class PlayerAbsorbBulletNode : public BaseNode {
public:
    PlayerAbsorbBulletNode();

    void tiePhysics(float radius);
    void absorbBullet(BaseBullet* bullet);

protected:
    void update(float dt) override;

private:
    struct Caught {
        Weak<BaseBullet> bullet;
        float startDistance;
    };
    std::vector<Caught> m_caught;
};
