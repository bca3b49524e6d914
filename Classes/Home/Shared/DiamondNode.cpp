/*
 * Shows a diamond icon, a number plate and a plus button, and keeps the number equal to the value
 * in CommonData. The value is polled each frame, so code that changes it need not tell the node;
 * the DYNAMIC_ADD_DIAMOND notice only sets off the icon's pulse.
 */
#include "Classes/Home/Shared/DiamondNode.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Base/Widget/QzNumberLabel.h"
#include "Classes/Common/GlobalHelper.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Service/GameEvent.h"
#include "engine/node/Events.h"
#include "engine/node/Stage.h"

namespace {

constexpr Size plateSize = {270, 75};
constexpr float iconScale = 1.2f;
constexpr int pulseTag = 1;

} // namespace

DiamondNode::DiamondNode()
{
    setPosition(getIconPoint());
    m_icon = add(make<Sprite>("com_diamond_icon.png"), {.z = 10, .scale = iconScale});
    add(make<NineSlice>("com_diamond_bg.png", plateSize), {.at = {-plateSize.width / 2, 0}});
    m_label = add(QzNumberLabel::create(0, 60, false), {.at = {-60, 0}, .anchor = {1, 0.5f}});
    m_childCreator.createImageButton("ui_diamond_plus_btn.png",
                                     [] { GlobalHelper::showAddingDiamondViewOnPlusButton(); }, {-plateSize.width, 0});

    udpateNumberData();
    startUpdates();
    notices::observe(this, GameEvent::DYNAMIC_ADD_DIAMOND, [this] { onEventDynamicAddDiamond(); });
}

Vec2 DiamondNode::getIconPoint() { return {stage::size().width - 50, screen::topBarY()}; }

void DiamondNode::update(float)
{
    if (m_label->getCurNumber() != CommonData::getInstance()->getDiamondValue())
        udpateNumberData();
}

void DiamondNode::udpateNumberData()
{
    m_label->setNumber(CommonData::getInstance()->getDiamondValue());
    // The text is measured after setNumber, so the scale belongs to the new number: 4 characters
    // give 0.78, 7 give 0.615.
    m_label->setScale(1 - 0.055f * m_label->getText().size()); // more digits, smaller ones
}

void DiamondNode::onEventDynamicAddDiamond()
{
    // A notice that comes in mid-pulse starts it afresh; both scales are absolute, so the icon
    // still ends at iconScale.
    m_icon->stopActions(pulseTag);
    m_icon->run({scaleTo(0.05f, 1.35f * iconScale), scaleTo(0.05f, iconScale)}, pulseTag);
}
