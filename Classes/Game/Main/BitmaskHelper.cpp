/*
 * Works out at compile time, from one list of contact pairs, what each kind of body meets, so that
 * asking for masks is a table lookup. A new contact needs one entry in the list; the table derives
 * both directions from it.
 */
#include "Classes/Game/Main/BitmaskHelper.h"
#include <array>
#include <bit>

namespace {

using Kind = PhysicsKind;

// Each pair stands here once, and holds in both directions.
constexpr std::pair<int, int> contacts[] = {
    {Kind::playerFoot, Kind::thorn | Kind::obstacle | Kind::sunken | Kind::innerWall},
    {Kind::playerBody, Kind::enemyBullet | Kind::enemyWeapon},
    {Kind::groundEnemyFoot, Kind::obstacle | Kind::innerWall | Kind::sunken},
    {Kind::flyingEnemyFoot, Kind::innerWall},
    {Kind::enemyBody, Kind::playerBullet | Kind::playerWeapon},
    {Kind::enemyBullet, Kind::absorbHole | Kind::bulletClearer | Kind::playerShield | Kind::bomb},
    {Kind::outerWall | Kind::bulletBlocker, Kind::enemyBullet | Kind::playerBullet},
};

// By the number of a kind's bit: the kinds that it meets.
constexpr std::array<std::uint32_t, 32> partners = [] {
    std::array<std::uint32_t, 32> table{};
    // For example, enemyBody is 0x10, bit 4, so its row gathers playerBullet and playerWeapon:
    // 0x40100.
    for (int bit = 0; bit < 32; ++bit)
        for (const auto& [these, those] : contacts)
            table[bit] |= (these >> bit & 1 ? those : 0) | (those >> bit & 1 ? these : 0);
    return table;
}();

} // namespace

GLBitmask BitmaskHelper::getBitmask(int kind)
{
    const auto category = std::uint32_t(kind);
    // Zero or a mix of several bits has no row of its own, so it meets nothing.
    const std::uint32_t meets = std::has_single_bit(category) ? partners[std::countr_zero(category)] : 0;
    return {.category = meets ? category : 0, .contactTest = meets};
}
