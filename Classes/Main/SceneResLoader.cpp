/*
 * Keeps one set of pictures entered at a time, leaving the old set before entering the next. The
 * map's pictures are managed apart from the sets, and go when anything but the game is loaded.
 */
#include "Classes/Main/SceneResLoader.h"
#include "Classes/Game/Main/CommonData.h"

void SceneResLoader::loadAsset(SceneResType type)
{
    if (isAssetLoaded(type))
        return;
    if (m_current)
        getSet(*m_current).exit();
    if (type != SceneResType::game)
        m_gameMap.removeCurrentMapRes();
    m_current = type;
    getSet(type).enter();
}

void SceneResLoader::checkChangeMapRes() { m_gameMap.changeMapID(CommonData::getInstance()->getMapID()); }

void SceneResLoader::removeLobbyRes()
{
    if (isAssetLoaded(SceneResType::game))
        m_game.removeOnceRes();
}

SceneResStatusBase& SceneResLoader::getSet(SceneResType type)
{
    if (type == SceneResType::home)
        return m_home;
    if (type == SceneResType::game)
        return m_game;
    // The remaining types share one set.
    return m_common;
}
