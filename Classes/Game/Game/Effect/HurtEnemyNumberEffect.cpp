/*
 * Shows an enemy's damage in two ways. Ordinary hits share one label that lives as long as the
 * effect and sums up hits in quick succession. Ticks, crits and special texts get a label of their
 * own that pops, shrinks and leaves, and the number labels among these are reused through a cache.
 * show() must come first, as it makes the shared label.
 */
#include "Classes/Game/Game/Effect/HurtEnemyNumberEffect.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Base/Caches.h"
#include "Classes/Base/Widget/QzNumberLabel.h"
#include "Classes/Game/Game/Battle/Cache/CacheFactory.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/Helper/GameData.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Service/Types/SkillAttribute.h"
#include "Classes/Util/RandUtil.h"

namespace {

constexpr int numberSize = 50;
constexpr Vec2 overHead = {0, 100};

// White would be lost on the pale floors.
template <class Text>
Text* outlined(Text* label)
{
    label->setOutline({58, 30, 44, 255}, 3);
    return label;
}

// Shared by all enemies, for as long as the game runs.
struct StatusLabelCacheMgr : RefCacheMgr {};

QzNumberLabel* createNumberLabel(int number, Color3B color)
{
    RefCacheMgr* cache = service<StatusLabelCacheMgr>();
    auto* label = static_cast<QzNumberLabel*>(cache->getCacheRef());
    if (!label) {
        label = outlined(QzNumberLabel::create(0, numberSize, false));
        // Registered once, when made, so that later calls can get it back from the cache.
        cache->insertRefToCache(label);
    }
    // A reused label comes back as popAndGo() left it, at half size and transparent, so everything
    // is set anew.
    label->stopActions();
    label->setScale(1);
    label->setOpacity(255);
    label->setColor(color);
    label->setNumber(number);
    return label;
}

// Swells, settles, stays for a moment, then shrinks while fading. The last step takes the node off
// its parent.
Action popAndGo(float swellSeconds, float swell)
{
    return {
        scaleTo(swellSeconds, swell),
        scaleTo(0.05f, 1),
        wait(0.3f),
        together({fadeOut(0.1f), scaleTo(0.1f, 0.5f)}),
        leave(),
    };
}

} // namespace

HurtEnemyNumberEffect* HurtEnemyNumberEffect::show(BaseEnemy* enemy)
{
    enemy->add(this, {.at = {0, enemy->getRealBodySize().height}});
    m_hurtLabel = add(outlined(QzNumberLabel::create(0, numberSize, false)));
    m_hurtLabel->setVisible(false);
    return this;
}

void HurtEnemyNumberEffect::setNumberLabelColor(Color3B color)
{
    const GameData* room = current::roomData();
    // The skill's bonus overrides the colour that the caller chose. Without a room there is no
    // bonus.
    const bool surging = room && room->getTempHurtEnemyRatioBySkill() > 1;
    m_hurtLabel->setColor(surging ? GameHelper::getAttributeColor(SkillAttribute::thunder) : color);
}

void HurtEnemyNumberEffect::showHurtText(int hurt, Color3B color, float scale)
{
    // Added in 64 bits and capped, as the sum could overflow an int.
    m_accumulatedHurt = int(std::min<std::int64_t>(std::int64_t(m_accumulatedHurt) + hurt, INT32_MAX));
    setNumberLabelColor(color);
    m_hurtLabel->setNumber(m_accumulatedHurt);
    m_hurtLabel->setVisible(true);
    m_hurtLabel->setPosition(overHead);
    m_hurtLabel->setScale(scale);
    m_hurtLabel->setOpacity(255);
    // This also cancels a pending reset of the sum. A hit of 30 and one of 20 before the reset
    // show 50; once the number has begun to rise, the next hit starts from zero.
    m_hurtLabel->stopActions();
    m_hurtLabel->run({
        scaleTo(0.05f, 1.2f * scale), scaleTo(0.05f, scale), call([this] { m_accumulatedHurt = 0; }),
        together({moveBy(0.7f, {0, 150}), easeIn(2, fadeOut(0.7f))}),
        vanish(), // or an enemy that fades in would bring the old number back
    });
}

void HurtEnemyNumberEffect::showStatusText(int hurt, Color3B color)
{
    // 22.5 to 45 degrees away from straight up, to a random side, so that successive ticks do not
    // cover each other.
    const float slant = RandUtil::randFloat(0.5f, 1) * pi / 4;
    const float heading = pi / 2 + (RandUtil::rand0_1() ? -slant : slant);
    add(createNumberLabel(hurt, color), {.at = Vec2::polar(heading, RandUtil::randFloat(70, 120))})
        ->run(popAndGo(0.05f, 1.2f));
}

void HurtEnemyNumberEffect::showCritEffect(int hurt)
{
    // Both nodes run the same action, which keeps the word and the number in step.
    const Action pop = popAndGo(0.1f, 1.5f);
    add(CacheFactory::getInstance()->createSprite("ui_cirt.png"), {.at = overHead, .scale = 0.8f})->run(pop);
    add(createNumberLabel(hurt, {}), {.at = overHead})->run(pop);
}

void HurtEnemyNumberEffect::showSpecialText(const std::string& text)
{
    add(outlined(BaseLabel::create(text, 60)), {.at = overHead})->run(popAndGo(0.05f, 1.2f));
}
