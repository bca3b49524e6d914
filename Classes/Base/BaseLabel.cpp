/*
 * Chooses a font file from the language, the label type or the text's own script, and adds the
 * outline, shadow and shrinking that labels share. The create() functions settle the file and pass
 * it to the constructor, which applies the style before the text. Both limiting methods work by
 * scaling the finished label, so call them after the text is set.
 */
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Service/LanguageInfo.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Util/QzStringUtil.h"
#include <algorithm>

namespace {

std::string fontFile(const char* code, BaseLabel::LabelType type)
{
    // Only TEXT has a face of its own; every other type shares the title face.
    return QzStringUtil::format(type == BaseLabel::TEXT ? "font_%s_text.ttf" : "font_%s_title.ttf", code);
}

} // namespace

bool hasTTFFile() { return true; }

std::string getFontName(BaseLabel::LabelType type)
{
    const LanguageType language = LanguageService::getInstance()->getCurrentLanguageType();
    // These two languages have their own files for every type, numbers included. The rest fall
    // back to the Korean or Chinese pair.
    if (language == LanguageType::japanese || language == LanguageType::turkish)
        return fontFile(LanguageInfoManager::getCurrentLanguageInfo().code, type);
    return getBasicFontName(type);
}

std::string getBasicFontName(BaseLabel::LabelType type)
{
    // Relies on the order of LabelType: NORMAL, TITLE and TEXT come before NUMBER. New types must
    // be placed with that in mind.
    return fontFile(LanguageService::getInstance()->isKorean() && type < BaseLabel::NUMBER ? "ko" : "cn", type);
}

BaseLabel::BaseLabel(const std::string& text, const TextStyle& style, bool shadow) : m_fontSize(style.size)
{
    if (setStyle(style)) { // the system's font, which stands in for a missing one, stays plain
        if (shadow)
            createShadow();
        setLineHeight(getLineHeight() + 10);
    }
    setText(text);
}

BaseLabel* BaseLabel::create(const std::string& text, float fontSize, LabelType type, bool shadow, Size box,
                             Align across, Align down, const std::string& font)
{
    // An empty file name asks for the system's font, and it wins even over a font that the caller
    // names.
    const std::string file = !hasTTFFile() ? "" : font.empty() ? getFontName(type) : font;
    return make<BaseLabel>(text, TextStyle{file, fontSize, box, across, down}, shadow);
}

BaseLabel* BaseLabel::create(const std::string& text, float fontSize, Size box, bool shadow, const std::string& font)
{
    return create(text, fontSize, NORMAL, shadow, box, Align::center, Align::center, font);
}

void BaseLabel::createShadow(Color3B color)
{
    const Color4B opaque = {color.r, color.g, color.b, 255};
    setOutline(opaque, 2);
    // The offset grows with the font while the outline stays 2 wide: size 40 gives (1, -2.5).
    setShadow(opaque, Size(2, -5) * (m_fontSize / 80));
}

void BaseLabel::createDecoration(Color3B color)
{
    // Measured once, so set the final text first; a later change does not move the ornaments.
    const Size size = getSize();
    add(BaseSprite::create("pause_image1.png"), {.at = {-80, size.height / 2}})->setColor(color);
    add(BaseSprite::create("pause_image2.png"), {.at = {size.width + 80, size.height / 2}})->setColor(color);
}

// getWidth() leaves out the label's own scale, so repeated calls do not add up. A text of 600
// limited to 450 gets 0.75.
void BaseLabel::limitLength(float width) { setScale(getWidth() > width ? width / getWidth() : 1); }

void BaseLabel::limitLineNumber(int lines)
{
    const float width = getStyle().box.width;
    // No width makes fewer lines than the text's own breaks do.
    const int goal = std::max(lines, 1 + int(std::ranges::count(getText(), '\n')));
    if (width <= 0 || getLineCount() <= goal)
        return;
    float wider = width;
    // Widens in steps of a tenth of the first width until the lines fit. The goal is never below
    // the text's own line count, so the loop can end.
    do {
        wider += width * 0.1f;
        setBox({wider, 0});
    } while (getLineCount() > goal);
    // Brings the wider box back to its old width on screen: 300 widened to 390 is scaled by about
    // 0.77.
    setScale(width / wider);
}

BaseLabelLan::BaseLabelLan(const std::string& text, float fontSize, bool shadow)
    : BaseLabel(text, {fontFile(QzStringUtil::isKoreanString(text) ? "ko" : "cn", NORMAL), fontSize}, shadow)
{
}

BaseLabelLan* BaseLabelLan::create(const std::string& text, float fontSize, bool shadow)
{
    return make<BaseLabelLan>(text, fontSize, shadow);
}

BaseStrokeLabel::BaseStrokeLabel(const std::string& text, float fontSize, Color3B stroke, Size box, Align across,
                                 Align down)
    : BaseLabel(text, {getBasicFontName(NORMAL), fontSize, box, across, down}, false)
{
    // The base was told to add no shadow, so this colour is the only one set.
    createShadow(stroke);
}
