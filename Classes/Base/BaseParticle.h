#pragma once
#include "engine/picture/Effects.h"
#include <string>

// A particle effect from a file, whose particles move along with it.
class BaseParticle : public Particles {
public:
    BaseParticle(const std::string& file, bool autoRemove) : Particles(file)
    {
        movesWithNode = true;
        removeWhenDone = autoRemove;
    }
    static BaseParticle* create(const std::string& file, bool autoRemove)
    {
        return make<BaseParticle>(file, autoRemove);
    }
};
