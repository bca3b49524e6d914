/*
 * Thin layer over the engine's events that ties a listener's life to a node, to a single call or
 * to nothing at all.
 */
#include "Classes/Service/EventHelper.h"
#include "Classes/Util/Assertion.h"
#include "engine/node/Events.h"
#include "engine/node/Stage.h"

void EventHelper::dispatchEvent(std::string_view name, void* data) { events::send(name, data); }

void EventHelper::addListener(std::string_view name, Listener listener, Node* node)
{
    if (!node)
        node = stage::scene();
    // With neither a node nor a running scene, the listener is dropped after the failed check.
    if (expect(listener && node))
        node->listen(name, std::move(listener));
}

void EventHelper::addOneTimeListener(std::string_view name, Listener listener)
{
    if (!expect(listener && stage::scene()))
        return;
    // The helper node exists only to own the listener: removing it ends the listening, and it goes
    // with its scene if the event never comes.
    Node* ear = stage::scene()->add(make<Node>());
    ear->listen(name, [ear, listener](void* data) {
        ear->removeSelf(); // first, in case the listener sends the same event again
        listener(data);
    });
}

void EventHelper::addGlobalListener(std::string_view name, Listener listener)
{
    events::listenForever(name, std::move(listener));
}

void EventHelper::removeLister(Node* node) { node->stopListening(); }
