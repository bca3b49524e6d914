/*
 * Runs the home scene: it makes all the pages at once, keeps one in view, slides between them and
 * starts normal runs. Two locks guard it. A slide refuses further moves until its timer ends,
 * while an accepted start holds for the rest of this layer's life, as nothing here takes it back.
 * Checks that belong to the start of the program run on the first entry alone, behind a shield
 * against touches.
 */
#include "Classes/Home/HomeLayer.h"
#include "Classes/Base/BaseTipsDialog.h"
#include "Classes/Base/TouchLayer.h"
#include "Classes/Common/GlobalHelper.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/GameProgressDataManager.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Home/Battle/HomePageBattle.h"
#include "Classes/Home/Challenge/DayChallengeLayer.h"
#include "Classes/Home/Endless/HPEEndlessInfoMail.h"
#include "Classes/Home/Endless/HomePageEndless.h"
#include "Classes/Home/HomePageDevConfig.h"
#include "Classes/Home/HomePageInstructions.h"
#include "Classes/Home/HomePageMenu.h"
#include "Classes/Home/Shop/HomePageShop.h"
#include "Classes/Main/BGMController.h"
#include "Classes/Main/DiamondCompensation.h"
#include "Classes/Main/GlobalData.h"
#include "Classes/Platform/PlatformHelper.h"
#include "Classes/Service/BackKeyHelper.h"
#include "Classes/Service/GameDefineData.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Test/TestData.h"
#include "Classes/Test/TouchPasswordToGetDiamond.h"
#include "Classes/Util/QzTimeUtil.h"
#include "engine/node/Stage.h"

namespace {

constexpr int doubleTapMilliseconds = 300;

// Kept as a service and not in the layer, so the mark outlasts a home scene that is replaced by
// another.
struct HomeVisits : Object {
    bool any = false;
};

GameProgressDataManager& savedRun() { return *GameRoot::getInstance()->getGameProgressDataManager(); }

void startNewRun() { GameRoot::getInstance()->startGameForNormal(false); } // which drops the saved one

void resumeRun()
{
    savedRun().addActiveExistedGameProgressDataTime();
    GameRoot::getInstance()->startGameForNormal(true);
}

} // namespace

HomeLayer::HomeLayer()
{
    instanceHomeLayer = this;
    BackKeyHelper::getInstance()->push(this, [] { PlatformHelper::getInstance()->quitGame(); });

    initHomePages();
    if (TestData::s_devConfig)
        createConfigPageEnter();
    add(make<HomePageMenu>(this), {.z = 1});
    // No slide here, so the developers' page is in place at once and the pages aren't locked.
    if (CommonData::getInstance()->isTestingGame())
        moveHomePageToCenter(devConfig, false);
    add(make<TouchPasswordToGetDiamond>());
    GlobalData::getInstance()->setBuySkinOrBookTimes(0);
}

void HomeLayer::initHomePages()
{
    m_pages[shop] = add(make<HomePageShop>());
    m_pages[instructions] = add(make<HomePageInstructions>());
    m_pages[battle] = add(make<HomePageBattle>());
    m_pages[dayChallenge] = add(make<DayChallengeLayer>());
    m_pages[devConfig] = add(make<HomePageDevConfig>());
    m_pages[endless] = add(make<HomePageEndless>());

    for (HomePageBase* page : m_pages) {
        // The others wait hidden, two widths to the right, until moveHomePageToCenter gives them a
        // place.
        if (page != m_pages[m_currentPage]) {
            page->setX(2 * stage::size().width);
            page->setVisible(false);
        }
    }
}

void HomeLayer::createConfigPageEnter()
{
    const auto onTap = [this] {
        const std::int64_t now = QzTimeUtil::getCurrentMilliSecond();
        // The exchange stores this tap and hands back the one before. Taps at 1000, 1250 and 1700
        // open the page at the second, 250 after the first; the third comes 450 later and is too
        // late.
        if (now - std::exchange(m_lastTapTime, now) < doubleTapMilliseconds)
            moveHomePageToCenter(devConfig, true);
    };
    add(TouchLayer::create(onTap, false));
}

// Pages come in from the side on which they stand in the enum, and the old one leaves by the
// other. From battle (2) to endless (1) in a window 1000 wide, the new page goes from -1000 to 0
// and the old one from 0 to 1000. The index must be below pageCount, for it isn't checked.
void HomeLayer::moveHomePageToCenter(int index, bool animated)
{
    if (index == m_currentPage || m_sliding)
        return;
    // Has to be worked out before the exchange below, which overwrites the page it compares with.
    const Vec2 entry = {index > m_currentPage ? stage::size().width : -stage::size().width, 0};
    HomePageBase* leaving = m_pages[std::exchange(m_currentPage, index)];
    HomePageBase* coming = m_pages[index];

    coming->setVisible(true);
    // A move left over from before would otherwise pull a page away from its new place.
    coming->stopActions();
    leaving->stopActions();
    if (!animated) {
        coming->setPosition({0, 0});
        leaving->setPosition(-entry);
        leaving->setVisible(false);
        return;
    }

    coming->setPosition(entry);
    coming->run(moveTo(slideSeconds, {0, 0}));
    leaving->run(moveTo(slideSeconds, -entry));
    m_sliding = true;
    // Lasts as long as the slide, so the old page is hidden only once it is out of view.
    after(slideSeconds, "EnableSwitchPageDelay", [this, leaving] {
        m_sliding = false;
        leaving->setVisible(false);
    });
}

void HomeLayer::onEntered()
{
    BGMController::getInstance()->playBGM(MusicType::home);
    // Marks the visit before the checks begin, so they can't be started twice.
    if (!std::exchange(service<HomeVisits>()->any, true))
        doSomethingOnHomeEnter();
}

void HomeLayer::doSomethingOnHomeEnter()
{
    GlobalHelper::uploadMaxScoreToServer();

    // Nobody may start a run before the checks: they would go with this scene, and not come again.
    Node* shield = add(TouchLayer::create([] {}, true), {.z = 2});
    after(0.1f, "checkSomethingFunc", [shield] {
        // The shield goes first, or it would lie in the way of a board that the checks open.
        shield->removeSelf();
        // One board at most: the letter has its turn only if the compensation has opened none.
        if (!checkUnrewardedDiamond())
            checkShowMail();
        PlatformHelper::getInstance()->onFirstPageEnter();
    });
}

bool HomeLayer::checkUnrewardedDiamond() { return DiamondCompensation::checkUnrewardedDiamond(); }

bool HomeLayer::checkShowMail()
{
    if (!GameDefineData::isBrastow() || !GlobalData::getInstance()->getFirstLoginToday())
        return false;
    make<HPEEndlessInfoMail>()->runEnter();
    return true;
}

void HomeLayer::startNormalGame(GameDifficulty difficulty)
{
    // Taken before the question about a saved run, so no other start gets through while that
    // dialog is up. Both of its answers lead into a run.
    if (!acceptStart())
        return;
    CommonData::getInstance()->setGameDifficulty(difficulty);
    CommonData::getInstance()->setGameType(GameType::normal);
    if (!savedRun().enableUseGameProgressData())
        return startNewRun();

    savedRun().loadGameProgress();
    const auto text = LanguageService::getText;
    // The two functions follow the order of the two button captions: first a new run, then the
    // saved one.
    make<BaseTipsDialog>()->show(
        text("继续"), text("您还有未完成的挑战，是否继续？"), text("新游戏"), text("继续"), [] { startNewRun(); },
        [] { resumeRun(); });
}
