/*
 * Decides what a cleared room gives, places it on the map and leads each drop through its page or
 * board. Creating drops raises m_dropsLeft, and finishing one lowers it; at 0 the run is saved and
 * the doors open. While a page or board is open the mage is held and the music lowered, and the
 * callback that closes it undoes both. The owl uses the same holding and releasing but stays
 * outside the count.
 */
#include "Classes/Game/Game/Helper/GameDropItemHelper.h"
#include "Classes/Base/BaseSkeletonAnimation.h"
#include "Classes/Game/Game/Artifact/ArtifactSelectBoardChest.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillManager.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Dialog/WatchVideoToGetGameCoin.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/GameNode/Small/MapPickups.h"
#include "Classes/Game/Game/GameNode/Small/SmallTurntable.h"
#include "Classes/Game/Game/GameNode/Small/TreasureChest.h"
#include "Classes/Game/Game/Helper/CollectCoinAction.h"
#include "Classes/Game/Game/Helper/GameTriggerAnimatiton.h"
#include "Classes/Game/Game/Helper/ShakeScreen.h"
#include "Classes/Game/Game/SkillPage/DayChallengeSkillLayer.h"
#include "Classes/Game/Game/SkillPage/SkillLayer.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/GameProgressDataManager.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Room/GameLayerBattleBase.h"
#include "Classes/Main/BGMController.h"
#include "Classes/Main/DiamondCompensation.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/CommonSoundFilename.h"
#include "Classes/Service/GameDefineData.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/ProxyDataMgr.h"
#include "Classes/Test/TestData.h"
#include <algorithm>

namespace {

constexpr int dropSpacing = 4; // columns
constexpr float chestFallSeconds = 0.73333335f;
constexpr int floorsBeforeLobbyOwl = 19;

void holdMage() { current::mageRoom()->setRockerEnabled(false); }
void releaseMage() { current::mageRoom()->setRockerEnabled(true); }
void lowerMusic() { BGMController::getInstance()->lowerMusicVolume(); }
void recoverMusic() { BGMController::getInstance()->recoverMuiscVolume(); }

// Centers the row on the middle cell: one drop stands on it, two stand 2 columns to either side,
// three at -4, 0 and 4.
Vec2 getPointInRow(MapPos middle, int index, int count)
{
    return current::map()->getBrickPosition(middle + MapPos{0, dropSpacing * index - dropSpacing * (count - 1) / 2});
}

template <class Page>
void showSkillPage(Function<void()> onComplete)
{
    auto* page = make<Page>();
    page->setOnSkillConfigCompleteFunc(std::move(onComplete));
    page->runEnter()->setZ(1); // below the counter of coins
}

} // namespace

// The anchor lies in the middle column, 4 rows short of the row count, or 6 in the lobby. The map
// must exist by then, as its size is read here.
GameDropItemHelper::GameDropItemHelper()
    : m_anchor{current::map()->getRowCount() - (current::record().isLobby() ? 6 : 4),
               current::map()->getColumnCount() / 2}
{
}

// Exactly one branch runs. On an item lap an elite or boss room gives a chest, with a book beside
// it after a rank-up, and other rooms give a book after a rank-up. On other laps only a boss room
// gives something, the wheel. A room without drops has nothing to wait for and completes at once.
void GameDropItemHelper::checkDropNormalGameItems(bool rankUp)
{
    // In this room the helper neither drops anything nor opens the doors.
    if (current::record().isQueenBoss())
        return;
    const bool itemLap = CommonHelper::isItemFeasibleTurn();
    if (TestData::s_testTurntable || (!itemLap && current::record().isBoss()))
        createLotteryTurntable();
    else if (itemLap && (current::record().isElie() || current::record().isBoss()))
        dropChest(m_anchor, current::record().isBoss(), rankUp);
    else if (itemLap && rankUp)
        createSkillCard(m_anchor, 1);
    else
        complete();
}

void GameDropItemHelper::dropChallengeGameItems()
{
    if (!current::record().isQueenBoss())
        dropChest(m_anchor + MapPos{current::record().isLobby() ? -1 : 0, 0}, true, current::record().index <= 1);
}

