#pragma once
#include "Classes/Base/BaseNode.h"
#include "Classes/Service/Types/SkillType.h"

class BaseLabel;
class SkillLogo;

// A skill that is on offer on the skill page: its card under its name.
class ShopSkillLogo2 : public BaseNode {
public:
    ShopSkillLogo2(SkillType type, int rank, int price, Function<void(ShopSkillLogo2*)> onTouch);

    SkillType getSkillType() const;
    int getStar() const;
    int getCost() const { return m_price; }
    SkillLogo* getSkillLogo() const { return m_card; }

    void setEnlarged(bool enlarged); // the name keeps its size
    void addUpgradeArrow();
    void flyOut(float seconds, float acrossBy); // it hears no touch any more

private:
    int m_price;
    SkillLogo* m_card;
    BaseLabel* m_name;
    float m_nameScale;
};
