#pragma once

#include "Classes/Main/SceneType.h"
#include "engine/core/Object.h"

// Starts the game: first-launch settings, search paths, the screen's fit, the loading scene and what
// follows it. Afterwards it is the one way to another scene.
class AppRoot : public Object {
public:
    static AppRoot* getInstance() { return service<AppRoot>(); }

    void launch();         // once, when the window is open
    void onLoadComplete(); // once, when the loading scene has done all its steps

    void gotoScene(SceneType type);

    void initScreenAdaptation();                  // to the window as it is now; launch() sees to it
    bool getPadType() const { return m_padType; } // the screen is wider than a phone's

private:
    bool m_padType = false;
};
