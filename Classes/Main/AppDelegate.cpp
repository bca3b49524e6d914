#include "Classes/Platform/PlatformHelper.h"
#include "Classes/Test/TestData.h"
#include "engine/app/Application.h"
#include "engine/app/Loop.h"
#include "engine/app/Window.h"
#include "engine/node/Stage.h"
#include "engine/sound/Sound.h"

namespace {

// The game as the host sees it. So far it opens the window on an empty scene.
class AppDelegate final : public Application {
public:
    ~AppDelegate() override { sound::shutDown(); }

    bool onLaunch() override
    {
        TestData::readSettings();
        window::open(window::setting("title", "Sugarspell"));
        stage::setDesign({1242, 2208}, stage::Fit::borders);
        stage::show(make<Scene>());
        PlatformHelper::getInstance()->initOnLoadStart();
        return true;
    }

    void onBackground() override { loop::stop(); }
    void onForeground() override { loop::start(); }
};

} // namespace

std::unique_ptr<Application> createApplication() { return std::make_unique<AppDelegate>(); }
