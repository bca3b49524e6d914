#pragma once
#include "Classes/Base/BaseNode.h"

// A long text behind a window that the finger scrolls. It opens at the text's beginning.
class BaseScrollLabel : public BaseNode {
public:
    struct TextParma {
        float margin = 0; // above and below the text
        float lineSpacingAdd = 0;
        bool useLineWidths = false; // else every line is as wide as the window
        float firstLineWidth = 0;
        float otherLineWidth = 0;
    };

    BaseScrollLabel(const Rect& window, const std::string& text, int fontSize, const TextParma& layout);
    static BaseScrollLabel* create(const Rect& window, const std::string& text, int fontSize, const TextParma& layout);

    BaseLabel* getTextLabel() const { return m_textLabel; }

private:
    BaseLabel* m_textLabel;
};
