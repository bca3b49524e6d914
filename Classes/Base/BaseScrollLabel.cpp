/*
 * Lays out a text at a given width, measures it and hangs it in a scroll view whose content is as
 * high as the text and its margins. The order matters: whatever changes the line layout has to
 * come before the height is read.
 */
#include "Classes/Base/BaseScrollLabel.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/Widget/QzScrollView.h"
#include "engine/widget/ScrollView.h"

BaseScrollLabel::BaseScrollLabel(const Rect& window, const std::string& text, int fontSize, const TextParma& layout)
{
    const float width = layout.useLineWidths ? layout.firstLineWidth : window.size.width;
    m_textLabel = BaseLabel::create(text, fontSize, BaseLabel::NORMAL, false, {width, 0}, Align::left, Align::top);
    // Later lines are given as a ratio to the first: 900 after 600 is 1.5. A first width of 0
    // skips this, as it is the divisor.
    if (layout.useLineWidths && width > 0)
        m_textLabel->setLaterLines(layout.otherLineWidth / width);
    m_textLabel->setLineSpacing(m_textLabel->getLineSpacing() + layout.lineSpacingAdd);

    // A text 500 high with a margin of 20 makes 540, and its top edge then hangs at 520.
    const float height = m_textLabel->getHeight() + 2 * layout.margin;
    addScrollView(this, window, height)
        ->getContainer()
        ->add(m_textLabel, {.at = {0, height - layout.margin}, .anchor = {0, 1}});
}

BaseScrollLabel* BaseScrollLabel::create(const Rect& window, const std::string& text, int fontSize,
                                         const TextParma& layout)
{
    return make<BaseScrollLabel>(window, text, fontSize, layout);
}
