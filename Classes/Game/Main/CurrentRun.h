#pragma once

class GameModeFeatureBase;
class GameStatistics;
class PlayerArtifactManager;
class PlayerData;
struct PlayerGuankiaData;

// Short ways to the run that is being played. None of them is ever null; Game/Room/CurrentRoom.h adds the room.
namespace current {

PlayerData* player();
PlayerArtifactManager* artifacts();
GameStatistics& statistics();
GameModeFeatureBase* mode();
PlayerGuankiaData& record(); // of the room that the run has come to

} // namespace current
