#pragma once
#include "Classes/Base/BaseLabel.h"
#include <vector>

// One highlighted letter.
struct EffectInfo {
    bool hasColor = false; // else it takes the label's effect colour
    int letterIndex = 0;   // in UTF-16 units of the plain text
    std::string colorText; // RRGGBB

    bool operator==(const EffectInfo&) const = default;
};

// Takes the markup out of a text: "(run)" is highlighted, "(run#ff0000)" in a colour of its own.
// Full-width parentheses count as well. With an unclosed one the whole text stays as it was written.
void dealWithEffectText(const std::string& marked, std::string& plain, std::vector<EffectInfo>& effects);

// Running text with highlighted words, for the descriptions of skills, artifacts and goods.
class EffectLabel : public BaseLabel {
public:
    EffectLabel(const std::string& marked, const TextStyle& style, bool shadow, Color3B effectColor);
    static EffectLabel* create(const std::string& marked, float fontSize, bool shadow, Color3B effectColor,
                               Size box = {}, Align across = Align::center, Align down = Align::center);
};
