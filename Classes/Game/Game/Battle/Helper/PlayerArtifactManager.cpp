#include "Classes/Game/Game/Battle/Helper/PlayerArtifactManager.h"
#include "Classes/Game/Game/Battle/Helper/Artifact/ArtifactHandlers.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Util/LogUtil.h"

void PlayerArtifactManager::activeArtifact(ArtifactType type, bool restored, bool /*fromChoice*/)
{
    const Strong<ArtifactConfig> config = ResConfigSer::getInstance()->getArtifactConfig(type);
    const ArtifactHandler handler = findArtifactHandler(type);
    if (!config || !handler) // an update may have taken it out of the table since the run was saved
        return LogUtil::logError("Artifact %d has no row and is not granted", int(type));
    m_held.push_back(type);
    if (config->visible)
        m_visible.push_back(type);
    handler({*config, restored});
}

void PlayerArtifactManager::clear()
{
    m_held.clear();
    m_visible.clear();
}
