/*
 * Shows one offered skill as a card with its name above, and reports a short touch to the owner
 * together with itself. The owner enlarges it, marks it or sends it off; price, type and star are
 * there for it to read. The type must have a config, since the name is taken straight from it.
 */
#include "Classes/Game/Game/SkillPage/ShopSkillLogo2.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/Widget/TouchSpriteNode.h"
#include "Classes/Game/Game/Common/SkillConfig.h"
#include "Classes/Game/Game/SkillPage/SkillLogo.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/Tables/ResConfigSer.h"

ShopSkillLogo2::ShopSkillLogo2(SkillType type, int rank, int price, Function<void(ShopSkillLogo2*)> onTouch)
    : m_price(price), m_card(add(SkillLogo::create(type, rank, false), {.scale = 1.2f}))
{
    TouchSpriteNode* touch = m_card->createTouchEvent({}, {}, false);
    touch->showTouchAction();
    touch->setOnShortTouchFunc([this, onTouch] { onTouch(this); });

    const bool japanese = LanguageService::getInstance()->getCurrentLanguageType() == LanguageType::japanese;
    const std::string& name = ResConfigSer::getInstance()->getSkillConfig(type)->displayName;
    m_name = add(BaseLabel::create(name, japanese ? 35 : 40, Size(300, 0), true),
                 {.at = {0, m_card->getCurrentSize().height / 2 + (japanese ? 5 : 10)}, .anchor = {0.5f, 0}});
    m_name->limitLineNumber(1); // a second line would reach under the board's banner
    // Read after the line limit, so that whatever scale the limit leaves is the one setEnlarged()
    // works from.
    m_nameScale = m_name->getScale();
}

SkillType ShopSkillLogo2::getSkillType() const { return m_card->getSkillType(); }

int ShopSkillLogo2::getStar() const { return m_card->getStar(); }

void ShopSkillLogo2::setEnlarged(bool enlarged)
{
    setScale(enlarged ? 1.25f : 1);
    // Cancels the parent's scale: at 1.25 the name gets 0.8 of its own, and the product stays the
    // same. The parent's scale therefore has to be set first.
    m_name->setScale(m_nameScale / getScale());
}

void ShopSkillLogo2::addUpgradeArrow()
{
    add(BaseSprite::create("skill_upgrade_arrow.png"),
        {.at = Vec2(-30, -30) + m_card->getCurrentSize() / 2, .scale = 0.7f});
}

void ShopSkillLogo2::flyOut(float seconds, float acrossBy)
{
    // Touches end before the flight begins, so a card on its way out cannot be chosen.
    m_card->removeTouchEvent();
    run({moveBy(seconds, {acrossBy, 0}), leave()});
}
