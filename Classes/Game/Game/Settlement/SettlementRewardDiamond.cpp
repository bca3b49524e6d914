/*
 * Shows a popup that lists diamonds and pays them out, plain or doubled after a video, and a
 * second popup that merely announces the diamonds of a new rank. SettlementRewardDiamond::show()
 * notes the sum as unrewarded before its buttons exist; collectDiamond() later releases that note
 * and pays. Both popups get their heap, light and caption from enterWithHeap(). Callers carry on
 * through the callbacks they pass in.
 */
#include "Classes/Game/Game/Settlement/SettlementRewardDiamond.h"
#include "Classes/Base/Backgrounds.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Base/Widget/QzNumberLabel.h"
#include "Classes/Common/CollectDiamondAction.h"
#include "Classes/Main/DiamondCompensation.h"
#include "Classes/Platform/PlatformADController.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Util/QzStringUtil.h"
#include "engine/data/Store.h"

namespace {

void enterWithHeap(BaseDialog* dialog, int amount, int fontSize, float textHeight)
{
    dialog->runEnter();
    dialog->addGrayLayer();
    addPopupShade(dialog);
    const Vec2 heap = screen::center() + Vec2(0, 500);
    dialog->add(BaseSprite::create("com_diamond_group.png"), {.at = heap, .z = 1});
    // The heap has the higher z, so the light turns behind it although it is added later, by a
    // quarter turn each second.
    dialog->add(BaseSprite::create("com_rotate_light.png"), {.at = heap, .scale = 2})->run(forever(rotateBy(1, 90)));
    const std::string text = QzStringUtil::format(LanguageService::getText("获得%d钻石").c_str(), amount);
    dialog->getChildCreator()
        .createChildLabel(text, fontSize, true, screen::center() + Vec2(0, textHeight))
        ->limitLength(screen::designWidth - 100);
}

} // namespace

int sumDiamonds(const std::vector<SettlementDiamondItemInfo>& items)
{
    int sum = 0;
    for (const SettlementDiamondItemInfo& item : items)
        sum += item.count;
    return sum;
}

void SettlementRewardDiamond::show(const std::vector<SettlementDiamondItemInfo>& items, Function<void()> onCollected,
                                   Function<void()> onLanded)
{
    m_onCollected = std::move(onCollected);
    m_onLanded = std::move(onLanded);
    const int amount = sumDiamonds(items);
    DiamondCompensation::recordUnrewardedDiamond(amount);
    m_amount = amount;
    enterWithHeap(this, amount, 60, 250);

    const Vec2 middle = screen::center();
    Vec2 lowest = middle;
    for (std::size_t i = 0; i < items.size(); ++i) {
        const Vec2 point = middle - Vec2(50, 80.f * i);
        addLine(items[i], point);
        if (point.y < lowest.y)
            lowest = point;
    }

    // With three lines the lowest lies 160 below the middle, and the buttons another 350 down.
    // With no lines they are placed from the middle itself.
    const Vec2 left = lowest - Vec2(250, 350);
    // Pressing the button pays nothing yet; the doubled amount is collected in the callback handed
    // to showVideo().
    const auto watchVideoToGetDoubleTimesDiamond = [this, amount] {
        PlatformADController::getInstance()->showVideo({this, [this, amount] { collectDiamond(2 * amount); }},
                                                       ADPositionType::DoubleDiamond);
    };
    m_childCreator.createTextButton(
        LanguageService::getText("领取"), [this, amount] { collectDiamond(amount); }, left);
    // Mirrors the first button about the middle: 300 to the left becomes 300 to the right.
    m_childCreator.checkCreateMenu()->add(QzVideoButton::create(LanguageService::getText("双倍"),
                                                                watchVideoToGetDoubleTimesDiamond,
                                                                QzCommonButton::standardSize, QzCommonButton::PURPLE),
                                          {.at = {2 * middle.x - left.x, left.y}});
    addDiamondUI(false);
    PlatformADController::getInstance()->showVideoButton(ADPositionType::DoubleDiamond);
}

void SettlementRewardDiamond::addLine(const SettlementDiamondItemInfo& item, Vec2 point)
{
    add(BaseLabel::create(item.name, 45, BaseLabel::NORMAL, true), {.at = point, .anchor = {1, 0.5f}})
        ->limitLength(500);
    auto* count = add(QzNumberLabel::create(item.count, 45, true), {.at = point + Vec2(130, 0), .anchor = {0, 0.5f}});
    // The sign adds to the label's width, so it is set before the icon is placed behind the
    // number.
    count->setPrependString("+");
    add(BaseSprite::create("com_diamond_icon.png"),
        {.at = count->getPosition() + Vec2(count->getWidth() + 40, 8), .scale = 0.7f});
}

void SettlementRewardDiamond::collectDiamond(int amount)
{
    if (!getParent()) // collected already
        return;
    runLeave();
    m_onCollected();
    // Spans the release of the note and the payment, so that one is not stored without the other.
    const store::Transaction noteAndPayment;
    // m_amount is the plain sum that show() noted, even after a video: a note of 120 is released
    // while 240 are paid.
    DiamondCompensation::release(m_amount);
    make<CollectDiamondAction>()->show(amount, VqGetDiamondMethod::Settlement, m_onLanded);
}

void UpgradeDiamondEffect::show(int amount, Function<void()> onConfirm)
{
    enterWithHeap(this, amount, 80, 0);
    // The board that pays these diamonds lists them under the same words.
    m_childCreator.createChildLabel(LanguageService::getText("升级奖励"), 80, true, screen::center() + Vec2(0, 800))
        ->limitLength(screen::designWidth - 100);
    // onConfirm is copied into the button's action, because show() has long returned by the time
    // it is pressed.
    const auto confirm = [this, onConfirm] {
        onConfirm();
        runLeave();
    };
    m_childCreator.createTextButton(LanguageService::getText("确定"), confirm, screen::center() - Vec2(0, 500));
}
