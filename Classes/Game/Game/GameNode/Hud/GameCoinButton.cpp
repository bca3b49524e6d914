/*
 * Sells presses of one button at a price worked out from the number of presses already paid. A
 * press pays, counts, shows the next price and only then tells the owner.
 */
#include "Classes/Game/Game/GameNode/Hud/GameCoinButton.h"
#include "Classes/Game/Game/GameNode/Hud/CoinUI.h"
#include "Classes/Game/Game/Helper/CoinPayment.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Util/ToastUtil.h"

GameCoinButton::GameCoinButton(Function<void()> onPaid, Function<int(int)> priceAfter)
    : m_onPaid(std::move(onPaid)), m_priceAfter(std::move(priceAfter))
{
    m_button =
        m_childCreator.createTextButton(LanguageService::getText("开始"), [this] { onButtonCallback(); }, {0, 0});
    m_priceTag = m_button->add(make<CoinUI>(), {.at = {m_button->getWidth() / 2, 0}, .scale = 1.25f});
    showPrice();
}

void GameCoinButton::showPrice()
{
    m_priceTag->setCoin(m_priceAfter(m_paidPresses));
    // A free press shows no tag.
    m_priceTag->setVisible(m_priceTag->getCoin() > 0);
}

void GameCoinButton::onButtonCallback()
{
    // The tag is the only place where the price is kept, so the amount charged is the one on show.
    if (!CoinPayment::pay(m_priceTag->getCoin())) {
        ToastUtil::showToastWithPoint(LanguageService::getText("你的金币不足"), getWorldPosition() + Vec2(0, 200));
        AudioSer::getInstance()->playEffect(EffectType::invalidTap);
        return;
    }
    ++m_paidPresses;
    showPrice();
    // The tag already holds the next price here, because showPrice() ran after the count went up.
    if (current::player()->getCoin() < m_priceTag->getCoin())
        m_button->setEnabled(false);
    m_onPaid();
}
