/*
 * Puts the mage together and keeps his two bars in step with the run's data. The constructor makes
 * what he needs just to stand there, and initForBattle() adds what a fight needs. HP and armour
 * are only read here: update() compares them with the bars, sets a bar whose current value differs
 * and makes a new one when the full value has changed. dead() and relive() switch between the two
 * ends of his life, and relive() makes both bars anew.
 */
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Component/CommonActionHelper.h"
#include "Classes/Game/Game/Battle/PlayerAction/PlayerInvincible.h"
#include "Classes/Game/Game/Effect/WalkingDust.h"
#include "Classes/Game/Game/Entity/CharacterShader.h"
#include "Classes/Game/Game/Entity/Player/PlayerAnimController.h"
#include "Classes/Game/Game/Entity/Player/PlayerConHurtManager.h"
#include "Classes/Game/Game/Entity/Player/PlayerMover.h"
#include "Classes/Game/Game/Entity/Player/PlayerPointer.h"
#include "Classes/Game/Game/GameNode/Hud/HPBarPlayer.h"
#include "Classes/Game/Game/GameNode/Map/MapZ.h"
#include "Classes/Game/Main/BitmaskHelper.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Service/AnimationSer.h"
#include "Classes/Util/LogUtil.h"

namespace {

constexpr Vec2 bodyRatios = {0.8f, 0.94f};
constexpr Size footBox = {80, 40};
constexpr Size hitBox = {50, 50};
constexpr Size smallHitBox = {10, 10};
constexpr float dustInterval = 0.15f;
constexpr float hpBarGap = 10;    // above the head
constexpr float armorBarGap = 28; // above the HP bar
constexpr float hurtFlashSeconds = 0.05f;
constexpr float hurtPush = 100;

} // namespace

PlayerEntity::PlayerEntity()
{
    m_controller = addChildRetainOnDead(make<PlayerAnimController>());
    setAnimController(m_controller, bodyRatios);
    m_shield = addChildRetainOnDead(make<PlayerInvincible>());
    m_shield->setPosition(getChildCenterPoint());
    m_centerNode = addChildRetainOnDead(make<Node>());
    m_centerNode->setPosition(getChildCenterPoint());
}

void PlayerEntity::initForBattle()
{
    m_mover = addChildRetainOnDead(make<PlayerMover>(this));
    m_dust = addChildRetainOnDead(make<WalkingDust>(this, dustInterval));
    // Added to his parent, so it does not move with him: update() has to carry it along. This is
    // why he must be on the map before this call.
    m_pointer = getParent()->add(make<PlayerPointer>(), {.z = mapZ::playerPointer});
    m_conHurts = addChildRetainOnDead(make<PlayerConHurtManager>());
    tiePhysics();
    initOrResetHp();
    initOrResetArmor();
    // Comes last, because update() uses both bars without a check and they are null until the two
    // calls above.
    startUpdates();
}

void PlayerEntity::tiePhysics()
{
    createGroundPhysics(footBox, PhysicsKind::playerFoot);
    // Any value but 0 shrinks the box from 50 by 50 to 10 by 10 and makes it visible by a picture
    // on the body's node.
    const bool small = runValue(PDTypeSmallHitArea) != 0;
    createBodyPhysics(small ? smallHitBox : hitBox, PhysicsKind::playerBody, {});
    if (small)
        getBodyPhysicsNode()
            ->add(BaseSprite::create("player_hit_area_1.png"))
            ->run(AnimationSer::getInstance()->getRepeatForever(AnimType::playerHitArea));
}

PlayerPointer* PlayerEntity::getPlayerPointer() const { return m_pointer; }

// Before the first shot the child point is (0, 0), so this is his own position.
Vec2 PlayerEntity::getShootPoint() const { return getPosition() + m_controller->getChildShootPoint(); }

Vec2 PlayerEntity::getHandPoint() const { return getPosition() + m_controller->getStaffAppearPoint(); }

