/*
 * Offers three skills below the bag and hands the chosen one to the skill page. The selector draws
 * the offers, and each becomes a card in m_cards, at the same index as its offer and its place. A
 * first tap selects a card and opens its description; a second tap on it pays, flies a copy to the
 * bag and clears the others away. A refresh, by coins or by video, replaces the whole set. An
 * empty m_cards means that the choice has been made, and late callbacks rely on that.
 */
#include "Classes/Game/Game/SkillPage/SkillSelectorBoard02.h"
#include "Classes/Base/CommonTitleBanner.h"
#include "Classes/Base/EffectLabel.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Common/Analytics/VelmoraEventMgr.h"
#include "Classes/Game/Component/ClippingGuideLayer.h"
#include "Classes/Game/Component/CommonActionHelper.h"
#include "Classes/Game/Game/Common/SkillConfig.h"
#include "Classes/Game/Game/GameNode/Hud/CoinUI.h"
#include "Classes/Game/Game/Helper/CoinPayment.h"
#include "Classes/Game/Game/Helper/ShakeScreen.h"
#include "Classes/Game/Game/SkillPage/ShopSkillLogo2.h"
#include "Classes/Game/Game/SkillPage/SkillLayer.h"
#include "Classes/Game/Game/SkillPage/SkillLogoUpgradeEffect.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/Draw/SkillSelector.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Platform/PlatformADController.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/ProxyDataMgr.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Util/QzStringUtil.h"
#include "Classes/Util/QzVarActions.h"
#include "Classes/Util/ToastUtil.h"
#include "engine/node/Stage.h"
#include <algorithm>

namespace {

constexpr int offerCount = 3;
constexpr const char* framePicture = "skill_selector_board.png";
constexpr Size restSize = {1037, 609};
constexpr Size sizeWithTips = {1037, 809};
// onRefresh compares the price with this for equality, so it has to be a value that doubling from
// 1 reaches: 1, 2, 4, 8, 16 or 32.
constexpr int videoRefreshFromPrice = 8;
constexpr int highestRefreshPrice = 32;
constexpr int skillPrice = 0; // the table has prices, but the game gives its skills away

SkillSelector* selector() { return GameRoot::getInstance()->getSkillSelector(); }
const SkillConfig* configOf(SkillType type) { return ResConfigSer::getInstance()->getSkillConfig(type); }
bool isGuided() { return LocalDataSer::getInstance()->getValue(LocalDataType::firstRoomGuide) != 0; }
void play(EffectType effect) { AudioSer::getInstance()->playEffect(effect); }

void refuse(const std::string& reason)
{
    ToastUtil::showToastWithPoint(reason, screen::center() + Vec2(0, 200));
    play(EffectType::invalidTap);
}

// Tells the player about a refusal itself, so a caller only has to stop on false.
bool payOrRefuse(int price)
{
    const bool paid = CoinPayment::pay(price);
    if (!paid)
        refuse(LanguageService::getText("你的金币不足"));
    return paid;
}

void showSkillDescription(Node* holder, const SkillConfig& skill, bool held)
{
    std::string text = skill.baseDescription;
    if (held)
        text += QzStringUtil::format("\n(%s:  #00ffff)", LanguageService::getText("增强").c_str()) +
                skill.upgradeDescription;
    auto* label =
        holder->add(EffectLabel::create(text, 40, false, {254, 236, 32}, {restSize.width - 50, 0}), {.at = {0, 10}});
    label->limitLineNumber(3);
    // The strategy line hangs 50 below the description's lower edge, so it moves with the number
    // of lines. A label 120 high at scale 1, centred at 10, ends at -50 and puts the line at -100.
    // The limit of three lines must come before this measurement.
    const float bottom = label->getY() - label->getHeight() * label->getScale() / 2;
    holder->add(BaseLabel::create(skill.getStrategyText(), 35, BaseLabel::TEXT, false), {.at = {0, bottom - 50}});
}

void showSkillUpgradeEffect(Node* holder, Vec2 point)
{
    // Each round ends 100 higher and faded out, so the next begins by putting the arrow back and
    // making it visible at once.
    holder->add(BaseSprite::create("skill_upgrade_arrow.png"), {.at = point})
        ->run(forever({moveTo(0, point), fadeIn(0), together({moveBy(0.75f, {0, 100}), fadeOut(0.75f)})}));
}

void showUpgradeEffect(SkillLayer* page, HoldingSkillInfo* skill)
{
    SkillLogo* card = page->upgradeSkill(skill);
    // Leaves before the card details are switched off, since without the effect nothing would
    // switch them on again.
    if (!card)
        return;
    page->onSkillChanged();
    // Details stay off while the effect shakes and scales the card; its end callback allows them
    // again.
    page->setCardDetailsEnabled(false);
    make<SkillLogoUpgradeEffect>()->show(page, card, [page] { page->setCardDetailsEnabled(true); });
}

void showPlacedCard(SkillLayer* page, Node* card)
{
    // moveSkillLogo hid the new card so that it would not be seen in its slot before the flying
    // copy arrived.
    card->setVisible(true);
    play(EffectType::cardPlaced);
    page->onSkillChanged();
    ShakeScreen::shakeMiddle(pi / 2);
}

} // namespace

