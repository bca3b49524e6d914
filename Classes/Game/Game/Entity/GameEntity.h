#pragma once
#include "Classes/Base/BaseSprite.h"
#include "Classes/Game/Game/Helper/Cells/MapPos.h"

enum class EntityType { plain = 0, obstacle = 1, enemy = 2 };

// The base of everything that is placed on a room's map: characters, obstacles, bullets, weapons. It stands on a cell
// and has a life, which a pool can renew; children and delayed calls can be tied to that life.
class GameEntity : public BaseSprite {
public:
    enum class Status { live = 0, dead = 1 };

    static constexpr int retainOnDeadTag = 101; // of a child
    static constexpr int removeOnDeadTag = 102; // of a child
    static constexpr int stopOnDeadTag = 101;   // of an action

    using BaseSprite::BaseSprite;
    static GameEntity* create() { return make<GameEntity>(); } // an invisible anchor
    static GameEntity* create(const std::string& picture) { return make<GameEntity>(picture); }
    static GameEntity* createWithSpriteFrame(SpriteFrame* frame) { return make<GameEntity>(frame); }

    // Both end what was tied to the life so far.
    virtual void setLive();
    virtual void setDead(bool removeSelf); // removed: hidden at once, off its parent and so free for reuse 1 s later
    bool isDead() const { return m_status == Status::dead; }
    Status getStatus() const { return m_status; }
    void setStatus(Status status) { m_status = status; }

    virtual Vec2 getBodyCenterPoint() const { return getPosition(); } // where hits, aims and effects are centred
    MapPos getMapPos() const { return m_cell; }                       // as the room last set it
    void setMapPos(MapPos cell) { m_cell = cell; }
    MapPos getExtraPos() const { return m_extent; } // the rows and columns that it covers
    void setExtraPos(MapPos extent) { m_extent = extent; }
    EntityType getEntityType() const { return m_entityType; }
    void setEntityType(EntityType type) { m_entityType = type; }

    template <class T>
    T* addChildRetainOnDead(T* child, int z = 0)
    {
        return add(child, {.z = z, .tag = retainOnDeadTag});
    }
    template <class T>
    T* addChildRemoveOnDead(T* child, int z = 0)
    {
        return add(child, {.z = z, .tag = removeOnDeadTag});
    }
    void runFuncActionWithDeadTag(float delay, Function<void()> function); // at once without a delay; never after death
    void removeChildrenAndStopActionsOnDead();

    void pushContactNode(Node* node);
    void removeContactNode(Node* node);
    bool isContactingNode(Node* node) const;
    bool hasContactingNode() const;

    void createShadow(Vec2 offset); // of its picture, at that offset on the screen however the entity turns

private:
    void startShadow();

    MapPos m_cell{-1, -1};
    MapPos m_extent{1, 1};
    EntityType m_entityType = EntityType::plain;
    Status m_status = Status::live;
    BaseSprite* m_shadow = nullptr;
    Vec2 m_shadowOffset;
    std::vector<Weak<Node>> m_contacts;
};
