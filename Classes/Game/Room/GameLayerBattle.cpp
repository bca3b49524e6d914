/*
 * Runs the fight of a room from set-up to its end: init builds the scenery and the managers,
 * readyBattle leads on to startBattle, and m_state then decides whether damage counts and whether
 * a death may pass the room. An enemy dies in two steps, onEnemyWillDead taking it off the live
 * list and onEnemyDeadComplete lowering the count in GameData; at zero, passGuankia ends the fight
 * and leads to coins, drops or the won run. Damage goes through hurtPlayer, which at zero HP leads
 * to a spare life, the offer of a revival or the failed run. A loss and a passed room both go
 * through stopBattle, and a revival takes that back with resumeBattle.
 */
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Common/Analytics/BwEventMgr.h"
#include "Classes/Common/Analytics/VelmoraEventMgr.h"
#include "Classes/Common/Analytics/VelmoraRecord.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyAction/Move/AntiEnemyOverlap.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyBarrage/EnemyBarrageManager.h"
#include "Classes/Game/Game/Battle/EnemyAction/EnemyTargetFinder.h"
#include "Classes/Game/Game/Battle/Helper/BattleHelper.h"
#include "Classes/Game/Game/Battle/Helper/EnemyLightingMgr.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerAbsorb.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerSkillManager.h"
#include "Classes/Game/Game/Battle/PlayerAction/Rune/PlayerSkillRuneMgr.h"
#include "Classes/Game/Game/Battle/PlayerAction/Shot/PlayerBarrageManager.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Entity/BaseObstacle.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerConHurtManager.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/AimEnemyCounter.h"
#include "Classes/Game/Game/GameNode/BulletManager.h"
#include "Classes/Game/Game/GameNode/BulletShadowMgr.h"
#include "Classes/Game/Game/GameNode/BulletTailManager.h"
#include "Classes/Game/Game/GameNode/Dialog/ContinueDialog.h"
#include "Classes/Game/Game/GameNode/Dialog/PassGuankiaSettlement.h"
#include "Classes/Game/Game/GameNode/DynamicThornMgr.h"
#include "Classes/Game/Game/GameNode/Hud/GameBeedNode.h"
#include "Classes/Game/Game/GameNode/Hud/HPBarEnemyHP.h"
#include "Classes/Game/Game/GameNode/Hud/MapFloorNumber.h"
#include "Classes/Game/Game/GameNode/Map/GameMap.h"
#include "Classes/Game/Game/GameNode/Map/GameModifier.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/GameNode/Map/Scenery.h"
#include "Classes/Game/Game/GameNode/PlayerAimEnemyMonitor.h"
#include "Classes/Game/Game/GameNode/PlayerAimSign.h"
#include "Classes/Game/Game/Helper/BattleWatchdogs.h"
#include "Classes/Game/Game/Helper/Cells/EnemyFollowPosHelper.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/Helper/Cells/MapPosHelper.h"
#include "Classes/Game/Game/Helper/Cells/MarkNodeMgr.h"
#include "Classes/Game/Game/Helper/EnemyHPManager.h"
#include "Classes/Game/Game/Helper/GameData.h"
#include "Classes/Game/Game/Helper/GameDropItemHelper.h"
#include "Classes/Game/Game/Helper/GameEffectHelper.h"
#include "Classes/Game/Game/NegativeArtifact/NegativeArtifactSystem.h"
#include "Classes/Game/Main/BattleDataMgr.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/GameProgressDataManager.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Main/PlayerRankManager.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Tables/MapInfoSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Test/GameTest.h"
#include "Classes/Test/TestData.h"
#include "Classes/Util/RandUtil.h"
#include "engine/app/Loop.h"
#include "engine/core/Log.h"
#include "engine/node/Stage.h"
#include <algorithm>
#include <cmath>

