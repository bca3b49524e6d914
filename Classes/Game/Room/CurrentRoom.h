#pragma once

class GameLayerBase;
class GameLayerBattle;
class GameMap;
class PlayerEntity;

// Short ways to the room on the screen. Each is null where there is no such thing: at home, or a battle in the bar.
namespace current {

GameLayerBase* room();
GameLayerBattle* battle();
PlayerEntity* mage();
GameMap* map();

} // namespace current
