#pragma once
#include "Classes/Base/BaseNode.h"

// The lift at the top of the lobby, which takes the mage to the first room. Its origin is the middle of its threshold.
class LobbyDoor : public BaseNode {
public:
    LobbyDoor();

    bool isOpen() const { return m_arrow->isVisible(); }
    void open();

private:
    static void runLightAction(Node* light);

    Node* m_leftLeaf;
    Node* m_rightLeaf;
    Node* m_arrow;
};
