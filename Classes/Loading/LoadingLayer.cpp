/*
 * Shows the launch pictures for a second, then a title and a bar, and prepares the game in a fixed
 * list of steps. The steps run as one chain of actions on this layer, each followed by a move of
 * the bar and a short pause. Configuration comes first, because later work reads the language, the
 * tables and the saved data it prepares. The level data come last: when they are read,
 * loadComplete() hands over to AppRoot, which leaves this scene.
 */
#include "Classes/Loading/LoadingLayer.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Common/Analytics/BwEventMgr.h"
#include "Classes/Common/Analytics/BwRecordGameTime.h"
#include "Classes/Game/Game/Common/ProgressionConfigs.h"
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactSystem.h"
#include "Classes/Home/Endless/BwMailManager.h"
#include "Classes/Loading/LoadGuankiaDataFromServer.h"
#include "Classes/Loading/LoadingBar.h"
#include "Classes/Main/AdjustLocalDataForOldVersion.h"
#include "Classes/Main/AppRoot.h"
#include "Classes/Main/GameConfig.h"
#include "Classes/Main/Gemstone/GemstoneSystem.h"
#include "Classes/Main/GlobalData.h"
#include "Classes/Main/SceneResLoader.h"
#include "Classes/Platform/PlatformHelper.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/DailyDataManager.h"
#include "Classes/Service/GameDefineData.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/ShaderSer.h"
#include "Classes/Service/Tables/GuankiaInfoSer.h"
#include "Classes/Service/Tables/PlayerSkillBookInfoSer.h"
#include "Classes/Service/Tables/PlayerSkinInfoSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Test/DefineClass.h"
#include "Classes/Test/TestData.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/SensitiveWordsTest.h"
#include "engine/data/Store.h"

namespace {

constexpr float pauseAfterStep = 0.025f; // long enough for a frame, so that the bar is seen to move

// Artifacts count as unlocked unless the saved data say otherwise; those that ranks reward have to be earned.
// The first launch is over only with that: one that is cut short before is repeated.
void setArtifactUnlockedForFirstGame()
{
    if (!GlobalData::getInstance()->getFirstOpenGame())
        return;
    // The locks and the cleared mark are stored together; half of them would leave a first launch
    // that is neither finished nor repeated.
    const store::Transaction allOrNothing;
    const ResConfigSer* tables = ResConfigSer::getInstance();
    // Ranks count from 1 up to and including the last; a rank without a row is passed over.
    for (int rank = 1; rank <= tables->getExpRankCount(); ++rank)
        if (const ExpRankConfig* row = tables->getExpRankConfig(rank);
            row && row->rewardType == ExpRankRewardType::artifact)
            LocalDataSer::getInstance()->setArtifactUnlocked(row->rewardArtifactType, false);
    LocalDataSer::getInstance()->setValue(LocalDataType::firstStart, 0);
}

void loadShopItems()
{
    // Asking for the instances is enough to have both tables read now instead of when the shop is
    // opened.
    PlayerSkillBookInfoSer::getInstance();
    PlayerSkinInfoSer::getInstance();
}

void tellPlatform()
{
    PlatformHelper::getInstance()->initOnLoadComplete();
    BwEventMgr::getInstance()->event("af_activate");
}

void loadCharacterSkeleton() {} // skeletons are read when they are first shown

} // namespace

LoadingLayer::LoadingLayer()
{
    addBackgroundWithColor(screen::waitingColor);
    Node* logo = createLogo();
    after(0.5f, "requestPermission", [] { PlatformHelper::getInstance()->requestPermission(); });
    // The delay counts from the start of the scene, so the permission request comes while the logo
    // is still up, half a second before it goes.
    after(1, "initLoading", [this, logo] {
        logo->removeSelf();
        initLoading();
    });
}

// No atlas is loaded yet: these are loose pictures.
Node* LoadingLayer::createLogo()
{
    auto* logo = add(make<Node>(), {.at = screen::center()});
    if (GameDefineData::isBrastow()) {
        logo->add(make<Sprite>("kpr_logo.png"), {.at = {0, 414}});
        logo->add(make<Sprite>("cindral_logo.png"), {.at = {0, -220}, .scale = 0.6f});
        logo->add(make<Sprite>("logo_X.png"), {.at = {0, 160}});
    } else {
        logo->add(make<Sprite>("launch_logo.png"));
    }
    return logo;
}

