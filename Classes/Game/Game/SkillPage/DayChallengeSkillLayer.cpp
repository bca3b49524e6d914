/*
 * Lets the player choose three skills from a grid of nine before a daily challenge. The selector
 * draws the offers; a card's index in the grid ties together its offer, its item and its entry in
 * m_picked. Touches change m_picked, and the buttons below are then adjusted to its size. The
 * video's reward draws again through the same method that filled the grid, leaving picked places
 * alone. Confirming moves the picked skills into the player's bag, runs the completion callback
 * and leaves, so that callback must be set beforehand.
 */
#include "Classes/Game/Game/SkillPage/DayChallengeSkillLayer.h"
#include "Classes/Base/Backgrounds.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Base/Widget/TouchSpriteNode.h"
#include "Classes/Game/Game/SkillPage/SkillDetailsLayer.h"
#include "Classes/Game/Game/SkillPage/SkillLogo.h"
#include "Classes/Game/Main/CommonHelper.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/Draw/SkillSelector.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Platform/PlatformADController.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/QzStringUtil.h"
#include "Classes/Util/ToastUtil.h"

namespace {

constexpr int picks = 3;
constexpr Size buttonSize = {430, 170};
constexpr float flipSeconds = 0.6f;

Vec2 belowTop(float across, float down) { return {screen::center().x + across, screen::designTop() - down}; }

} // namespace

DCSkillSelectorItem::DCSkillSelectorItem(SkillType type, int rank, Function<void(DCSkillSelectorItem*, int)> onTouch,
                                         int index)
{
    BaseSprite* ground = m_childCreator.createChildSprite("dc_skillpage_skill_bg.png", {0, 0});
    TouchSpriteNode* touch = ground->createTouchEvent({}, {}, false);
    touch->setOnShortTouchFunc([this, onTouch, index] { onTouch(this, index); });
    touch->setOnLongTouchFunc([type, rank] { SkillDetailsLayer::create(type, rank, false, true)->runEnter(); });

    SkillLogo* card = add(SkillLogo::create(type, rank, false), {.at = {0, -45}});
    card->addNameLabel(false);
    m_card = card;

    // Added after the card, so that the shade and the tick lie over it. Its visibility is the
    // item's only record of being selected.
    m_mark = add(make<Node>());
    m_childCreator.createColorRectNode({0, 0}, ground->getSize(), {0, 0, 0, 150}, m_mark);
    m_childCreator.createChildSprite("common_yes.png", {0, 0}, m_mark);
    setSelected(false);
}

DayChallengeSkillLayer::DayChallengeSkillLayer()
{
    add(HatBackground::createWithCommonBgColor(), {.z = backgroundZ});
    createTitle(LanguageService::getText("请选择三个法术"), belowTop(0, 173));
    // The grid and the menu come before adjustSelectedInfoUI(), which writes to the buttons that
    // initMenu() creates.
    initOrRefreshSkillSelector();
    initMenu();
    adjustSelectedInfoUI();
    PlatformADController::getInstance()->showVideoButton(ADPositionType::DayChallengeRefreshSkill);
}

void DayChallengeSkillLayer::initMenu()
{
    const Vec2 left = belowTop(-277, 1775);
    const Vec2 right = belowTop(277, 1775);
    const Function<void()> reward = {this, [this] {
                                         initOrRefreshSkillSelector();
                                         // Touches are shut off for as long as the cards turn, so
                                         // that no half-turned card is picked. The button stays
                                         // disabled afterwards, which limits the choice to one
                                         // refresh.
                                         disableAnyTouch(flipSeconds);
                                         m_videoButton->setEnabled(false);
                                     }};
    const auto watch = [reward] {
        PlatformADController::getInstance()->showVideo(reward, ADPositionType::DayChallengeRefreshSkill);
    };
    m_videoButton = m_childCreator.checkCreateMenu()->add(
        QzVideoButton::create(LanguageService::getText("刷新"), watch, buttonSize), {.at = left});
    add(BaseLabel::create(LanguageService::getText("刷新未选中的法术"), 40, Size(buttonSize.width, 0), true),
        {.at = left - Vec2(0, buttonSize.height / 2 + 25), .anchor = {0.5f, 1}});

    // Shares its point with the confirm button. It is a button only in looks: it has no action and
    // is disabled, and adjustSelectedInfoUI() shows just one of the two at a time.
    m_countButton = m_childCreator.createTextButton("", {}, right, QzCommonButton::BLACK, 45, buttonSize);
    m_countButton->setEnabled(false);
    m_confirmButton = m_childCreator.createTextButton(
        LanguageService::getText("确定"), [this] { completeSelectingSkills(); }, right, QzCommonButton::PURPLE, 55,
        buttonSize);
}