SkillSelectorBoard02::SkillSelectorBoard02(SkillLayer* page)
    : m_page(page), m_restCenter(screen::center() - Vec2(0, 360)),
      m_places(CommonHelper::getGridPoints(screen::center() - Vec2(0, 410), 1, offerCount, Size(340, 0), 0, 0))
{
    createBoard();
    createMenu();
    createSkillLogos();
    PlatformADController::getInstance()->showVideoButton(ADPositionType::RefreshSkill);
    if (isGuided())
        VelmoraEventMgr::getInstance()->eventGuide(VqGuideType::ChooseSkill);
}

void SkillSelectorBoard02::createBoard()
{
    m_frame = add(make<NineSlice>(framePicture, restSize), {.at = m_restCenter});
    m_banner = add(CommonTitleBanner::create(LanguageService::getText("选择一个")),
                   {.at = m_restCenter + Vec2(0, restSize.height / 2)});
    for (const Vec2 place : m_places)
        m_childCreator.createChildSprite("skill_selector_notch.png", place);

    // The opening has to match the frame as setTipsShown enlarges it, with the same size and the
    // same shift of 120, so change them together.
    m_tipsMask = ClippingGuideLayer::create();
    m_tipsMask->setVisible(false);
    m_tipsMask->addVisibleScale9Sprite(framePicture, m_restCenter - Vec2(0, 120), sizeWithTips, false);
    m_tipsMask->setOnTouchInVisibleAreaFunc([this] { closeSelectingSkillLogoTips(); });
    // This point is 50 below the lower edge of the resting frame (609 / 2 = 304.5), in the part
    // that the frame gains when it grows.
    m_description = m_tipsMask->add(make<Node>(), {.at = m_restCenter - Vec2(0, 354.5f)});
    add(m_tipsMask, {.z = 10});
}

void SkillSelectorBoard02::createMenu()
{
    // Without refreshing there is no menu at all, so m_menu stays null and the other methods test
    // it.
    if (roomValue(PDTypeSkillRefreshOpen) == 0)
        return;
    CoinPayment::showCounter();
    const std::string caption = LanguageService::getText("刷新");
    m_menu = add(make<Menu>(), {.at = m_restCenter - Vec2(0, restSize.height / 2)});
    m_refreshButton = m_menu->add(QzCommonButton::create(caption, [this] { onRefresh(); }));
    // With a free refresh the price starts at 0 and its tag stays hidden until onRefresh has
    // raised it to 1.
    m_refreshPrice = runValue(PDTypeFreeSkillRefresh) != 0 ? 0 : 1;
    m_priceTag =
        m_refreshButton->add(make<CoinUI>(), {.at = {m_refreshButton->getWidth() / 2, 0}, .z = 10, .scale = 1.25f});
    m_priceTag->setCoin(m_refreshPrice);
    m_priceTag->setVisible(m_refreshPrice > 0);

    // m_videoButton stays null from here on, which onRefresh checks before showing it.
    if (!ProxyDataMgr::getInstance()->enableVideoRefreshSkill())
        return;
    const Function<void()> reward = {this, [this] {
                                         if (m_cards.empty()) // taken before a late video appeared
                                             return;
                                         // The selection is dropped before its card flies out. The
                                         // button is then disabled for good, so a board gives one
                                         // refresh by video, and that one leaves the coin price as
                                         // it is.
                                         closeSelectingSkillLogoTips();
                                         m_videoButton->setEnabled(false);
                                         refreshSkillLogos();
                                     }};
    const auto watch = [reward] {
        PlatformADController::getInstance()->showVideo(reward, ADPositionType::RefreshSkill);
    };
    m_videoButton =
        m_menu->add(QzVideoButton::create(caption, watch, QzCommonButton::standardSize, QzCommonButton::GREEN));
    m_videoButton->setVisible(false);
}

