/*
 * Starts a real run and puts the mage straight into a chosen room of it. The constructor loads
 * tables and pictures and then calls newRun(). Both forms of enter() meet in show(), which fills
 * the shared room record, resets the mage and goes to the game scene, and then they wait until the
 * room is ready. A run must exist first, because show() reads the player and the run's list of
 * rooms.
 */
#include "tests/support/BattleStage.h"
#include "Classes/Game/Game/Battle/Helper/PlayerArtifactManager.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/GuankiaProgress/GuankiaProgressManager.h"
#include "Classes/Main/AppRoot.h"
#include "Classes/Main/GameConfig.h"
#include "Classes/Main/SceneManager.h"
#include "Classes/Main/SceneResLoader.h"
#include "Classes/Service/GameEvent.h"
#include "Classes/Service/Tables/GuankiaInfoSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Test/TestData.h"
#include "Classes/Util/RandUtil.h"
#include "engine/node/Events.h"
#include "engine/picture/Picture.h"
#include "engine/test/SilentMachine.h"
#include "tests/support/Screen.h"

namespace {

constexpr int spareRoomId = 750; // no run draws it
constexpr int toughHP = 1000000;

TestStage::Options optionsOf(const BattleStage::Setup& setup, OffScreenGraphics* offScreen)
{
    TestStage::Options options = {.window = offScreen ? setup.picture : setup.window,
                                  .assetFolder = setup.assetFolder,
                                  .settings = setup.settings};
    if (offScreen)
        options.machine.graphics = &offScreen->graphics;
    return options;
}

} // namespace

OptionalGraphics::OptionalGraphics(Size pixels)
{
    if (pixels == Size::ZERO)
        return;
    offScreen = std::make_unique<OffScreenGraphics>(pixels);
    offScreen->graphics.setFillsWindow(false);
}

// Defined here because unique_ptr needs the complete type to delete it, and the header only
// declares OffScreenGraphics.
OptionalGraphics::~OptionalGraphics() = default;

// OptionalGraphics is the first base, so offScreen is set before optionsOf() reads it, and it is
// destroyed after the stage that draws on it.
BattleStage::BattleStage(Setup setup)
    : OptionalGraphics(setup.picture), RunStage(optionsOf(setup, offScreen.get())),
      RoomHands(static_cast<UiStage&>(*this)), m_difficulty(setup.difficulty)
{
    silent().graphics.unpacksAtlases = false;
    AppRoot::getInstance()->initScreenAdaptation();
    GameConfig::getInstance()->load();
    SceneResLoader* pictures = SceneResLoader::getInstance();
    pictures->init();
    pictures->loadCommon();
    pictures->loadAsset(SceneResType::game);
    newRun(setup.seed);
}

void BattleStage::newRun(unsigned seed)
{
    // Seeded before start(), so that whatever the new run draws from RandUtil repeats for the same
    // seed.
    RandUtil::seed(seed);
    m_tough = false;
    const auto isGameScene = [] { return sceneType() == SceneType::game; };
    root->setSceneLinks({.gotoScene = {}, .isGameScene = isGameScene}); // its lobby is not shown
    start(m_difficulty);
    root->setSceneLinks(
        {.gotoScene = [](SceneType scene) { AppRoot::getInstance()->gotoScene(scene); }, .isGameScene = isGameScene});
}

void BattleStage::grant(std::initializer_list<ArtifactType> artifacts)
{
    for (const ArtifactType artifact : artifacts)
        current::artifacts()->activeArtifact(artifact, false, false);
}

