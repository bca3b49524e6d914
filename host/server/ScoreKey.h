#pragma once
#include "host/Settings.h"
#include <vector>

// The secrets that the stand-in server shares with the game: the key by which a score's code is checked, and the
// code that removes a player. Nothing of them is ever logged.
class ScoreKey {
public:
    // Reads them from the settings. One that is missing or unusable is made up and written there, for the game to find.
    explicit ScoreKey(settings::Map& settings);

    int codeFor(std::string_view user, int score) const;
    const std::string& getRemovalCode() const { return m_removalCode; }

private:
    std::vector<int> m_shifts;
    std::vector<int> m_divisors;
    int m_multiplier;
    std::string m_removalCode;
};
