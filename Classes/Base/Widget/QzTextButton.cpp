/*
 * Builds two kinds of caption button. One lays a label over a picture and takes its press motion
 * and sound from QzScaleButton; the other hands the text itself to Button as the thing to press
 * and so has neither.
 */
#include "Classes/Base/Widget/QzTextButton.h"
#include "Classes/Base/BaseLabel.h"

QzTextRectButton::QzTextRectButton(const std::string& picture, const std::string& text, Function<void(Object*)> onClick,
                                   float fontSize)
    : QzScaleButton(picture, std::move(onClick))
{
    // Placed by the button's own size, slightly right of and above the centre: at 200 by 100 it
    // stands at 105, 55.
    m_textLabel = add(BaseLabel::create(text, fontSize, BaseLabel::NORMAL, true),
                      {.at = {getWidth() / 2 + 5, getHeight() * 0.55f}});
    m_textLabel->setLetterSpacing(10);
}

QzTextRectButton* QzTextRectButton::create(const std::string& picture, const std::string& text,
                                           Function<void(Object*)> onClick, float fontSize)
{
    return make<QzTextRectButton>(picture, text, std::move(onClick), fontSize);
}

QzTextButton::QzTextButton(const std::string& text, Function<void(Object*)> onClick, float fontSize)
    : Button(make<Label>(text, TextStyle{getBasicFontName(BaseLabel::TEXT), fontSize, {}, Align::left, Align::top}))
{
    setOnClick(std::move(onClick));
}

QzTextButton* QzTextButton::create(const std::string& text, Function<void(Object*)> onClick, float fontSize)
{
    return make<QzTextButton>(text, std::move(onClick), fontSize);
}