namespace {

constexpr int hurtParticlesOnOneEnemy = 3;
constexpr float cheapKillShare = 0.1f; // of the attack that a kill brings, for enemies that come by the dozen
constexpr float shieldAfterHit = 1;    // seconds
constexpr float shieldAfterRevive = 2;
constexpr int firstRoomWithRevive = 5;

// Cuts the percentage to a whole number first, so less than 1 heals nothing. The share is taken of
// the base HP, not of what is missing: 12.7 percent of 80 is lround(80 * 0.12) = 10.
void healByPercent(float percent)
{
    if (int(percent) > 0)
        current::player()->addCurrentHP(int(std::lround(PlayerBaseData::getBaseHPCount() * (int(percent) * 0.01))),
                                        true);
}

// Both ways back from zero HP meet here: the spare life in onPlayerLose and the revival in
// relivePlayer.
void refillAndShield(PlayerEntity* mage)
{
    current::player()->recoverFullHP(false);
    current::player()->recoverFullArmor(false);
    mage->turnInvincible(shieldAfterRevive, true);
}

// The streak counts unhurt rooms in a row, so after unhurt, unhurt, hurt, unhurt it stands at 1.
// The call sits behind the m_passed guard of passGuankia, or one room could count twice.
void countHurtOrUnhurtRoom()
{
    PlayerData* player = current::player();
    if (player->getHurtInGuankia()) {
        player->setNoDamageStreak(0);
        current::statistics().addInjuredPassGuankiaCount(1);
    } else {
        player->setNoDamageStreak(player->getNoDamageStreak() + 1);
        current::statistics().addNotInjuredPassGuankiaCount(1);
    }
}

// The very first run is a short one: its first boss ends it.
bool winsTheRun()
{
    // In later runs, and in games that are not normal ones, a boss other than the queen is passed
    // like any other room.
    return current::record().isQueenBoss() ||
           (current::record().isBoss() && CommonData::getInstance()->isNormalGame() &&
            LocalDataSer::getInstance()->getValue(LocalDataType::firstRun));
}

// Decides for ordinary rooms and for the won run alike. Without coins the won run skips the
// settlement and ends after a short wait.
bool paysCoins()
{
    return !CommonData::getInstance()->isChallengeGame() &&
           !NegativeArtifactSystem::getInstance()->getPlayerData()->getPlayerCanNotGetCoinForever();
}

// Shared by the two losing ends of showContinueTips: the second callback of the dialog, and the
// fall where no dialog is offered.
void failRun()
{
    BwEventMgr::getInstance()->eventGuankiaFail();
    GameRoot::getInstance()->failGame();
}

} // namespace

// The thorns' manager must be there before the obstacles are.
GameLayerBattle::GameLayerBattle()
    : m_effectExecutor(add(make<BaseNode>())), m_thorns(add(make<DynamicThornMgr>())),
      m_targetFinder(make<EnemyTargetFinder>()), m_enemyHP(make<EnemyHPManager>()),
      m_lightning(make<EnemyLightingMgr>()), m_antiOverlap(make<AntiEnemyOverlap>()),
      m_runes(make<PlayerSkillRuneMgr>()), m_aimCounter(make<AimEnemyCounter>()),
      m_followCells(make<EnemyFollowPosHelper>()), m_darkLaserTargets(make<MarkNodeMgr>()),
      m_necklaceTargets(make<MarkNodeMgr>()), m_hurtParticles(make<MarkNodeCountMgr>(hurtParticlesOnOneEnemy))
{
    // Set before init runs, so that whatever init creates can already reach the room through it.
    instanceGameLayerBattle = this;
}

// Defaulted here and not in the header, where the classes behind the Strong members are only
// declared.
GameLayerBattle::~GameLayerBattle() = default;

