#pragma once
#include "Classes/Game/Room/GameLayerBattleBase.h"

class ArtifactSelectBoardBar;
class BaseSkeletonAnimation;

// The rabbit's bar: a room without enemies, with a heart to heal at and a counter that sells artifacts. It draws a
// floor of its own, and its doors open when the mage walks up to them.
class GameLayerBar : public GameLayerBattleBase {
public:
    bool init() override;

    // All is laid out in the bar's own cells, from the left end of the line behind the counter.
    Vec2 getTopGroundPoint(float rowsDown, float columns) const;
    Rect getCounterArea() const; // where the rabbit notices the mage

protected:
    void onEntered() override;
    void onLeft() override;

private:
    void initGroundBricks();
    void initBorder();
    void initGroundItems();
    void initLamp();
    void initBarCounter();
    void initStool();
    void initExitTips();
    void initCounterPlayerChecker();
    void doSomethingOnBar();
    void onPlayerBarCounterTrigger();
    void showBuyArtifactBoard();
    void onPlayerBuyArtifactComplete();

    Vec2 getCarpetPoint() const { return getTopGroundPoint(7.5f, 3.5f); }

    Rect m_floor;
    float m_cellSize = 0;
    Node* m_ground = nullptr;
    Node* m_exitHints = nullptr;
    Node* m_counterTip = nullptr;
    BaseSkeletonAnimation* m_bartender = nullptr;
    Strong<ArtifactSelectBoardBar> m_shop; // lies in the scene, above the room
};