// With a book the two share the row: for column 10 the book stands at 8 and the chest at 12.
void GameDropItemHelper::dropChest(MapPos cell, bool ofBoss, bool withSkillCard)
{
    if (withSkillCard) {
        createSkillCard(cell + MapPos{0, -dropSpacing / 2}, 1);
        cell.column += dropSpacing / 2;
    }
    createTreasureChest(cell, {ofBoss});
}

bool GameDropItemHelper::checkShowLobbyItems()
{
    if (CommonData::getInstance()->isChallengeGame()) {
        dropChallengeGameItems();
        return true;
    }
    // The best room must be 20 or higher; 19 is not enough.
    const bool seasoned = LocalDataSer::getInstance()->getValue(LocalDataType::bestNormalRoom) > floorsBeforeLobbyOwl;
    if (!(seasoned && isRewardNPCAllowed()) && !TestData::s_testRewardNPC)
        return false;
    showRewardNPC(getLobbyItemPoint(0));
    return true;
}

// Places lie 3 columns apart, two rows before the anchor: place 0 is in the anchor's column, place
// 1 three columns further.
Vec2 GameDropItemHelper::getLobbyItemPoint(int place) const
{
    return current::map()->getBrickPosition(m_anchor + MapPos{-2, 3 * place});
}

void GameDropItemHelper::createSkillCard(MapPos cell, int count)
{
    // The whole row is counted before the first book appears, so using one cannot bring the count
    // to 0 while others remain.
    m_dropsLeft += count;
    for (int i = 0; i < count; ++i)
        make<GamePassSkillCard>()->show(getPointInRow(cell, i, count), {this, &GameDropItemHelper::openSkillLayer});
    AudioSer::getInstance()->playEffect(EffectType::skillBookAppears);
}

// The mage stays held from here until onSkillConfigComplete(), through the animation of the book
// and the page after it.
void GameDropItemHelper::openSkillLayer()
{
    holdMage();
    auto* book =
        current::mapParent()->add(BaseSkeletonAnimation::create("book_open"),
                                  {.at = current::mage()->getBodyCenterPoint() + Vec2(0, 100), .z = mapZ::skillBook});
    // The page opens only when the book has played to its end and is gone.
    book->setOnceAnimation("animation", {}, [this, book] {
        book->removeSelf();
        lowerMusic();
        if (CommonData::getInstance()->isChallengeGame())
            showSkillPage<DayChallengeSkillLayer>({this, &GameDropItemHelper::onSkillConfigComplete});
        else
            showSkillPage<SkillLayer>({this, &GameDropItemHelper::onSkillConfigComplete});
    });
    after(0.67f, "openBook", [] { AudioSer::getInstance()->playEffect(EffectType::skillBookOpened); });
}

void GameDropItemHelper::onSkillConfigComplete()
{
    recoverMusic();
    releaseMage();
    current::mageRoom()->getPlayerSkillManager()->refreshSkills(false);
    // Coins for a skipped choice, if the room's value grants any and no skill was traded. They are
    // paid before the count falls, so the purse holds them when the last drop saves the run.
    if (const int coins = int(roomValue(PDTypeSkipSkillCoin)); coins > 0 && !current::player()->getSkillTraded())
        CollectCoinAction::collectWithNumber(coins);
    checkLeavingItemCount();
}

// Each entry makes one chest and tells whether it is a boss's: {true, false} gives two, the first
// of them a boss's.
void GameDropItemHelper::createTreasureChest(MapPos cell, const std::vector<bool>& ofBoss)
{
    const int count = int(ofBoss.size());
    m_dropsLeft += count;
    for (int i = 0; i < count; ++i) {
        // Copied as a plain bool, because the callback runs long after the vector may be gone.
        const bool boss = ofBoss[i];
        make<TreasureChest>()->show(boss, getPointInRow(cell, i, count), [] { holdMage(); },
                                    {this, [this, boss] { showArtifactSelectBoard(boss); }});
    }
    // One boss chest in the row is enough for the strong shake.
    const bool heavy = std::ranges::find(ofBoss, true) != ofBoss.end();
    // Sound and shake wait until the chests have fallen, and come once for the whole row.
    runFuncActionWithDelay(
        [heavy] {
            AudioSer::getInstance()->playEffect(EffectType::chestAppears);
            heavy ? ShakeScreen::shakeStrong(pi / 2) : ShakeScreen::shakeMiddle(pi / 2);
        },
        chestFallSeconds);
}

