/*
 * Holds each cell handed to it for one second; a timer on the battle room takes it out of the set
 * again.
 */
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Move/AntiEnemyOverlap.h"
#include "Classes/Base/BaseNode.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"

namespace {

constexpr float coverSeconds = 1;

} // namespace

void AntiEnemyOverlap::coverPos(MapPos cell)
{
    m_covered.insert(cell);
    current::battle()->run(callAfter(coverSeconds, {this, [this, cell] { m_covered.erase(cell); }}));
}
