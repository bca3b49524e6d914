/*
 * Shows a coin beside a number label; the label itself stores the amount that getCoin reads back.
 */
#include "Classes/Game/Game/GameNode/Hud/CoinUI.h"
#include "Classes/Base/Widget/QzNumberLabel.h"

CoinUI::CoinUI()
{
    add(make<Sprite>("skillpage_ui_coin.png"));
    m_label = add(QzNumberLabel::create(0, 35, false), {.at = {30, -3}});
    m_label->setColor({119, 65, 0});
}

int CoinUI::getCoin() const { return m_label->getCurNumber(); }

void CoinUI::setCoin(int coins)
{
    m_label->setNumber(coins);
    // Longer numbers shrink: 100 to 0.8, 1000 to 0.6.
    m_label->setScale(coins > 999 ? 0.6f : coins > 99 ? 0.8f : 1);
}
