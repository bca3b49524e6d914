/*
 * Takes a nickname through local checks, then through a word test that answers later, and only
 * then stores it. show() must come first, since it sets the mode and the follow-up that accept()
 * uses. Each refusal shows a toast and leaves the board open for another try.
 */
#include "Classes/Home/Challenge/DCCreateNameBoard.h"
#include "Classes/Home/Shared/DayChallengeSer.h"
#include "Classes/Service/GameEvent.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Util/QzStringUtil.h"
#include "Classes/Util/SensitiveWordsTest.h"
#include "Classes/Util/ToastUtil.h"
#include "engine/data/Store.h"
#include "engine/node/Events.h"

namespace {

int getMaxLength() { return LanguageService::getInstance()->isChinese() ? 8 : 15; } // in UTF-16 units

void refuse(const char* reason) { ToastUtil::showToastCenter(LanguageService::getText(reason)); }

} // namespace

void DCCreateNameBoard::show(bool createMode, Function<void()> followUp)
{
    m_createMode = createMode;
    m_followUp = std::move(followUp);
    init(getMaxLength(), LanguageService::getText(createMode ? "创建昵称" : "修改昵称"),
         LanguageService::getText("请输入昵称"));
    runEnter();
}

void DCCreateNameBoard::onSureCallback(const std::string& nickname)
{
    // The cheap checks run first, so the word test is asked only about names that could be
    // accepted. The length is counted in UTF-16 units, not in the bytes of the string.
    if (nickname.empty())
        return refuse("昵称不能为空");
    if (QzStringUtil::getStringUTF16Length(nickname) > getMaxLength())
        return refuse("昵称不能太长");
    if (!QzStringUtil::checkTextChineseOrNumberOrLetter(nickname))
        return refuse("不能包含空格或特殊字符");

    // The name is captured by value, so the one stored is the one that was tested, even if the
    // text field has changed meanwhile.
    const auto onVerdict = [this, nickname](bool clean) { clean ? accept(nickname) : refuse("不能包含敏感词"); };
    SensitiveWordsTest::getInstance()->verifySensitiveWordsAsyn(nickname, {this, onVerdict});
}

void DCCreateNameBoard::accept(const std::string& nickname)
{
    if (!getParent()) // a publisher's verdict comes late, and one for each press
        return;
    // Lives to the end of the method and so spans the removal of the old user, the new name and
    // whatever the follow-up charges.
    const store::Transaction nameAndPrice;
    DayChallengeSer* client = DayChallengeSer::getInstance();
    if (!m_createMode)
        client->removeUser();
    client->createUsername(nickname);
    // Observers hear of the name after it is created and before the follow-up runs, so they can
    // already read it.
    notices::post(GameEvent::USER_NAME_CHANGED);
    m_followUp();
    runLeave();
}
