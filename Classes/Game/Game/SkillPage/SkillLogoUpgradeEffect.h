#pragma once
#include "Classes/Base/BaseNode.h"

class SkillLayer;
class SkillLogo;

// The show on a card of the bag whose skill has just gained a star: a flash and a shake, then a swell among rising
// lights. It hangs on the card, and leaves it as it lies at rest.
class SkillLogoUpgradeEffect : public BaseNode {
public:
    void show(SkillLayer* page, SkillLogo* card, Function<void()> onEnd);

private:
    void showBgLight();
    void showMaskLight(float seconds);
    void showShakeAction(float seconds);
    void showSwellAction(float seconds);
    void showSplashParticle();

    SkillLayer* m_page = nullptr;
    SkillLogo* m_card = nullptr;
};
