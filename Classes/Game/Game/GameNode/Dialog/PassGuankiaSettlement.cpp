/*
 * Lists the reasons for coins that apply, pays their sum at once and then plays the show. Each
 * line, once started, tells how long its coins take, and that becomes the delay of the next. After
 * the last one the title slides off, the lines fade, and their coins' places are handed to the
 * collecting action. The finishing callback runs a fixed time later.
 */
#include "Classes/Game/Game/GameNode/Dialog/PassGuankiaSettlement.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/BaseNode.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Game/Game/Common/Battle/CoinSprite.h"
#include "Classes/Game/Game/Helper/CollectCoinAction.h"
#include "Classes/Game/Game/Helper/GameData.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/GameStatistics.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Game/Room/GameLayerBattleBase.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/LanguageService.h"
#include "engine/node/Stage.h"
#include <algorithm>

// One line of the reward: its caption on the left, and its coins, which flip into view one after another.
class PGSettlementItemNode : public BaseNode {
public:
    float show(const PGSettlementItemInfo& item);        // answers when the last coin lies flat
    float getCoinOffsetY() const { return m_coinDepth; } // of its lowest row
    void giveUpCoins(std::vector<Vec2>& points);         // fades, and adds where in the window they were

private:
    float showCoins(int count);

    BaseLabel* m_caption = nullptr;
    Node* m_band = nullptr;
    std::vector<CoinSprite*> m_coins;
    float m_coinDepth = 0;
};

namespace {

constexpr float fadeSeconds = 0.2f;
constexpr int overRoom = 11;

float topLine() { return stage::size().height - 500; }

int payForRoom() { return current::record().isNormal() ? 1 : current::record().isElie() ? 3 : 10; }
int payForFullHP() { return current::player()->isFullHP() ? int(roomValue(PDTypeFullHPPassReward)) : 0; }
// The first undamaged room pays nothing: a streak of 2 pays 1, and 4 or more pays 3. A streak of 0
// comes out as -1, which listRewards() drops.
int payForStreak() { return std::min(current::player()->getNoDamageStreak() - 1, 3); }
int payForGemstone() { return int(roomValue(PDTypeGemstoneCoin)); }

int payForElites()
{
    return current::record().isElie()
               ? int(roomValue(PDTypeEliteKillCoin)) * current::statistics().getGuankiaKillEliteEnemyCount()
               : 0;
}

int payInterest()
{
    const int coinsForOne = int(roomValue(PDTypeCoinInterest));
    // One coin for each full coinsForOne held, at most 5: at 10 for one, 37 coins bring 3. A value
    // of 0 means no interest, and testing for it first avoids a division by zero.
    return coinsForOne > 0 ? std::min(current::player()->getCoin() / coinsForOne, 5) : 0;
}

int payForRunes()
{
    const GameData* data = current::roomData();
    // The run value only switches this on; the pay is one coin for each rune left.
    return data && runValue(PDTypeRuneToCoin) != 0 ? data->getNumberOfRunesLeft() : 0;
}

struct Reward {
    const char* caption;
    int (*pay)(); // nothing: no line
    bool namesStreak = false;
};

constexpr Reward rewards[] = {
    {"通关奖励", payForRoom},     {"满血通关", payForFullHP}, {"无损通关", payForStreak, true},
    {"击杀精英怪", payForElites}, {"利息收入", payInterest},  {"符文变金币", payForRunes},
    {"金币宝石", payForGemstone},
};

std::vector<PGSettlementItemInfo> listRewards()
{
    std::vector<PGSettlementItemInfo> items;
    for (const Reward& reward : rewards) {
        const int coins = reward.pay();
        if (coins <= 0)
            continue;
        items.push_back({LanguageService::getText(reward.caption), coins});
        // The caption names the real streak, not the capped pay: a streak of 6 reads x6 and pays
        // 3.
        if (reward.namesStreak)
            items.back().caption += LanguageService::getInstance()->getWordSpace() + 'x' +
                                    std::to_string(current::player()->getNoDamageStreak());
    }
    return items;
}

} // namespace

float PGSettlementItemNode::show(const PGSettlementItemInfo& item)
{
    m_caption = add(BaseLabel::create(item.caption, 60, BaseLabel::TEXT, true), {.at = {-20, 0}, .anchor = {1, 0.5f}});
    m_caption->limitLength(550);
    const float seconds = showCoins(item.coins);

    // Has to follow showCoins(), which sets the depth. With two rows the depth is 90, so the band
    // is centred at -45 and is 186 high.
    m_band = add(make<Sprite>("guankia_settlement_item_bg.png"), {.at = {0, -m_coinDepth / 2}, .z = -1});
    m_band->setScale(scaleForWidth(m_band, stage::size().width), scaleForHeight(m_band, m_coinDepth + 96));
    for (Node* part : {static_cast<Node*>(m_caption), m_band}) {
        part->setOpacity(0);
        part->run(fadeIn(fadeSeconds));
    }
    return seconds;
}

