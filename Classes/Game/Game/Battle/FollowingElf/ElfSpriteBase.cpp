/*
 * Puts an elf together from a skeleton and a weapon that is switched off until a dash, and lets an
 * ElfAICtr drive it frame by frame once it enters the map. ElfGroupMgr adds the elves to the map
 * and keeps weak references, so an elf may vanish without its knowing.
 */
#include "Classes/Game/Game/Battle/FollowingElf/ElfSpriteBase.h"
#include "Classes/Base/BaseSkeletonAnimation.h"
#include "Classes/Game/Game/Battle/Base/PlayerWeapon.h"
#include "Classes/Game/Game/Battle/FollowingElf/ElfAICtr.h"
#include "Classes/Game/Game/Common/AttributeConfig.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Util/LogUtil.h"
#include <cmath>

namespace {

constexpr Vec2 bodyOffset = {0, 100};
constexpr int lastSharedRank = 2; // up to it all elements share a skeleton and differ by their skin

BaseSkeletonAnimation* createSkeleton(int rank, const std::string& element)
{
    const bool shared = rank <= lastSharedRank;
    // Rank 2 of an element "fire" loads elf_2 and puts on the skin "fire"; rank 3 loads
    // ele_fire_3, which needs no skin.
    auto* skeleton = BaseSkeletonAnimation::create((shared ? "elf_" : "ele_" + element + "_") + std::to_string(rank));
    skeleton->setHiddenSlots({"shadow"});
    if (shared)
        skeleton->setSkin(element);
    return skeleton;
}

} // namespace

// The skeleton and the weapon are built from m_info and m_element, so these two must stay declared
// before them.
ElfSpriteBase::ElfSpriteBase(int index, SkillHurtInfo info, std::string element)
    : m_index(index), m_info(std::move(info)), m_element(std::move(element)),
      m_skeleton(add(createSkeleton(m_info.rank, m_element))), m_weapon(add(createWeapon(), {.at = bodyOffset}))
{
    m_weapon->tiePhysicsBox(bodySize);
    setWeaponEnable(false);
}

void ElfSpriteBase::onEntering()
{
    // The controller's constructor already places the elf beside the mage and enters a state, so
    // the mage must exist by now.
    m_controller = make<ElfAICtr>(this);
    everyFrame("updateAI", [this] { m_controller->mUpdate(); });
}

ElfAICtr* ElfSpriteBase::getElfAICtr() const { return m_controller; }

Vec2 ElfSpriteBase::getCenterPoint() const { return getPosition() + bodyOffset; }

PlayerWeapon* ElfSpriteBase::createWeapon() const
{
    // Each call makes a new weapon with the crit values of that moment: the dash keeps those from
    // the elf's creation, while a laser reads them afresh for each shot.
    PlayerWeapon* weapon = PlayerWeapon::create(m_info.hurt);
    weapon->setOnHitEnemyFunc(m_info.onHitEnemy);
    weapon->setCritChance(roomValue(PDTypeElfCritChance));
    weapon->setCritTime(roomValue(PDTypeElfCritTime));
    return weapon;
}

void ElfSpriteBase::setWeaponEnable(bool enabled) { m_weapon->setPhysicsEnable(enabled); }

void ElfSpriteBase::setAngle(float heading)
{
    m_weapon->setAngleData(heading);
    // When the elf heads almost straight up or down, it keeps the side it last faced instead of
    // flipping to and fro.
    if (const float across = std::cos(heading); std::abs(across) > 0.01f)
        m_skeleton->setScale(across > 0 ? 1 : -1, 1);
}

void ElfGroupMgr::createElfSprite(int index, const SkillHurtInfo& info)
{
    const AttributeConfig* element = ResConfigSer::getInstance()->getAttributeConfig(info.skillType);
    if (!element)
        return LogUtil::logError("Skill %d has no element, and so no elf", int(info.skillType));
    m_elves.push_back(
        current::mapParent()->add(make<ElfSpriteBase>(index, info, element->fileString), {.z = mapZ::companions}));
}

void ElfGroupMgr::removeAllElfSprites()
{
    // The list is emptied before any elf goes; entries whose elf is already gone are null and are
    // skipped.
    for (ElfSpriteBase* elf : std::exchange(m_elves, {}))
        if (elf)
            elf->removeSelf();
}
