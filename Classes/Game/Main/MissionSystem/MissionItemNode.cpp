/*
 * Builds one card of the mission board from a row of the mission table: frame, icon, name,
 * description, rewards and a priced button. The constructor lays everything out once and keeps no
 * reference to the row. When the diamond button calls back, a dead button takes its place and the
 * owner's callback runs, so what a purchase means is left to the owner.
 */
#include "Classes/Game/Main/MissionSystem/MissionItemNode.h"
#include "Classes/Base/EffectLabel.h"
#include "Classes/Common/DiamondButton.h"
#include "Classes/Game/Game/Common/ProgressionConfigs.h"
#include "Classes/Service/LanguageService.h"

namespace {

constexpr Color3B gold = {254, 236, 32};
constexpr Vec2 leftMiddle = {0, 0.5f};
constexpr float buttonScale = 0.55f;

} // namespace

// The frame files count from 1, so rarity 0 takes artifact_frame_1.png.
MissionItemNode::MissionItemNode(const MissionConfig& mission, Function<void()> onBought)
    : BaseSprite("artifact_frame_" + std::to_string(mission.rarity + 1) + ".png")
{
    initDetails(mission);
    initPriceButton(mission.priceDiamond, std::move(onBought));
}

void MissionItemNode::initDetails(const MissionConfig& mission)
{
    const LanguageService* language = LanguageService::getInstance();
    // For a long-text language the top of the description goes from 212 to 222 and the reward line
    // from 81 to 71.
    const float moreRoom = language->isLongTextLan() ? 10 : 0; // above and below the description

    add(BaseSprite::create(mission.iconFrameName), {.at = {182, 185}, .z = 1, .scale = 0.8f});
    BaseLabel* name =
        add(BaseLabel::create(mission.name, 45, BaseLabel::NORMAL, true), {.at = {350, 274}, .anchor = leftMiddle});
    name->setColor(gold);
    name->limitLength(680);
    add(EffectLabel::create(mission.getDescription(), 30, true, gold, {450, 0}, Align::left, Align::top),
        {.at = {345, 212 + moreRoom}, .anchor = {0, 1}});

    const float y = 81 - moreRoom;
    const auto addReward = [this, y](const std::string& text, float x) {
        BaseLabel* label = m_childCreator.createChildLabel(text, 30, true, {x, y});
        label->setAnchor(leftMiddle);
        // The right edge of the label. The diamond icon and its amount are placed from here, so a
        // longer translation pushes them along.
        return x + label->getLength();
    };
    const float diamondX = addReward(LanguageService::getText("奖励"), 345) + 25;
    add(BaseSprite::create("com_diamond_icon.png"), {.at = {diamondX, y}, .scale = 0.5f});
    addReward(std::to_string(mission.rewardDiamond), diamondX + 28);
    addReward("+" + std::to_string(mission.rewardScore) + language->getWordSpace() + LanguageService::getText("分"),
              630);
}

void MissionItemNode::initPriceButton(int price, Function<void()> onBought)
{
    Menu* menu = add(make<Menu>(), {.at = {920, 195}});
    const auto markAsTaken = [menu, onBought](Object* sender) {
        auto* button = static_cast<DiamondButton*>(sender);
        // Hidden rather than removed: its own callback is still running, and its size is read just
        // below.
        button->setVisible(false);
        menu->add(QzCommonButton::create(LanguageService::getText("已领取"), {}, 65, button->getSize(),
                                         QzCommonButton::BLACK),
                  {.scale = buttonScale})
            ->setEnabled(false);
        onBought();
    };
    DiamondButton* button =
        menu->add(DiamondButton::create("", price, markAsTaken, VqCostDiamondMethod::Mission, 0.9f));
    button->setInitScale(buttonScale);
}
