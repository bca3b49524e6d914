/*
 * Sets up the mage's skeleton and a separate staff, which is its child and so is mirrored with it.
 * The state decides which of the two is seen: attack shows the staff and hides the slot "hand1".
 * attackWithAngle() only aims and kicks the staff and does not show it.
 */
#include "Classes/Game/Game/Entity/Player/PlayerAnimController.h"
#include "Classes/Game/Game/Entity/Player/PlayerStaff.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Service/Tables/PlayerSkinInfoSer.h"
#include <cmath>

namespace {

constexpr float mageScale = 0.23f;
constexpr Vec2 handPoint = {-17.0706f, 32.0551f};
constexpr float drawnStaffLength = 459; // from its bone to its head, unscaled
constexpr float kickShare = 0.4f;       // of the time between two shots
constexpr float steepAim = pi / 6;      // from here up the staff would cover his face, so he holds it behind him

} // namespace

PlayerAnimController::PlayerAnimController()
{
    initWithAnimFilename(CommonData::getInstance()->getCurrentPlayerSkinInfo()->getAtlasName(), mageScale);
    initCenterBone("center");
    m_returnStates.push_back(CharacterState::running);
    setStateForever(CharacterState::run, false); // his first step, before "running" loops
    m_staff = add(make<PlayerStaff>(), {.scale = mageScale});
    m_staff->setVisible(false);
    // Needs the staff, as a change of state reaches it through onCharacterStateChanged().
    setCharacterState(CharacterState::stay);
}

void PlayerAnimController::attackWithAngle(float angle)
{
    const bool mirrored = getScaleX() == -1;
    // A shot at 150 degrees is set as 30, which the mirroring turns into 150 on the screen.
    if (mirrored) // and the staff with him
        angle = pi - angle;
    // Relative to the player, who is not mirrored, so x is turned here; the staff takes handPoint
    // as it is.
    m_shootPoint = {mirrored ? -handPoint.x : handPoint.x, handPoint.y};

    // An interval of 0.5 s gives a kick of 0.2 s: 0.08 out, 0.08 back and 0.04 to rest.
    const float seconds = current::player()->getPlayerBarrageConfig()->getShootInterval() * kickShare;
    m_staff->stopActions();
    // A kick that was cut short has left the staff off the hand.
    m_staff->setPosition(handPoint);
    m_staff->setRotation(-toDegrees(angle));
    // The sine treats both sides alike: between 30 and 150 degrees the staff goes behind him.
    m_staff->setZ(std::sin(angle) > std::sin(steepAim) ? -1 : 0);
    // 30 - 36 + 6 = 0, so the staff ends in the hand again.
    m_staff->run({
        moveBy(0.4f * seconds, Vec2::polar(angle, 30)),
        moveBy(0.4f * seconds, Vec2::polar(angle, -36)),
        moveBy(0.2f * seconds, Vec2::polar(angle, 6)),
    });
}

Vec2 PlayerAnimController::getStaffAppearPoint() const { return handPoint; }

float PlayerAnimController::getGunMuzzleDistance() const { return m_staff->getHandHeadDistance() * mageScale; }

Vec2 PlayerAnimController::getStaffHeadWorldPoint() const
{
    const Bone* bone = getBoneOfSlot("fazhang");
    if (m_staff->isVisible() || !bone)
        return m_staff->getHeadWorldPoint();
    // The drawn staff stands at a right angle to its bone; its scaled length is 0.23 * 459, about
    // 106.
    return toWorld(bone->point + Vec2::polar(toRadians(bone->rotation + 90), mageScale * drawnStaffLength));
}

void PlayerAnimController::onCharacterStateChanged(CharacterState, CharacterState to, float)
{
    const bool attacks = to == CharacterState::attack;
    m_staff->setVisible(attacks);
    if (attacks) {
        m_staff->setPosition(handPoint);
        setHiddenSlots({"hand1"});
    } else {
        setHiddenSlots({});
    }
}