void DayChallengeSkillLayer::adjustSelectedInfoUI()
{
    const int count = int(m_picked.size());
    const std::string picked = LanguageService::getText("已选") + LanguageService::getInstance()->getWordSpace();
    // With two picks the label ends in 2/3 and confirming is hidden; the third pick swaps the two
    // buttons, and taking one back swaps them again.
    m_countButton->setLabelString(QzStringUtil::format("%s%d/%d", picked.c_str(), count, picks));
    m_countButton->setVisible(count < picks);
    m_confirmButton->setVisible(count >= picks);
}

void DayChallengeSkillLayer::initOrRefreshSkillSelector()
{
    SkillSelector* selector = GameRoot::getInstance()->getSkillSelector();
    // The selector is told which places are picked, and the loop below skips the same ones, so a
    // picked card keeps its item, mark and index through a refresh.
    selector->refreshSkillInfos(true, int(m_items.size()), m_picked);
    const std::vector<Strong<SkillInfo>> offers = selector->getSkillInfos();
    const std::vector<Vec2> places = CommonHelper::getGridPoints(belowTop(0, 960), 3, 3, 352, 440);
    expect(offers.size() == places.size());

    const Function<void(DCSkillSelectorItem*, int)> onTouch = {this, &DayChallengeSkillLayer::onSkillSelectorItemTouch};
    // Runs over the shorter of the two lists. If offers were missing, their places would keep what
    // they had, null on the first filling.
    for (int i = 0; i < int(std::min(offers.size(), places.size())); ++i) {
        if (m_picked.contains(i))
            continue;
        auto* item = add(make<DCSkillSelectorItem>(offers[i]->type, offers[i]->rank, onTouch, i), {.at = places[i]});
        // On the first filling the place held null and the card simply stands there. On a refresh
        // the old item is swapped out at once, so touches on it no longer match m_items while it
        // is still turning away.
        if (DCSkillSelectorItem* old = std::exchange(m_items[i], item))
            changeSkillItem(old, item, flipSeconds);
    }
}

// The old card turns away, a card's back turns through, and the new card turns in.
void DayChallengeSkillLayer::changeSkillItem(DCSkillSelectorItem* old, DCSkillSelectorItem* next, float seconds)
{
    // For 0.6 seconds the rest is 0.15 and each quarter turn 0.1125. The old card is edge-on at
    // 0.1125, the back faces front from 0.225 to 0.375 and is edge-on at 0.4875, and the new card
    // faces front at 0.6.
    const float rest = seconds / 4;
    const float quarterTurn = (seconds - rest) / 4;
    const Action turn = yawBy(quarterTurn, 90);
    const Action untilTheNewOne = wait(3 * quarterTurn + rest);
    SkillLogo* card = next->getSkillLogo();

    old->getSkillLogo()->run({turn, leave()});
    // The old item outlives its card, so its ground fills the place until the new item appears at
    // the same moment.
    old->run({untilTheNewOne, leave()});

    // The back hangs on the layer and not on the new item, which is invisible during this time and
    // would hide it too.
    Node* back = add(BaseSprite::create("skill_frame_back_2.png"),
                     {.at = card->getWorldPosition(), .z = 1, .scale = card->getScale()});
    back->setVisible(false);
    back->setYaw(-90);
    back->run({wait(quarterTurn), appear(), turn, wait(rest), turn, leave()});

    next->setVisible(false);
    next->run({untilTheNewOne, appear()});
    // Starts edge-on, so that the quarter turn of 90 degrees ends at 0, facing front.
    card->setYaw(-90);
    card->run({untilTheNewOne, turn});
}

void DayChallengeSkillLayer::onSkillSelectorItemTouch(DCSkillSelectorItem* item, int index)
{
    if (item != m_items[index]) // a finger has rested on it since before the refresh
        return;
    // The limit stops only a further pick. With three chosen, a touch on a picked card still takes
    // it back.
    if (!item->getSelected() && int(m_picked.size()) >= picks) {
        ToastUtil::showToastCenter(QzStringUtil::format(LanguageService::getText("最多选%d张卡").c_str(), picks));
        AudioSer::getInstance()->playEffect(EffectType::invalidTap);
        return;
    }
    item->setSelected(!item->getSelected());
    if (item->getSelected())
        m_picked.insert(index);
    else
        m_picked.erase(index);
    AudioSer::getInstance()->playEffect(EffectType::confirm);
    adjustSelectedInfoUI();
}

void DayChallengeSkillLayer::completeSelectingSkills()
{
    // The set is sorted, so the skills go into the bag by place and not in the order of picking:
    // 7, 2, 5 arrive as 2, 5, 7. The empty slot is searched anew each time because the push before
    // has filled one.
    for (const int index : m_picked) {
        const SkillLogo* card = m_items[index]->getSkillLogo();
        if (const int slot = current::player()->getFirstEmptyPos(true); slot >= 0)
            current::player()->pushSkill(true, card->getSkillType(), card->getStar(), slot);
        else
            writeLog("The bag has no slot left for the skill %d", int(card->getSkillType()));
    }
    // The callback is moved out of the member before it runs, so this layer no longer holds it and
    // cannot run it a second time.
    std::exchange(m_onComplete, nullptr)();
    runLeave();
}
