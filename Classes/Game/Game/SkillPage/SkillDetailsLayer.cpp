/*
 * Lays out a board for one skill, from top to bottom: card, description and strategies. The
 * positions depend on each other, as a long description pushes the card up and the strategy line
 * follows the text's lower edge. Without a config only an untitled board with the card remains.
 */
#include "Classes/Game/Game/SkillPage/SkillDetailsLayer.h"
#include "Classes/Base/EffectLabel.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Game/Game/Common/SkillConfig.h"
#include "Classes/Game/Game/SkillPage/SkillLogo.h"
#include "Classes/Service/Tables/ResConfigSer.h"

SkillDetailsLayer::SkillDetailsLayer(SkillType type, int star, bool showStars, bool centred)
{
    const SkillConfig* config = ResConfigSer::getInstance()->getSkillConfig(type);
    initWithTitle(config ? config->displayName : "", screen::center() + Vec2(0, centred ? 0 : 200), centred);
    SkillLogo* card = add(SkillLogo::create(type, star, false), {.at = m_center + Vec2(0, 140)});
    if (showStars)
        card->addStarNode();
    if (!config)
        return;

    auto* description = add(EffectLabel::create(config->baseDescription, showStars ? 45 : 50, false, {},
                                                {m_boardRect.size.width - 200, 0}, Align::center, Align::top));
    description->limitLineNumber(3);
    // Three lines need more room: the text's middle moves from 120 to 90 below the board's, and
    // the card goes up by 30, from 140 to 170.
    const bool isLong = description->getLineCount() >= 3;
    description->setPosition(m_center - Vec2(0, isLong ? 90 : 120));
    if (isLong)
        card->setY(card->getY() + 30);

    // The label is placed by its middle, and its height does not include its scale. A height of
    // 200 at scale 0.8 puts the edge 80 below the middle, and the strategies 80 below that.
    const float bottom = description->getY() - description->getHeight() * description->getScale() / 2;
    add(BaseLabel::create(config->getStrategyText(), 35, BaseLabel::TEXT, false), {.at = {m_center.x, bottom - 80}});
}

SkillDetailsLayer* SkillDetailsLayer::create(SkillType type, int star, bool showStars, bool centred)
{
    return make<SkillDetailsLayer>(type, star, showStars, centred);
}
