/*
 * Starts and ends an entity's life, and keeps its contacts and its shadow. Children and actions
 * are tied to the life by tags, and both setLive() and setDead() clear them, so a reused entity
 * does not inherit them. Contacts are held weakly, so a destroyed node leaves an empty entry
 * behind.
 */
#include "Classes/Game/Game/Entity/GameEntity.h"
#include "Classes/Service/ShaderSer.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/LogUtil.h"
#include <algorithm>

namespace {

constexpr int mostChildrenOfPooled = 5; // more means that something piles up from life to life
constexpr float secondsUntilRemoved = 1;
constexpr float shadowScale = 0.75f;

} // namespace

void GameEntity::setLive()
{
    m_status = Status::live;
    setVisible(true);
    stopTimer("removeSelfFunc");
    // Counted before the clean-up below, so children that are about to be removed count too.
    if (!expect(getChildren().size() <= mostChildrenOfPooled))
        LogUtil::logWarn("##WARN!!! 子节点超过5个了...");
    removeChildrenAndStopActionsOnDead();
    if (m_shadow)
        startShadow();
}

void GameEntity::setDead(bool removeSelf)
{
    // A setDead(true) after a setDead(false) therefore does not remove the entity.
    if (isDead())
        return;
    m_status = Status::dead;
    removeChildrenAndStopActionsOnDead();
    if (removeSelf) {
        setVisible(false);
        removeSelfDelay(secondsUntilRemoved);
    }
}

void GameEntity::runFuncActionWithDeadTag(float delay, Function<void()> function)
{
    if (delay > 0)
        run({wait(delay), call(std::move(function))}, stopOnDeadTag);
    else
        function();
}

void GameEntity::removeChildrenAndStopActionsOnDead()
{
    stopActions(stopOnDeadTag);
    for (Node* child : getChildren())
        if (child->getTag() == removeOnDeadTag)
            remove(child);
}

void GameEntity::pushContactNode(Node* node)
{
    if (isContactingNode(node))
        LogUtil::logError("##ERROR %s 已经在碰撞列表中了...", std::string(node->getName()).c_str());
    else
        m_contacts.emplace_back(node);
}

void GameEntity::removeContactNode(Node* node)
{
    // Sweeps out the entries of destroyed nodes as well.
    std::erase_if(m_contacts, [node](const Node* other) { return !other || other == node; });
}

bool GameEntity::isContactingNode(Node* node) const
{
    return std::ranges::find(m_contacts, node, &Weak<Node>::get) != m_contacts.end();
}

// Empty entries do not count, so a destroyed node ends its contact even without
// removeContactNode().
bool GameEntity::hasContactingNode() const { return std::ranges::any_of(m_contacts, &Weak<Node>::get); }

void GameEntity::createShadow(Vec2 offset)
{
    // A later call keeps the first offset and only starts the following again.
    if (!m_shadow) {
        if (!getFrame())
            return;
        m_shadowOffset = offset;
        m_shadow = addChildRetainOnDead(make<BaseSprite>(getFrame()), -1);
        m_shadow->setScale(shadowScale);
        m_shadow->setProgram(ShaderSer::getInstance()->getGLProgram(ShaderType::bulletShadow));
    }
    startShadow();
}

void GameEntity::startShadow()
{
    // Worked out in world space each frame, because a fixed child position would swing round with
    // the entity.
    m_shadow->everyFrame("updateShadow",
                         [this] { m_shadow->setPosition(toLocal(getWorldPosition() + m_shadowOffset)); });
}
