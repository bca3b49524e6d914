#pragma once
#include "Classes/Base/BaseNode.h"

class BaseEnemy;
class QzNumberLabel;

// The numbers that pop up over a hurt enemy. Each enemy carries one of these; the hurt rules choose the kind of text.
class HurtEnemyNumberEffect : public BaseNode {
public:
    HurtEnemyNumberEffect* show(BaseEnemy* enemy); // becomes its child

    void showHurtText(int hurt, Color3B color, float scale); // hits within a tenth of a second add up in one number
    void showStatusText(int hurt, Color3B color);            // a tick of poison or fire
    void showCritEffect(int hurt);
    void showSpecialText(const std::string& text);

private:
    void setNumberLabelColor(Color3B color);

    QzNumberLabel* m_hurtLabel = nullptr;
    int m_accumulatedHurt = 0;
};