// The objects behind these getters exist from the constructor on, unlike the managers that init
// adds as children. The room holds them in Strong members and hands out plain pointers.
EnemyTargetFinder* GameLayerBattle::getEnemyTargetFinder() const { return m_targetFinder; }
EnemyHPManager* GameLayerBattle::getEnemyHPManager() const { return m_enemyHP; }
EnemyLightingMgr* GameLayerBattle::getEnemyLightingMgr() const { return m_lightning; }
AntiEnemyOverlap* GameLayerBattle::getAntiEnemyOverlap() const { return m_antiOverlap; }
PlayerSkillRuneMgr* GameLayerBattle::getPlayerSkillRuneMgr() const { return m_runes; }
AimEnemyCounter* GameLayerBattle::getAimEnemyCounter() const { return m_aimCounter; }
EnemyFollowPosHelper* GameLayerBattle::getEnemyFollowPosHelper() const { return m_followCells; }
MarkNodeMgr* GameLayerBattle::getMarkDarkLaserTargetMgr() const { return m_darkLaserTargets; }
MarkNodeMgr* GameLayerBattle::getMarkXianglianAttackingEnemy() const { return m_necklaceTargets; }
MarkNodeCountMgr* GameLayerBattle::getMarkHurtEnemyParticleMgr() const { return m_hurtParticles; }
// The monitor is made in readyBattle, so during a banner the answer is null.
BaseEnemy* GameLayerBattle::getPlayerAimEnemy() const { return m_aimMonitor ? m_aimMonitor->getAimEnemy() : nullptr; }

bool GameLayerBattle::init()
{
    // The base goes first: it places the mage and fills the cell grids that the rims and
    // m_followCells read below.
    if (!GameLayerBattleBase::init())
        return false;
    initBackground();
    createSunkenEdges();
    getMapParent()->add(make<GameModifier>(), {.z = mapZ::modifier});
    if (!current::record().isQueenBoss())
        getMapParent()->add(make<MapFloorNumber>(), {.z = mapZ::floorWriting});
    initGuide();

    m_enemyHP->refresh();
    m_runes->init();
    m_followCells->init(getMapBlockObstaclePos());
    // These belong to the room as its children, so the members are plain pointers. They must be
    // there before readyBattle, since startBattle sets m_playerBarrages going.
    m_playerBarrages = add(make<PlayerBarrageManager>());
    m_enemyBarrages = add(make<EnemyBarrageManager>());
    m_bullets = add(make<BulletManager>());
    m_bulletShadows = add(make<BulletShadowMgr>());
    m_bulletTails = add(make<BulletTailManager>());
    m_occupancy = add(make<MapPosHelper>());
    add(make<CheckGameBattleBug>());
    add(make<PlayerEnemyBodyContactChecker>());
    m_beads = add(make<GameBeedNode>(), {.at = {screen::center().x, screen::designTop() - 150}});
    // Stays hidden until checkDropSkillOrTreasure has beads to add.
    m_beads->setVisible(false);
    return true;
}

void GameLayerBattle::onObstacleCreated(BaseObstacle* obstacle)
{
    // Other kinds of obstacle fail the cast and are left alone. The collected thorns are set off
    // together in startBattle, and not at all in a resumed room.
    if (auto* thorn = dynamic_cast<DynamicThorn*>(obstacle))
        m_thorns->pushDynamicThorn(thorn);
}

void GameLayerBattle::initBackground()
{
    const MapInfo* theme = MapInfoSer::getMapInfo(current::record().mapId);
    if (theme->hasBackgroundPicture) {
        stretch(addPicture(getMapParent(), mapPicture(theme->mapId, "bg"),
                           {.at = getGameMap()->getMapCenter(), .z = mapZ::background}),
                GameHelper::getSceneSize());
        // Without this return the plain colour would be added on the same layer as the picture.
        return;
    }
    fillAroundFloor();
}

// A rim goes around each pond, on every side of a pit that no other pit touches.
void GameLayerBattle::createSunkenEdges()
{
    for (const BaseObstacle* pit : getSunkenObstacles()) {
        getGameMap()->hideBrick(pit->getMapPos());
        for (const MapPos step : neighbourSteps) {
            // With pits in columns 4 and 5 of one row, the left one gets no rim on its right and
            // the right one none on its left, so the two look like one pond.
            if (getMapSunkenObstaclePos()[pit->getMapPos() + step])
                continue;
            // Columns run along x and rows along y, so the step {0, 1} becomes (1, 0). The rim
            // then lies half a pit plus 5 to the right and is turned the same way. Half the height
            // serves for all sides, which takes a pit to be as wide as it is high.
            const Vec2 outward(float(step.column), float(step.row));
            addPicture(getGameMap(), numberedPicture("map3_brick_sunken_edge", RandUtil::randInt(1, 2)),
                       {.at = pit->getPosition() + outward * (pit->getCurrentSize().height / 2 + 5),
                        .scale = pit->getScale() * 1.05f,
                        .rotation = rotationForHeading(outward.heading())});
        }
    }
}

