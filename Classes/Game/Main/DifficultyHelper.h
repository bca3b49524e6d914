#pragma once
#include "engine/core/Object.h"
#include <string>

// How much the enemies' HP multiple grows with each room in the second and the third phase of an endless run.
// The publisher sets both from afar; they are read once.
class DifficultyHelper : public Object {
public:
    static DifficultyHelper* getInstance() { return service<DifficultyHelper>(); }
    DifficultyHelper();

    float getEndlessPhaseTwoRatio() const { return m_phaseTwo; }
    void setEndlessPhaseTwoRatio(float ratio) { m_phaseTwo = ratio; }
    float getEndlessPhaseThreeRatio() const { return m_phaseThree; }
    void setEndlessPhaseThreeRatio(float ratio) { m_phaseThree = ratio; }

private:
    float m_phaseTwo;
    float m_phaseThree;
};

// An online factor, kept between a half and `most`. It is 1 when the publisher says nothing, or no number.
float getOnlineMultiple(const std::string& key, float most);
