/*
 * Decides what the robot does about whatever covers the stage. findTopBoard() holds the visible
 * children of the scene against the table boards and returns the last match with its node, name
 * and answer function. The answers keep no state: they look at the board afresh and take one small
 * step, so turning to a page and then starting a run needs two calls. Buttons are mostly found by
 * their Chinese captions, which must match the text on the board.
 */
#include "tools/robot/Boards.h"
#include "Classes/Base/BaseTipsDialog.h"
#include "Classes/Base/BlockingDialog.h"
#include "Classes/Base/InputTextBoard.h"
#include "Classes/Base/Widget/BaseInputNode.h"
#include "Classes/Base/Widget/QzCommonButton.h"
#include "Classes/Common/RewardDiamondForInterstitialAD.h"
#include "Classes/Common/Store/AskCommentBoard.h"
#include "Classes/Common/Store/DiamondShopBoard.h"
#include "Classes/Common/Store/GiftPackBoard.h"
#include "Classes/Common/Store/WatchADToGetDiamondBoard.h"
#include "Classes/Game/Game/Artifact/ArtifactItemSprite.h"
#include "Classes/Game/Game/Artifact/ArtifactSelectBoardBar.h"
#include "Classes/Game/Game/Artifact/ArtifactSelectBoardChest.h"
#include "Classes/Game/Game/Effect/Banner/ArtifactGainEffect.h"
#include "Classes/Game/Game/GameNode/Dialog/ContinueDialog.h"
#include "Classes/Game/Game/GameNode/Dialog/PauseLayer.h"
#include "Classes/Game/Game/GameNode/Dialog/QuitGameTipsDialog.h"
#include "Classes/Game/Game/GameNode/Dialog/WatchVideoToGetGameCoin.h"
#include "Classes/Game/Game/GameNode/Turntable/LotteryTurntable.h"
#include "Classes/Game/Game/Settlement/SettlementLayerBase.h"
#include "Classes/Game/Game/Settlement/SettlementRewardDiamond.h"
#include "Classes/Game/Game/SkillPage/DayChallengeSkillLayer.h"
#include "Classes/Game/Game/SkillPage/ShopSkillLogo2.h"
#include "Classes/Game/Game/SkillPage/SkillLayer.h"
#include "Classes/Game/Game/SkillPage/SkillLogo.h"
#include "Classes/Game/Game/SkillPage/SkillSelectorBoard02.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Home/HomeLayer.h"
#include "Classes/Home/HomeSelectorItem.h"
#include "Classes/Loading/LoadingLayer.h"
#include "engine/core/Value.h"
#include "engine/node/Stage.h"
#include "engine/text/Label.h"
#include "tools/robot/Hands.h"
#include "tools/robot/Sight.h"
#include "tools/robot/Whim.h"
#include <algorithm>

