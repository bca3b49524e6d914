#pragma once

#include "Classes/Main/SceneType.h"
#include "engine/core/Object.h"

class BaseLayer;

// Builds each screen into a scene of its own, shows it, and remembers which one came before. Screens
// ask AppRoot::gotoScene(), which sees to the pictures first.
class SceneManager : public Object {
public:
    static SceneManager* getInstance() { return service<SceneManager>(); }

    // The scene takes over with the next frame; the types have changed already while it is built.
    // False when it cannot be built: the player then stays where they are. A room that follows a room is built only
    // with the next frame; if that fails the player goes home.
    bool gotoScene(SceneType type);

    SceneType getSceneType() const { return m_current; }
    SceneType getPreSceneType() const { return m_previous; }

    static bool isGameSceneType(SceneType type) { return type == SceneType::game; }
    static BaseLayer* getLayer(SceneType type); // a new root layer; null when it refuses

private:
    bool showScene(SceneType type);

    SceneType m_current = SceneType::editor;
    SceneType m_previous = SceneType::editor;
};
