#pragma once
#include "engine/action/Action.h"
#include "engine/core/Function.h"
#include "engine/math/Color.h"
#include "engine/math/Matrix.h"
#include <cstdint>
#include <limits>
#include <memory>
#include <span>
#include <string_view>

class Children;
class Painter;
class PhysicsBody;
class Scene;
class TouchListener;
struct ContactHandlers;
struct TouchHandlers;

constexpr int noTag = -1;
constexpr float asItIs = std::numeric_limits<float>::quiet_NaN();

// Where and how a child is put, named in this order: add(hat, {.at = {0, 90}, .scale = 2}).
// What is not named stays as it is; only z begins at 0.
struct Place {
    Vec2 at = {asItIs, asItIs};
    int z = 0;
    float scale = asItIs;
    float rotation = asItIs;
    Vec2 anchor = {asItIs, asItIs};
    int tag = noTag;
};

// What a repeating timer may be told.
struct Repeat {
    int times = 0;             // 0: without end
    float firstAfter = asItIs; // seconds until the first call; one interval when not named
};

// Everything on the screen is a node, and all that a node can do stands here: take a place, hold
// children, carry out actions, wait, listen, carry a body.
//
// A node may remove itself, its parents or the whole scene in any function that the engine calls.
// All of them stay alive until that function returns.
class Node : public Object {
public:
    Node();
    ~Node() override;
    void startNewLife() override; // its listeners end too

    // Place, in the parent's space: from the lower left corner of the parent's size. A number that
    // is not finite changes nothing and is logged once.
    Vec2 getPosition() const { return m_position; }
    void setPosition(Vec2 point);
    float getX() const { return m_position.x; }
    float getY() const { return m_position.y; }
    void setX(float x) { setPosition({x, m_position.y}); }
    void setY(float y) { setPosition({m_position.x, y}); }
    float getScale() const { return m_scale.x; }
    float getScaleX() const { return m_scale.x; }
    float getScaleY() const { return m_scale.y; }
    void setScale(float scale) { setScale(scale, scale); }
    void setScale(float x, float y);
    float getRotation() const { return m_rotation; } // degrees, clockwise, never folded
    virtual void setRotation(float degrees);
    float getYaw() const { return m_yaw; } // degrees about the vertical axis; 90 is edge-on
    void setYaw(float degrees);
    Vec2 getAnchor() const { return m_anchor; } // the point that stands on the position, as a share of the size
    void setAnchor(Vec2 share);
    Size getSize() const { return m_unmeasured ? measureNow() : m_size; } // unscaled
    float getWidth() const { return getSize().width; }
    float getHeight() const { return getSize().height; }
    void setSize(Size size);

    // Looks. Only hiding reaches the children; opacity and colour are each node's own.
    bool isVisible() const { return m_visible; }
    virtual void setVisible(bool visible);
    bool isShown() const;                        // visible, and so is all that it hangs on
    int getOpacity() const { return m_opacity; } // 0 to 255
    virtual void setOpacity(int opacity);
    Color3B getColor() const { return m_color; }
    virtual void setColor(Color3B color);

    // Family. Children are drawn by z, those of equal z in the order of adding; below 0 behind this node.
    template <class T>
    T* add(T* child, const Place& place = {})
    {
        adopt(child, place);
        return child;
    }
    void remove(Node* child); // with all actions and timers below it
    void removeSelf();
    void removeChildren();
    Children getChildren() const; // may be changed while you walk it
    Node* getParent() const { return m_parent; }
    Scene* getScene() const; // null off the tree of a scene
    int getZ() const { return m_z; }
    void setZ(int z);
    int getTag() const { return m_tag; }
    void setTag(int tag) { m_tag = tag; }
    std::string_view getName() const;
    void setName(std::string_view name);

    // Between this node's space and the window.
    Vec2 toWorld(Vec2 point) const;
    Vec2 toLocal(Vec2 worldPoint) const;
    Vec2 getWorldPosition() const;      // of the node itself
    bool covers(Vec2 worldPoint) const; // with its size, edges included
    const Matrix& getWorldMatrix() const { return m_checkedAt == s_moves ? m_world : refreshWorld(); }

    // Actions run while the node is in the running scene and not paused.
    RunningAction run(Action action, int tag = noTag);
    RunningAction getAction(int tag) const; // the first one running, or one that is over
    std::span<const RunningAction> getActions(int tag) const;
    void stopActions(int tag);
    void stopActions();

    // Timers, one for each key: asking again while one waits changes nothing. They run as actions
    // do. Repeating ones are given the seconds since their last call.
    void after(float seconds, std::string_view key, Function<void()> function); // 0: in the next frame
    void every(float seconds, std::string_view key, Function<void(float)> function, Repeat repeat = {});
    void everyFrame(std::string_view key, Function<void(float)> function) { every(0, key, std::move(function)); }
    void stopTimer(std::string_view key);
    void stopTimers(); // all of them, and the updates

