#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/GameModeFeatureMgr.h"
#include "Classes/Game/Main/GameRoot.h"

namespace current {

PlayerData* player() { return GameRoot::getInstance()->getPlayerData(); }
PlayerArtifactManager* artifacts() { return GameRoot::getInstance()->getPlayerArtifactManager(); }
GameStatistics& statistics() { return GameRoot::getInstance()->getGameStatistics(); }
GameModeFeatureBase* mode() { return GameModeFeatureMgr::getCurrentGameModeFeature(); }

} // namespace current
