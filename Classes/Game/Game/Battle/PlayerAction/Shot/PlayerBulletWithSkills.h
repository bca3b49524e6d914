#pragma once
#include "Classes/Base/BaseNode.h"
#include "Classes/Service/Types/SkillType.h"
#include <string>
#include <vector>

class Sprite;

// A look for the mage's arrow that flickers through the colours of the missile skills that he holds.
class PlayerBulletWithSkills : public BaseNode {
public:
    void setSkillTypes(const std::vector<SkillType>& types);

private:
    void updateChangeTexture();

    std::vector<std::string> m_pictures;
    std::size_t m_next = 0;
    Sprite* m_sprite = nullptr;
};
