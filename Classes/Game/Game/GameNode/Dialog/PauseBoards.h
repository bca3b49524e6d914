#pragma once
#include "Classes/Base/BaseNode.h"

// A titled panel of the pause page. It hangs from its position, where the title bar stands.
class PauseBoardBase : public BaseNode {
protected:
    PauseBoardBase(const char* titleBar, const char* title, float height); // the title in Chinese
};

// The mage's HP, armour and attack.
class PlayerDataBoard : public PauseBoardBase {
public:
    PlayerDataBoard();

private:
    void addFigure(float x, const char* name, Color3B color, int value, int full);
    void addAttackLine();
};

// Icons in rows of five, which scroll when there are more than two rows.
class PausePlayerItems : public PauseBoardBase {
public:
    PausePlayerItems(const char* titleBar, const char* title, const std::vector<Node*>& icons);
};