void GameLayerBattle::initGuide()
{
    // Needs both the stored flag and the first room of the turn. The flag is only read here, not
    // cleared.
    if (!LocalDataSer::getInstance()->getValue(LocalDataType::firstRoomGuide) ||
        CommonData::getInstance()->getTurnGuankiaIndex() != 0)
        return;
    addPicture(getMapParent(), "game_guide_2.png",
               {.at = getGameMap()->getBrickPosition(GameHelper::getCenterMapPos()), .z = mapZ::floorWriting});
    VelmoraEventMgr::getInstance()->eventGuide(VqGuideType::Attack);
}

void GameLayerBattle::readyBattle()
{
    GameLayerBattleBase::readyBattle();
    // Made before startBattle sets the barrages going, so that getPlayerAimEnemy has a monitor to
    // ask once shots fly.
    m_aimMonitor = add(make<PlayerAimEnemyMonitor>());
    m_aimSign = getMapParent()->add(make<PlayerAimSign>(), {.z = mapZ::aimSign});
    startBattle();
    add(GameTest::create(), {.z = 10});
}

void GameLayerBattle::update(float dt)
{
    GameLayerBattleBase::update(dt);
    // Comes after the base has moved everybody. Once the battle has stopped, the bar is no longer
    // updated.
    if (isBattling() && m_bossBar)
        m_bossBar->manualUpdate();
}

// The base calls this pair as the mage stops and starts to walk, so that he shoots while he
// stands. The start and the end of the battle use startAll and stopAll instead.
void GameLayerBattle::startBarrage() { m_playerBarrages->startShoot(); }
void GameLayerBattle::stopBarrage() { m_playerBarrages->stopShoot(); }

void GameLayerBattle::startBattle()
{
    const bool resumed = CommonData::getInstance()->getRecoverGuankia(); // in the room that was cleared last
    current::statistics().onGuankiaBattleStart();
    // Set before the enemies and managers are told, so that whatever they set off already finds
    // isBattling true.
    m_state = State::battling;
    for (BaseEnemy* enemy : GameHelper::getLiveEnemies())
        battleForEnemy(enemy, true);
    if (current::record().isBoss() && !resumed)
        initBossHPBar();

    BattleDataMgr::getInstance()->onBattleStart();
    PlayerAbsorbRune::show();
    BattleActionMgr::onBattleStart();
    getPlayerSkillManager()->onBattleStart();
    m_playerBarrages->startAll();
    // A resumed room is left out, or each return to the beaten boss's room would heal again.
    if (current::record().isBoss() && !resumed)
        healByPercent(roomValue(PDTypeBossRecoverHP));

    // The managers have gone through a whole start by now and are stopped in the usual way.
    // passGuankia is not called, so a room that was already cleared is not counted again and
    // brings no second reward.
    if (resumed) {
        stopBattle();
        openPassDoors(false);
        return;
    }
    m_thorns->startThornAction();
    if (getGameData()->getEnemyCount() == 0) // no death will ever ask
        after(0, "passEmptyRoom", [this] {
            // Asked again because the count may have changed since the timer was set. If enemies
            // have come meanwhile, checkPassGuankia does nothing and their deaths will ask.
            if (getGameData()->getEnemyCount() == 0)
                writeLog("Room %d has no enemies", current::record().id);
            checkPassGuankia();
        });
}

// Runs only on a fresh start in a boss room. Elsewhere m_bossBar stays null, hence the check in
// update.
void GameLayerBattle::initBossHPBar()
{
    m_bossBar = add(make<HPBarEnemyHPBoss>(GameHelper::getCurrentBossEnemyHP()),
                    {.at = {screen::center().x, getSafeTop() - 60}, .z = 10});
    m_bossBar->recoverToFullHP();
}

