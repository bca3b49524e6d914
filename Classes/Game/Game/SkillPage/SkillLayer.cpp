/*
 * Runs the page where the player arranges the bag: cards are dragged between slots, merged, looked
 * at, thrown away, and locked slots are bought. The player's data owns the held skills, and
 * m_cards maps each to its card, so both have to change together. A card gets its place through
 * putCard(), which keeps the card, the screen and the skill's slot in agreement. After a change to
 * the held skills onSkillChanged() brings combos and tags up to date. The page is left by one of
 * two buttons, depending on whether a trade has been made.
 */
#include "Classes/Game/Game/SkillPage/SkillLayer.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Base/Widget/TouchSpriteNode.h"
#include "Classes/Game/Game/Common/ProgressionConfigs.h"
#include "Classes/Game/Game/GameNode/Hud/CoinUI.h"
#include "Classes/Game/Game/Helper/CoinPayment.h"
#include "Classes/Game/Game/SkillPage/AttributeTagNode.h"
#include "Classes/Game/Game/SkillPage/SkillDetailsLayer.h"
#include "Classes/Game/Game/SkillPage/SkillSelectorBoard02.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/GameModeFeatureBase.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Game/Main/PlayerSkillComboMgr.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/BackKeyHelper.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Util/QzStringUtil.h"
#include "Classes/Util/ToastUtil.h"
#include "engine/node/Stage.h"
#include <algorithm>

namespace {

constexpr int dropReach = 250; // from a slot's middle, in whole points

const PlayerBagInfo& bag() { return current::mode()->getPlayerBagInfo(); }

std::string getCoinLine()
{
    const LanguageService* language = LanguageService::getInstance();
    const std::string coins =
        language->getWordSpace() + LanguageService::getText("金币") + (language->isEnglish() ? "s" : "");
    return QzStringUtil::format("+%d%s", int(roomValue(PDTypeSkipSkillCoin)), coins.c_str());
}

int getUnlockPrice(int level)
{
    const PlayerRankConfig* config = ResConfigSer::getInstance()->getPlayerRankConfig(level);
    // A slot is never free. A cost of 50 with a cut of 20 gives 30, but a cost of 10 with the same
    // cut gives 1. A level without a config counts as costing 0.
    return std::max(1, int((config ? config->upgradeCost : 0) - roomValue(PDTypeUnlockPriceCut)));
}

} // namespace

SkillLayer::SkillLayer() : m_bagCenter(screen::center() + Vec2(0, 380))
{
    instanceSkillLayer = this;
    BackKeyHelper::getInstance()->push(this, {this, &SkillLayer::onBackKey});
    current::player()->setSkillTraded(false);
    addGlobalBackground();
    // The slot points come before initBag(), which draws holes, locks and cards on them.
    // initOrResetUnlockPosNode() in turn needs the locks that initBag() makes.
    for (const Vec2 offset : bag().getBagSkillPoints())
        m_slotPoints.push_back(m_bagCenter + offset);

    m_tags = add(make<AttributeTagNode>(), {.at = m_bagCenter + Vec2(0, 450)}); // before the book, which they rise from
    initBag();
    initMenu();
    m_offers = add(make<SkillSelectorBoard02>(this), {.z = 10});
    initOrResetUnlockPosNode();
}

// The card buttons hang on the scene and not on this page, so they wait until the page has entered
// one.
void SkillLayer::onEntered() { initTrashButton(); }

void SkillLayer::onLeft()
{
    hideSelectingSkillInfo();
    // Not a child of this page, so it would stay on the scene if it were not removed here.
    if (Node* buttons = m_cardButtons)
        buttons->removeSelf();
    BaseDialog::onLeft();
}

void SkillLayer::finishConfig()
{
    // Keeps the page alive through the callback, which may let go of it, since runLeave() still
    // needs it.
    const Strong<Node> held = this;
    std::exchange(m_onComplete, nullptr)();
    runLeave();
}

void SkillLayer::onBackKey()
{
    // An open explanation closes first. After that the key leaves only when the close button
    // shows, that is, after a trade; before it the key does nothing.
    if (m_details)
        hideSelectingSkillInfo();
    else if (m_closeButton->isVisible())
        finishConfig();
}

