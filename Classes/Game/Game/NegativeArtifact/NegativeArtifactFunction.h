#pragma once
#include <string_view>

class NegaArtiPlayerData;
class NegativeArtifactConfigMgr;
struct NegaArtiPlayerHolding;

// What each curse does, by its Chinese name. An effect sets one modifier of the run outright, so applying a curse
// again does no harm.
class NegativeArtifactFunction {
public:
    NegativeArtifactFunction(const NegativeArtifactConfigMgr& configs, NegaArtiPlayerData& modifiers)
        : m_configs(configs), m_modifiers(modifiers)
    {
    }

    void activeNegaArtifactFunc(const NegaArtiPlayerHolding& holding) const; // one without an effect does nothing
    static bool hasEffect(std::string_view displayName);
    void checkAllNegaArtiFuncExisted() const; // an assertion for each curse without one

private:
    const NegativeArtifactConfigMgr& m_configs;
    NegaArtiPlayerData& m_modifiers;
};