void SkillSelectorBoard02::onRefresh()
{
    // The old price is paid before the new one is set, and a refusal changes neither cards nor
    // price.
    if (!payOrRefuse(m_refreshPrice))
        return;
    refreshSkillLogos();
    // The lower bound lifts a free refresh from 0 to 1; after that the price goes 2, 4, 8, 16, 32
    // and stays at 32.
    m_refreshPrice = std::clamp(2 * m_refreshPrice, 1, highestRefreshPrice);
    m_priceTag->setCoin(m_refreshPrice);
    m_priceTag->setVisible(true);
    // True just once on a board, as the price passes 8 on its way up: after the refresh that cost
    // 4.
    if (m_refreshPrice == videoRefreshFromPrice && m_videoButton)
        runFuncActionWithDelay([this] { showVideoButton(); }, 0.1f);
}

void SkillSelectorBoard02::showVideoButton()
{
    m_refreshButton->stopActions(); // its spring back from the press aims at the old size
    m_refreshButton->setX(-220);
    m_refreshButton->setInitScale(0.9f);
    m_videoButton->setX(220);
    m_videoButton->setInitScale(0.9f);
    m_videoButton->setVisible(true);
}

void SkillSelectorBoard02::refreshSkillLogos()
{
    play(EffectType::cardsRefreshed);
    // m_cards must be empty before createSkillLogos, which takes its size as the index of the next
    // free place.
    for (ShopSkillLogo2* card : std::exchange(m_cards, {}))
        card->flyOut(0.25f, -stage::size().width);
    createSkillLogos();
}

void SkillSelectorBoard02::createSkillLogos()
{
    // Draws the new offers; the loop below needs no more of them than there are places.
    selector()->refreshSkillInfos(CommonData::getInstance()->isChallengeGame(), offerCount);
    float seconds = 0;
    for (SkillInfo* offer : selector()->getSkillInfos()) {
        // The size is read before the card is stored, so the first offer gets place 0, the second
        // place 1.
        ShopSkillLogo2* card = m_cards.emplace_back(createSkillLoog(offer, m_places[m_cards.size()]));
        if (current::player()->isSkillTypeInBag(offer->type))
            card->addUpgradeArrow();
        seconds = runEnterAction(card);
    }
    // The cards enter together and each takes equally long, so the last duration covers them all.
    m_page->disableAnyTouch(seconds);
}

ShopSkillLogo2* SkillSelectorBoard02::createSkillLoog(SkillInfo* offer, Vec2 point)
{
    // The card's callback owns its offer, so the offer outlives the selector's next draw for as
    // long as the callback does.
    const auto onTouch = [this, offer = Strong<SkillInfo>(offer)](ShopSkillLogo2* card) {
        onTouchSkillLogo(offer, card);
    };
    return add(make<ShopSkillLogo2>(offer->type, offer->rank, skillPrice, onTouch), {.at = point});
}

