/*
 * Reads one bullet from its table row. Several columns pack a kind and its arguments into one
 * cell, joined by "_": the first number picks the kind and the rest fill the argument fields,
 * whose meaning depends on that kind. The blast radius is not stored but computed from the hurt
 * kind and its argument.
 */
#include "Classes/Game/Game/Common/BulletConfig.h"
#include "Classes/Service/Tables/Table.h"
#include "Classes/Service/Tables/TableWords.h"
#include "Classes/Util/QzStringUtil.h"

BulletConfig::BulletConfig(const TableRow& row)
{
    bulletId = row.integer("bullet_id");
    imageId = row.integer("image_id");
    const std::vector<int> frames = row.integers("frames", "_", 1);
    // A cell "8_12" means 8 frames at a rate of 12; "8" alone leaves the default rate of 10.
    frameCount = row.within("frames", frames[0], 0, 99);
    if (frames.size() > 1)
        frameRate = frames[1];
    attribute = row.word("attribute", attributeNames);
    imageScale = row.number("image_scale");
    hasAnim = row.text("anim_name").size() > 2; // the table writes a dash for none
    if (hasAnim)
        animName = row.text("anim_name");

    std::vector<float> physics = QzStringUtil::cutStringToVectorFloat(row.text("physics"), ",");
    row.expectCount("physics", physics.size(), 3);
    // After a wrong count is reported, missing values become 0.5 and surplus ones are dropped, so
    // the three reads below stay in range: "0.4" gives 0.4, 0.5 and 0.5.
    physics.resize(3, 0.5f);
    anchorY = physics[0];
    bodyWidthRatio = physics[1];
    bodyHeightRatio = physics[2];

    const std::vector<int> hurtKind = row.integers("hurt_type", "_", 1);
    hurtType = BulletHurtType(hurtKind[0]);
    hurtTypeArg = getVecValue(hurtKind, 1);
    hurt = row.integer("hurt");

    const std::vector<int> split = row.integers("split", "_", 1);
    splitType = BulletSplitType(split[0]);
    splitBarrageId = getVecValue(split, 1);
    splitArg = getVecValue(split, 2);
    // From milliseconds to seconds: 1500 gives 1.5.
    splitArgSeconds = float(splitArg) / 1000;

    const std::vector<int> move = row.integers("move_type", "_", 1);
    moveType = BulletMoveType(move[0]);
    moveArg1 = getVecValue(move, 1);
    // The same argument is kept both as a number and as a yes or no; the move type decides which
    // one counts.
    moveFlag = moveArg1 != 0;
    moveArg2 = getVecValue(move, 2);

    speedType = row.integer("speed_type");
    tail = row.integer("tail");
    reflectTimes = row.integer("reflect_times");
    ignoreObstacle = row.flag("ignore_obstacle");
    blastOnContactCharacter = row.flag("blast_on_contact_character");
    shadowEnable = row.flag("shadow_enable");
    blastType = BulletBlastType(row.integer("blast_type"));
}

// An area bullet with argument 40 hurts within 50.
float BulletConfig::blastRadius() const { return hurtType == BulletHurtType::area ? 1.25f * float(hurtTypeArg) : 0; }
