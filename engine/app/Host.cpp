/*
 * Keeps what the surrounding program has handed over, the application, machine and setup, and
 * passes the program's events on to the game. start() must come first, as machine(), the window
 * functions and the later calls read what it stores. Going to the background, returning and
 * stopping each cancel input before the game or the stage is dealt with.
 */
#include "engine/app/Host.h"
#include "engine/app/Application.h"
#include "engine/app/Input.h"
#include "engine/app/LoopState.h"
#include "engine/app/Window.h"
#include "engine/core/Memory.h"
#include "engine/node/Stage.h"
#include "engine/node/StageHand.h"
#include "engine/physics/PhysicsWorld.h"

namespace {

struct Process {
    Application* application = nullptr;
    Machine machine = {};
    host::Setup setup;
    bool windowOpen = false;
    bool inBackground = false;
};

Process& process()
{
    static Process& lasting = *new Process; // objects that outlive main() still ask for the machine
    return lasting;
}

int countNodes(const Node* node)
{
    int count = 1;
    for (const Node* child : node->getChildren())
        count += countNodes(child);
    return count;
}

} // namespace

const Machine& machine() { return process().machine; }
host::Setup& host::setup() { return process().setup; }

bool host::start(Application* application, const Machine& machine, Setup setup)
{
    memory::serveThisThread();
    // Stored before onLaunch(), which may already ask for the machine, the window or the settings.
    process() = {application, machine, std::move(setup)};
    return !application || (getStoreTrouble().empty() && application->onLaunch());
}

void host::resize(Size window) { setup().window = window; }
void host::quit() { LoopState::get().ended = true; }

// The reverse of toDesign() for input. With a design 400 wide shown 800 pixels wide from x = 50, x
// = 100 becomes 50 + 100 * 2 = 250.
Vec2 host::toPixel(Vec2 point)
{
    const Rect view = viewport();
    const Size design = stage::size();
    return view.origin + Vec2(point.x * (view.size.width / design.width), point.y * (view.size.height / design.height));
}

void host::stop()
{
    quit();
    input::cancel();
    stageHand::clear();
    Object::endFrame();
    // From here on, notices of background and foreground no longer reach the game.
    process().application = nullptr;
    settleStore();
}

void host::toBackground()
{
    // A second notice without a return in between is ignored, so onBackground() runs once per
    // stay.
    if (std::exchange(process().inBackground, true))
        return;
    input::cancel();
    if (Application* application = process().application)
        application->onBackground();
    // Comes after onBackground(), so that what the game saves there is settled as well.
    settleStore();
}

void host::toForeground()
{
    if (!std::exchange(process().inBackground, false))
        return;
    input::cancel();
    if (Application* application = process().application)
        application->onForeground();
}

host::Figures host::countFigures()
{
    Scene* scene = stage::scene();
    return {LoopState::get().painter.getDrawCalls(), scene ? countNodes(scene) : 0,
            scene ? scene->getPhysics().countBodies() : 0};
}

bool window::isOpen() { return process().windowOpen; }
void window::open(std::string_view title) { open(title, {{}, host::setup().window}, 1); }

void window::open(std::string_view title, const Rect& place, float scale)
{
    process().windowOpen = true;
    machine().graphics->openWindow(title, place, scale);
}

Size window::size() { return host::setup().window; }
int window::language() { return host::setup().language; }

// The view leads into the stored settings or to the caller's own text, so it must not outlive
// either.
std::string_view window::setting(std::string_view name, std::string_view otherwise)
{
    const auto found = host::setup().settings.find(name);
    return found == host::setup().settings.end() ? otherwise : found->second;
}
