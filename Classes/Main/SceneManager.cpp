/*
 * Maps each scene type to its root layer and puts that layer into a new scene. Most changes are
 * built at once in showScene(), but from one room to another the old room is first paused, then
 * emptied and replaced on the next turn of the loop. The current and previous types are switched
 * before the layer is built, and switched back if the build fails.
 */
#include "Classes/Main/SceneManager.h"
#include "Classes/Editor/EditorLayer.h"
#include "Classes/Game/Game/Settlement/DayChallengeSettlementLayer.h"
#include "Classes/Game/Game/Settlement/SettlementLayer.h"
#include "Classes/Game/Game/SkillPage/SkillLayer.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Room/GameLayerBar.h"
#include "Classes/Game/Room/GameLayerBattle.h"
#include "Classes/Game/Room/GameLayerFinish.h"
#include "Classes/Game/Room/GameLayerLobby.h"
#include "Classes/Home/Challenge/DayChallengeLayer.h"
#include "Classes/Home/HomeLayer.h"
#include "Classes/Loading/LoadingLayer.h"
#include "Classes/Main/AppRoot.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Test/TestData.h"
#include "Classes/Test/TestLayer2.h"
#include "Classes/Util/QzTimeRecord.h"
#include "engine/app/Loop.h"
#include "engine/core/Log.h"
#include "engine/node/Stage.h"
#include "engine/physics/PhysicsWorld.h"

namespace {

constexpr float fadeAfterLoading = 0.5f;

BaseLayer* makeRoomLayer(GuankiaType type)
{
    switch (type) {
    case GuankiaType::lobby:
        // Rooms may refuse to be built; the null goes through getLayer() to showScene(), which
        // undoes the change of types.
        return tryMake<GameLayerLobby>();
    case GuankiaType::bar:
        return tryMake<GameLayerBar>();
    case GuankiaType::finish:
        return tryMake<GameLayerFinish>();
    default:
        return tryMake<GameLayerBattle>();
    }
}

BaseLayer* makeResultsLayer()
{
    if (CommonData::getInstance()->isChallengeGame())
        return make<DayChallengeSettlementLayer>();
    return make<SettlementLayer>();
}

} // namespace

BaseLayer* SceneManager::getLayer(SceneType type)
{
    switch (type) {
    case SceneType::editor:
        return make<EditorLayer>();
    case SceneType::test:
        return make<TestLayer2>();
    case SceneType::loading:
        return make<LoadingLayer>();
    case SceneType::home:
        return make<HomeLayer>();
    case SceneType::game:
        return makeRoomLayer(CommonData::getInstance()->getGuankiaType());
    case SceneType::skillPage:
        return make<SkillLayer>();
    case SceneType::settlement:
        return makeResultsLayer();
    case SceneType::dayChallenge:
        return make<DayChallengeLayer>();
    }
    return nullptr;
}

bool SceneManager::gotoScene(SceneType type)
{
    // Drops a room change still waiting for its turn, so that it cannot replace the scene asked
    // for now.
    loop::onTurn({});
    QzTimeRecord::printAllTimeRecordInfo();
    AudioSer::getInstance()->clearData();

    // If either side is not a room, the old scene stays until the new one is ready, and a failure
    // is known at once.
    if (!isGameSceneType(m_current) || !isGameSceneType(type))
        return showScene(type);

    // A room stands still but is drawn to the end of its last frame. It is gone before the next one is built, for
    // there is one current room, and the pools wait for what it holds.
    for (Node* child : stage::scene()->getChildren())
        child->pauseTree();
    loop::onTurn([this] {
        // Clears itself first, so that the change happens only once.
        loop::onTurn({});
        stage::scene()->removeChildren();
        // The old room has been emptied by now, so there is nothing to stay in when the build
        // fails.
        if (!showScene(SceneType::game))
            AppRoot::getInstance()->gotoScene(SceneType::home);
    });
    // True here means only that the change is scheduled.
    return true;
}

bool SceneManager::showScene(SceneType type)
{
    // Going from home to game to settlement, the types become settlement and game, and
    // beforePrevious keeps home. A failure then restores game and home.
    const SceneType beforePrevious = std::exchange(m_previous, std::exchange(m_current, type));
    BaseLayer* layer = getLayer(type);
    if (!layer) {
        writeLog("The scene %d cannot be built", int(type));
        m_current = std::exchange(m_previous, beforePrevious);
        return false;
    }

    auto* scene = make<Scene>();
    scene->getPhysics().setDebugDrawing(TestData::s_physicsDebug);
    scene->getPhysics().setGravity({0, 0});
    scene->getPhysics().setStepsItself(!isGameSceneType(type)); // a room steps it from its own loop
    scene->add(layer);
    // m_previous is already the scene being left, so only the one after loading fades in.
    stage::show(scene, m_previous == SceneType::loading ? fadeAfterLoading : 0);
    return true;
}
