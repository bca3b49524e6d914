/*
 * Queues touches, keys and typed text as functions and runs them when host::frame() calls
 * deliver(), so the game meets input at one fixed point of its turn and in the order of arrival.
 */
#include "engine/app/Input.h"
#include "engine/node/Fingers.h"
#include "engine/node/Stage.h"
#include "engine/node/StageHand.h"

namespace {

struct Waiting : Object {
    std::vector<Function<void()>> inputs;
};

void enqueue(Function<void()> input) { service<Waiting>()->inputs.push_back(std::move(input)); }

Vec2 toDesign(Vec2 pixel)
{
    const Rect view = host::viewport();
    // Without a visible area there is no scale, and the division below would be by 0.
    if (view.size.width <= 0 || view.size.height <= 0)
        return pixel;
    const Vec2 inView = pixel - view.origin;
    return {inView.x * (stage::size().width / view.size.width), inView.y * (stage::size().height / view.size.height)};
}

} // namespace

void host::touch(int finger, Finger what, Vec2 pixel)
{
    enqueue([=] {
        // Decided on delivery, not on arrival. During a fade new touches are dropped, while moves
        // and lifts of fingers already down still get through.
        if (what != Finger::down || !stageHand::isFading())
            service<Fingers>()->report(finger, what, toDesign(pixel));
    });
}

void host::releaseKey(events::Key key)
{
    enqueue([key] { events::sendKeyReleased(key); });
}

void host::type(Typing what, std::string_view text)
{
    enqueue([typed = input::Typed{what, std::string(text)}]() mutable { events::send(input::typed, &typed); });
}

void input::deliver()
{
    // The list is taken out first, so input that is added by a handler waits for the next call.
    for (const Function<void()>& input : std::exchange(service<Waiting>()->inputs, {}))
        input();
}

void input::cancel()
{
    service<Waiting>()->inputs.clear();
    service<Fingers>()->cancelAll();
}
