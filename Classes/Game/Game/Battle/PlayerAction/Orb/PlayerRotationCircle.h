#pragma once
#include "Classes/Base/BaseNode.h"
#include "Classes/Game/Game/Battle/PlayerAction/Orb/RotationBallInfo.h"
#include <vector>

class PlayerRotationBall;
class PRCAttackSystem;

// The ring of orbs that circles the mage and hurts what it touches. The skill manager builds a new one at each
// refresh and adds it to the map parent. The ring only carries a seat for each orb; the orbs lie on the map.
class PlayerRotationCircle : public BaseNode {
public:
    struct Orb {
        Strong<PlayerRotationBall> ball;
        Node* seat; // circles in the ring, whether the orb is on it or away
        float heading = 0;
    };

    PlayerRotationCircle(std::vector<RotationBallInfo> kinds, PRCActionInfo normal, PRCActionInfo big);

    // The places on the ring of each kind's orbs, mixed as well as they can be. `counts` are sorted, largest first.
    static std::vector<std::vector<int>> computeBallsPos(const std::vector<int>& counts);

    void changeToBigTrack() { runChangeTrackAction(m_bigTrack); }
    void recoverToNormalTrack() { runChangeTrackAction(m_normalTrack); }
    void removeAllBalls(); // also those that are away on an attack

    const std::vector<Orb>& getOrbs() const { return m_orbs; }
    float getMaxTrackSpeed() const;

protected:
    void onEntering() override;
    void update(float dt) override;

private:
    void initBalls(std::vector<RotationBallInfo> kinds);
    void runChangeTrackAction(PRCActionInfo track);
    Action makeLap(std::size_t orb, float fromRadius, PRCActionInfo track);

    PRCActionInfo m_normalTrack;
    PRCActionInfo m_bigTrack;
    std::vector<Orb> m_orbs;
    PRCAttackSystem* m_attackSystem = nullptr;
};
