/*
 * Opens a page over the battle room that pauses it and shows the mage's figures, holdings and two
 * buttons. show() enters the page before it pauses the room, and onClose() undoes this: it gives
 * up the back key, resumes room and music, and leaves. The home button has three outcomes,
 * depending on whether the run is decided and whether leaving would lose it.
 */
#include "Classes/Game/Game/GameNode/Dialog/PauseLayer.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Common/Analytics/BwEventMgr.h"
#include "Classes/Game/Game/Artifact/ArtifactSprite.h"
#include "Classes/Game/Game/Battle/Helper/PlayerArtifactManager.h"
#include "Classes/Game/Game/GameNode/Dialog/PauseBoards.h"
#include "Classes/Game/Game/GameNode/Dialog/QuitGameTipsDialog.h"
#include "Classes/Game/Game/GameNode/Map/GameStarGroup.h"
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactSystem.h"
#include "Classes/Game/Game/NegativeArtifact/View/NegaArtiViews.h"
#include "Classes/Game/Game/SkillPage/SkillLogo.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/GameProgressDataManager.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Main/AppRoot.h"
#include "Classes/Main/BGMController.h"
#include "Classes/Main/SceneType.h"
#include "Classes/Service/BackKeyHelper.h"
#include "Classes/Service/LanguageService.h"
#include "engine/node/Stage.h"

namespace {

constexpr float contentHeight = 2642; // that the window's height stands for
constexpr Vec2 boardFoot = {0, -796};

// Works for any icon type that has addTouchToShowDetail(), and hands it back as a plain Node for
// the boards' lists.
template <class Icon>
Node* explainable(Icon* icon, float scale)
{
    icon->setScale(scale);
    icon->addTouchToShowDetail();
    return icon;
}

} // namespace

bool PauseLayer::isShowing()
{
    // Closing does not clear s_showing, so a page that has left is told apart by the scene test.
    const PauseLayer* page = s_showing;
    return page && page->isInScene();
}

void PauseLayer::show()
{
    const GameLayerBattleBase* room = current::mageRoom();
    // One page at a time, so that the room is not paused twice. A room outside the scene is not
    // paused either.
    if (isShowing() || !room || !room->isInScene())
        return;
    auto* page = make<PauseLayer>();
    s_showing = page;
    page->runEnter();
    page->pauseGame();
}

PauseLayer::PauseLayer()
{
    addBackgroundWithColor({0x1C, 0x1C, 0x26, 255});
    // The layout is made in units of contentHeight and shrunk as a whole: a window 1321 high gives
    // a scale of 0.5.
    m_content = add(make<Node>(), {.at = screen::center(), .scale = stage::size().height / contentHeight});
    m_content->add(make<Sprite>("pause_board.png"), {.at = boardFoot, .scale = 1.15f, .anchor = {0.5f, 0}});
    initModifier();
    m_content->add(make<PlayerDataBoard>(), {.at = {0, 775}});
    initHoldingArtifacts();
    initHoldingSkills();
    initMenu();
    // The back key does what the continue button does. onClose() has to pop this entry again.
    BackKeyHelper::getInstance()->push(this, {this, &PauseLayer::onClose});
}

void PauseLayer::initModifier()
{
    static constexpr Vec2 points[] = {{-250, 1106}, {245, 1117}, {155, 1215}};
    m_content->add(make<GameStarGroup>(
        points,
        GameStarGroup::Stars{
            .picture = "pause_star.png", .interval = 2, .twinkling = false, .smallestScale = 0.5f, .jitter = 20}));
}

void PauseLayer::initHoldingArtifacts()
{
    // Curses and artifacts share one board, the curses first.
    std::vector<Node*> icons;
    for (const NegaArtiPlayerHolding& curse :
         NegativeArtifactSystem::getInstance()->getPlayerHoldingMgr()->getVecNegaArtiPlayerHolding())
        icons.push_back(explainable(make<NegaArtiNode>(curse), 0.5f));
    for (const ArtifactType artifact : current::artifacts()->getHoldingVisibleArtifactTypes())
        icons.push_back(explainable(ArtifactSprite::create(artifact), 0.5f));
    m_content->add(make<PausePlayerItems>("pause_title_bottom_2.png", "已得神器", icons), {.at = {0, 355}});
}

void PauseLayer::initHoldingSkills()
{
    std::vector<Node*> icons;
    for (const HoldingSkillInfo* skill : current::player()->getSkillInfos(true))
        icons.push_back(explainable(SkillLogo::create(skill->type, skill->rank, false), 0.55f));
    m_content->add(make<PausePlayerItems>("pause_title_bottom_3.png", "已得法术", icons), {.at = {0, -145}});
}

void PauseLayer::initMenu()
{
    // The buttons are children of the page, not of the scaled content, so the board's foot is
    // converted by hand. At a scale of 0.5 it lies 398 below the centre, and the row another 200
    // lower, which is not scaled.
    const Vec2 row = m_content->getPosition() + boardFoot * m_content->getScale() - Vec2(0, 200);
    m_childCreator.createTextButton(LanguageService::getText("首页"), {this, &PauseLayer::onHome}, row - Vec2(250, 0),
                                    QzCommonButton::PURPLE);
    m_childCreator.createTextButton(LanguageService::getText("继续"), {this, &PauseLayer::onClose}, row + Vec2(250, 0));
}

void PauseLayer::pauseGame()
{
    // Needs a room; show() has checked that there is one.
    current::mageRoom()->pauseRoom();
    BGMController::getInstance()->lowerMusicVolume();
}

void PauseLayer::resumeGame()
{
    // The room may be gone by now, but the music's volume has to come back all the same.
    if (GameLayerBattleBase* room = current::mageRoom())
        room->resumeRoom();
    BGMController::getInstance()->recoverMuiscVolume();
}

void PauseLayer::onClose()
{
    if (liesOver(this)) // a finger lay on the button while another opened it
        return;
    BackKeyHelper::getInstance()->pop(this);
    resumeGame();
    runLeave();
}

void PauseLayer::onHome()
{
    // Once the run is decided, home only closes the page, and the room goes on from where it was
    // paused.
    if (current::battle() && current::battle()->isRunDecided())
        return onClose();
    // Here the dialog takes over; this page stays open and the room paused.
    if (GameRoot::getInstance()->getGameProgressDataManager()->isLostOnLeaving())
        return make<QuitGameTipsDialog>()->show();
    BwEventMgr::getInstance()->eventGuankiaGiveup();
    AppRoot::getInstance()->gotoScene(SceneType::home);
}
