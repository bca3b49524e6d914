/*
 * Looks breed counts up with find, so that asking about an enemy adds no entry for it.
 */
#include "Classes/Game/Game/Helper/GameData.h"
#include "Classes/Game/Game/Battle/PlayerAction/Shot/PlayerAttributeInfo.h"

// Defined here because the vector of PlayerAttributeInfo needs the complete type, which the header
// only declares.
GameData::GameData() = default;
GameData::~GameData() = default;

int GameData::getBreedEnemyCount(const BaseEnemy* enemy) const
{
    const auto found = m_breedCounts.find(enemy);
    return found == m_breedCounts.end() ? 0 : found->second;
}
