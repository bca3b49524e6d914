#pragma once
#include "Classes/Main/Gemstone/GSGemstoneConfig.h"

// A magic array: one hole for each gemstone, with the rank at which the player holds it, 0 for not at all.
// Views read it; only GemstoneSystem changes it.
class GSFAMatrixGemstoneInfo : public Object {
public:
    struct Hole {
        Strong<GSGemstoneConfig> gemstone;
        int rank = 0;
    };

    const std::vector<Hole>& getHoles() const { return m_holes; }
    std::vector<int> getUpgradableHoles() const;
    bool isFAMatrixFull() const { return getUpgradableHoles().empty(); }

private:
    friend class GemstoneSystem;

    Hole* findHole(int gemstoneId);

    std::vector<Hole> m_holes;
};
