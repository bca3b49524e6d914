/*
 * Searches the holes by rank for indices, and by gemstone id for the hole itself.
 */
#include "Classes/Main/Gemstone/GSFAMatrixGemstoneInfo.h"

std::vector<int> GSFAMatrixGemstoneInfo::getUpgradableHoles() const
{
    std::vector<int> holes;
    for (int hole = 0; hole < std::ssize(m_holes); ++hole)
        if (m_holes[hole].rank < GSGemstoneConfig::s_fullRank)
            holes.push_back(hole);
    return holes;
}

// The pointer leads into the vector, so adding a hole can invalidate it.
GSFAMatrixGemstoneInfo::Hole* GSFAMatrixGemstoneInfo::findHole(int gemstoneId)
{
    for (Hole& hole : m_holes)
        if (hole.gemstone->id == gemstoneId)
            return &hole;
    return nullptr;
}
