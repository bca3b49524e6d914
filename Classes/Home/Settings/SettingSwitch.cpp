/*
 * Builds a caption above a check box and keeps the word on the box in step with its state. A tap
 * first reports to onChange, then showState changes the word.
 */
#include "Classes/Home/Settings/SettingSwitch.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/Widget/QzCheckBox.h"
#include "Classes/Service/LanguageService.h"

SettingSwitch::SettingSwitch(const std::string& caption, bool on, Function<void(bool)> onChange)
{
    BaseLabel* label = add(BaseLabel::create(caption, 50, Size(500, 0), true), {.at = {0, 95}, .anchor = {0.5f, 0}});
    label->limitLineNumber(2);
    // A caption wider than 500 wraps and is then shrunk to 85 percent; anchored at its lower edge,
    // it grows upwards, away from the plate.
    if (label->getLineCount() > 1)
        label->setScale(label->getScale() * 0.85f);

    auto* plate = m_childCreator.checkCreateMenu()->add(make<QzCheckBox>());
    plate->init("ui_common_button_green.png", "ui_common_button_red.png", "ui_common_button_red.png",
                [this, onChange](Object*, bool open) {
                    onChange(open);
                    showState(open);
                });
    plate->setStatus(on);
    m_state = m_childCreator.createChildLabel("", 65, true, plate->getSize() / 2, plate, 10);
    showState(on);
}

// Chinese has one word for "close" and "off"; the longer key tells the translators which is meant.
void SettingSwitch::showState(bool on)
{
    const char* off = LanguageService::getInstance()->isChinese() ? "关闭" : "关闭OFF";
    m_state->setText(LanguageService::getText(on ? "开启" : off));
    // Follows setText, because the limit has to be applied to the new word.
    m_state->limitLength(310);
}
