#include "Classes/Game/Game/Battle/Helper/PlayerArtifactManager.h"
#include "Classes/Game/Game/Common/ArtifactConfig.h"
#include "Classes/Service/Tables/ResConfigSer.h"

void PlayerArtifactManager::activeArtifact(ArtifactType type, bool /*restored*/, bool /*fromChoice*/)
{
    const ArtifactConfig* config = ResConfigSer::getInstance()->getArtifactConfig(type);
    if (!config) // an update may have taken it out of the table since the run was saved
        return;
    m_held.push_back(type);
    if (config->visible)
        m_visible.push_back(type);
}

void PlayerArtifactManager::clear()
{
    m_held.clear();
    m_visible.clear();
}
