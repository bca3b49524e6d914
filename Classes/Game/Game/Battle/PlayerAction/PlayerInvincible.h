#pragma once
#include "Classes/Base/BaseNode.h"

// The bubble around the mage. While it is up he cannot be hurt, and enemy bullets burst on it.
class PlayerInvincible : public BaseNode {
public:
    PlayerInvincible();

    void show(float seconds, bool withSound); // from now on, also when it is up already
    void hide();                              // it still protects while it fades
    void setDisable();
    bool getInvincible() const { return m_invincible; }

private:
    void runBreathingAction();
    void stopBreathingAction();

    Node* m_bubble;
    Node* m_shadow;
    bool m_invincible = false;
    bool m_soundOnHide = false;
};