float PGSettlementItemNode::showCoins(int count)
{
    constexpr float firstX = 45;
    // Five coins or fewer take 0.2 seconds each; more share one second, so 20 take 0.05 each. The
    // count must be above 0, which listRewards() sees to.
    const float flipSeconds = std::min(1.f / count, 0.2f);
    // Up to eight coins stay in one row. More are split over two, the upper taking the odd one: 9
    // become 5 and 4.
    const int inARow = count <= 8 ? 8 : (count + 1) / 2;
    const float spacing = std::min(70.f, (screen::center().x - 2 * firstX) / (inARow - 1)); // a long row closes up
    for (int i = 0; i < count; ++i) {
        m_coinDepth = 90 * float(i / inARow);
        auto* coin = add(make<CoinSprite>(), {.at = {firstX + spacing * float(i % inARow), -m_coinDepth}});
        coin->setVisible(false);
        // Edge-on while hidden, so that the coin appears as a thin line and the quarter turn then
        // lays it flat.
        coin->setYaw(90);
        coin->run({
            wait(fadeSeconds + flipSeconds * i),
            appear(),
            call([] { AudioSer::getInstance()->playEffect(EffectType::coinFlips); }),
            yawBy(flipSeconds, 90),
        });
        m_coins.push_back(coin);
    }
    // Includes the fade that the first coin waits for: 10 coins give 0.2 + 10 * 0.1 = 1.2 seconds.
    return fadeSeconds + flipSeconds * count;
}

void PGSettlementItemNode::giveUpCoins(std::vector<Vec2>& points)
{
    m_caption->run({fadeOut(fadeSeconds), vanish()});
    m_band->run({fadeOut(fadeSeconds), vanish()});
    for (CoinSprite* coin : m_coins) {
        coin->setVisible(false);
        points.push_back(coin->getWorldPosition());
    }
}

void PassGuankiaSettlement::show(Function<void()> onFinished)
{
    current::mageRoom()->add(this, {.z = overRoom});
    m_onFinished = std::move(onFinished);
    m_title = add(make<Sprite>("guankia_settlement_win_title.png"), {.at = {screen::center().x, topLine() - 60}});
    m_title->setOpacity(0);
    m_title->run(fadeIn(0.25f));

    // Without coins there are no lines, but the callback still comes, after 1 + 1.5 seconds.
    if (!current::player()->canGetCoins())
        return after(1, "completeShowFunc", [this] { completeShow(); });
    // List before paying, since the interest is reckoned from the coins held so far. The list has
    // at least one entry, because payForRoom() is never 0, so index 0 below is valid.
    m_items = listRewards();
    showSettlementItemInfo(0, 0.25f);
    addCoinData();
}

void PassGuankiaSettlement::addCoinData()
{
    int sum = 0;
    for (const PGSettlementItemInfo& item : m_items)
        sum += item.coins;
    current::player()->addCoin(sum);
}

void PassGuankiaSettlement::showSettlementItemInfo(std::size_t index, float delay)
{
    const auto showLine = [this, index] {
        const PGSettlementItemNode* above = index > 0 ? m_itemNodes.back() : nullptr;
        // Leaves 120 below the lowest coin row of the line above: a line with two rows puts the
        // next one 90 + 120 = 210 lower.
        const float y = above ? above->getY() - above->getCoinOffsetY() - 120 : topLine() - 180;
        m_itemNodes.push_back(add(make<PGSettlementItemNode>(), {.at = {screen::center().x, y}}));
        const float seconds = m_itemNodes.back()->show(m_items[index]);
        // Each line starts the next only when its own coins lie flat; the last one leaves half a
        // second to read before the collecting starts.
        if (index + 1 < m_items.size())
            showSettlementItemInfo(index + 1, seconds);
        else
            after(seconds + 0.5f, "completeShowFunc", [this] { completeShow(); });
    };
    run(callAfter(delay, showLine));
}

void PassGuankiaSettlement::completeShow()
{
    m_title->run(moveBy(0.25f, {stage::size().width, 0}));
    collectCoins();
}

void PassGuankiaSettlement::collectCoins()
{
    std::vector<Vec2> points;
    for (PGSettlementItemNode* line : m_itemNodes)
        line->giveUpCoins(points);
    CollectCoinAction::collectWithPoints(points, false);
    // A fixed wait, not tied to the collecting action's own end.
    after(1.5f, "collectCoinsComplete", m_onFinished);
}
