#pragma once
#include "Classes/Base/BaseNode.h"
#include "Classes/Service/Types/GuankiaType.h"

// A door at the top of a room, under a sign that tells what lies behind it. Once it is open, a step to the foot of
// its stair walks the mage out. Its origin lies on the upper edge of the floor.
class PassDoor : public BaseNode {
public:
    struct Look {
        int mapId;
        bool big;        // it is the only one
        bool newChapter; // begins behind it
    };

    PassDoor(GuankiaType type, Look look);

    GuankiaType getGuankiaType() const { return m_type; }
    bool isOpen() const { return m_light->isVisible(); }
    Rect getTriggerArea() const; // on the map
    void open();

private:
    void createDoors();
    void createSign();
    void createStair();
    void createFence();
    void onPlayerStairTrigger();

    GuankiaType m_type;
    Look m_look;
    Node* m_light;
    Node* m_leftLeaf;
    Node* m_rightLeaf;
    Node* m_stair;
    Node* m_fence = nullptr;
};

// The one or two doors of a room, one for each kind of room that may come next. It lies on the map's origin.
class PassDoorGroup : public BaseNode {
public:
    explicit PassDoorGroup(int mapId); // whose pictures they wear

    const std::vector<PassDoor*>& getDoors() const { return m_doors; } // from the left
    void openPassDoors();

private:
    std::vector<PassDoor*> m_doors;
};
