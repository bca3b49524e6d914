/*
 * Finds the room on the screen through the static instance pointers of the layer classes, and its
 * parts through the room. Nothing is stored here: each call reads the pointer anew, so ask again
 * rather than keep an answer beyond the room's life.
 */
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"

namespace current {

GameLayerBase* room() { return GameLayerBase::instanceGameLayerBase; }
GameLayerBattleBase* mageRoom() { return GameLayerBattleBase::instanceGameLayerBattleBase; }
GameLayerBattle* battle() { return GameLayerBattle::instanceGameLayerBattle; }

GameMap* map()
{
    const GameLayerBase* layer = room();
    return layer ? layer->getGameMap() : nullptr;
}

MapParent* mapParent()
{
    const GameLayerBase* layer = room();
    return layer ? layer->getMapParent() : nullptr;
}

GameData* roomData()
{
    const GameLayerBase* layer = room();
    return layer ? layer->getGameData() : nullptr;
}

PlayerEntity* mage()
{
    const GameLayerBattleBase* layer = mageRoom();
    return layer ? layer->getPlayerEntity() : nullptr;
}

} // namespace current