void SkillLayer::initBag()
{
    add(BaseSprite::create("skillpage_bag.png"), {.at = m_bagCenter, .scale = 1.15f});
    for (int slot = 0; slot < int(m_slotPoints.size()); ++slot) {
        add(BaseSprite::create("skillpage_bag_item_bg.png"), {.at = m_slotPoints[slot], .scale = bag().getHoleScale()});
        // The level is the number of open slots: at level 4 the slots 0 to 3 are open, and the
        // first lock stands on slot 4 and is labelled 5. The locks are queued in slot order, so
        // the front one is the next to open.
        if (slot < current::player()->getLevel())
            continue;
        auto* lock = add(make<SkillItemLock>(), {.at = m_slotPoints[slot]});
        lock->setUnlocalRank(slot + 1);
        m_locks.push_back(lock);
    }
    for (HoldingSkillInfo* skill : current::player()->getSkillInfos(true))
        createSkillLogo(skill);
}

void SkillLayer::initMenu()
{
    const Vec2 point = {screen::center().x, screen::designBottom() / 2 + 200};
    const bool paysCoins = current::player()->canGetCoins();
    m_menu = add(make<Menu>(), {.z = 1});
    // Both buttons share one point and one action. Only their visibility differs, and
    // setSkillTradeTrue() passes from the first to the second.
    const auto addButton = [&](const char* text, float fontSize) {
        return m_menu->add(QzCommonButton::create(LanguageService::getText(text), {this, &SkillLayer::finishConfig},
                                                  fontSize, QzCommonButton::standardSize, QzCommonButton::PURPLE),
                           {.at = point});
    };

    QzCommonButton* giveUp = addButton("放弃", paysCoins ? 50 : 65);
    if (paysCoins) {
        Node* caption = giveUp->getTextLabel();
        // Anchored at its lower edge, the caption moves up and makes room for the line of coins
        // below it.
        caption->setAnchor({0.5f, 0});
        BaseLabel* line =
            m_childCreator.createChildLabel(getCoinLine(), 50, true, caption->getPosition() - Vec2(0, 68), giveUp);
        line->setAnchor({0.5f, 0});
        line->limitLength(330);
    }
    // A challenge offers no giving up, so there the page shows no button at all until a trade is
    // made.
    giveUp->setVisible(!CommonData::getInstance()->isChallengeGame());
    m_giveUpButton = giveUp;

    m_closeButton = addButton("关闭", 65);
    m_closeButton->setVisible(false);
}

void SkillLayer::setSkillTradeTrue()
{
    current::player()->setSkillTraded(true);
    // May be called for each trade: from the second one on the button is gone already and this
    // step is skipped.
    if (Node* giveUp = m_giveUpButton)
        giveUp->removeSelf();
    // Lifts the close button above the board of offers, which stands at 10.
    m_menu->setZ(100);
    m_closeButton->setVisible(true);
}

void SkillLayer::onSkillChanged()
{
    // The tags read the combos, so these are recalculated first.
    PlayerSkillComboMgr::getInstance()->refreshOnSkillChanged();
    m_tags->initOrResetTags(false);
}

float SkillLayer::getCardScale() const { return bag().getHoleScale() * 5 / 7; }

Vec2 SkillLayer::getPointWithPointInfo(SkillPosInfo place) const
{
    // A slot outside the bag, such as -1, falls back to the bag's middle.
    return place.slot >= 0 && place.slot < int(m_slotPoints.size()) ? m_slotPoints[place.slot] : m_bagCenter;
}

SkillLogo* SkillLayer::getSkillLogo(HoldingSkillInfo* skill) const
{
    const auto found = m_cards.find(skill);
    // Null is a valid argument and finds nothing, since no null key is ever stored.
    // onCardDropped() relies on this for empty slots.
    return found == m_cards.end() ? nullptr : found->second;
}

HoldingSkillInfo* SkillLayer::getHoldingSKillInfo(const SkillLogo* card) const
{
    // Searches by value, as the map leads only from skill to card. A null card, or one that has
    // been removed from the bag, gives null.
    for (const auto& [skill, itsCard] : m_cards)
        if (itsCard == card)
            return skill;
    return nullptr;
}

SkillLogo* SkillLayer::createSkillLogo(HoldingSkillInfo* skill)
{
    SkillLogo* card = add(SkillLogo::create(skill->type, skill->rank, true), {.z = 1, .scale = getCardScale()});
    // Must come before putCard(), which finds the skill through this entry.
    m_cards[skill] = card;
    putCard(card, {skill->inBag, skill->slot});

    TouchSpriteNode* touch = card->createTouchEvent(
        {}, [this, card] { onCardDropped(card); }, true);
    // The card's normal size here is not 1, so the touch effect is told which scale to come back
    // to.
    touch->setRestScale(getCardScale());
    touch->showTouchAction();
    touch->setOnShortTouchFunc([this, card] {
        if (!m_cardDetailsEnabled)
            return;
        AudioSer::getInstance()->playEffect(EffectType::confirm);
        showSelectingSkillInfo(card);
    });
    return card;
}

