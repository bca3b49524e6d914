#pragma once
#include "Classes/Base/BaseNode.h"

// A bar of HP or armour, centred on its position. What was lost a moment ago stays as a white part that shrinks toward
// the present value. getSize() is that of the bar without its frame.
class HPBarBase : public BaseNode {
public:
    HPBarBase(std::string_view framePicture, std::string_view barPicture, int fullHp, Size size);

    int getFullHp() const { return m_fullHp; }
    int getCurrentHp() const { return m_currentHp; }
    void setHP(int hp, bool immediate); // immediate: without a white part

    // These two keep within 0 and the full value, and answer the new one.
    int subHP(int amount);
    int addHP(int amount);

    Function<void(int)> getOnHPChangedFunc() const { return m_onChanged; }
    void setOnHPChangedFunc(Function<void(int)> function) { m_onChanged = std::move(function); }

    void update(float dt) override;

protected:
    void createGridLines(int hpPerCell);

    Node* m_shadowPart;

private:
    void updateCurrentHPUI() { layOut(m_currentPart, m_currentHp); }
    void updateShadowHPUI() { layOut(m_shadowPart, m_shadowHp); }
    void layOut(Node* part, int hp);

    Node* m_currentPart;
    int m_fullHp;
    int m_currentHp;
    int m_shadowHp;
    Function<void(int)> m_onChanged;
};
