/*
 * Keeps the length limit and the hint, so that the edit box can be thrown away and built again,
 * and hands the trimmed text to onSureCallback.
 */
#include "Classes/Base/InputTextBoard.h"
#include "Classes/Base/Widget/BaseInputNode.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Util/QzStringUtil.h"

bool InputTextBoard::init(int maxLength, const std::string& title, const std::string& placeholder)
{
    // Both must be stored before initOrResetNameField runs, which reads them at each reset.
    m_maxLength = maxLength;
    m_placeholder = placeholder;
    initWithTitle(title, true);
    initOrResetNameField();
    // Reads m_editBox at the press, so the button also works with a box that a reset has put in.
    const auto confirm = [this] { onSureCallback(QzStringUtil::trim(m_editBox->getText())); };
    createDefaultButton(LanguageService::getText("完成"), confirm, -180, 0.9f);
    return true;
}

void InputTextBoard::initOrResetNameField()
{
    if (m_editBox)
        m_editBox->removeSelf();
    m_editBox = add(BaseEditBox::create({800, 100}, m_placeholder), {.at = m_center + Vec2(0, 120)});
    m_editBox->setMaxLength(m_maxLength);
    setTouchEmptyEnable(true);

    // The touch that puts the keyboard away must not close the board as well.
    static constexpr std::string_view timer = "enableTouchEmptyKey";
    m_editBox->setOnAttachFunc([this] {
        // Stops the wait of a keyboard that closed less than 0.1 seconds ago; its timer would
        // otherwise make the board closable again during typing.
        stopTimer(timer);
        setTouchEmptyEnable(false);
    });
    m_editBox->setOnDetachFunc([this] { after(0.1f, timer, [this] { setTouchEmptyEnable(true); }); });
}

void InputTextBoard::setTouchEmptyEnable(bool enable) { m_onTouchEmpty = enable ? leaveAtOnce() : nullptr; }