void GameLayerBattle::stopBattle()
{
    // From here on hurtPlayer refuses damage, and an enemy that finishes dying lowers the count
    // without passing the room.
    m_state = State::ended;
    getPlayerSkillManager()->onBattleStop();
    m_playerBarrages->stopAll();
    m_runes->pauseAllRunes();
    // The runes are only paused, but these delayed effects are dropped for good: resumeBattle does
    // not bring them back.
    m_effectExecutor->stopActions();
    m_effectExecutor->stopTimers();
}

// Takes back stopBattle after a revival. If a shot still in the air killed the last enemy after
// the mage fell, the count went to zero with the state at ended and nobody asked; without the
// check at the end such a room would never pass.
void GameLayerBattle::resumeBattle()
{
    m_state = State::battling;
    getPlayerSkillManager()->onBattleResume();
    m_playerBarrages->startAll();
    m_runes->resumeAllRunes();
    checkPassGuankia(); // the last enemy may have died meanwhile
}

BaseEnemy* GameLayerBattle::createEnemyForBattle(int enemyId, MapPos cell, Vec2 point, bool delayedStart, int chapter)
{
    const EnemyConfig* config = ResConfigSer::getInstance()->getEnemyConfig(enemyId);
    // An unknown id has no config and goes on as EnemyType::none, for which createEnemy gives
    // null.
    BaseEnemy* enemy = createEnemy(config ? config->type : EnemyType::none, enemyId, cell, chapter);
    if (!enemy)
        return nullptr;
    resetEntityPosAndZorder(enemy, cell, enemy->isGroundEntity());
    enemy->setPosition(point);
    // Must be set before battleForEnemy, which hides such an enemy until its loop starts. The mark
    // also lowers what its death brings in onEnemyWillDead.
    enemy->setCreatedOnBattle(true);
    battleForEnemy(enemy, delayedStart);
    return enemy;
}

void GameLayerBattle::battleForEnemy(BaseEnemy* enemy, bool delayedStart)
{
    enemy->onBattleReady();
    if (!delayedStart)
        return;
    if (enemy->getCreatedOnBattle()) // the others may have been seen behind a banner, and would flicker
        enemy->setVisible(false);
    // The wait applies to the enemies of the room's record too, though they were not hidden;
    // showing them again does no harm.
    enemy->runFuncActionWithDeadTag(frameInterval, [enemy] {
        enemy->setVisible(true);
        enemy->startLoop();
    });
}

// First step of a death. The count in GameData stays as it is until onEnemyDeadComplete, so the
// room cannot pass while its last enemy is still dying.
void GameLayerBattle::onEnemyWillDead(BaseEnemy* enemy)
{
    getPlayerEntity()->getPlayerConHurtManager()->removeContinusHurtIfNeed(enemy);
    current::statistics().addKillEnemyTime(enemy->getEnemyType());
    VelmoraRecord::getInstance()->addKillEnemyCount(1);
    removeLiveEnemy(enemy);
    // Called after the removal, so a handler that walks through the live enemies no longer meets
    // this one.
    getGameData()->getOnEnemyDeadFunc()(enemy);

    // An enemy made during the battle brings a tenth, and so does one with the cheapKill trait: a
    // price of 5 adds 0.5 instead of 5. Having both marks does not lower it further.
    const float share = enemy->getCreatedOnBattle() || enemy->getEnemyConfig()->traits.cheapKill ? cheapKillShare : 1;
    PlayerBarrageConfig* barrage = current::player()->getPlayerBarrageConfig();
    if (const float price = runValue(PDTypeKillDilunATK); price > 0)
        barrage->addDilunATKCost(share * price);
    if (const float price = runValue(PDTypeKillNiluATK); price > 0)
        barrage->addNiluATKCost(share * price);
}

