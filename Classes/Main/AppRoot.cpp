/*
 * Takes the game from an open window to its first playable scene. launch() prepares the saved
 * settings, search paths and design size before it opens the loading scene; when that has
 * finished, onLoadComplete() sets up the game root, catches up on an unlock that is due and picks
 * the next scene. Changes to home and to the game go through the loading cover, the other scenes
 * are opened directly. Saved values are read and written through LocalDataSer.
 */
#include "Classes/Main/AppRoot.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Common/Analytics/VelmoraEventMgr.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Loading/ChangeSceneLoadingLayer.h"
#include "Classes/Main/BGMController.h"
#include "Classes/Main/GlobalData.h"
#include "Classes/Main/SceneManager.h"
#include "Classes/Main/SearchPaths.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Test/DefineClass.h"
#include "Classes/Test/TestData.h"
#include "Classes/Test/TestLayer2.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/RandUtil.h"
#include "engine/app/Window.h"
#include "engine/data/Files.h"
#include "engine/node/Stage.h"

namespace {

LocalDataSer& saved() { return *LocalDataSer::getInstance(); }

void initStartConfig()
{
    // The mark itself is cleared by the loading scene, together with what a first launch has to store.
    if (saved().getValue(LocalDataType::firstStart)) {
        saved().setValue(LocalDataType::firstStartMark, 4);
        GlobalData::getInstance()->setFirstOpenGame(true);
    }

    // Zero means that no group has been drawn yet. The draw of 1 or 2 is stored, so the player
    // stays in the same group at later launches.
    if (const int tag = saved().getValue(LocalDataType::abTestTag)) {
        LogUtil::log("abTestTag exist:%d", tag);
    } else {
        const int drawn = RandUtil::randInt(1, 2);
        LogUtil::log("abTestTag init:%d", drawn);
        saved().setValue(LocalDataType::abTestTag, drawn);
    }
    // Comes after the draw, so with the developer setting the group is 1 whatever was stored.
    if (TestData::s_devConfig)
        saved().setValue(LocalDataType::abTestTag, 1);
}

void initSearchPaths()
{
    files::setSearchPaths(getSearchPaths(LanguageService::getInstance()->getCurrentLanguageType()));
}

void initTestData()
{
    constexpr std::pair<LocalDataType, int> progressOfAWinner[] = {
        {LocalDataType::firstRoomGuide, 0},       {LocalDataType::firstRun, 0},
        {LocalDataType::dayChallengeUnlocked, 1}, {LocalDataType::normalRunWon, 1},
        {LocalDataType::bestNormalRoom, 49},      {LocalDataType::daysPlayed, 10},
        {LocalDataType::endlessUnlocked, 1},
    };
    // These values are written at each launch while the settings are on, so diamonds that were
    // spent are back at 9999999 the next time.
    if (TestData::s_whiteVerson || TestData::s_diamondMax)
        saved().setValue(LocalDataType::diamonds, 9999999);
    if (TestData::s_whiteVerson || TestData::s_passNormalMoode)
        for (const auto& [type, value] : progressOfAWinner)
            saved().setValue(type, value);
}

// For players who earned the endless mode before there was one, or in the course of their first run.
void checkUnprocessedData()
{
    const bool earned = CommonData::getInstance()->getCurrentExpRankInfo().rank >= CommonData::endlessModeRank ||
                        saved().getValue(LocalDataType::normalRunWon);
    // The unlock waits until the first run is over, and is written only if it is not there yet.
    if (earned && !saved().getValue(LocalDataType::firstRun) && !saved().getValue(LocalDataType::endlessUnlocked))
        saved().setValue(LocalDataType::endlessUnlocked, 1);
}

} // namespace

void AppRoot::launch()
{
    // The seed has to be set before initStartConfig(), which may draw the test group.
    RandUtil::setSrand();
    initStartConfig();
    initSearchPaths();
    // The paths depend on the language, so a change of language has to build them again.
    LanguageService::getInstance()->pushLanguageChangeFunc([] { initSearchPaths(); });
    initScreenAdaptation();
    initTestData();
    gotoScene(SceneType::loading);
}

// The design area takes the screen's own proportions, so that nothing is stretched and there are no borders.
void AppRoot::initScreenAdaptation()
{
    using screen::designHeight, screen::designWidth;
    // The test size leaves early, so m_padType keeps its value.
    if (TestData::s_testStandResolutionSize)
        return stage::setDesign({designWidth, 2689.344f}, stage::Fit::borders);

    const auto [width, height] = window::size();
    const float ratio = width / height;
    LogUtil::log("screenWhRate:%.2f", ratio);
    // A window of 1536 by 2048 has a ratio of 0.75 and counts as a pad; 1080 by 2400 has 0.45 and
    // does not.
    m_padType = ratio > 0.57;

    if (DefineClass::s_isEditor)
        stage::setDesign({4226, designHeight}, stage::Fit::borders);
    else if (ratio > designWidth / designHeight)
        stage::setDesign({width * designHeight / height, designHeight}, stage::Fit::exact);
    else
        stage::setDesign({designWidth, height * designWidth / width}, stage::Fit::exact);
}

void AppRoot::onLoadComplete()
{
    GameRoot::getInstance()->init();
    VelmoraEventMgr::getInstance()->eventModule(VqModuleType::Init);
    // The unlock is settled before the home scene is opened, so that scene finds it in the saved
    // data.
    checkUnprocessedData();
    // The test scene takes precedence over the editor, and home is what is left when neither is
    // asked for.
    gotoScene(TestLayer2::s_isTesting   ? SceneType::test
              : DefineClass::s_isEditor ? SceneType::editor
                                        : SceneType::home);
    BGMController::getInstance();
}

void AppRoot::gotoScene(SceneType type)
{
    // Home and game each have a picture set that may need loading first. show() does without the
    // cover if the set is there.
    if (type == SceneType::home)
        ChangeSceneLoadingLayer::show(SceneResType::home, type);
    else if (type == SceneType::game)
        ChangeSceneLoadingLayer::show(SceneResType::game, type);
    else
        SceneManager::getInstance()->gotoScene(type);
}