// The card's back slides in from the right and turns over, and there is the card.
float SkillSelectorBoard02::runEnterAction(ShopSkillLogo2* card)
{
    const Vec2 way = {stage::size().width, 0};
    const Action slide = moveBy(0.25f, -way);
    const Action turn = yawBy(0.15f, 90);
    add(BaseSprite::create("skill_frame_back.png"),
        {.at = card->getPosition() + way, .scale = card->getSkillLogo()->getScale()})
        ->run({slide, turn, leave()});

    // The card waits 0.25 + 0.15 = 0.4 seconds, until the back stands edge on and leaves. It then
    // turns from -90 to 0 and so seems to be the back's other side.
    const Action entrance = {wait(slide.getDuration() + turn.getDuration()), appear(), turn};
    card->setVisible(false);
    card->setYaw(-90);
    card->run(entrance);
    return entrance.getDuration();
}

void SkillSelectorBoard02::onBagSkillRemoved(SkillType type)
{
    // Offers and cards share their order, so index i means the same skill in both. After a choice
    // m_cards is empty and the loop does nothing.
    const std::vector<Strong<SkillInfo>> offers = selector()->getSkillInfos();
    for (std::size_t i = 0; i < m_cards.size(); ++i) {
        if (offers[i]->type != type)
            continue;
        // With the skill gone from the bag, the offer starts again at rank 1. A card takes its
        // rank when it is made, so a new one replaces it in the same place, without the upgrade
        // arrow.
        offers[i]->rank = 1;
        std::exchange(m_cards[i], createSkillLoog(offers[i], m_places[i]))->removeSelf();
    }
}

void SkillSelectorBoard02::onTouchSkillLogo(SkillInfo* offer, ShopSkillLogo2* card)
{
    if (card == m_selected) {
        // After a refusal the card stays selected and its description open, so the player can make
        // room and tap again.
        if (secondTouchSkillLogo(offer, card))
            closeSelectingSkillLogoTips();
        return;
    }
    // The former selection shrinks before the new card grows, so one card at most is enlarged.
    if (ShopSkillLogo2* before = std::exchange(m_selected, card))
        before->setEnlarged(false);
    card->setEnlarged(true);
    showTipsForSelectingSkillLogo(offer, card);
    play(EffectType::cardTapped);
}

bool SkillSelectorBoard02::secondTouchSkillLogo(SkillInfo* offer, ShopSkillLogo2* card)
{
    // A full bag stops only a skill that is not held yet, since a held one is upgraded in its
    // slot. This check comes before the payment, so a refusal for lack of room costs nothing.
    if (!current::player()->hasEmptyPos(true) && !current::player()->isSkillTypeInBag(offer->type)) {
        refuse(LanguageService::getText("没有位置了") + '\n' +
               LanguageService::getText("可移除当前技能卡，以腾出空位"));
        return false;
    }
    if (!payOrRefuse(card->getCost()))
        return false;
    moveSkillLogo(offer, card);
    // Has to come before moveOutOtherSkillLogo, which empties the list that is recorded.
    recordSelectingSkill(card);
    moveOutOtherSkillLogo(card);
    return true;
}

void SkillSelectorBoard02::moveSkillLogo(SkillInfo* offer, ShopSkillLogo2* card)
{
    card->setVisible(false);
    // Looked up before createNewSkill, so that it tells an upgrade from a new card. Without a held
    // skill the bag must have room, or there would be no target; secondTouchSkillLogo has checked
    // that.
    const Strong<HoldingSkillInfo> held = current::player()->getBagSkillInfo(offer->type);
    const Strong<SkillLogo> target = held ? m_page->getSkillLogo(held) : m_page->createNewSkill(offer);
    target->setVisible(held);
    // Keeps the held skill and the target card alive until the flight ends.
    const auto land = [page = m_page, held, target] {
        held ? showUpgradeEffect(page, held) : showPlacedCard(page, target);
    };

    const Vec2 start = card->getPosition();
    // The target lies in the page's bag, so its world position is turned into this board's
    // coordinates, in which the copy flies.
    const Vec2 end = toLocal(target->getWorldPosition());
    const float scale = m_page->getCardScale();
    // The copy grows to 1.5 times the bag's scale halfway, dips to 0.9 and settles, 0.25 seconds
    // in all. The landing runs before the copy leaves, so the slot does not look empty in between.
    const Action flight = {
        together({QzMoveVarTo::create(0.1f, (start + end) / 2, QzVarAction::UNIFORM), scaleTo(0.1f, scale * 1.5f)}),
        together({QzMoveVarTo::create(0.1f, end, QzVarAction::UNIFORM), scaleTo(0.1f, scale * 0.9f)}),
        scaleTo(0.05f, scale),
        call(land),
        leave(),
    };
    add(SkillLogo::create(offer->type, offer->rank, false), {.at = start, .scale = 1.2f})->run(flight);
    m_page->disableAnyTouch(flight.getDuration());
    m_page->setSkillTradeTrue();
}

