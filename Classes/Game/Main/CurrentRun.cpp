/*
 * Forwards each call to the object that owns the answer and stores nothing, so callers get what is
 * current at that moment.
 */
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/GameModeFeatureMgr.h"
#include "Classes/Game/Main/GameRoot.h"

namespace current {

PlayerData* player() { return GameRoot::getInstance()->getPlayerData(); }
PlayerArtifactManager* artifacts() { return GameRoot::getInstance()->getPlayerArtifactManager(); }
GameStatistics& statistics() { return GameRoot::getInstance()->getGameStatistics(); }
GameModeFeatureBase* mode() { return GameModeFeatureMgr::getCurrentGameModeFeature(); }
// This is CommonData's own record, so writing through it changes the present room.
PlayerGuankiaData& record() { return CommonData::getInstance()->getRoom(); }

} // namespace current