void GameLayerBattle::onEnemyDeadComplete(BaseEnemy* enemy)
{
    getGameData()->addEnemyCount(-1);
    // Only a killed enemy sets off its death trigger and sinks to the layer of the shadows.
    if (enemy->getDeadType() == BaseEnemy::DeadType::killed) {
        BattleHelper::dealWithEnemyDeadTrigger(enemy);
        enemy->setZ(mapZ::entityShadows);
        // Keeps the update of the base off it, which would otherwise reset its depth by its
        // position in the next frame, as the dead stay in that list.
        enemy->setManualUpdatePos(true);
    }
    BattleHelper::checkDropHPOnEnemyDead(enemy);
    // Comes last, so that the trigger and the drop above are done before the room may pass. While
    // the battle is stopped only the count changes, and resumeBattle asks later.
    if (isBattling())
        checkPassGuankia();
}

// Some enemies without HP still have to land or to merge before they die. During the banner none has any yet.
bool GameLayerBattle::isRunDecided() const
{
    // Can turn true earlier than checkPassGuankia, which waits for the count: here the last enemy
    // no longer stands once its HP is gone, or once it is marked to die after its jump, even with
    // HP left.
    const auto stands = [](const BaseEnemy* enemy) {
        return enemy->getCurrentHP() > 0 && !enemy->getWillDieAfterJumping();
    };
    return getPlayerEntity()->isDead() ||
           (isReady() && winsTheRun() && std::ranges::none_of(getLiveEnemyies(), stands));
}

void GameLayerBattle::checkPassGuankia()
{
    if (getGameData()->getEnemyCount() == 0)
        passGuankia();
}

void GameLayerBattle::passGuankia()
{
    // A death, resumeBattle and the timer for empty rooms can all lead here. The first one wins,
    // so statistics, coins and drops come once.
    if (std::exchange(m_passed, true))
        return;
    if (current::record().isElie() || current::record().isBoss())
        GameRoot::getInstance()->playMusicWithGuankiaType(GuankiaType::normal);
    current::statistics().onPassGuankia();
    // After this hurtPlayer refuses, so whether the room was an unhurt one is settled before it is
    // counted.
    stopBattle();
    countHurtOrUnhurtRoom();
    healByPercent(runValue(PDTypePassRecoverHP));
    m_runes->clearALLRunesOnPassGame();

    CommonData* game = CommonData::getInstance();
    game->setPassAllGuankia(winsTheRun());
    if (game->getPassAllGuankia()) {
        BwEventMgr::getInstance()->eventGuankiaPass();
        const auto win = [] { GameRoot::getInstance()->passFinalGame(); };
        if (paysCoins())
            make<PassGuankiaSettlement>()->show({this, win});
        else
            after(1.5f, "collectCoinsComplete", win);
        // A won run opens no doors and drops nothing; `win` alone leads on.
        return;
    }

    // A testing game opens the doors and still gets its drops below. With drops disabled the
    // method ends after the doors, without coins too.
    if (game->isTestingGame() || TestData::s_disableDrops)
        openPassDoors(true);
    if (TestData::s_disableDrops)
        return;
    if (paysCoins()) // first: without drops the run is saved at once, and these coins belong into it
        make<PassGuankiaSettlement>()->show();
    checkDropSkillOrTreasure();
}

void GameLayerBattle::checkDropSkillOrTreasure()
{
    // A challenge game has its own drops and earns no beads.
    if (CommonData::getInstance()->isChallengeGame())
        return getDropItemHelper()->dropChallengeGameItems();
    bool rankUp = false;
    if (CommonHelper::isItemFeasibleTurn()) {
        const int beads = current::record().isBoss() ? 3 : current::record().isElie() ? 2 : 1;
        // The beads go in before the drops, which need to know whether they raised the rank. In a
        // turn without items rankUp stays false.
        rankUp = PlayerRankManager::getInstance()->addBead(beads);
        m_beads->setVisible(true);
        m_beads->addNewOnBeed(beads);
    }
    getDropItemHelper()->checkDropNormalGameItems(rankUp);
}

void GameLayerBattle::checkHurtPlayer(Vec2 point, float radius, int hurt, bool useBodyCenter)
{
    const PlayerEntity* mage = getPlayerEntity();
    // The edge of the blast still hits: with a radius of 50, a mage 50 away is hurt and one 51
    // away is not. The refusals of hurtPlayer apply as well.
    if (point.distance(useBodyCenter ? mage->getBodyCenterPoint() : mage->getPosition()) <= radius)
        hurtPlayer(hurt);
}

