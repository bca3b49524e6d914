#pragma once
#include "engine/node/Node.h"
#include <vector>

class Button;

// Finding things on the screen.
namespace robot {

// The visible nodes of a class in a tree, its root too.
template <class T>
std::vector<T*> findAll(Node* root, std::vector<T*> found = {})
{
    if (!root->isVisible())
        return found;
    if (auto* match = dynamic_cast<T*>(root))
        found.push_back(match);
    for (Node* child : root->getChildren())
        found = findAll<T>(child, std::move(found));
    return found;
}

std::vector<Button*> findButtons(Node* root);            // those that can be pressed now
Button* findButton(Node* root, const char* chineseText); // the one with that caption, or null

struct Thorn {
    Rect box; // on the map
    bool isUp;
};
std::vector<Thorn> findThorns();

} // namespace robot
