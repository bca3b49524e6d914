/*
 * Keeps the running scene and carries out the change to the next one. A request is only noted by
 * show(); switchScene() then retires the old scene, enters the new one and, if a fade was asked
 * for, lays a black curtain over both. With a fade the new scene finishes entering only when
 * advanceFade() has reached the end.
 */
#include "engine/node/Stage.h"
#include "engine/app/Host.h"
#include "engine/node/Layer.h"
#include "engine/node/NodeRunner.h"
#include "engine/node/StageHand.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/picture/Painter.h"
#include <algorithm>
#include <cmath>

namespace {

// The old scene darkens in the first half, the new one comes up in the second.
struct Fade {
    // Already retired by then; held only so that it can be drawn until the curtain is closed.
    Strong<Scene> from;
    Strong<ColorLayer> curtain;
    float seconds = 0;
    float elapsed = 0;
};

struct Stage : Object {
    Strong<Scene> running;
    Strong<Scene> next;
    float nextFadeSeconds = 0;
    Fade fade;
    Size design;
    Size proportions; // of the viewport
};

Stage& theStage() { return *service<Stage>(); }

void retire(Scene* scene)
{
    if (!scene)
        return;
    // The order matters: leave() passes over whatever startLeaving() has not marked.
    NodeRunner::startLeaving(scene);
    NodeRunner::leave(scene);
    NodeRunner::cleanUp(scene);
}

} // namespace

Scene::Scene() : m_physics(std::make_unique<PhysicsWorld>()) { setSize(stage::size()); }
Scene::~Scene() = default;

void Scene::drawTree(Painter& painter)
{
    Node::drawTree(painter);
    m_physics->drawShapes(painter);
}

Scene* stage::scene() { return theStage().running; }
Size stage::size() { return theStage().design == Size::ZERO ? host::setup().window : theStage().design; }

void stage::show(Scene* next, float fadeSeconds)
{
    theStage().nextFadeSeconds = fadeSeconds;
    theStage().next = next;
}

void stage::setDesign(Size size, Fit fit)
{
    theStage().design = size;
    theStage().proportions = fit == Fit::exact ? host::setup().window : size;
}

Rect host::viewport()
{
    const Size window = setup().window;
    const Size proportions = theStage().proportions;
    if (proportions.width <= 0 || proportions.height <= 0)
        return {{}, window};
    // The smaller ratio wins, so nothing sticks out: 400 by 200 in a window of 1000 by 800 grows
    // by 2.5, not 4, to 1000 by 500, and stands 150 above the lower edge.
    const Size fitted = proportions * std::min(window.width / proportions.width, window.height / proportions.height);
    const Size size(std::round(fitted.width), std::round(fitted.height));
    return {{std::floor((window.width - size.width) / 2), std::floor((window.height - size.height) / 2)}, size};
}

bool stageHand::switchScene()
{
    Stage& state = theStage();
    // Taken out before any hook runs, so that a show() called by a hook waits for the next switch.
    const Strong<Scene> next = std::move(state.next);
    const Strong<Scene> old = state.running;
    const float fadeSeconds = state.nextFadeSeconds;
    if (!next || next == old)
        return false;

    retire(old);
    state.running = next;
    state.fade = {};
    if (fadeSeconds > 0)
        state.fade = {old, make<ColorLayer>(Color4B{0, 0, 0, 0}), fadeSeconds};
    NodeRunner::enter(next);
    if (!isFading())
        NodeRunner::finishEntering(next);
    return true;
}

bool stageHand::isFading() { return theStage().fade.curtain; }

void stageHand::advanceFade(float dt)
{
    if (!isFading())
        return;
    Fade& fade = theStage().fade;
    fade.elapsed += dt;
    const float share = fade.elapsed / fade.seconds;
    // Up to 255 at half time and back to 0: a share of 0.25 gives 127. The min keeps a late last
    // frame from going below 0.
    fade.curtain->setOpacity(int(255 * (1 - std::abs(2 * std::min(share, 1.f) - 1))));
    if (share >= 0.5f)
        fade.from = nullptr;
    if (share >= 1) {
        // Cleared first, so that onEntered() finds the fade over.
        fade = {};
        NodeRunner::finishEntering(stage::scene());
    }
}

void stageHand::draw(Painter& painter)
{
    const Stage& state = theStage();
    if (Scene* scene = state.fade.from ? state.fade.from : state.running)
        painter.drawTree(scene);
    if (isFading())
        painter.drawTree(state.fade.curtain);
}

void stageHand::clear()
{
    Stage& state = theStage();
    retire(state.running);
    state.fade = {};
    state.next = nullptr;
    state.running = nullptr;
}
