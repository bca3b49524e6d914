/*
 * Lays out and enters a dialog in one call, either a note or a question with two answers. The
 * note's button and the back key close it in the same way, while each answer first checks its own
 * flag to see whether the question closes.
 */
#include "Classes/Base/BaseTipsDialog.h"
#include "Classes/Service/BackKeyHelper.h"
#include "Classes/Service/LanguageService.h"

void BaseTipsDialog::show(const std::string& title, const std::string& content)
{
    initWithTitle(title, false);
    createContentText(content, 120);
    createDefaultButton(LanguageService::getText("确定"), leaveAtOnce(), -220, 0.9f);
    runEnter(ENTER_NONE);
    BackKeyHelper::getInstance()->push(this, leaveAtOnce());
}

void BaseTipsDialog::show(const std::string& title, const std::string& content, const std::string& leftText,
                          const std::string& rightText, Function<void(Object*)> onLeft, Function<void(Object*)> onRight)
{
    runEnter(ENTER_NONE);
    initWithTitle(title, false);
    createContentText(content, 120);

    const auto addAnswer = [this](const std::string& text, float xOffset, QzCommonButton::ButtonType type,
                                  bool BaseTipsDialog::*leaves, const Function<void(Object*)>& answer) {
        // The flag is captured as a pointer to member and read at the click, so a setter called
        // after show() still counts. The answer is captured by value, because the reference ends
        // with show() while the button lives on.
        const auto onClick = [this, leaves, answer](Object* button) {
            if (this->*leaves)
                runLeave(LEAVE_NONE);
            answer(button); // the dialog has left, and is still alive until this function ends
        };
        m_childCreator.createTextButton(text, {this, onClick}, m_center + Vec2(xOffset, -180), type)
            ->setInitScale(0.85f);
    };
    addAnswer(leftText, -220, QzCommonButton::RED, &BaseTipsDialog::m_leaveOnTouchLeft, onLeft);
    addAnswer(rightText, 220, QzCommonButton::GREEN, &BaseTipsDialog::m_leaveOnTouchRight, onRight);
}
