#pragma once
#include "Classes/Base/BaseLayer.h"
#include <vector>

// The pages' background: rows of wizard hats that drift upward at a slant, without end.
class HatBackground : public BaseLayer {
public:
    HatBackground();
    static HatBackground* create();
    static HatBackground* createWithBGFilename(const std::string& picture);
    static HatBackground* createWithBGColor(Color3B color);
    static HatBackground* createWithCommonBgColor();

private:
    static void moveForHatSprite(Node* hat);
    void adjustHatPosition();

    std::vector<std::vector<Node*>> m_rows; // a ring: the lowest row follows the highest
    int m_topRow = 0;
    float m_topLimit = 0;
};

// A picture under a grid of faint tiles.
class CommonBackground : public BaseLayer {
public:
    CommonBackground();
    static CommonBackground* create() { return make<CommonBackground>(); }
};

// The ground of a popup without a board: an oval of night that hides the texts which the grey mask only dims.
void addPopupShade(Node* popup);
