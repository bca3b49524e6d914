/*
 * Turns the transition text of a chapter row into an object that names the enemy's next loop. The
 * factory picks a reader by the first character, and the reader gets the text split at "_". If no
 * reader fits or it returns null, the fault is logged and the enemy stays with loop 1. The random
 * and distance rules draw from ELTVecLoopIndex, which remembers its last draw and its sinking
 * weights, so asking for an id already moves the rule on.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyLoop/EnemyLoopTransition.h"
#include "Classes/Game/Game/Battle/EnemyAction/BadRowLog.h"
#include "Classes/Game/Game/Common/EnemyChapterConfig.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Test/TestData.h"
#include "Classes/Util/KprCommon.h"
#include "Classes/Util/QzStringUtil.h"
#include "engine/core/Value.h"
#include <algorithm>
#include <map>

namespace {

using Parts = std::vector<std::string>;

constexpr int fullWeight = 100;
constexpr int weightStep = 10; // lost with each draw, and the least that is left

// A part that isn't there gives an empty list, so readers can ask for optional parts without
// checking first.
std::vector<int> numbersOf(const Parts& parts, std::size_t index)
{
    return index < parts.size() ? QzStringUtil::cutStringToVectorInt(parts[index], ",") : std::vector<int>();
}

// Loops to draw from: never the same twice in a row, and the more often one has come the rarer it gets.
class ELTVecLoopIndex {
public:
    // firstIndex counts from 0, and -1 means no fixed beginning. m_weights takes its length from
    // m_ids, so m_ids must stay declared before it.
    explicit ELTVecLoopIndex(std::vector<int> ids, std::map<int, int> exclusions = {}, int firstIndex = -1)
        : m_ids(std::move(ids)), m_weights(m_ids.size(), fullWeight), m_exclusions(std::move(exclusions)),
          m_firstIndex(firstIndex)
    {
    }

    int draw()
    {
        // A lone loop has to leave here: after its first draw allowedWeights would set its weight
        // to 0 and nothing would be left to draw.
        if (m_ids.size() == 1)
            return m_ids[0];
        // A fixed beginning is used for the first draw only, and costs that loop weight like any
        // other draw.
        m_lastIndex =
            m_lastIndex < 0 && m_firstIndex >= 0 ? m_firstIndex : KprCommon::getIndexFromVecWeight(allowedWeights());
        // The weight goes from 100 to 90 with the first draw and reaches 10 with the ninth, where
        // it stays, so no loop drops out for good.
        m_weights[m_lastIndex] = std::max(m_weights[m_lastIndex] - weightStep, weightStep);
        return m_ids[m_lastIndex];
    }

private:
    // An exclusion that would leave nothing to draw does not count.
    std::vector<int> allowedWeights() const
    {
        // Works on copies, so what is barred here is barred for this draw only.
        std::vector<int> others = m_weights;
        if (m_lastIndex < 0)
            return others;
        others[m_lastIndex] = 0;

        std::vector<int> allowed = others;
        if (const auto exclusion = m_exclusions.find(m_ids[m_lastIndex]); exclusion != m_exclusions.end())
            for (std::size_t i = 0; i < m_ids.size(); ++i)
                if (m_ids[i] == exclusion->second)
                    allowed[i] = 0;
        // With loops 1 and 3 and "after 1 never 3", a draw after 1 would have only zeros, so the
        // exclusion is dropped and 3 comes.
        return std::ranges::max(allowed) > 0 ? allowed : others;
    }

    std::vector<int> m_ids; // never empty
    std::vector<int> m_weights;
    std::map<int, int> m_exclusions; // after the first loop never the second
    int m_firstIndex;
    int m_lastIndex = -1;
};

class EnemyLoopTransitionEmpty : public EnemyLoopTransitionBase {
public:
    int generateNextId() override { return 1; }
};

class EnemyLoopTransitionSequence : public EnemyLoopTransitionBase {
public:
    explicit EnemyLoopTransitionSequence(std::vector<int> ids) : m_ids(std::move(ids)) {}
    // Goes round the list: 1,2,3 gives 1, 2, 3, 1. The list must not be empty, which readRandom
    // sees to.
    int generateNextId() override { return m_ids[m_count++ % m_ids.size()]; }

private:
    std::vector<int> m_ids;
    std::size_t m_count = 0;
};

class EnemyLoopTransitionRandom : public EnemyLoopTransitionBase {
public:
    explicit EnemyLoopTransitionRandom(ELTVecLoopIndex loops) : m_loops(std::move(loops)) {}
    int generateNextId() override { return m_loops.draw(); }

private:
    ELTVecLoopIndex m_loops;
};

// The two lists remember their draws separately, so a loop that is in both can come twice running
// when the mage crosses the threshold.
class EnemyLoopTransitionDistance : public EnemyLoopTransitionBase {
public:
    EnemyLoopTransitionDistance(BaseEnemy* enemy, int threshold, ELTVecLoopIndex near, ELTVecLoopIndex far)
        : m_enemy(enemy), m_threshold(float(threshold)), m_near(std::move(near)), m_far(std::move(far))
    {
    }

    int generateNextId() override
    {
        // Measured afresh at each call. A mage exactly at the threshold counts as far.
        return (m_enemy->getPosition().distance(current::mage()->getPosition()) < m_threshold ? m_near : m_far).draw();
    }

private:
    BaseEnemy* m_enemy; // keeps this
    float m_threshold;
    ELTVecLoopIndex m_near;
    ELTVecLoopIndex m_far;
};

void report(const BaseEnemy* enemy, const char* fault)
{
    logBadRow("The transition of chapter row %d %s.", enemy->getEnemyChapterConfig()->chapterId, fault);
}

EnemyLoopTransitionBase* readRandom(BaseEnemy* enemy, const Parts& parts)
{
    const std::vector<int> ids = numbersOf(parts, 1);
    if (ids.empty())
        return nullptr;
    // Plays the list in its written order for testing, and ignores the first loop and the
    // exclusions.
    if (TestData::s_bossLoopInOrder)
        return make<EnemyLoopTransitionSequence>(ids);

    // Counted from 1, with 0 for none. A number outside the list is logged, and the first loop is
    // then drawn like the rest.
    int first = parts.size() > 2 ? Value(parts[2]).asInt() : 0;
    if (parts.size() > 2 && (first < 1 || first > std::ssize(ids))) {
        report(enemy, "begins with a loop that is not in its list");
        first = 0;
    }

    const std::vector<int> pairs = numbersOf(parts, 3);
    if (pairs.size() % 2 != 0)
        report(enemy, "has half an exclusion");
    std::map<int, int> exclusions;
    // "1,3,2,1" bars 3 after 1 and 1 after 2. A number left over at the end is dropped, and a
    // second pair for the same loop replaces the first.
    for (std::size_t i = 0; i + 1 < pairs.size(); i += 2)
        exclusions[pairs[i]] = pairs[i + 1];
    // From position to index: 2 becomes 1, and 0 becomes the -1 that stands for no fixed
    // beginning.
    return make<EnemyLoopTransitionRandom>(ELTVecLoopIndex(ids, exclusions, first - 1));
}

EnemyLoopTransitionBase* readDistance(BaseEnemy* enemy, const Parts& parts)
{
    const std::vector<int> near = numbersOf(parts, 2);
    const std::vector<int> far = numbersOf(parts, 3);
    if (parts.size() != 4 || near.empty() || far.empty())
        return nullptr;
    return make<EnemyLoopTransitionDistance>(enemy, Value(parts[1]).asInt(), ELTVecLoopIndex(near),
                                             ELTVecLoopIndex(far));
}

struct TransitionKind {
    char mark;                                                  // the first of its text
    EnemyLoopTransitionBase* (*read)(BaseEnemy*, const Parts&); // null for a text that makes no sense
};

constexpr TransitionKind kinds[] = {
    {'1', readRandom},
    {'2', readDistance},
};

} // namespace

EnemyLoopTransitionBase* EnemyLoopTransitionFactory::createEnemyLoopTransition(BaseEnemy* enemy, std::string_view text)
{
    if (const std::string trimmed = QzStringUtil::trim(text); !trimmed.empty()) {
        const TransitionKind* kind = std::ranges::find(kinds, trimmed[0], &TransitionKind::mark);
        if (kind != std::end(kinds))
            if (EnemyLoopTransitionBase* transition = kind->read(enemy, QzStringUtil::splitString(trimmed, "_")))
                return transition;
        report(enemy, "can't be read");
    }
    return make<EnemyLoopTransitionEmpty>();
}
