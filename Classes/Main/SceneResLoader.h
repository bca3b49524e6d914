#pragma once

#include "Classes/Main/SceneType.h"
#include "engine/core/Object.h"

#include <optional>

// The atlas of the map that the present room is drawn with.
class SceneResGameMap {
public:
    static constexpr int noMap = -1;

    int getCurrentMapID() const { return m_mapId; }
    void changeMapID(int id);
    void removeCurrentMapRes();

private:
    int m_mapId = noMap;
};

// Keeps only those pictures and skeletons in memory that the present kind of screen needs. The start-up
// and common atlases stay for good; the home and game sets replace each other.
class SceneResLoader : public Object {
public:
    static SceneResLoader* getInstance() { return service<SceneResLoader>(); }

    void init();       // loads what the loading page shows
    void loadCommon(); // without making it the current set

    void loadAsset(SceneResType type);
    bool isAssetLoaded(SceneResType type) const { return m_current == type; }

    void checkChangeMapRes(); // to the map of the present room
    void removeLobbyRes();    // a run never returns to its lobby

private:
    std::optional<SceneResType> m_current;
    SceneResGameMap m_gameMap;
};
