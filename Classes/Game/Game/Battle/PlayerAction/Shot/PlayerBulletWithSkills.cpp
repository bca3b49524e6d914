/*
 * Collects the arrow's own picture and one for each given skill that has a look, then shows them
 * in turn on a timer.
 */
#include "Classes/Game/Game/Battle/PlayerAction/Shot/PlayerBulletWithSkills.h"
#include "Classes/Game/Game/Common/BulletConfig.h"
#include "Classes/Game/Game/Entity/Bullet/PlayerBullet.h"
#include "Classes/Service/Types/BulletId.h"

namespace {

constexpr float flickerSeconds = 0.05f;

constexpr std::pair<SkillType, const char*> looks[] = {
    {SkillType::fireMissile, "skill_bullet_fire.png"},     {SkillType::iceMissile, "skill_bullet_ice.png"},
    {SkillType::poisonMissile, "skill_bullet_poison.png"}, {SkillType::thunderMissile, "skill_bullet_thunder.png"},
    {SkillType::darkMissile, "skill_bullet_dark.png"},
};

} // namespace

void PlayerBulletWithSkills::setSkillTypes(const std::vector<SkillType>& types)
{
    // The plain arrow comes first, so front() below has a picture even when no type has a look.
    m_pictures = {BaseBullet::getBulletFilename(BaseBullet::findConfig(BulletId::magicArrow)->imageId)};
    m_next = 0;
    for (const SkillType type : types)
        for (const auto& [skill, picture] : looks)
            if (skill == type)
                m_pictures.push_back(picture);
    if (!types.empty() && !m_sprite)
        m_sprite = add(make<Sprite>(m_pictures.front()));
    every(flickerSeconds, "flicker", [this] { updateChangeTexture(); });
}

void PlayerBulletWithSkills::updateChangeTexture()
{
    // With no types there is one picture and perhaps no sprite, so this test also guards a null
    // m_sprite.
    if (m_pictures.size() < 2)
        return;
    m_sprite->setPicture(m_pictures[m_next]);
    // Two skills give the places 0, 1, 2, 0.
    m_next = (m_next + 1) % m_pictures.size();
}
