/*
 * Creates the short-lived pictures and texts of a fight and hands most of them to an effect class
 * or a shared action that plays them. Effects built here go onto the map, hints go above the
 * mage's head, and screen tints go onto the room. Where that parent does not exist, the helpers
 * skip the attaching or the whole effect. The lightning, shadow and tint made here remove
 * themselves when their time is over.
 */
#include "Classes/Game/Game/Helper/GameEffectHelper.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/BaseParticle.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Game/Component/CommonActionHelper.h"
#include "Classes/Game/Game/Battle/Cache/CacheFactory.h"
#include "Classes/Game/Game/Common/BulletConfig.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Effect/GroundCrack.h"
#include "Classes/Game/Game/Effect/Hit/AttriBlastEffect.h"
#include "Classes/Game/Game/Effect/Hit/BulletBlastMgr.h"
#include "Classes/Game/Game/Effect/Hit/CommonDustEffect.h"
#include "Classes/Game/Game/Effect/HitGlowEffect.h"
#include "Classes/Game/Game/Entity/Bullet/PlayerBullet.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBase.h"
#include "Classes/Service/AnimationSer.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Test/TestData.h"
#include "Classes/Util/RandUtil.h"
#include "engine/node/Stage.h"
#include <algorithm>

namespace {

constexpr float hintSize = 65;

// Returns the node even when there is no map to hold it, so callers can go on setting it up
// without a check.
template <class T>
T* addToMap(T* node, Vec2 point, int z)
{
    if (MapParent* map = current::mapParent())
        map->add(node, {.at = point, .z = z});
    return node;
}

// The text becomes a child of the mage and so moves along with it, 100 above its top point.
Node* addOverMage(Node* text, Color3B color)
{
    text->setColor(color);
    if (PlayerEntity* mage = current::mage())
        mage->add(text, {.at = mage->getChildTopPoint() + Vec2(0, 100)});
    return text;
}

BaseSprite* createLightning(float seconds, bool flipped)
{
    AnimationSer* animations = AnimationSer::getInstance();
    auto* lightning = make<BaseSprite>(animations->getAnimationFrame(AnimType::bodyLightning, 1));
    lightning->setFlipped(flipped, false);
    lightning->run(animations->getRepeatForever(AnimType::bodyLightning));
    lightning->removeSelfDelay(seconds);
    return lightning;
}

// Of a stream of the mage's shots only the first one does.
bool throwsSparks(BaseBullet* bullet)
{
    // The cast is valid only for the mage's own bullets, so the type has to be tested first;
    // bullets of other types throw sparks each time.
    return bullet->getBulletType() != BulletType::player || static_cast<PlayerBullet*>(bullet)->getHeadBullet();
}

} // namespace

// The first match wins: a bullet that hurts an area shows dust as large as its hurtTypeArg,
// whatever its blast type says. A bullet that fits no branch shows nothing.
void GameEffectHelper::showBulletBlast(BaseBullet* bullet, Vec2 point)
{
    if (TestData::s_disableBulletBlast)
        return;
    const BulletConfig& config = *bullet->getBulletConfig();
    if (config.hurtType == BulletHurtType::area)
        createDust(point, float(config.hurtTypeArg));
    else if (config.blastType == BulletBlastType::elementMist)
        showCommonAttributeBlastMist(point, config.attribute, bullet->getAngle());
    else if (config.blastType == BulletBlastType::sparks && throwsSparks(bullet))
        BulletBlastMgr::show(bullet, point);
}

void GameEffectHelper::showCommonAttributeBlastMist(Vec2 point, SkillAttribute attribute, float angle)
{
    make<AttriBlastEffect>()->show(attribute, point, angle);
}

void GameEffectHelper::showCommonAttributeBlastParticle(Vec2 point, SkillAttribute attribute)
{
    const Color3B color = GameHelper::getAttributeColor(attribute);
    BaseParticle* burst = addToMap(BaseParticle::create("attbullet_fire_blast.plist", true), point, mapZ::effects);
    burst->setScale(1.2f);
    // Both ends of the color range are set, so the particles keep the attribute's color for their
    // whole life instead of fading to the one in the file.
    burst->startColor = burst->endColor = {color.r, color.g, color.b, 255};
}

void GameEffectHelper::createDust(Vec2 point, float size) { make<CommonDustEffect>()->show(point, size); }

// The scale is relative to a dust size of 100: 0.5 gives 50.
void GameEffectHelper::showAttributeDustBlast(Vec2 point, float scale) { createDust(point, 100 * scale); }

void GameEffectHelper::showGroundCrack(Vec2 point) { make<GroundCrack>()->show(point); }

