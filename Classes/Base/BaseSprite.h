#pragma once
#include "Classes/Base/BoundObjectMgr.h"
#include "Classes/Base/ChildCreator.h"
#include "engine/picture/Sprite.h"

class TouchSpriteNode;

// The root of every picture in the game, from an icon to the mage. It has the services of a
// BaseNode, a heading, and can be made touchable.
class BaseSprite : public Sprite {
public:
    using Sprite::Sprite;
    static BaseSprite* create(const std::string& picture); // never null: a missing picture leaves it empty
    static BaseSprite* createWithSpriteFrame(SpriteFrame* frame);
    virtual bool initWithFile(const std::string& picture); // false when it is missing

    virtual Size getCurrentSize() const;   // with its own scale
    virtual Rect getWorldBoundBox() const; // neither turned nor scaled by its parents
    Rect getWorldBox(Size size) const;     // the same, if it had that size

    // The heading, in radians. Pictures are drawn pointing up.
    virtual float getAngle() const { return m_angle; }
    virtual void setAngle(float heading);
    void setAngleData(float heading) { m_angle = heading; } // without turning the picture

    void setOpacity(int opacity) override; // the children get the same value

    void addSelfToScene();
    void removeSelfDelay(float seconds); // of two requests the first stands
    void removeSelfNextFrame();          // hidden at once
    void runFuncActionWithDelay(Function<void()> function, float seconds);
    void appendBoundObjectOnDead(Node* node) { m_boundObjects.append(node); }

    TouchSpriteNode* createTouchEvent(Function<void(BaseSprite*)> onBegin, Function<void(BaseSprite*)> onEnd,
                                      bool draggable);
    void removeTouchEvent();

    ChildCreator& getChildCreator() { return m_childCreator; }

protected:
    void onLeaving() override { m_boundObjects.clear(); } // who overrides it calls it on

    ChildCreator m_childCreator{this};

private:
    Weak<Node> m_touchNode;
    float m_angle = pi / 2;
    BoundObjectMgr m_boundObjects;
};