void SkillLayer::putCard(SkillLogo* card, SkillPosInfo place)
{
    card->setPosInfo(place);
    card->setPosition(getPointWithPointInfo(place));
    // The slot is written back to the player's data, so the arrangement outlasts the page.
    getHoldingSKillInfo(card)->slot = place.slot;
}

void SkillLayer::onCardDropped(SkillLogo* card)
{
    const std::optional<SkillPosInfo> target = checkSkillPosInfo(card->getPosition());
    // Dropped out of reach, on a locked slot or on its own slot, the card returns to where it was,
    // without a sound.
    if (!target || *target == card->getPosInfo())
        return putCard(card, card->getPosInfo());

    // An occupied slot means a swap: a card from slot 1 dropped on slot 4 sends the one there to
    // slot 1. The other moves first, because the dropped card's old place is overwritten by the
    // next line.
    if (SkillLogo* other = getSkillLogo(current::player()->getSkillInfo(target->inBag, target->slot)))
        putCard(other, card->getPosInfo());
    putCard(card, *target);
    AudioSer::getInstance()->playEffect(EffectType::cardPlaced);
}

// A locked slot that is the nearest one refuses the card, even with an open one within reach.
std::optional<SkillPosInfo> SkillLayer::checkSkillPosInfo(Vec2 point) const
{
    // Fractions are cut off, so 250.9 still counts as within reach and 251 does not. Of two slots
    // equally near, the lower one wins.
    const auto distance = [point](Vec2 slot) { return int(slot.distance(point)); };
    const auto nearest = std::ranges::min_element(m_slotPoints, {}, distance);
    const int slot = int(nearest - m_slotPoints.begin());
    // The test for the end comes first, since with no slots there is nothing to measure.
    if (nearest == m_slotPoints.end() || distance(*nearest) > dropReach || slot >= current::player()->getLevel())
        return {};
    return SkillPosInfo{true, slot};
}

SkillLogo* SkillLayer::createNewSkill(const SkillInfo* offer)
{
    // Null means that the player took no skill in; the page is then unchanged and the caller gets
    // null.
    HoldingSkillInfo* skill = current::player()->insertSkill(offer->type, offer->rank);
    if (!skill)
        return nullptr;
    SkillLogo* card = createSkillLogo(skill);
    // The card must exist by now, as merging looks up a card for each skill. The returned card may
    // itself be merged away: it is then deaf and on its flight to the survivor. Combos are not
    // refreshed here.
    checkSkillMerge();
    return card;
}

SkillLogo* SkillLayer::upgradeSkill(HoldingSkillInfo* skill)
{
    SkillLogo* card = getSkillLogo(skill);
    if (!card)
        return nullptr;
    // The rank stops at the top, so a skill already there stays as it is, though the sound still
    // plays. Data and card change together.
    skill->rank = std::min(skill->rank + 1, SkillInfo::s_topRank);
    card->setStar(skill->rank);
    AudioSer::getInstance()->playEffect(EffectType::cardUpgraded);
    return card;
}

bool SkillLayer::checkSkillMerge()
{
    std::map<std::pair<SkillType, int>, std::vector<HoldingSkillInfo*>> groups;
    for (HoldingSkillInfo* skill : current::player()->getSkillInfos(true)) {
        // A skill at the top cannot rise, so merging it would only use up the others.
        if (skill->rank >= SkillInfo::s_topRank)
            continue;
        std::vector<HoldingSkillInfo*>& group = groups[{skill->type, skill->rank}];
        group.push_back(skill);
        if (int(group.size()) == CommonHelper::getMergeConditionNumber()) {
            // Merging removes skills from the bag, so the search ends here and does not go on
            // through the list. mergeSkills() looks again later for what remains.
            mergeSkills(group);
            return true;
        }
    }
    return false;
}

void SkillLayer::mergeSkills(const std::vector<HoldingSkillInfo*>& group)
{
    constexpr float flight = 0.35f;
    // The first of the group survives and takes the new rank at once; only the cards of the others
    // need time to fly.
    const SkillLogo* survivor = upgradeSkill(group[0]);
    for (HoldingSkillInfo* skill : std::span(group).subspan(1)) {
        // The flight starts before the skill is removed, because afterwards getSkillLogo() would
        // no longer find its card.
        getSkillLogo(skill)->run({moveTo(flight, survivor->getPosition()), leave()});
        removeHoldingSkillInfo(skill);
    }
    // The raised skill may complete a new group. If three are needed, three of rank 1 make one of
    // rank 2, which with two more of rank 2 merges again. The wait lets the first flight end
    // before the next begins.
    after(flight, "checkSkillMerge", [this] { checkSkillMerge(); });
}

