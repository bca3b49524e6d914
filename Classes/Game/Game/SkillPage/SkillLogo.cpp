/*
 * Builds a skill's card from its type and star: a frame picture chosen by element and star, then
 * the logo or a written name, then a rune's badge. The table lookups go through configOf and
 * getElementWord, which give a blank config or an empty word when a row is missing. The
 * constructor draws the frame through setStar, the same path a later upgrade takes, so a card
 * changes star in place. Stars, name and touch are extras that the owner adds afterwards.
 */
#include "Classes/Game/Game/SkillPage/SkillLogo.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/BaseSkeletonAnimation.h"
#include "Classes/Base/Widget/TouchSpriteNode.h"
#include "Classes/Game/Component/CommonActionHelper.h"
#include "Classes/Game/Game/Common/AttributeConfig.h"
#include "Classes/Game/Game/Common/SkillConfig.h"
#include "Classes/Game/Game/SkillPage/SkillDetailsLayer.h"
#include "Classes/Game/Main/SkillInfo.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/QzStringUtil.h"
#include "engine/picture/Picture.h"

namespace {

// A saved run may hold a skill that the table has lost: its card is a blank one.
const SkillConfig& configOf(SkillType type)
{
    const SkillConfig* config = ResConfigSer::getInstance()->getSkillConfig(type);
    return config ? *config : *make<SkillConfig>();
}

std::string getElementWord(SkillType type)
{
    const AttributeConfig* element = ResConfigSer::getInstance()->getAttributeConfig(configOf(type).attribute);
    return element ? element->fileString : "";
}

} // namespace

// For a star of 2 and an element word X this gives skill_frame_X_1_2.png; the middle number is the
// same for each card.
std::string getFrameName(SkillType type, int star)
{
    return QzStringUtil::format("skill_frame_%s_%d_%d.png", getElementWord(type).c_str(), 1, star);
}

SkillLogo::SkillLogo(SkillType type, int star, bool lightFrame) : m_type(type), m_star(star), m_mayGlow(lightFrame)
{
    // The frame comes first, because the children below are placed by the card's size.
    setStar(star);
    const SkillConfig& config = configOf(type);
    if (SpriteFrame* logo = pictures::find(config.name + ".png")) {
        add(make<Sprite>(logo), {.at = getSize() / 2});
    } else {
        LogUtil::log("##没有找到logo:%s", config.name.c_str());
        addTempNameLabel();
    }
    if (config.skillClass == SkillClass::rune)
        m_childCreator.createChildSprite("logo_rune_" + getElementWord(type) + ".png", {15, getHeight() - 20});
}

SkillLogo* SkillLogo::create(SkillType type, int star, bool lightFrame)
{
    return make<SkillLogo>(type, star, lightFrame);
}

void SkillLogo::setStar(int star)
{
    m_star = star;
    setPicture(getFrameName(m_type, star));
    // The glow is only ever added here; setting a lower star later changes the frame but leaves
    // the light.
    if (star == SkillInfo::s_topRank)
        addLightFrame();
}

void SkillLogo::addLightFrame()
{
    // A second call at the top star must not stack another light on the first.
    if (m_lightFrame || !m_mayGlow)
        return;
    m_lightFrame = add(BaseSkeletonAnimation::create("skillcard_light_frame", 1.03f), {.at = getSize() / 2, .z = -1});
    CommonActionHelper::runRepeatFadeAction(m_lightFrame, 2, 200, 255);
}

void SkillLogo::addStarNode()
{
    // The row is centred over the card: at a width of 200, three stars start at (200 - 120) / 2 =
    // 40 and stand at 40, 100 and 160. They show the star of this moment, and setStar does not
    // touch them.
    constexpr float spacing = 60;
    const float first = (getWidth() - (m_star - 1) * spacing) / 2;
    for (int star = 0; star < m_star; ++star)
        m_childCreator.createChildSprite("skillpage_star.png", {first + star * spacing, getHeight() + 30});
}

void SkillLogo::addTempNameLabel()
{
    add(BaseLabel::create(configOf(m_type).displayName, 45, Size(150, 0), true), {.at = getSize() / 2});
}

BaseLabel* SkillLogo::addNameLabel(bool below)
{
    BaseLabel* name = add(BaseLabel::create(configOf(m_type).displayName, 40, Size(getWidth() + 50, 0), true));
    name->limitLineNumber(2);
    const bool twoLines = name->getLineCount() > 1;
    if (twoLines)
        name->setScale(name->getScale() * 0.9f);
    // Half the card plus half the scaled label, so that their edges meet; a single line gets 10
    // more. With a card 200 high and a label 40 high at scale 1, the centres lie 120 + 10 = 130
    // apart.
    const float distance = (getHeight() + name->getHeight() * name->getScale()) / 2 + (twoLines ? 0 : 10);
    name->setPosition(Vec2(0, below ? -distance : distance) + getSize() / 2);
    return name;
}

void SkillLogo::addTouchToShowDetail()
{
    TouchSpriteNode* touch = createTouchEvent({}, {}, false);
    touch->showTouchAction();
    // Type and star are read at the touch, so the details follow a later setStar.
    touch->setOnShortTouchFunc([this] {
        AudioSer::getInstance()->playEffect(EffectType::confirm);
        SkillDetailsLayer::create(m_type, m_star, false, true)->runEnter();
    });
}

SkillItemLock::SkillItemLock() { m_childCreator.createChildSprite("skillpage_bag_item_lockbg.png", {0, 0}); }

// Adds a new label at each call, so call it once for a lock.
void SkillItemLock::setUnlocalRank(int level)
{
    const std::string text = QzStringUtil::format(LanguageService::getText("LV.%d解锁").c_str(), level);
    BaseLabel* label = m_childCreator.createChildLabel(text, 30, false, {0, -60});
    label->setColor({193, 120, 51});
    label->limitLength(200);
}