void BattleStage::show(const GuankiaLayout& layout, int chapter, int index, const std::vector<GuankiaType>& doors)
{
    letGo();
    room = {.index = index, .type = layout.type, .id = layout.id, .mapId = layout.mapId, .chapter = chapter};
    // Without doors of its own the room takes those of the run's next entry: index 2 reads entry
    // 3. The last room of the run has no next entry and gets none here.
    if (!doors.empty())
        room.setNextGuankiaTypes(doors);
    else if (const GuankiaProgressManager* list = root->getGuankiaProgressManager();
             index + 1 < list->getTotalGuankiaCount())
        room.setNextGuankiaTypes(list->getGuankiaProgressData(index + 1).getGuankiaTypes());
    if (room.isLobby()) // a run drops these pictures when it leaves its lobby
        for (const char* atlas : {"game_lobby", "game_lobby2"})
            pictures::loadAtlas(atlas);

    // Full HP comes before the reset for a new room, and makeMageTough() after it, so that its
    // million HP and zero armour are what the room starts with.
    _setCurrentHPCount(_getBaseHPCount());
    player->resetDataOnNewGuankia();
    if (m_tough)
        makeMageTough();
    root->gotoGame();
    frames(1);
}

void BattleStage::build(int roomId, int chapter)
{
    const GuankiaInfo* layout = GuankiaInfoSer::getInstance()->getGuankiaInfo(roomId);
    show(*layout, chapter, layout->type == GuankiaType::lobby ? 0 : TestRoom{}.index, {});
}

void BattleStage::enter(int roomId, int chapter)
{
    build(roomId, chapter);
    waitUntilReady();
}

void BattleStage::enter(const TestRoom& wanted)
{
    // A reference into the loaded table: the spare row is overwritten here and keeps this layout
    // until the next TestRoom replaces it.
    GuankiaLayout& layout = *GuankiaInfoSer::getInstance()->getGuankiaInfo(spareRoomId);
    layout = {.id = spareRoomId,
              .rowCount = wanted.rows,
              .columnCount = wanted.columns,
              .mapId = wanted.map,
              .type = wanted.type,
              .obstacles = wanted.obstacles,
              .enemies = wanted.enemies};
    for (GuankiaEntry& entry : layout.enemies)
        if (const EnemyConfig* config = ResConfigSer::getInstance()->getEnemyConfig(entry.id); config && !entry.kind)
            entry.kind = int(config->type);

    show(layout, wanted.chapter, wanted.index, wanted.doors);
    // The hold has to follow show(), which brings up the battle, and precede the waiting, during
    // which a room without enemies could count as passed.
    if (battle() && wanted.enemies.empty())
        holdRoomOpen();
    waitUntilReady();
}

BaseEnemy* BattleStage::spawn(int enemyId, MapPos cell)
{
    return battle()->createEnemyForBattle(enemyId, cell, pointOf(cell), true, game->getEnemyLoopChapter());
}

// The qualified call to BaseEnemy::onLoopStart() passes over an override in the enemy's own class,
// so what that class would start there does not start.
BaseEnemy* BattleStage::spawnDummy(MapPos cell, int hp, int enemyId)
{
    BaseEnemy* dummy = battle()->createEnemyForBattle(enemyId, cell, pointOf(cell), false, game->getEnemyLoopChapter());
    dummy->initOrResetFullHP(hp);
    dummy->recoverBodyAndFootPhysics();
    dummy->BaseEnemy::onLoopStart();
    return dummy;
}

void BattleStage::holdFire() { TestData::s_disablePlayerBarrage = true; }

void BattleStage::makeMageTough()
{
    m_tough = true;
    _setBaseHPCount(toughHP);
    _setCurrentHPCount(toughHP);
    _setFullArmorCount(0);
    _setCurrentArmorCount(0);
}

// Example: base HP 8 with 6 left, and armour 4 with 1 left, give 8 - 6 + 4 - 1 = 5.
int BattleStage::hurtTaken() const
{
    return _getBaseHPCount() - _getCurrentHPCount() + player->getFullArmor() - player->getCurrentArmor();
}

std::array<std::function<void()>, 3> BattleStage::waysToPause()
{
    return {[this] { tap({100, 2140}); }, [this] { pressBack(); }, [] { events::send(GameEvent::ENTER_BACKGROUND); }};
}

void BattleStage::savePicture(const std::string& file)
{
    // Needs a stage that was set up with a picture size, as offScreen is null otherwise. The
    // qualified call below matters: the plain name would turn the text back into a std::string and
    // call this method again without end.
    offScreen->graphics.setFillsWindow(true);
    frames(1);
    TestStage::savePicture(file.c_str());
    offScreen->graphics.setFillsWindow(false);
}
