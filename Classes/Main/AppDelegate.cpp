/*
 * Connects the host's launch, background and foreground calls to the game. Launching reads the
 * test settings, makes sure there is a window and then starts AppRoot, in that order, as each
 * relies on the one before. Going to the background stops the loop before anyone is told, and
 * coming back starts it again before the notice goes out.
 */
#include "Classes/Main/AppRoot.h"
#include "Classes/Service/EnterBGFuncMgr.h"
#include "Classes/Service/EventHelper.h"
#include "Classes/Service/GameEvent.h"
#include "Classes/Test/DefineClass.h"
#include "Classes/Test/TestData.h"
#include "Classes/Util/LogUtil.h"
#include "engine/app/Application.h"
#include "engine/app/Loop.h"
#include "engine/app/Window.h"
#include "engine/node/Events.h"
#include "engine/sound/Sound.h"

namespace {

void openWindow()
{
    const std::string_view title = window::setting("title", "Sugarspell");
    if (DefineClass::s_isEditor)
        window::open(title, {0, 0, 4726, 2208}, 1);
    else
        window::open(title);
}

void announce(const char* name)
{
    // The same name goes out through two channels, the engine's notices and the game's own events,
    // so listeners of either kind hear it.
    notices::post(name);
    EventHelper::dispatchEvent(name);
}

// The game as the host sees it.
class AppDelegate final : public Application {
public:
    ~AppDelegate() override { sound::shutDown(); }

    bool onLaunch() override
    {
        TestData::readSettings();
        // A window that is already open is kept as it is.
        if (!window::isOpen())
            openWindow();
        AppRoot::getInstance()->launch();
        return true;
    }

    void onBackground() override
    {
        LogUtil::logSpec("The game goes to the background");
        loop::stop();
        EnterBGFuncMgr::getInstance()->onEnterBG();
        announce(GameEvent::ENTER_BACKGROUND);
    }

    void onForeground() override
    {
        LogUtil::logSpec("The game returns to the foreground");
        loop::start();
        announce(GameEvent::ENTER_FORGROUND);
    }
};

} // namespace

std::unique_ptr<Application> createApplication() { return std::make_unique<AppDelegate>(); }
