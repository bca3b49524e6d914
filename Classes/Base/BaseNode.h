#pragma once
#include "Classes/Base/BoundObjectMgr.h"
#include "Classes/Base/ChildCreator.h"
#include "engine/node/Node.h"

// The root of the game's widgets, effects and managers that live in the scene. It removes itself
// later when asked, fades its children with it and takes bound effects along when it leaves.
class BaseNode : public Node {
public:
    static Vec2 getNodeWorldPoisition(const Node* node);
    static void setNodeWorldPosition(Node* node, Vec2 point);
    virtual void setWorldPosition(Vec2 point) { setNodeWorldPosition(this, point); }

    void setOpacity(int opacity) override; // the children get the same value

    void addSelfToScene();
    void addToSceneAndRemoveWithDelay(float seconds);
    void removeSelfWithDelay(float seconds); // of two requests the first stands
    void removeSelfNextFrame();              // hidden at once
    void runFuncActionWithDelay(Function<void()> function, float seconds);
    void appendBoundObjectOnDead(Node* node) { m_boundObjects.append(node); }

    ChildCreator& getChildCreator() { return m_childCreator; }

protected:
    void onLeaving() override { m_boundObjects.clear(); } // who overrides it calls it on

    ChildCreator m_childCreator{this};

private:
    BoundObjectMgr m_boundObjects;
};

// A step that calls the function after a wait. A missing function is reported.
Action callAfter(float seconds, Function<void()> function);

// The scale at which a node is that wide or high; 1 for one without a size, such as a missing picture.
float scaleForWidth(const Node* node, float width);
float scaleForHeight(const Node* node, float height);

// The anchor that stands a node on that point of its picture; 0 for one without a size.
Vec2 anchorAt(const Node* node, Vec2 point);
