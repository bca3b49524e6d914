/*
 * Compares the label with the player's coins in each frame and sets it when they differ. With
 * automatic updates off, the shown number moves only through the setters and collectCoin, until
 * refreshCoin brings it back to what the player owns.
 */
#include "Classes/Base/Widget/PlayerCoinUI.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Base/Widget/QzNumberLabel.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Service/AudioSer.h"

PlayerCoinUI::PlayerCoinUI()
{
    add(BaseSprite::create("ui_coin.png"));
    m_label = add(QzNumberLabel::create(0, 55, false), {.at = {30, 0}});
    m_label->setColor({119, 65, 0});
    refreshCoin();
    startUpdates();
}

void PlayerCoinUI::update(float)
{
    if (m_autoUpdate)
        refreshCoin();
}

void PlayerCoinUI::refreshCoin()
{
    if (const int coins = current::player()->getCoin(); coins != getCoin())
        setCoin(coins);
}

int PlayerCoinUI::getCoin() const { return m_label->getCurNumber(); }

void PlayerCoinUI::setCoin(int coins) { m_label->setNumber(coins); }

Vec2 PlayerCoinUI::getCoinPoint() const { return getPosition() - Vec2(88, 0); }

void PlayerCoinUI::collectCoin()
{
    addCoin(1);
    // The first, third and fifth coin sound, the second and fourth do not. startCollectCoin resets
    // the count, so that a new batch begins with a sound.
    if (++m_collected % 2 == 1) // a sound for each would be a rattle
        AudioSer::getInstance()->playEffect(EffectType::coinCollected);
}