    // update() in each frame, lower priority first, after all actions.
    void startUpdates(int priority = 0);
    void stopUpdates();
    virtual void update(float dt);

    // Holds this node and everything below it: actions, timers, updates, skeletons, touches, events.
    void pauseTree();
    void resumeTree();
    bool isAwake() const { return m_awake; }                           // in the running scene, and no pause above
    bool isInScene() const { return m_presence != Presence::outside; } // the running one

    // Listeners are heard while the node is in the running scene and not paused, and go with it.
    void listen(std::string_view event, Function<void(void*)> handler); // given what the sender handed over
    TouchListener listenToTouches(TouchHandlers handlers);
    void listenToContacts(ContactHandlers handlers);
    void stopListening();

    // The body follows the node: place, rotation and scale.
    PhysicsBody* getBody() const;
    void setBody(PhysicsBody* body); // null takes it off

protected:
    virtual void onEntering() {} // in the running scene
    virtual void onEntered() {}  // and the scene's fade is over
    virtual void onLeaving() {}  // about to go
    virtual void onLeft() {}

    virtual void draw(Painter& painter);     // this node's own picture
    virtual void drawTree(Painter& painter); // children below z 0, draw(), the other children; only called when visible
    virtual bool admitsTouch(Vec2 worldPoint) const; // false: a finger landing there reaches nothing in this subtree

    void setChildrenOpacity(int opacity);

    // For a size that is costly to know: after forgetSize() the next reader calls measure().
    void forgetSize();
    virtual Size measure() const;

    // A node that stands in this one's space and lives with it, but is no child: neither drawn nor touched.
    Node* getAttendant() const;
    void setAttendant(Node* node);

    void updateWhileInScene(); // update() whenever it has entered, at its last priority: for what animates itself

private:
    friend class Children;
    friend class ChildList;
    friend class Fingers;
    friend class NodeRunner;
    friend class Painter;
    friend class PhysicsWorld;
    void adopt(Node* child, const Place& place);
    void markMoved();
    const Matrix& refreshWorld() const;
    Size measureNow() const;
    struct Belongings& belongings();

    enum class Presence : std::uint8_t { outside, entering, entered, leaving };

    static inline std::uint64_t s_moves = 1;      // of all nodes: while it stands still, every checked matrix is right
    static inline std::uint32_t s_movedKinds = 0; // of bodies, since the physics last looked

    Vec2 m_position;
    Vec2 m_scale{1, 1};
    Vec2 m_anchor;
    mutable Size m_size;
    float m_rotation = 0;
    Vec2 m_xAxis{1, 0}; // as the rotation turns it
    float m_yaw = 0;
    mutable Matrix m_world;                // from this node's space to the window
    mutable std::uint64_t m_checkedAt = 0; // s_moves, when m_world was last found right
    mutable std::uint32_t m_worldAge = 0;  // grows with each change of m_world
    mutable std::uint32_t m_parentAge = 0; // the parent's, when m_world was computed
    mutable bool m_moved = true;           // since m_world was computed
    mutable bool m_unmeasured = false;
    bool m_visible = true;
    bool m_paused = false;
    bool m_awake = false;
    bool m_updatesInScene = false;
    Presence m_presence = Presence::outside;
    std::uint8_t m_opacity = 255;
    Color3B m_color;
    int m_z = 0;
    int m_tag = noTag;
    std::uint32_t m_seat = 0;  // place in the parent's list
    std::uint32_t m_kinds = 0; // of the bodies here and below: what a move makes stale
    Node* m_parent = nullptr;
    std::unique_ptr<class ChildList> m_children; // made by the first child
    std::unique_ptr<Belongings> m_belongings;    // what plain pictures never need
};

// A node's children in drawing order. While you walk them you may add and remove at will:
// removed ones are skipped, added ones are not visited.
class Children {
public:
    class Iterator {
    public:
        Node* operator*() const;
        Iterator& operator++();
        bool operator!=(const Iterator& other) const { return m_index != other.m_index; }

    private:
        friend class Children;
        Iterator(ChildList* list, int index, int end);
        ChildList* m_list;
        int m_index;
        int m_end; // as it was when the walk began
    };

    explicit Children(const Node* parent);
    Children(const Children&) = delete;
    ~Children();

    int size() const;
    bool empty() const { return size() == 0; }
    Iterator begin() const;
    Iterator end() const;

private:
    Strong<Node> m_parent; // it may be removed during the walk
    ChildList* m_list;
    int m_end = 0;
};
