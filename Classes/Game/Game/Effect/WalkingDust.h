#pragma once
#include "Classes/Base/BaseNode.h"
#include <array>

// Dust that the mage or an enemy kicks up while walking. Add it to a node in the room, usually the walker. Its puffs
// lie on the map, are used in turn, and leave when it does.
class WalkingDust : public BaseNode {
public:
    WalkingDust(Node* walker, float interval);
    void startShow();
    void stopShow(); // what is in the air settles

    Function<void(Node*)> getOnDustCreateFunc() const { return m_onDust; }
    void setOnDustCreateFunc(Function<void(Node*)> function) { m_onDust = std::move(function); }

protected:
    void onLeaving() override;

private:
    void showDust();

    std::array<Weak<Node>, 7> m_dusts;
    std::size_t m_counter = 0;
    Weak<Node> m_walker;
    float m_interval;
    Function<void(Node*)> m_onDust;
};
