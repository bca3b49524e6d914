/*
 * Delivers named events to nodes and lasting handlers, and named notices to weakly held observers.
 * Both are kept by name in one Post: send() walks the duties of an event and then its lasting
 * handlers, post() walks the observations of a notice. The duty of a node stands in two rosters,
 * the node's own and that of the event, so ending it through the node silences it here too. Only
 * registering adds a name; sending an unknown one does nothing.
 */
#include "engine/node/Events.h"
#include "engine/core/TextMap.h"
#include "engine/node/Belongings.h"

namespace {

constexpr std::string_view keyReleased = "engine.keyReleased";

struct EventDuty : Duty {
    EventDuty(Node* node, Function<void(void*)> handler) : Duty(node), handler(std::move(handler)) {}
    void letGo() override { handler = nullptr; }

    Function<void(void*)> handler;
};

struct Audience {
    Roster<EventDuty> nodes;
    std::vector<Function<void(void*)>> forever;
};

struct Observation : Object {
    // `filtered` tells an observation of one sender that has since died, which is over, from one
    // that was meant for any sender.
    bool isOver() const { return !observer || (filtered && !onlyFrom); }
    void end()
    {
        observer = nullptr;
        handler = nullptr;
    }

    Weak<Object> observer;
    Weak<Object> onlyFrom;
    bool filtered = false;
    Function<void(Object*)> handler;
};

struct Post : Object {
    TextMap<Audience> events;
    TextMap<Roster<Observation>> notices;
};

template <class T>
T* find(TextMap<T>& map, std::string_view name)
{
    const auto found = map.find(name);
    return found == map.end() ? nullptr : &found->second;
}

template <class T>
T& findOrAdd(TextMap<T>& map, std::string_view name)
{
    T* found = find(map, name);
    return found ? *found : map[std::string(name)];
}

} // namespace

void Node::listen(std::string_view event, Function<void(void*)> handler)
{
    auto* duty = make<EventDuty>(this, std::move(handler));
    belongings().listeners.add(duty);
    findOrAdd(service<Post>()->events, event).nodes.add(duty);
}

void events::listenForever(std::string_view name, Function<void(void*)> handler)
{
    findOrAdd(service<Post>()->events, name).forever.push_back(std::move(handler));
}

void events::send(std::string_view name, void* data)
{
    // Handlers may register new names while this pointer is in use, so the map must keep its
    // entries in place.
    Audience* audience = find(service<Post>()->events, name);
    if (!audience)
        return;
    // Counted before any handler runs, so that a lasting one added during this send first hears
    // the next.
    const std::size_t foreverCount = audience->forever.size();
    audience->nodes.walk([data](EventDuty& duty) {
        // A sleeping node misses the event; nothing is stored for later.
        if (!duty.isAwake())
            return;
        const Hold hold(duty.getNode());
        duty.handler(data);
    });
    for (std::size_t i = 0; i < foreverCount; ++i)
        audience->forever[i](data);
}

void events::onKeyReleased(Function<void(Key)> handler)
{
    // The data of this event is the address of the Key in sendKeyReleased(), valid only during the
    // send.
    listenForever(keyReleased, [handler](void* key) { handler(*static_cast<Key*>(key)); });
}

void events::sendKeyReleased(Key key) { send(keyReleased, &key); }

void notices::observe(Object* observer, std::string_view name, Function<void(Object*)> handler, Object* onlyFrom)
{
    auto* observation = make<Observation>();
    observation->observer = observer;
    observation->onlyFrom = onlyFrom;
    observation->filtered = onlyFrom;
    observation->handler = std::move(handler);
    findOrAdd(service<Post>()->notices, name).add(observation);
}

void notices::post(std::string_view name, Object* sender)
{
    Roster<Observation>* roster = find(service<Post>()->notices, name);
    if (!roster)
        return;
    // A handler may drop the last other reference to the sender while later observers still have
    // to receive it.
    const Strong<Object> heldSender = sender;
    roster->walk([sender](Observation& observation) {
        if (observation.filtered && observation.onlyFrom != sender)
            return;
        const Strong<Object> observer = observation.observer.get();
        // Observers need not be nodes: the cast then gives null and nothing more is held.
        const Hold hold(dynamic_cast<Node*>(observer.get()));
        observation.handler(sender);
    });
}

void notices::forget(Object* observer)
{
    // Goes through all names. Called from within a handler, it also silences the observer's
    // entries that the running post has yet to reach, since walk() skips what is over.
    for (auto& [name, roster] : service<Post>()->notices)
        roster.walk([observer](Observation& observation) {
            if (observation.observer == observer)
                observation.end();
        });
}