// Its card stays on the page, deaf, for the caller to send off.
void SkillLayer::removeHoldingSkillInfo(HoldingSkillInfo* skill)
{
    // The card is looked up while its entry still exists, and the player's data lets go of the
    // skill last, when nothing here needs the pointer any more.
    getSkillLogo(skill)->removeTouchEvent();
    m_cards.erase(skill);
    current::player()->removeSkill(skill);
}

void SkillLayer::initTrashButton()
{
    auto* menu = getScene()->add(make<Menu>(), {.at = screen::bandPoint(0, 500), .z = 2});
    menu->add(QzCommonButton::create(LanguageService::getText("丢弃"), {this, &SkillLayer::onTrashCallback},
                                     QzCommonButton::PURPLE),
              {.at = {-250, 0}});
    menu->add(QzCommonButton::create(LanguageService::getText("关闭"), {this, &SkillLayer::hideSelectingSkillInfo}),
              {.at = {250, 0}});
    // Built once and hidden; selecting a card shows it and closing the explanation hides it again.
    menu->setVisible(false);
    m_cardButtons = menu;
}

void SkillLayer::showSelectingSkillInfo(SkillLogo* card)
{
    Node* buttons = m_cardButtons;
    // Only one explanation is open at a time, and none before the page has its buttons or after it
    // has lost them.
    if (m_details || !buttons)
        return;
    m_selected = card;
    buttons->setVisible(true);
    BaseLayer* details = SkillDetailsLayer::create(card->getSkillType(), card->getStar(), true, false)->runEnter();
    // Below the buttons, which stand at 2, so that they stay in view and can be touched.
    details->setZ(1);
    m_details = details;
}

void SkillLayer::hideSelectingSkillInfo()
{
    m_selected = {};
    // The member is emptied before the layer leaves, so it cannot be sent off twice. With nothing
    // open this does no harm, which the calls on leaving and throwing away rely on.
    if (BaseLayer* details = std::exchange(m_details, {}))
        details->runLeave();
    if (Node* buttons = m_cardButtons)
        buttons->setVisible(false);
}

void SkillLayer::onTrashCallback()
{
    // Taken before hiding, which clears the selection.
    SkillLogo* card = m_selected;
    HoldingSkillInfo* skill = getHoldingSKillInfo(card);
    hideSelectingSkillInfo();
    // The card may have been merged away while its explanation was open. It then belongs to no
    // skill, and there is nothing to throw away.
    if (!skill)
        return;
    removeHoldingSkillInfo(skill);
    card->run({scaleTo(0.25f, 0), leave()});
    onSkillChanged();
    // The offers hear of it last, when bag, combos and tags no longer count the skill. The card is
    // still shrinking, so its type can be read.
    m_offers->onBagSkillRemoved(card->getSkillType());
}

void SkillLayer::initOrResetUnlockPosNode()
{
    if (Node* old = m_unlockNode)
        old->removeSelf();
    if (m_locks.empty())
        return;
    // The next slot belongs to the next level: at level 4 the price is that of level 5. The button
    // keeps this price, so what is shown is what is charged.
    const int price = getUnlockPrice(current::player()->getLevel() + 1);
    auto* node = add(make<BaseNode>(), {.at = m_locks.front()->getPosition()});
    node->getChildCreator().createImageButton("skillpage_btn_unlock.png", [this, price] { onUnlockCallback(price); },
                                              {0, -40});
    node->add(make<CoinUI>(), {.at = {0, -120}})->setCoin(price);
    m_unlockNode = node;
}

void SkillLayer::onUnlockCallback(int price)
{
    // Payment comes first; if it fails, level and locks stay as they are.
    if (!CoinPayment::pay(price))
        return ToastUtil::showToastCenter(LanguageService::getText("你的金币不足"));
    current::player()->upgrade();
    // The front lock is the one under the button. It goes after the level has risen and before the
    // button is rebuilt, so that the new one stands on the next lock with the next price, or is
    // left out when no lock remains.
    m_locks.front()->removeSelf();
    m_locks.pop_front();
    initOrResetUnlockPosNode();
}