void SkillSelectorBoard02::recordSelectingSkill(const ShopSkillLogo2* taken) const
{
    std::vector<std::string> offered;
    // The taken card is still in the list, so it counts among the offered ones too.
    for (const ShopSkillLogo2* card : m_cards)
        offered.push_back(configOf(card->getSkillType())->displayNameCn);
    VelmoraEventMgr::getInstance()->eventItemSelect(offered, {configOf(taken->getSkillType())->displayNameCn});
}

void SkillSelectorBoard02::moveOutOtherSkillLogo(const ShopSkillLogo2* taken)
{
    constexpr float seconds = 0.35f;
    const Size window = stage::size();
    // Emptying m_cards marks the choice as made: a late video reward then returns at once. The
    // cards part to the left and right of the taken one, which moveSkillLogo has already hidden.
    for (ShopSkillLogo2* card : std::exchange(m_cards, {}))
        if (card != taken)
            card->flyOut(seconds, card->getX() < taken->getX() ? -window.width : window.width);
    // Cleared as well as removed, because closing the tips straight afterwards would show a banner
    // that is still set.
    if (Node* banner = std::exchange(m_banner, {}))
        banner->removeSelf();
    if (m_menu) {
        // Closing the tips makes the menu visible again while it slides out, so it must no longer
        // take presses.
        m_menu->setEnabled(false);
        m_menu->run(moveBy(seconds, {0, -window.height}));
    }
}

void SkillSelectorBoard02::showTipsForSelectingSkillLogo(const SkillInfo* offer, const ShopSkillLogo2* card)
{
    setTipsShown(true);
    const bool held = current::player()->isSkillTypeInBag(offer->type);
    // Clears the text and arrow of the card selected before.
    m_description->removeChildren();
    showSkillDescription(m_description, *configOf(offer->type), held);
    if (held)
        showSkillUpgradeEffect(m_description, card->getPosition() - m_description->getPosition());
    if (isGuided())
        showTutorialFinger(card->getPosition());
}

void SkillSelectorBoard02::showTutorialFinger(Vec2 point)
{
    // Made once and then only moved to the selected card. As a child of the tips mask it hides and
    // returns with it.
    if (!m_finger) {
        m_finger = m_tipsMask->add(BaseSprite::create("guider_finger.png"));
        // Anchored at this point of its picture, the finger keeps that point on the card while it
        // pulses.
        m_finger->setAnchor(anchorAt(m_finger, {52, 444}));
        CommonActionHelper::runScaleAction(m_finger, 1, 0.8f);
    }
    m_finger->setPosition(point);
}

void SkillSelectorBoard02::closeSelectingSkillLogoTips()
{
    // Forgetting the card makes the next tap on it a first tap again. With nothing selected this
    // part is skipped, so the video reward can call it at any time.
    if (ShopSkillLogo2* card = std::exchange(m_selected, {}))
        card->setEnlarged(false);
    setTipsShown(false);
}

// The frame grows downward to hold the description, where the refresh buttons were.
void SkillSelectorBoard02::setTipsShown(bool shown)
{
    m_tipsMask->setVisible(shown);
    // Being 200 taller and 120 lower, the frame has its top edge 20 lower and its bottom edge 220
    // lower than at rest.
    m_frame->setSize(shown ? sizeWithTips : restSize);
    m_frame->setPosition(m_restCenter - Vec2(0, shown ? 120 : 0));
    // The banner is gone once a skill is taken, and the menu may never have been made, so both are
    // tested.
    if (Node* banner = m_banner)
        banner->setVisible(!shown);
    if (m_menu)
        m_menu->setVisible(!shown);
}
