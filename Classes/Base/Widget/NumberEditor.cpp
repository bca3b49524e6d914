/*
 * Keeps the number in the label alone, and clamps it in setNumber, which the constructor and both
 * buttons use. A press moves the number by one step and then reports what the label holds.
 */
#include "Classes/Base/Widget/NumberEditor.h"
#include "Classes/Base/Widget/QzNumberLabel.h"
#include <algorithm>

// The upper bound is raised to the lower one if it lies below, because std::clamp needs them in
// order; the number is then fixed at lowest.
NumberEditor::NumberEditor(const std::string& caption, int number, Function<void(int)> onChange, int lowest,
                           int highest, int step)
    : m_label(add(QzNumberLabel::create(0, 60, true))), m_lowest(lowest), m_highest(std::max(lowest, highest))
{
    setNumber(number);
    m_childCreator.createChildLabel(caption, 50, true, {-250, 0})->setAnchor({1, 0.5f});
    for (const int sign : {-1, 1}) {
        const auto change = [=, this] {
            setNumber(getNumber() + sign * step);
            // Reports the clamped number: from 98 with a step of 5 and a highest of 100, it is
            // 100. A press at the bound calls too.
            onChange(getNumber());
        };
        m_childCreator.createTextButton(sign < 0 ? "-" : "+", change, {sign * 160.f, 0}, QzCommonButton::PURPLE, 70,
                                        {130, 120});
    }
}

NumberEditor* NumberEditor::create(const std::string& caption, int number, Function<void(int)> onChange, int lowest,
                                   int highest, int step)
{
    return make<NumberEditor>(caption, number, std::move(onChange), lowest, highest, step);
}

int NumberEditor::getNumber() const { return m_label->getCurNumber(); }

void NumberEditor::setNumber(int number) { m_label->setNumber(std::clamp(number, m_lowest, m_highest)); }
