#pragma once
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillAction/PlayerSkillEffectBase.h"
#include "Classes/Game/Game/Battle/PlayerAction/SkillDetails.h"

struct BlastGrowth;

// The bomb of any element. It goes off where the mage stands: a growing ring that hurts and pushes enemies and wipes
// out their shots. With the right artifact its element bursts all around as well.
class PlayerSkillBomb : public PlayerSkillEffectBase {
public:
    explicit PlayerSkillBomb(const SkillDetails& details);

    void play() override;

private:
    void blast();
    void createPhysics(Vec2 point, const BlastGrowth& growth);
    void createAttEffect();

    SkillDetails m_details;
    float m_blastRadius;
};