void PlayerEntity::initOrResetHp()
{
    // While he is dead the old bar stays, hidden by dead().
    if (isDead())
        return;
    if (m_hpBar)
        m_hpBar->removeSelf();
    m_hpBar = addChildRetainOnDead(make<HPBarPlayerHP>());
    m_hpBar->setPosition({0, getRealBodySize().height + hpBarGap});
    m_hpBar->setHP(PlayerBaseData::getCurrentHPCount(), true);
    LogUtil::log("player init hp:%d", m_hpBar->getCurrentHp());
}

void PlayerEntity::initOrResetArmor()
{
    if (isDead())
        return;
    if (m_armorBar)
        m_armorBar->removeSelf();
    m_armorBar = addChildRetainOnDead(make<HPBarPlayerArmor>());
    // With a body 100 high, the HP bar sits at 110 and this one at 138.
    m_armorBar->setPosition({0, getRealBodySize().height + hpBarGap + armorBarGap});
    m_armorBar->setHP(current::player()->getCurrentArmor(), true);
    LogUtil::log("player init armor:%d", m_armorBar->getCurrentHp());
}

void PlayerEntity::hpOrArmorChangeTips(bool hp, bool loss)
{
    // A moment later, when a bar whose full value has changed is the new one.
    runFuncActionWithDeadTag(0.1f, [this, hp, loss] {
        // There are no bars before initForBattle(), so there is nothing to mark.
        if (!m_hpBar)
            return;
        const char* picture = loss ? "hp_lose_tips.png" : hp ? "hp_change_tips.png" : "armor_change_tips.png";
        // Larger than the bar so that it shows around it: 80 by 10 gives 100 by 23. The HP bar's
        // size serves for the armour too.
        const Size size = {m_hpBar->getWidth() * 1.25f, m_hpBar->getHeight() * 2.3f};
        // Tied to his life, so a death or a new life removes it in the middle of its fade. It lies
        // at -1, behind the bars.
        Node* glow = addChildRemoveOnDead(make<NineSlice>(picture, size), -1);
        glow->setPosition(hp ? m_hpBar->getPosition() : m_armorBar->getPosition());
        glow->after(0.5f, "fade", [glow] { CommonActionHelper::runFadeOutAction(glow, 1, true); });
    });
}

void PlayerEntity::turnInvincible(float seconds, bool withSound) { m_shield->show(seconds, withSound); }

bool PlayerEntity::isInvincible() const { return m_shield->getInvincible(); }

void PlayerEntity::showLightWhenHurt() { getCharacterShader()->setShader(ShaderType::loseHp, hurtFlashSeconds); }

void PlayerEntity::repelWhenHurt(float angle, float seconds)
{
    // The angle is the direction in which he is pushed, not the one from which the hit came.
    runMoveAction(Vec2::polar(angle, hurtPush), seconds, true);
}

void PlayerEntity::dead()
{
    if (isDead())
        return;
    setCharacterDead();
    m_controller->setCharacterState(CharacterState::die);
    // Hidden but not removed, since update() reads the bars without asking whether he is dead.
    m_hpBar->setVisible(false);
    m_armorBar->setVisible(false);
}

void PlayerEntity::relive()
{
    // Has to come before the two resets, which return at once while he is dead.
    setCharacterRelive();
    m_controller->setCharacterState(CharacterState::stay);
    initOrResetHp();
    initOrResetArmor();
}

void PlayerEntity::update(float)
{
    const PlayerData* player = current::player();
    // Full values are checked first: a new bar is given the current value at once, so the
    // comparisons further down find nothing left to do for it.
    if (m_hpBar->getFullHp() != PlayerBaseData::getBaseHPCount())
        initOrResetHp();
    if (m_armorBar->getFullHp() != player->getFullArmor())
        initOrResetArmor();
    if (const int hp = PlayerBaseData::getCurrentHPCount(); hp != m_hpBar->getCurrentHp())
        m_hpBar->setHP(hp, false);
    if (const int armor = player->getCurrentArmor(); armor != m_armorBar->getCurrentHp())
        m_armorBar->setHP(armor, false);
    // The reference is weak and is null once the map has removed the pointer.
    if (PlayerPointer* pointer = m_pointer)
        pointer->setPosition(getBodyCenterPoint());
}