// The mage is already held: the chest does it through its first callback. This step adds only the
// music and the board.
void GameDropItemHelper::showArtifactSelectBoard(bool ofBoss)
{
    lowerMusic();
    make<ArtifactSelectBoardChest>(ofBoss, Function<void()>(this, &GameDropItemHelper::onSelectArtifactComplete))
        ->runEnter(BaseLayer::ENTER_FADE_IN);
}

void GameDropItemHelper::onSelectArtifactComplete()
{
    recoverMusic();
    // The mage stays held for one more second, and the count falls only then, so the doors cannot
    // open earlier.
    runFuncActionWithDelay(
        [this] {
            releaseMage();
            checkLeavingItemCount();
        },
        1);
}

// The wheel counts as one drop. Its first callback holds the mage when the wheel is triggered, and
// the second releases it and counts the drop as used when it closes.
void GameDropItemHelper::createLotteryTurntable()
{
    ++m_dropsLeft;
    const auto onTrigger = [] {
        lowerMusic();
        holdMage();
    };
    const Function<void()> onClosed(this, [this] {
        recoverMusic();
        releaseMage();
        checkLeavingItemCount();
    });
    auto* wheel = make<SmallTurntable>(TurntableType::normal, onTrigger, onClosed);
    current::mapParent()->addChildWithPoint(wheel, current::map()->getBrickPosition(m_anchor))->runAppearAction();
}

// Must run exactly once for each drop. A chest and a book start at 2; the first one used leaves 1,
// and the second brings 0 and completes the room.
void GameDropItemHelper::checkLeavingItemCount()
{
    if (--m_dropsLeft == 0)
        complete();
}

void GameDropItemHelper::complete()
{
    GameRoot* root = GameRoot::getInstance();
    // Progress is saved only in a running battle game and from the first saved room on. Saving
    // comes before the doors open, so the mage cannot leave before it is done.
    if (root->isBattleGaming() &&
        CommonData::getInstance()->getTurnGuankiaIndex() >= GameProgressDataManager::firstSavedRoom) {
        root->getGameProgressDataManager()->recordGameProgress();
        DiamondCompensation::recordUnrewardedDiamondForScore();
    }
    current::player()->resetDataOnDataChanged();
    current::mageRoom()->openPassDoors(true);
}

// All three must hold: it is not the first run, the reward is enabled, and the player may get
// coins at all.
bool GameDropItemHelper::isRewardNPCAllowed()
{
    return !LocalDataSer::getInstance()->getValue(LocalDataType::firstRun) &&
           ProxyDataMgr::getInstance()->enableRewardCoinNPCOnBar() && current::player()->canGetCoins();
}

void GameDropItemHelper::showRewardNPC(Vec2 point)
{
    const auto onWaking = [] {
        holdMage();
        AudioSer::getInstance()->playEffect(CommonSoundFilename::OWL_ACTIVE);
    };
    // The owl is kept in m_owl, since the board's result and the dismissal both need it later.
    m_owl = make<GameTriggerAnimatiton>()->show("owl", "stay", "wake", point, onWaking,
                                                {this, &GameDropItemHelper::showRewardNPCBoard});
    m_owl->createBlockPhysics();
}

void GameDropItemHelper::dismissRewardNPC()
{
    // The pointer is cleared as the owl goes, so a second dismissal does nothing.
    if (m_owl)
        std::exchange(m_owl, nullptr)->removeSelf();
}

void GameDropItemHelper::showRewardNPCBoard()
{
    lowerMusic();
    auto* board = make<WatchVideoToGetGameCoin>();
    board->setResultFunc({this, [this](bool watched) {
                              // Waking uses up the owl's trigger. After an unwatched video it gets
                              // a new one, so the mage can ask again; after a watched one it stays
                              // without, except in the test mode.
                              if (!watched || TestData::s_testRewardNPC)
                                  m_owl->createTrigger();
                              const float outOfReach = GameDefineData::s_xmas ? 300 : 200; // its costume is wider
                              // The mage is set down to the left of the owl before it is released,
                              // so that it does not start out within reach of a new trigger.
                              current::mage()->setPosition(m_owl->getPosition() - Vec2(outOfReach, 0));
                              recoverMusic();
                              releaseMage();
                          }});
    board->runEnter();
}
