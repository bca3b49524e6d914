#pragma once
#include "Classes/Service/Types/SkillAttribute.h"
#include "engine/core/Object.h"
#include <string>

class TableRow;

enum class BulletMoveType : int {
    straight = 0,
    curve = 1,
    parabola = 2,
    follow = 3,
    slowdown = 4,
    slowdownAndContinue = 5,
    sPath = 6,
    turnAround = 7,
};
enum class BulletHurtType : int { contact = 0, area = 1 };
enum class BulletSplitType : int { none = 0, atEnd = 1, airBurst = 2, inPlace = 3 };
enum class BulletBlastType : int { none = 0, sparks = 1, elementMist = 2 };

// One kind of bullet, the mage's or an enemy's: a row of "bullet_config.xml".
// It says how the bullet looks, flies, hurts and ends.
struct BulletConfig : Object {
    BulletConfig() = default;
    explicit BulletConfig(const TableRow& row);

    float blastRadius() const; // within which it hurts when it lands; 0: only its touch does

    int bulletId = 0;
    int imageId = 0;    // "bullet_<imageId>_<frame>.png"
    int frameCount = 0; // 1: a still picture
    int frameRate = 10;
    SkillAttribute attribute = SkillAttribute::none;
    float imageScale = 0;
    bool hasAnim = false;
    std::string animName;

    BulletHurtType hurtType = BulletHurtType::contact;
    int hurtTypeArg = 0; // size of the blast that is seen
    int speedType = 0;   // an enemy bullet's speed class, 1 to 5
    float bodyWidthRatio = 0;
    float bodyHeightRatio = 0;
    float anchorY = 0;
    int tail = 0; // 0: none
    int reflectTimes = 0;

    BulletSplitType splitType = BulletSplitType::none;
    int splitBarrageId = 0;
    int splitArg = 0; // milliseconds until it splits in place
    float splitArgSeconds = 0;

    bool ignoreObstacle = false;
    int hurt = 0;
    BulletMoveType moveType = BulletMoveType::straight;
    bool moveFlag = false; // the side to which it curves
    int moveArg1 = 0;      // where it slows down or turns
    int moveArg2 = 0;
    bool blastOnContactCharacter = false;
    bool shadowEnable = false;
    BulletBlastType blastType = BulletBlastType::none;
};
