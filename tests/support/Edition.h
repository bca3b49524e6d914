#pragma once
#include "Classes/Service/GameDefineData.h"
#include <utility>

// While it lives, the game is another publisher's edition.
class Edition {
public:
    explicit Edition(int publisher) : m_before(std::exchange(GameDefineData::s_currentProoxyVersion, publisher)) {}
    Edition(const Edition&) = delete;
    ~Edition() { GameDefineData::s_currentProoxyVersion = m_before; }

private:
    int m_before;
};
