#include "Classes/Common/RewardDiamondForInterstitialAD.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Service/BackKeyHelper.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/ProxyDataMgr.h"

void RewardDiamondForInterstitialAD::show(Function<void()> onTaken)
{
    const int gift = ProxyDataMgr::getInstance()->adjustDiamondValue(100);
    const auto addLine = [this](const char* chinese, int fontSize, float yOffset) {
        BaseLabel* line = m_childCreator.createChildLabel(LanguageService::getText(chinese), fontSize, true,
                                                          m_center + Vec2(0, yOffset));
        line->limitLength(m_boardRect.size.width - 120);
        return line;
    };

    initWithDefault(LanguageService::getText("来自开发者的礼物"), 1100, false, 1050);
    addLine("非常感谢收看广告", 60, 380);
    addLine("为表谢意，请收下这份礼物吧", 60, 290);
    createDiamondGroup(gift, 40);
    addLine("（Tips：可以购买“去广告”屏蔽所有广告）", 42, -440)->setColor({190, 185, 215});

    const auto take = [this, gift, onTaken = std::move(onTaken)] {
        runLeave();
        CommonData::getInstance()->addDiamondValue(gift, true);
        onTaken();
    };
    createDefaultButton(LanguageService::getText("收下"), take, -270, 1);
    BackKeyHelper::getInstance()->push(this, {}); // the key must not reach the room behind it
    runEnter();
}
