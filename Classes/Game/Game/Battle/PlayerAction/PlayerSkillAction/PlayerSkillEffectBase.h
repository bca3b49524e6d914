#pragma once
#include "Classes/Game/Game/Effect/BaseGameEffect.h"
#include "Classes/Game/Game/Helper/ShakeScreen.h"
#include "Classes/Service/EffectType.h"
#include "Classes/Service/Types/SkillAttribute.h"

// One use of a spell. The skill manager plays it, and perhaps once more when it has finished; ten seconds after its
// last play it leaves the map with all its children. It stands on the map's origin, so their points are the map's.
class PlayerSkillEffectBase : public BaseGameEffect {
public:
    virtual void play(); // wipes what an earlier play has left; who overrides it calls it first
    void checkPlayEffect(SkillAttribute attribute); // the element's flash and sound

    // Ask after play(), which may change them.
    bool getShowPlayingHint() const { return m_showPlayingHint; }
    bool getEnablePlayTwoTimes() const { return m_enablePlayTwoTimes; }
    bool getActionFinished() const { return m_actionFinished; }

protected:
    void onActionFinished();
    void setActionFinishDelay(float seconds); // 0 means one second
    void shakeShort();
    void shakeLong(ShakeScreen::StrengthType strength, ShakeScreen::TowardType toward,
                   float angle); // until it finishes

    bool m_showPlayingHint = true; // the mage glows until it has finished
    bool m_enablePlayTwoTimes = true;
    bool m_flashEnabled = true; // without the flash there is no sound either
    bool m_soundEnabled = true;
    bool m_useBigSkillSound = false;
    EffectType m_soundEffect = EffectType::none; // in place of the element's

private:
    void flash(SkillAttribute attribute);
    void playSound(SkillAttribute attribute);

    bool m_actionFinished = false;
    int m_longShakeId = ShakeScreen::noShake;
};
