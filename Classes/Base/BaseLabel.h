#pragma once
#include "engine/text/Label.h"

// Every text of the game. Its font follows its type and the current language, it may wear a black
// outline with a shadow, and it can shrink to fit. The text is shown as given, not translated.
class BaseLabel : public Label {
public:
    enum LabelType { NORMAL, TITLE, TEXT, NUMBER, CHINESE_TITLE }; // the last two never take the Korean font

    // A box of width 0 does not wrap, one of height 0 is as high as the text. A named font holds over the type.
    static BaseLabel* create(const std::string& text, float fontSize, LabelType type, bool shadow, Size box = {},
                             Align across = Align::center, Align down = Align::center, const std::string& font = {});
    static BaseLabel* create(const std::string& text, float fontSize, Size box = {}, bool shadow = false,
                             const std::string& font = {});
    BaseLabel(const std::string& text, const TextStyle& style, bool shadow);

    void createShadow(Color3B color = {0, 0, 0}); // and outline
    void createDecoration(Color3B color);         // an ornament at each end of the present text

    float getLength() const { return getWidth() * getScaleX(); }
    void limitLength(float width);   // scales it down to that width, or back to 1
    void limitLineNumber(int lines); // wraps it wider and scales it down to the width that it had

private:
    float m_fontSize;
};

bool hasTTFFile();                                  // the game ships its own fonts; else labels take the system's
std::string getFontName(BaseLabel::LabelType type); // for the current language

// The Korean or the Chinese font, for texts that keep out of the other languages' own fonts.
std::string getBasicFontName(BaseLabel::LabelType type);

// A label whose font follows the script of its own text: for the names of other players.
class BaseLabelLan : public BaseLabel {
public:
    BaseLabelLan(const std::string& text, float fontSize, bool shadow);
    static BaseLabelLan* create(const std::string& text, float fontSize, bool shadow);
};

// A label with outline and shadow in a colour of the caller's choice.
class BaseStrokeLabel : public BaseLabel {
public:
    BaseStrokeLabel(const std::string& text, float fontSize, Color3B stroke, Size box = {},
                    Align across = Align::center, Align down = Align::center);
};
