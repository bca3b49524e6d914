/*
 * Draws the array as fixed sockets with exchangeable contents, and a caption below for the
 * gemstone last described. Each socket owns its touch area and a content node; fillHole() empties
 * and refills only that node, so the touch area survives each redraw. The view holds no ranks of
 * its own but reads them from the info, which must therefore be changed before
 * updateHoleGemstone() is called.
 */
#include "Classes/Main/Gemstone/View/GSFamatrixGemstoneView.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Base/EffectLabel.h"
#include "Classes/Base/Widget/TouchSpriteNode.h"
#include "Classes/Main/Gemstone/GSFAMatrixGemstoneInfo.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/GameEvent.h"
#include "Classes/Util/QzStringUtil.h"
#include "engine/node/Events.h"

namespace {

// As the shop writes its value lines: what it gives now, and in green what the next rank adds.
std::string getDescription(const GSGemstoneConfig& gemstone, int rank)
{
    const char* unit = gemstone.isRatio() ? "%" : "";
    // For percent values 10, 20 and 35, rank 2 reads 20% with +15% in green. At rank 0 the value
    // is 0, so the whole first value shows as the gain.
    const int value = gemstone.getValue(rank);
    std::string text = QzStringUtil::format("%s  %d%s", gemstone.name.c_str(), value, unit);
    // At full rank there is no next value to compare with.
    if (rank < GSGemstoneConfig::s_fullRank)
        text += QzStringUtil::format(" ([+%d%s]#41cc23)", gemstone.getValue(rank + 1) - value, unit);
    return text;
}

} // namespace

GSFamatrixGemstoneView::GSFamatrixGemstoneView(GSFAMatrixGemstoneInfo* info) : m_info(info)
{
    add(make<Sprite>("gs_array.png"));
    m_caption = add(make<Node>(), {.at = {0, -610}});
    for (int hole = 0; hole < std::ssize(info->getHoles()); ++hole) {
        BaseSprite* socket = m_childCreator.createChildSprite("gs_hole.png", getHolePoint(hole));
        socket
            ->add(TouchSpriteNode::create(socket,
                                          [this, hole] {
                                              AudioSer::getInstance()->playEffect(EffectType::confirm);
                                              describe(hole);
                                          }))
            ->showTouchAction();
        // Centred in the socket, so that fillHole() can place things around the origin and the
        // swelling grows from the middle.
        m_holes.push_back(socket->add(make<Node>(), {.at = socket->getSize() / 2}));
        fillHole(hole);
    }
    // A purchase can change the rank of any hole, so all are refilled and the caption, which may
    // be out of date, is emptied.
    notices::observe(this, GameEvent::PURCHASE_GEMSTONE_COMPLETE, [this] {
        m_caption->removeChildren();
        for (int hole = 0; hole < std::ssize(m_holes); ++hole)
            fillHole(hole);
    });
}

GSFAMatrixGemstoneInfo* GSFamatrixGemstoneView::getFAMatrixGemstoneInfo() const { return m_info; }

// Clockwise from the top.
Vec2 GSFamatrixGemstoneView::getHolePoint(int hole) const
{
    constexpr float ringRadius = 430;
    const int inRing = int(m_info->getHoles().size()) - 1;
    // With 7 gemstones, holes 0 to 5 stand 60 degrees apart and hole 6 is in the middle. A single
    // gemstone has index 0, equal to inRing, and so never reaches the division by zero.
    return hole == inRing ? Vec2() : Vec2::polar(pi / 2 - 2 * pi * hole / inRing, ringRadius);
}

void GSFamatrixGemstoneView::fillHole(int hole)
{
    const auto& [gemstone, rank] = m_info->getHoles()[hole];
    Node* content = m_holes[hole];
    content->removeChildren();
    Node* stone = content->add(make<Sprite>(gemstone->getImageFileName()), {.scale = 0.9f});
    if (rank == 0) {
        stone->setColor({110, 100, 140});
        stone->setOpacity(110);
    }

    // Along the lower rim of the socket.
    constexpr float pipRadius = 84;
    constexpr float pipStep = toRadians(25);
    // The row is centred on the lowest point: 3 pips stand at -25, 0 and 25 degrees from it, and 2
    // at -12.5 and 12.5.
    for (int pip = 0; pip < rank; ++pip)
        content->add(make<Sprite>("gs_rank_pip.png"),
                     {.at = Vec2::polar(-pi / 2 + (pip - (rank - 1) / 2.f) * pipStep, pipRadius), .scale = 1.45f});
}

void GSFamatrixGemstoneView::updateHoleGemstone(int hole)
{
    fillHole(hole);
    describe(hole);
    // A swelling still under way is stopped, so that two do not pull at the scale together; the
    // new one ends at 1 again.
    m_holes[hole]->stopActions();
    m_holes[hole]->run({easeOut(2, scaleTo(0.12f, 1.5f)), bounceOut(scaleTo(0.35f, 1))});
}

void GSFamatrixGemstoneView::describe(int hole) const
{
    const auto& [gemstone, rank] = m_info->getHoles()[hole];
    m_caption->removeChildren();
    m_caption->add(EffectLabel::create(getDescription(*gemstone, rank), 56, true, {}))->limitLength(1100);
}