void LoadingLayer::initLoading()
{
    // The loader is set up before the title and the bar are made, and before the steps that load
    // picture sets.
    SceneResLoader::getInstance()->init();
    addGameTitleLogo(screen::center() + Vec2(0, 300));

    const Steps steps = createLoadFuncs();
    // The bar takes its step count from the list itself, so a step added to createLoadFuncs()
    // needs no other change for the bar to end at 100%.
    m_bar = add(make<LoadingBar>(int(steps.size())), {.at = screen::bandPoint(0, 250)});
    if (!GameDefineData::isBrastow())
        createHealthyGameAdvice();

    after(0.1f, "loadDelay", [this, steps] {
        PlatformHelper::getInstance()->initOnLoadStart();
        startLoad(steps);
    });
}

// Needs the bar, above which the tip is placed, and the tables, from which it is drawn;
// loadConfigs() therefore calls it only after ResConfigSer has been asked for.
void LoadingLayer::createLoadingTips()
{
    const std::string tip = ResConfigSer::getInstance()->getRandLoadingTips();
    if (tip.empty())
        return;
    LogUtil::log("loadingTips:%s", tip.c_str());
    // Anchored at its lower edge, a tip that wraps at a width of 860 grows upwards, away from the
    // bar.
    add(BaseLabel::create(tip, 50, Size(860, 0), true),
        {.at = m_bar->getPosition() + Vec2(0, 70), .anchor = {0.5f, 0}});
}

void LoadingLayer::createHealthyGameAdvice()
{
    constexpr const char* advice = "抵制不良游戏，拒绝盗版游戏\n"
                                   "注意自我保护，谨防受骗上当\n"
                                   "适度游戏益脑，沉迷游戏伤身\n"
                                   "合理安排时间，享受健康生活";
    m_childCreator.createChildLabel("健康游戏忠告", 50, false, screen::center() - Vec2(0, 200));
    // Anchored at its upper edge, the four lines run down from a point 80 below the heading.
    m_childCreator.createChildLabel(advice, 50, false, screen::center() - Vec2(0, 280))->setAnchor({0.5f, 1});
}

// Most services do their reading when they are first asked for.
LoadingLayer::Steps LoadingLayer::createLoadFuncs()
{
    // Keep loadConfigs() first and loadGuankiaData() last. With these 11 steps each one moves the
    // bar by about 9.1 points.
    return {
        [this] { loadConfigs(); },
        [] { AudioSer::getInstance()->preloadEffects(); },
        [] { GuankiaInfoSer::getInstance(); },
        [] { loadShopItems(); },
        [] { ShaderSer::getInstance(); },
        [] { SensitiveWordsTest::getInstance(); },
        [] { SceneResLoader::getInstance()->loadCommon(); },
        [] { SceneResLoader::getInstance()->loadAsset(SceneResType::home); },
        [] { tellPlatform(); },
        [] { loadCharacterSkeleton(); },
        [this] { loadGuankiaData(); },
    };
}

void LoadingLayer::startLoad(const Steps& steps)
{
    Action loading;
    // The bar moves when a step's function returns. After the last step it can thus stand at 100%
    // while the level table is still being fetched. The pauses add 11 times 0.025, or about 0.28
    // seconds, to the loading time.
    for (const Function<void()>& step : steps)
        loading += {call(step), call({m_bar, &LoadingBar::advance}), wait(pauseAfterStep)};
    run(loading);
}

void LoadingLayer::loadConfigs()
{
    // Language and tables come before the tip that is drawn from them. The rank table also has to
    // be there for the first-launch locks and for the score conversion further down.
    LanguageService::getInstance()->load();
    GameConfig::getInstance()->load();
    ResConfigSer::getInstance();
    if (GameDefineData::isBrastow())
        createLoadingTips();
    GemstoneSystem::init();
    NegativeArtifactSystem::init();
    DailyDataManager::getInstance();
    setArtifactUnlockedForFirstGame();
    AdjustLocalDataForOldVersion::adjustExpScoreForNewVersion();
    BwRecordGameTime::getInstance();
    if (GameDefineData::isBrastow())
        BwMailManager::getInstance();
}

void LoadingLayer::loadGuankiaData()
{
    // The editor and the local-data setting skip the download and read the table at once.
    if (DefineClass::s_isEditor || TestData::s_readLocalData) {
        LogUtil::log("##用本地数据...");
        GuankiaInfoSer::getInstance()->load();
        return loadComplete(0.2f);
    }
    // Both answers lead here: a failed download must not keep the player on this page, and load()
    // then reads the table that is there.
    const Function<void()> goOn(this, [this] {
        GuankiaInfoSer::getInstance()->load();
        loadComplete(0);
    });
    LoadGuankiaDataFromServer::load(goOn, goOn);
}

void LoadingLayer::loadComplete(float delay)
{
    after(delay, "onLoadComplete", [] { AppRoot::getInstance()->onLoadComplete(); });
}
