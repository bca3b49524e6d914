/*
 * Builds a plate with a caption, and a variant with a video logo beside or below it. Each fit goes
 * through fitCaption, which works out the room and narrows the caption in two steps. A new text
 * runs adjustLabelLength again; for the video button this also takes off the logo's width and
 * lines both up anew. The logo must therefore exist and have its scale before that method runs.
 */
#include "Classes/Base/Widget/QzCommonButton.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Util/KprCommon.h"
#include "Classes/Util/QzStringUtil.h"
#include <algorithm>

namespace {

constexpr float letterSpacing = 5;

// By ButtonType.
constexpr const char* plates[] = {"ui_common_button_yellow.png", "ui_common_button_red.png",
                                  "ui_common_button_green.png", "ui_common_button_purple.png",
                                  "ui_common_button_black.png"};

// Nine bytes are one Chinese character too many and cost 5 points, fifteen bytes cost 15, but the
// result stays at 45 or more. Only the standard size on a plate of standard width is treated so.
float captionSize(const std::string& text, float fontSize, Size button)
{
    // The standard plate holds two Chinese characters of three bytes; each further one costs 5 points.
    if (fontSize == QzCommonButton::standardFontSize && button.width == QzCommonButton::standardSize.width &&
        text.size() > 6)
        fontSize = std::max(45.f, fontSize - 5 * float(text.size() - 6) / 3);
    // Sizes of 40 and less are left alone; above that the cut can go below the bound of 45, which
    // becomes 38.25.
    return LanguageService::getInstance()->isLongTextLan() && fontSize > 40 ? fontSize * 0.85f : fontSize;
}

// Counts UTF-16 units, so a Chinese character is one here, while captionSize counts its three
// bytes.
bool needsOwnLine(const std::string& caption)
{
    return QzStringUtil::getStringUTF16Length(caption) > (LanguageService::getInstance()->isLongTextLan() ? 7 : 4);
}

} // namespace

QzCommonButton::QzCommonButton(const std::string& text, Function<void(Object*)> onClick, float fontSize, Size size,
                               ButtonType type)
    : QzScaleButton(std::move(onClick))
{
    setNormalPicture(createScale9Sprite(plates[type], size));
    setDisabledPicture(createScale9Sprite(plates[BLACK], size));

    m_textLabel = add(BaseLabel::create(text, captionSize(text, fontSize, size), BaseLabel::NORMAL, true),
                      {.at = getCaptionPoint()});
    // A video button has no logo yet at this point, so the caption is fitted alone here and once
    // more at the end of the derived constructor.
    fitCaption(0);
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

void QzCommonButton::adjustLabelLength() { fitCaption(0); }

// A caption that is too long gives up the air between its letters before it gives up size.
void QzCommonButton::fitCaption(float widthOfNeighbours)
{
    // For a button 300 wide the margin is 50; a logo and gap of 125 together then leave 125.
    const float room = getWidth() - std::clamp(getWidth() * 0.1f, 50.f, 100.f) - widthOfNeighbours;
    // Set back first, because an earlier, longer text may have left the spacing at 0.
    m_textLabel->setLetterSpacing(letterSpacing);
    if (m_textLabel->getWidth() > room)
        m_textLabel->setLetterSpacing(0);
    m_textLabel->limitLength(room);
}

// A little to the right, because the last letter has its spacing too.
Vec2 QzCommonButton::getCaptionPoint() const { return Vec2(letterSpacing / 2, 0) + getSize() / 2; }

// The font size is chosen before the base builds the caption: 50 if it gets its own line,
// otherwise the standard size, which captionSize may reduce.
QzVideoButton::QzVideoButton(const std::string& text, Function<void(Object*)> onClick, Size size, ButtonType type)
    : QzCommonButton(text, std::move(onClick), needsOwnLine(text) ? 50 : standardFontSize, size, type)
{
    m_logo = add(BaseSprite::create("logo_video.png"), {.at = getCaptionPoint()});
    m_stacked = needsOwnLine(text);
    if (m_stacked) {
        // The caption's lower edge and the logo's upper edge meet at the caption point, so the
        // caption is on top.
        getTextLabel()->setAnchor({0.5f, 0});
        m_logo->setAnchor({0.5f, 1});
    } else {
        m_logo->setScale(1.25f);
    }
    // Has to come last, since it reads m_stacked, m_logo and the logo's scale.
    QzVideoButton::adjustLabelLength();
}

void QzVideoButton::adjustLabelLength()
{
    constexpr float gap = 25;
    // A stacked caption has no neighbour in its line and gets the full room.
    if (m_stacked)
        return fitCaption(0);
    // The width is multiplied by the scale: a logo 80 wide takes 80 * 1.25 = 100, and 125 with the
    // gap.
    fitCaption(m_logo->getWidth() * m_logo->getScale() + gap);
    // Follows the fitting, because the places of both depend on the caption's final width.
    KprCommon::adjustLineNodePoints({m_logo, getTextLabel()}, {gap}, getCaptionPoint());
}

QzVideoButton* QzVideoButton::create(const std::string& text, Function<void(Object*)> onClick, Size size,
                                     ButtonType type)
{
    return make<QzVideoButton>(text, std::move(onClick), size, type);
}

NineSlice* createScale9Sprite(std::string_view image, Size size) { return make<NineSlice>(image, size); }