namespace robot {
namespace {

// Answers whether there was something to tap.
bool tap(Visitor robot, const Node* node)
{
    if (node)
        robot.hands.tap(node);
    return node;
}

bool sometimes(Visitor robot, int oneIn, const Node* node)
{
    // The order counts: without a node no chance is drawn, and tap() runs only after a lucky draw.
    // False means nothing was touched, so the caller can try its next choice.
    return node && robot.whim.oneIn(oneIn) && tap(robot, node);
}

Node* findVideoButton(Node* board)
{
    const std::vector<QzVideoButton*> buttons = findAll<QzVideoButton>(board);
    return buttons.empty() || !buttons[0]->isEnabled() ? nullptr : buttons[0];
}

// The buttons without a caption of words carry a price: on themselves, or beside them under the same parent.
std::vector<Button*> findAffordable(Node* board)
{
    std::vector<Button*> buttons = findButtons(board);
    std::erase_if(buttons, [](Button* button) {
        if (dynamic_cast<QzCommonButton*>(button))
            return true;
        std::vector<Label*> prices = findAll<Label>(button);
        if (prices.empty())
            prices = findAll<Label>(button->getParent()->getParent());
        // Without exactly one label the price is unclear and the button is dropped. With 50 coins
        // a price of 50 stays, 51 goes.
        return prices.size() != 1 || Value(prices[0]->getText()).asInt() > current::player()->getCoin();
    });
    return buttons;
}

void waitForIt(Node*, Visitor) {}
void pressAnyButton(Node* board, Visitor robot) { tap(robot, robot.whim.anyOf(findButtons(board))); }
void goBack(Node*, Visitor robot) { robot.hands.pressBack(); }

void confirm(Node* board, Visitor robot)
{
    // Several buttons are a choice and none leaves nothing to tap, so both cases go back.
    if (const std::vector<Button*> buttons = findButtons(board); buttons.size() == 1)
        tap(robot, buttons[0]);
    else
        robot.hands.pressBack();
}

void startRun(Node* board, Visitor robot)
{
    const int page = robot.mode == Mode::endless ? HomeLayer::endless
                     : robot.mode == Mode::daily ? HomeLayer::dayChallenge
                                                 : HomeLayer::battle;
    // On another page this call only taps the selector, and a later one finds the page open and
    // taps 开始, start. The selector items must come in the order of the page indices; at() throws
    // if there are too few.
    if (static_cast<HomeLayer*>(board)->getCurrentPageIndex() == page)
        tap(robot, findButton(board, "开始"));
    else
        tap(robot, findAll<HomeSelectorItem>(board).at(page));
}

void giveNickname(Node* board, Visitor robot)
{
    BaseEditBox* field = findAll<BaseEditBox>(board).at(0);
    // One call fills the empty field, a later one finds text in it and presses a button. A name
    // already there is kept.
    if (field->getText().empty()) {
        robot.hands.tap(field);
        robot.hands.type("Robot");
    } else {
        pressAnyButton(board, robot);
    }
}

void answerQuestion(Node* board, Visitor robot)
{
    if (!tap(robot, findButton(board, "继续"))) // a saved run is always resumed
        pressAnyButton(board, robot);
}

void leavePause(Node* board, Visitor robot)
{
    // When quitting, only 首页, home, will do. Otherwise about half the calls tap 继续, continue; the
    // rest press back, as do those that find no such button.
    if (robot.quitting)
        tap(robot, findButton(board, "首页"));
    else if (!sometimes(robot, 2, findButton(board, "继续")))
        robot.hands.pressBack();
}

// A first tap enlarges a card, the second takes it. A full bag gets a new slot if the coins reach.
void chooseSkill(Node* page, Visitor robot)
{
    std::vector<ShopSkillLogo2*> cards = findAll<ShopSkillLogo2>(page);
    for (const ShopSkillLogo2* card : cards)
        if (card->getScale() > 1 && !findButton(page, "关闭"))
            return robot.hands.tap(card->getSkillLogo());
    // 关闭, close, goes before any new pick; the loop above also leaves an enlarged card alone while
    // that button is there.
    if (tap(robot, findButton(page, "关闭")))
        return;

    const PlayerData* player = current::player();
    if (!player->hasEmptyPos(true)) {
        if (tap(robot, robot.whim.anyOf(findAffordable(page))))
            return;
        // Still no free slot, so only cards of a type already in the bag remain to pick from.
        std::erase_if(cards, [=](ShopSkillLogo2* card) { return !player->isSkillTypeInBag(card->getSkillType()); });
    }
    if (sometimes(robot, 12, robot.whim.anyOf(findButtons(findAll<SkillSelectorBoard02>(page).at(0)))))
        return;
    // The filter above may have emptied cards, so the page is searched again before 放弃, give up,
    // is tapped.
    if (const ShopSkillLogo2* card = robot.whim.anyOf(cards))
        tap(robot, card->getSkillLogo());
    else if (!findAll<ShopSkillLogo2>(page).empty()) // else they are still being dealt
        tap(robot, findButton(page, "放弃"));
}

void chooseThreeSkills(Node* page, Visitor robot)
{
    std::vector<DCSkillSelectorItem*> cards = findAll<DCSkillSelectorItem>(page);
    std::erase_if(cards, [](const DCSkillSelectorItem* card) { return card->getSelected(); });
    // 确定, confirm, wins whenever it is found; then comes the video, one time in six, and last a
    // card not yet selected.
    if (!tap(robot, findButton(page, "确定")) && !sometimes(robot, 6, findVideoButton(page)))
        tap(robot, robot.whim.anyOf(cards));
}

void chooseArtifact(Node* chest, Visitor robot)
{
    if (!sometimes(robot, 8, findVideoButton(chest)))
        tap(robot, robot.whim.anyOf(findAll<ArtifactItemSprite>(chest)));
}

void shop(Node* counter, Visitor robot)
{
    // Back is pressed only if neither the video nor a purchase was tapped, so the robot stays
    // while something is within its coins.
    if (!sometimes(robot, 8, findVideoButton(counter)) && !tap(robot, robot.whim.anyOf(findAffordable(counter))))
        robot.hands.pressBack();
}

template <class T>
bool is(Node* node)
{
    return dynamic_cast<T*>(node);
}

// In a run it only passes by; on the results it waits for its button.
bool isArtifactUnlock(Node* node) { return is<ArtifactGainEffect>(node) && !findButtons(node).empty(); }

// Before a QzCommonButton is there this does not fit, and the search goes on to the rows below.
bool isFinishedResults(Node* node) { return is<SettlementLayerBase>(node) && !findAll<QzCommonButton>(node).empty(); }

// The first row that fits.
constexpr struct {
    const char* name;
    // A cast to a base class also accepts its subclasses, so a row for a base, such as BaseDialog,
    // must stand below the rows for classes derived from it.
    bool (*fits)(Node*);
    // Expects a node that fits has accepted: startRun() casts to HomeLayer without a check.
    void (*answer)(Node*, Visitor);
} boards[] = {
    {nullptr, is<LoadingLayer>, waitForIt},
    {nullptr, is<BlockingDialog>, waitForIt},
    {"home", is<HomeLayer>, startRun},
    {"nickname", is<InputTextBoard>, giveNickname},
    {"skills", is<SkillLayer>, chooseSkill},
    {"three-skills", is<DayChallengeSkillLayer>, chooseThreeSkills},
    {"chest", is<ArtifactSelectBoardChest>, chooseArtifact},
    {"counter", is<ArtifactSelectBoardBar>, shop},
    {"wheel", is<LotteryTurntable>, pressAnyButton},
    {"owl", is<WatchVideoToGetGameCoin>, pressAnyButton},
    {"gift", is<RewardDiamondForInterstitialAD>, confirm},
    {"pause", is<PauseLayer>, leavePause},
    {"quit", is<QuitGameTipsDialog>, [](Node* board, Visitor robot) { tap(robot, findButton(board, "退出")); }},
    {"revive", is<ContinueDialog>, pressAnyButton},
    {"question", is<BaseTipsDialog>, answerQuestion},
    {"results", isFinishedResults, pressAnyButton},
    {"diamonds", is<SettlementRewardDiamond>, pressAnyButton},
    {"unlock", isArtifactUnlock, confirm},
    {"rating", is<AskCommentBoard>, goBack},
    {"offer", offersDiamonds, goBack},
    {"note", is<BaseDialog>, confirm},
};

} // namespace

bool offersDiamonds(Node* board)
{
    return is<GiftPackBoard>(board) || is<DiamondShopBoard>(board) || is<WatchADToGetDiamondBoard>(board);
}

Board findTopBoard()
{
    Board top;
    // A later child replaces an earlier one: with home, pause and a question visible in that
    // order, the question is returned. A child that fits no row leaves the earlier find in place.
    for (Node* node : stage::scene()->getChildren()) {
        if (!node->isVisible())
            continue;
        const auto row = std::ranges::find_if(boards, [node](const auto& row) { return row.fits(node); });
        if (row != std::end(boards))
            top = {node, row->name, row->answer};
    }
    return top;
}

} // namespace robot
