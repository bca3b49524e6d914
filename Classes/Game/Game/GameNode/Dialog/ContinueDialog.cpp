/*
 * Asks whether to revive for a video. Agreeing only starts the video; revive() is the callback
 * handed to it, and that is where the new life is granted and the dialog closes. Declining goes
 * straight to the base dialog's callback.
 */
#include "Classes/Game/Game/GameNode/Dialog/ContinueDialog.h"
#include "Classes/Common/Analytics/VelmoraEventMgr.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Main/BGMController.h"
#include "Classes/Platform/PlatformADController.h"
#include "Classes/Service/LanguageService.h"

// Both the button and the video ask here, so the two name the same position.
ADPositionType getADPositionTypeRelive()
{
    return CommonData::getInstance()->isChallengeGame() ? ADPositionType::DayChallengeRevive : ADPositionType::Revive;
}

void ContinueDialog::show(Function<void()> onRevive, Function<void()> onGiveUp)
{
    const auto text = LanguageService::getText;
    m_onRevive = std::move(onRevive);
    BaseTipsDialog::show(text("复活"), text("看视频复活？"), text("不要"), text("好的"), std::move(onGiveUp),
                         {this, &ContinueDialog::onSureCallback});
    setLeaveOnTouchRight(false);
    BGMController::getInstance()->lowerMusicVolume(); // who gives up hears the next track at its full volume
    PlatformADController::getInstance()->showVideoButton(getADPositionTypeRelive());
}

void ContinueDialog::onSureCallback()
{
    PlatformADController::getInstance()->showVideo({this, &ContinueDialog::revive}, getADPositionTypeRelive());
}

void ContinueDialog::revive()
{
    // The battle room revives first; the music, the event and the closing follow.
    m_onRevive();
    BGMController::getInstance()->recoverMuiscVolume();
    VelmoraEventMgr::getInstance()->eventRevive(CommonData::getInstance()->getTurnGuankiaIndex() + 1);
    runLeave();
}
