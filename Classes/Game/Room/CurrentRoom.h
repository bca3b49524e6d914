#pragma once

class GameData;
class GameLayerBase;
class GameLayerBattle;
class GameLayerBattleBase;
class GameMap;
class MapParent;
class PlayerEntity;

// Short ways to the room on the screen. Each is null where there is no such thing: at home, or a battle in the bar.
namespace current {

GameLayerBase* room();           // its floor, obstacles and enemies
GameLayerBattleBase* mageRoom(); // one with the mage in it: lobby, bar, battle or finish
GameLayerBattle* battle();

GameMap* map();
MapParent* mapParent();
GameData* roomData();
PlayerEntity* mage();

} // namespace current
