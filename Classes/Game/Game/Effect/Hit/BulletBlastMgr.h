#pragma once
#include "Classes/Game/Game/Effect/BaseGameEffect.h"

class BaseBullet;

// The sparks of an ordinary bullet's end: a small ring and four lines in its colour.
class BulletBlastEffect03 : public BaseGameEffect {
public:
    BulletBlastEffect03* show(Color3B color, bool ring);

    // Earlier looks, which no bullet has any more.
    void showBlastAnim(bool big);
    static void runLightAction(Node* node); // flickers white without end

private:
    void showBlastRing(Color3B color);
};

// Puts the sparks of a bullet on the map, in its colour and by its size. GameEffectHelper decides which bullets get
// them. Every call shows a blast, however many there are on that cell already.
struct BulletBlastMgr {
    static void show(BaseBullet* bullet, Vec2 point) { showBulletBlsatEffect(bullet, point, false); }
    static BulletBlastEffect03* showBulletBlsatEffect(BaseBullet* bullet, Vec2 point, bool noRing);
    static int parseInt(Vec2 point); // one number for the cell of a map point
};