void GameLayerBattle::hurtPlayer(int hurt)
{
    PlayerEntity* mage = getPlayerEntity();
    // A refused hit leaves no trace at all; even the Nilu attack gathered by kills is kept.
    if (hurt == 0 || !isBattling() || mage->isInvincible() || mage->isDead() || TestData::s_disableHurtPlayer)
        return;
    BattleHelper::adjustHurtPlayerHP(hurt);
    // Set after the adjustment, so that nothing there can lower the test value.
    if (TestData::s_maxHurtPlayer)
        hurt = 10000;
    current::player()->isAttacked(hurt);
    // Must come before the test of isDead below. With a spare life the mage is not dead afterwards
    // and goes through the usual signs of a hit; without one he is, and they are left out.
    if (PlayerBaseData::getCurrentHPCount() == 0)
        onPlayerLose();

    if (!mage->isDead()) {
        AudioSer::getInstance()->playEffect(EffectType::playerHurt, false, 0.5f);
        GameEffectHelper::showPlayerSubHPHint(hurt);
        mage->showLightWhenHurt();
        GameEffectHelper::createLoseHPAtmosphere();
        if (!mage->isInvincible()) // a spare life has just brought a longer shield
            mage->turnInvincible(shieldAfterHit, false);
    }
    // Each hit that got past the refusals ends the Nilu bonus, also one that cost a life. The
    // Dilun bonus stays.
    current::player()->getPlayerBarrageConfig()->clearNiluATKCost();
}

void GameLayerBattle::onPlayerLose()
{
    // Who has fallen cannot get the run back by leaving the game. Its counters are still needed for the results.
    GameProgressDataManager* savedRun = GameRoot::getInstance()->getGameProgressDataManager();
    // A copy and not a reference, as the next line clears what it was taken from.
    const GameStatistics statistics = savedRun->getGameStatistics();
    savedRun->clearGameProgress();
    savedRun->setGameStatistics(statistics);

    // With 2 spare lives, 1 is left and the battle goes on without a stop. The mage never counts
    // as dead, and the revival offered by the dialog is not used up.
    if (const int spareLives = int(runValue(PDTypeReliveTimes)); spareLives >= 1) {
        PlayerDataRe::getInstance()->setBasePDTypeValue(PDTypeReliveTimes, float(spareLives - 1));
        return refillAndShield(getPlayerEntity());
    }
    // Dead first: playerStopMove asks isDead whether to shoot again, and switching off the rocker
    // may lead there.
    getPlayerEntity()->dead();
    setRockerEnabled(false);
    AudioSer::getInstance()->playEffect(EffectType::playerDies);
    stopBattle();
    // The timer runs on the room itself, since stopBattle has just cleared those of the effect
    // executor.
    after(1, "showContinueTips", [this] { showContinueTips(); });
}

void GameLayerBattle::showContinueTips()
{
    pauseRoom();
    const int mostRevives = TestData::s_testMaxRelive ? 9999 : 1;
    // One revival in a run, and not in its early rooms: a fall at index 4 fails the run, a first
    // one at index 5 brings the dialog, and the next fails it.
    if (current::statistics().getReliveTimes() < mostRevives &&
        CommonData::getInstance()->getTurnGuankiaIndex() >= firstRoomWithRevive)
        make<ContinueDialog>()->show({this, &GameLayerBattle::relivePlayer}, {this, [] { failRun(); }});
    else
        failRun();
}

// Takes back the fall step by step and starts the battle last, so that the mage is alive, refilled
// and shielded when hurtPlayer accepts damage again.
void GameLayerBattle::relivePlayer()
{
    resumeRoom();
    setRockerEnabled(true);
    getPlayerEntity()->relive();
    refillAndShield(getPlayerEntity());
    // Counted before the battle goes on, which may pass the room and save the run at once.
    current::statistics().setReliveTimes(current::statistics().getReliveTimes() + 1);
    resumeBattle();
}
