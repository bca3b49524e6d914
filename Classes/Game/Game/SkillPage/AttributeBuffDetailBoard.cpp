/*
 * Explains strategy combos and element buffs from the config tables. The board puts itself on
 * screen and shows one text for a strategy at a given rank. The page stacks three rows under a
 * title picture and darkens those that are not the present level. Both look up their config after
 * the frame or the close button is made, so a missing entry leaves a bare view that is still there
 * to be closed.
 */
#include "Classes/Game/Game/SkillPage/AttributeBuffDetailBoard.h"
#include "Classes/Base/BaseNode.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Base/EffectLabel.h"
#include "Classes/Game/Game/Common/AttributeConfig.h"
#include "Classes/Game/Game/Common/SkillConfig.h"
#include "Classes/Game/Game/Common/StrategyConfig.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Util/Assertion.h"
#include "engine/node/Stage.h"

void AttributeBuffDetailBoard::show2(StrategyType strategy, int buffRank)
{
    runEnter();
    initWithTitle(ResConfigSer::getStrategyName(strategy), true);
    const StrategyConfig* config = ResConfigSer::getInstance()->getStrategyConfig(strategy);
    if (!expect(config))
        return;
    auto* text =
        add(EffectLabel::create(config->getBuffDescription(buffRank), 65, false, {}, {m_boardRect.size.width - 100, 0}),
            {.at = m_center});
    text->setLineHeight(text->getLineHeight() + 10);
}

void AttributeBuffIns::initWithAttribute(SkillAttribute element, int level)
{
    const Size window = stage::size();
    addGridBackground();
    m_childCreator.createImageButton("skillpage_shop_btn_close.png", [this] { runLeave(); }, {window.width / 2, 165});
    const AttributeConfig* config = ResConfigSer::getInstance()->getAttributeConfig(element);
    if (!expect(config))
        return;

    const Node* title = add(BaseSprite::create("skill_buff_" + config->fileString + ".png"),
                            {.at = {window.width / 2, window.height}, .anchor = {0.5f, 1}});
    // The element's first skill stands for it in all three rows. Without skills the rows keep only
    // their ground and number.
    const SkillConfig* skill =
        config->skillTypes.empty() ? nullptr : ResConfigSer::getInstance()->getSkillConfig(config->skillTypes[0]);
    const Size size = {window.width, 420};
    for (int row = 1; row <= 3; ++row) {
        // Rows are stacked down from the title by their middles: these lie 210, 630 and 1050
        // points below its lower edge.
        const float y = window.height - title->getHeight() - (row - 0.5f) * size.height;
        Node* ground = m_childCreator.createChildSprite("skill_buff_ins_bg.png", {window.width / 2, y});
        ground->setScale(scaleForWidth(ground, size.width), scaleForHeight(ground, size.height));
        add(BaseLabel::create(std::to_string(row), 100, BaseLabel::TITLE, true), {.at = {90, y}});
        if (skill) {
            m_childCreator.createChildSprite(skill->name + ".png", {250, y});
            add(BaseLabel::create(skill->baseDescription, 50, Size(window.width - 410, 0)),
                {.at = {330, y}, .anchor = {0, 0.5f}});
        }
        // Comes last in the row, so that the shade lies over its ground, number, card and text. A
        // level outside 1 to 3 darkens all three rows.
        if (row != level)
            m_childCreator.createColorRectNode(ground->getPosition(), size, {25, 9, 1, 100});
    }
}