// Two bolts cross at the point. The second is mirrored, has its anchor on the opposite side and is
// turned 30 degrees less: a random 100 gives 100 and 70. Each has its own random size.
void GameEffectHelper::showThunderBallBlast(Vec2 point)
{
    const float rotation = RandUtil::randFloat(0, 360);
    for (const bool second : {false, true}) {
        BaseSprite* lightning = addToMap(createLightning(0.25f, second), point, mapZ::specialEffects);
        lightning->setRotation(second ? rotation - 30 : rotation);
        lightning->setScale(RandUtil::randFloat(0.4f, 0.6f));
        lightning->setAnchor({second ? 0.25f : 0.75f, 0.5f});
    }
}

// The shadow moves for the whole time while its size goes to the peak in the first half and back
// in the second. With 1 second, a width of 80 and a factor of 0.5 it is 40 wide after half a
// second and 80 again on arrival.
void GameEffectHelper::showShadow(float seconds, Vec2 from, Vec2 to, float width, float peakFactor)
{
    auto* shadow = addToMap(make<Sprite>("shadow.png"), from, mapZ::movingShadows);
    const float scale = scaleForWidth(shadow, width);
    shadow->setScale(scale);
    shadow->run({
        together({moveTo(seconds, to), {scaleTo(seconds / 2, scale * peakFactor), scaleTo(seconds / 2, scale)}}),
        leave(),
    });
}

void GameEffectHelper::showEnemyHitGlowEffect(Vec2 point, BaseEnemy* enemy)
{
    HitGlowEffect::show(point, enemy->getEnemyConfig()->soft ? HitGlowType::softEnemy : HitGlowType::hardEnemy);
}

void GameEffectHelper::showPlayerHitGlowEffect(Vec2 point) { HitGlowEffect::show(point, HitGlowType::player); }

// A gain of 5 reads "+5"; when the maximum was raised, the translated words for it stand before
// the sign. An amount of 0 shows nothing.
void GameEffectHelper::showPlayerAddHPHint(int amount, bool maximumRaised)
{
    if (amount == 0)
        return;
    const std::string text = (maximumRaised ? LanguageService::getText("生命上限") : "") + '+' + std::to_string(amount);
    CommonActionHelper::runAddHPAction(
        addOverMage(BaseLabel::create(text, 60, BaseLabel::NUMBER, false, {650, 0}), {0, 255, 0}));
}

// Takes the loss as a positive number and adds the minus itself: 3 reads "-3".
void GameEffectHelper::showPlayerSubHPHint(int amount)
{
    if (amount != 0)
        CommonActionHelper::runAddHPAction(addOverMage(
            BaseLabel::create('-' + std::to_string(amount), hintSize, BaseLabel::NUMBER, false), {255, 0, 0}));
}

void GameEffectHelper::showPlayerAddArmorHint(int amount)
{
    if (amount == 0)
        return;
    // This label comes from the cache factory and plays the common text action, unlike the HP
    // hints.
    Label* label = CacheFactory::getInstance()->createNumberLabel();
    label->setText('+' + std::to_string(amount));
    CommonActionHelper::runCommonTextAction(addOverMage(label, {46, 228, 255}));
}

void GameEffectHelper::showPlayerCommonHint(const std::string& text, Color3B color)
{
    CommonActionHelper::runAddHPAction(addOverMage(BaseLabel::create(text, hintSize, BaseLabel::NORMAL, false), color));
}

void GameEffectHelper::showPlayerDodgeBulletHint() { showPlayerCommonHint("MISS", {}); }

// Lays two bolts over the body, one of them mirrored.
void GameEffectHelper::createBodyLightingOnCharacter(CharacterEntity* character, float seconds)
{
    for (const bool flipped : {false, true}) {
        BaseSprite* lightning =
            character->add(createLightning(seconds, flipped), {.at = character->getChildCenterPoint()});
        // Only shrinks: a bolt 200 wide gets a scale of 0.6 on a body of 120, but stays at 1 on a
        // body of 300.
        lightning->setScale(std::min(1.f, scaleForWidth(lightning, character->getRealBodySize().width)));
        // The character's center point may shift within it, so the bolt reads it again in each
        // frame.
        lightning->everyFrame("updatePoint", [=] { lightning->setPosition(character->getChildCenterPoint()); });
    }
}

void GameEffectHelper::createAtmosphere(float seconds, const std::string& picture)
{
    constexpr float fading = 0.1f;
    GameLayerBase* room = current::room();
    if (!room)
        return;
    auto* tint = room->add(make<Sprite>(picture), {.at = screen::center()});
    // Width and height are scaled separately, so the picture fills the window whatever its
    // proportions.
    tint->setScale(scaleForWidth(tint, stage::size().width), scaleForHeight(tint, stage::size().height));
    // It starts invisible, so that the fade-in has something to raise.
    tint->setOpacity(0);
    tint->run({fadeIn(fading), wait(seconds - 2 * fading), fadeOut(fading), leave()});
}

void GameEffectHelper::createIceAtmosphere(float seconds) { createAtmosphere(seconds, "atmosphere_ice.png"); }

void GameEffectHelper::createLoseHPAtmosphere() { createAtmosphere(0.8f, "atmosphere_losehp.png"); }
