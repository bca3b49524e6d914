#pragma once
#include "engine/math/Vec2.h"
#include "engine/node/Node.h"
#include "tests/support/GameStage.h"
#include <iosfwd>
#include <vector>

class Label;

// All nodes of a class in a tree, in drawing order.
template <class T>
std::vector<T*> findAll(Node* root)
{
    std::vector<T*> found;
    if (auto* match = dynamic_cast<T*>(root))
        found.push_back(match);
    for (Node* child : root->getChildren())
        for (T* match : findAll<T>(child))
            found.push_back(match);
    return found;
}

// A GameStage for tests of screens, with plain stand-ins for pictures and a log of sounds.
class UiStage : public GameStage {
public:
    using GameStage::GameStage;

    void addPicture(std::string_view name, Size size);
    int countSounds(std::string_view file) const; // the starts so far
    void tapOn(std::string_view text);            // the topmost label on the screen that shows it
    void replaceScene();                          // by an empty one, as the next room does

    template <class T>
    T* find() const // the first on the screen, or null
    {
        const std::vector<T*> all = findAll<T>(scene());
        return all.empty() ? nullptr : all[0];
    }

    // Listens below all that the test adds, and counts the touches that get through.
    int& countTouchesBelow();

private:
    int m_touchesBelow = 0;
};

Label* findLabel(Node* root, std::string_view text); // null when none shows it

inline bool isNear(Vec2 a, Vec2 b) { return a.distance(b) < 0.1f; }
#define EXPECT_AT(point, x, y) EXPECT_PRED2(isNear, point, Vec2(x, y))

void PrintTo(Vec2 point, std::ostream* out);
