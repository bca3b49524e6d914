#pragma once
#include "Classes/Base/BaseNode.h"
#include <map>

// Repeats a hurt for as long as the mage keeps touching its source, a thorn or an enemy.
class PlayerConHurtManager : public BaseNode {
public:
    // Hurts at once, then after each interval. A source that is hurting already keeps its rhythm.
    void addContinusHurt(Node* source, Function<void(float)> hurt, float interval);
    void removeContinusHurtIfNeed(Node* source);

private:
    std::string getScheduleKey();

    int m_keyCount = 0;
    std::map<const Node*, std::string> m_timerKeys;
};
