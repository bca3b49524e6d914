/*
 * Shows one gift on a board that enters at once. Its button closes the board, adds the diamonds
 * and only then calls onTaken, so whatever goes on from there comes after the payment.
 */
#include "Classes/Common/RewardDiamondForInterstitialAD.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Service/BackKeyHelper.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/ProxyDataMgr.h"

void RewardDiamondForInterstitialAD::show(Function<void()> onTaken)
{
    // Worked out once and captured by the button, so that the amount shown is the amount paid.
    const int gift = ProxyDataMgr::getInstance()->adjustDiamondValue(100);
    initWithDefault(LanguageService::getText("来自开发者的礼物"), 1100, false, 1050);
    createLine(LanguageService::getText("非常感谢收看广告"), 380);
    createLine(LanguageService::getText("为表谢意，请收下这份礼物吧"), 290);
    createDiamondGroup(gift, 40);
    createNote(LanguageService::getText("（Tips：可以购买“去广告”屏蔽所有广告）"), -440);

    const auto take = [this, gift, onTaken = std::move(onTaken)] {
        runLeave();
        CommonData::getInstance()->addDiamondValue(gift, true);
        onTaken();
    };
    createDefaultButton(LanguageService::getText("收下"), take, -270, 1);
    BackKeyHelper::getInstance()->push(this, {}); // the key must not reach the room behind it
    runEnter();
}
