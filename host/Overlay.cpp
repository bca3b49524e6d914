/*
 * Holds the texts of a panel and a tip and builds nodes for them only when needed. Showing either
 * one just stores its text and takes down what hangs in the scene; the next call of keepOnScreen
 * builds both anew. So a change becomes visible only if that call keeps coming.
 */
#include "host/Overlay.h"
#include "engine/app/Host.h"
#include "engine/node/Layer.h"
#include "engine/node/Stage.h"
#include "engine/node/Touch.h"
#include "engine/text/Label.h"
#include <algorithm>
#include <limits>

namespace {

Node* makePanel(const std::string& heading, const std::string& detail)
{
    const Vec2 middle = stage::size() / 2;
    auto* panel = make<ColorLayer>(Color4B{24, 16, 40, 240});
    panel->add(make<Label>(heading, TextStyle{.size = 96}), {.at = middle + Vec2(0, 80)});
    panel->add(make<Label>(detail, TextStyle{.size = 60}), {.at = middle - Vec2(0, 60)})->setColor({255, 200, 120});
    panel->listenToTouches({.began = [] { return true; }, .swallow = true});
    return panel;
}

Node* makeTip(const std::string& text)
{
    auto* label = make<Label>(text, TextStyle{.size = 54});
    // Leaves 40 units free on the left and right of the text and 25 above and below.
    const Size box = {label->getSize().width + 80, label->getSize().height + 50};
    auto* tip = make<ColorLayer>(Color4B{24, 16, 40, 220});
    tip->setSize(box);
    tip->setPosition({(stage::size().width - box.width) / 2, 360});
    tip->add(label, {.at = box / 2});
    return tip;
}

} // namespace

void Overlay::showPanel(std::string heading, std::string detail)
{
    m_heading = std::move(heading);
    m_detail = std::move(detail);
    takeDown();
}

void Overlay::showTip(std::string text)
{
    m_tip = std::move(text);
    takeDown();
}

void Overlay::keepOnScreen()
{
    Scene* scene = stage::scene();
    const Node* shown = m_shown;
    // Once another scene runs, the parent differs, and the nodes are built again in the new one.
    if (!scene || (m_heading.empty() && m_tip.empty()) || (shown && shown->getParent() == scene))
        return;

    takeDown();
    Node* front = scene->add(make<Node>(), {.z = std::numeric_limits<int>::max()});
    if (!m_heading.empty())
        front->add(makePanel(m_heading, m_detail));
    if (!m_tip.empty())
        front->add(makeTip(m_tip));
    m_shown = front;
}

void Overlay::passBackKey() const
{
    // The text decides, not the node, so a panel holds the key back even before it is built.
    if (m_heading.empty())
        host::releaseKey(events::Key::back);
}

void Overlay::takeDown()
{
    if (Node* shown = m_shown)
        shown->removeSelf();
}
