/*
 * Draws by weight from the curses that the lap allows. It counts down its own copy of the ranks
 * left, so one call can hand out several ranks of a curse but not more than it has room for. It
 * changes no holding; the caller adds what was drawn.
 */
#include "Classes/Game/Game/NegativeArtifact/NegaArtiSelector.h"
#include "Classes/Game/Game/NegativeArtifact/NegaArtiPlayerHolding.h"
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactConfig.h"
#include "Classes/Util/KprCommon.h"
#include <algorithm>

std::vector<int> NegaArtiSelector::drawNegaArtifacts(int count, int turn) const
{
    const std::vector<int> ids = m_configs.getAllNegaArtiIDs();
    std::vector<int> ranksLeft;
    std::vector<int> weights;
    for (int id : ids) {
        const NegativeArtifactConfig& curse = *m_configs.getNegativeArtifactConfig(id);
        const NegaArtiPlayerHolding* held = m_holdings.getPlayerHolding(id);
        ranksLeft.push_back(curse.maxRank - (held ? held->rank : 0));
        weights.push_back(ranksLeft.back() > 0 && turn >= curse.appearTurn ? curse.weight : 0);
    }

    std::vector<int> drawn;
    while (std::ssize(drawn) < count && std::ranges::any_of(weights, [](int weight) { return weight > 0; })) {
        const int index = KprCommon::getIndexFromVecWeight(weights);
        drawn.push_back(ids[index]);
        // With a top of 3 and rank 1 held, two draws use the curse up and its weight drops out.
        if (--ranksLeft[index] == 0)
            weights[index] = 0;
    }
    return drawn;
}
