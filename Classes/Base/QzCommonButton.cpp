/*
 * Builds a plate with a caption on it, and a variant that adds a video logo. The font size is
 * settled first, from the text's bytes and the language, and the label is then limited to the
 * plate's width. The video button lets the base build the caption and afterwards arranges logo and
 * caption around the caption's point.
 */
#include "Classes/Base/QzCommonButton.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Util/KprCommon.h"
#include "Classes/Util/QzStringUtil.h"
#include <algorithm>

namespace {

// By ButtonType.
constexpr const char* plates[] = {"ui_common_button_yellow.png", "ui_common_button_red.png",
                                  "ui_common_button_green.png", "ui_common_button_purple.png",
                                  "ui_common_button_black.png"};

// Twelve bytes are 6 too many and cost 5 * 6 / 3 = 10 points, though the result stays at 45 or
// more. Other font sizes and widths skip this step.
float captionSize(const std::string& text, float fontSize, Size button)
{
    // The standard plate holds two Chinese characters of three bytes; each further one costs 5 points.
    if (fontSize == QzCommonButton::standardFontSize && button.width == QzCommonButton::standardSize.width &&
        text.size() > 6)
        fontSize = std::max(45.f, fontSize - 5 * float(text.size() - 6) / 3);
    // Comes after the lower bound of 45, so a long-text language can still go below it: 45 becomes
    // 38.25.
    return LanguageService::getInstance()->isLongTextLan() && fontSize > 40 ? fontSize * 0.85f : fontSize;
}

// Counts UTF-16 units, not bytes as captionSize does: a Chinese caption of four characters stays
// beside the logo, one of five does not.
bool needsOwnLine(const std::string& caption)
{
    return QzStringUtil::getStringUTF16Length(caption) > (LanguageService::getInstance()->isLongTextLan() ? 7 : 4);
}

} // namespace

QzCommonButton::QzCommonButton(const std::string& text, Function<void(Object*)> onClick, float fontSize, Size size,
                               ButtonType type)
    : QzScaleButton(std::move(onClick))
{
    setNormalPicture(make<NineSlice>(plates[type], size));
    // The black plate stands for "disabled" whatever the type.
    setDisabledPicture(make<NineSlice>(plates[BLACK], size));

    // Half the letter spacing to the right, because the last letter has it too.
    m_textLabel = add(BaseLabel::create(text, captionSize(text, fontSize, size), BaseLabel::NORMAL, true),
                      {.at = Vec2(2.5f, 0) + size / 2});
    m_textLabel->setLetterSpacing(5);
    adjustLabelLength();
}

QzCommonButton* QzCommonButton::create(const std::string& text, Function<void(Object*)> onClick, float fontSize,
                                       Size size, ButtonType type)
{
    return make<QzCommonButton>(text, std::move(onClick), fontSize, size, type);
}

QzCommonButton* QzCommonButton::create(const std::string& text, Function<void(Object*)> onClick, ButtonType type)
{
    return create(text, std::move(onClick), standardFontSize, standardSize, type);
}

void QzCommonButton::setLabelString(const std::string& text)
{
    m_textLabel->setText(text);
    adjustLabelLength();
}

void QzCommonButton::adjustLabelLength()
{
    // A tenth of the width stays free, but at least 50 and at most 100: a plate 300 wide leaves
    // 250 for the caption, one 700 wide leaves 630.
    m_textLabel->limitLength(getWidth() - std::clamp(getWidth() * 0.1f, 50.f, 100.f));
}

QzVideoButton::QzVideoButton(const std::string& text, Function<void(Object*)> onClick, Size size, ButtonType type)
    : QzCommonButton(text, std::move(onClick), needsOwnLine(text) ? 50 : standardFontSize, size, type)
{
    BaseLabel* caption = getTextLabel();
    BaseSprite* logo = add(BaseSprite::create("logo_video.png"), {.at = caption->getPosition()});
    if (needsOwnLine(text)) {
        // Both nodes share one point, where the caption's lower edge meets the logo's upper edge,
        // so the caption stands above the logo.
        caption->setAnchor({0.5f, 0});
        logo->setAnchor({0.5f, 1});
    } else {
        logo->setScale(1.25f);
        KprCommon::adjustLineNodePoints({logo, caption}, {25}, caption->getPosition());
    }
}

QzVideoButton* QzVideoButton::create(const std::string& text, Function<void(Object*)> onClick, Size size,
                                     ButtonType type)
{
    return make<QzVideoButton>(text, std::move(onClick), size, type);
}
