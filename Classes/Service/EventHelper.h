#pragma once
#include "engine/core/Function.h"
#include <string_view>

class Node;

// Events by name (see GameEvent), with listeners that last as long as a node, for one call, or for ever.
class EventHelper {
public:
    using Listener = Function<void(void* data)>;

    static void dispatchEvent(std::string_view name, void* data = nullptr); // all have heard it when this returns

    static void addListener(std::string_view name, Listener listener, Node* node); // null: the running scene
    static void addOneTimeListener(std::string_view name, Listener listener);      // ends with the running scene
    static void addGlobalListener(std::string_view name, Listener listener);       // hears after the nodes
    static void removeLister(Node* node);                                          // all of this node's own
};
