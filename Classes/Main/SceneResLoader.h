#pragma once
#include "Classes/Main/SceneResStatus.h"
#include "Classes/Main/SceneType.h"
#include "engine/core/Object.h"
#include <optional>

// Keeps only those pictures and skeletons in memory that the present kind of screen needs. The start-up
// and common atlases stay for good; the home and game sets replace each other.
class SceneResLoader : public Object {
public:
    static SceneResLoader* getInstance() { return service<SceneResLoader>(); }

    void init() { SceneResStatusInit().enter(); }
    void loadCommon() { m_common.enter(); } // without making it the current set

    void loadAsset(SceneResType type);
    bool isAssetLoaded(SceneResType type) const { return m_current == type; }

    void checkChangeMapRes(); // to the map of the present room
    void removeLobbyRes();    // a run never returns to its lobby

private:
    SceneResStatusBase& getSet(SceneResType type);

    SceneResStatusCommon m_common;
    SceneResStatusHome m_home;
    SceneResStatusGame m_game;
    SceneResGameMap m_gameMap;
    std::optional<SceneResType> m_current;
};
