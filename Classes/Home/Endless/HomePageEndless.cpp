/*
 * Fills a page with the way into endless runs, or leaves it bare while the mode is locked. The
 * lock is read as the page is made, so unlocking shows up only on a page made afterwards. Which
 * buttons stand at the sides depends on the edition. The leaderboard is opened hidden shortly
 * after the page enters, and its button merely makes it visible.
 */
#include "Classes/Home/Endless/HomePageEndless.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Common/Store/GiftPackButtonNode.h"
#include "Classes/Common/Store/IAPGemstoneGiftBoard.h"
#include "Classes/Game/Component/ButtonWipeLight.h"
#include "Classes/Game/Component/CommonActionHelper.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Home/Challenge/HPELeaderBoard.h"
#include "Classes/Home/Endless/HPEBackground.h"
#include "Classes/Home/Endless/HPEEndlessInfoMail.h"
#include "Classes/Home/Endless/HPEFaMatrixView.h"
#include "Classes/Home/HomeLayer.h"
#include "Classes/Service/GameDefineData.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Test/TestData.h"
#include <algorithm>
#include <cmath>

namespace {

bool isOpen()
{
    // The test switch opens the page without touching the saved unlock.
    return LocalDataSer::getInstance()->getValue(LocalDataType::endlessUnlocked) || TestData::s_openEndlessMode;
}

} // namespace

HomePageEndless::HomePageEndless()
{
    // Set before the early return, so it points to a locked page as well.
    instanceHomePageEndless = this;
    if (!isOpen())
        return;
    add(make<HPEBackground>());
    if (GameDefineData::isBrastow())
        addDiamondUI(true);
    initMenu();
    initMaxLayer();
}

void HomePageEndless::onEntered()
{
    if (isOpen())
        after(0.1f, "initLeaderBoardFunc", [this] { initLeaderBoard(); });
}

void HomePageEndless::initMenu()
{
    const auto start = [] {
        if (HomeLayer* home = HomeLayer::instanceHomeLayer)
            home->startNormalGame(GameDifficulty::endless);
    };
    // Truncated to a whole coordinate: a bottom of 101 gives 650.5, which becomes 650.
    m_childCreator.createTextButton(LanguageService::getText("开始"), start,
                                    {screen::center().x, std::trunc(screen::designBottom() / 2 + 600)});
    initFaMatrixButton();
    initSideButtons();
}

void HomePageEndless::initFaMatrixButton()
{
    constexpr float scale = 1.2f;
    const Vec2 point = screen::center() + Vec2(0, 100);
    QzScaleButton* button = m_childCreator.createImageButton(
        "home_endless_famatrix_btn.png", [] { make<HPEFaMatrixView>()->runEnter(); }, point);
    button->setInitScale(scale);
    button->add(make<ButtonWipeLight>(Vec2(button->getSize() / 2), 120.f), {.z = 1});

    Node* glow = m_childCreator.createChildSprite("home_endless_famatrix_light.png", point);
    // The button's own factor is applied on top, so the glow comes to 808 * 1.2 = 969.6 wide and
    // keeps its proportion to the button if scale changes.
    glow->setScale(scaleForWidth(glow, 808) * scale);
    CommonActionHelper::runScaleAction(glow, 2, 1.2f);
}

void HomePageEndless::initSideButtons()
{
    const auto addButton = [this](const char* picture, Vec2 point, float scale, Function<void(Object*)> onClick) {
        QzScaleButton* button = m_childCreator.createImageButton(picture, std::move(onClick), point);
        button->setInitScale(scale);
        return button;
    };
    addButton("home_endless_lb_btn.png", getSmallBtnPoint(false, 0), 1.15f, [this] {
        // Empty until the board has been made, and a press does nothing till then.
        if (Node* board = m_leaderBoard)
            board->setVisible(true);
    })->createBubble();

    // Outside Brastow's edition the letter takes the second place on the right, and the left side
    // stays free. In Brastow's edition the battle page has the letter's button.
    if (!GameDefineData::isBrastow()) {
        addButton("home_endless_mail_btn.png", getSmallBtnPoint(false, 1), 1.35f,
                  [] { make<HPEEndlessInfoMail>()->runEnter(); });
        return;
    }
    addButton("home_btn_gs_gift.png", getSmallBtnPoint(true, 0), 1.15f, [] {
        make<IAPGemstoneGiftBoard>()->runEnter();
    })->createBubble();
    add(GiftPackButtonNode::create(GiftPackType::endlessPage), {.at = getSmallBtnPoint(true, 1)});
}

void HomePageEndless::initMaxLayer()
{
    // The upper edge of the score picture, which is anchored there; the caption and the number are
    // measured down from it.
    const Vec2 top = {172, screen::topBarY() - 33};
    m_childCreator.createChildSprite("home_endless_title.png", top + Vec2(0, 49));
    add(make<Sprite>("home_endless_score_bg.png"), {.at = top, .anchor = {0.5f, 1}});

    BaseLabel* caption = add(BaseLabel::create(LanguageService::getText("最高层"), 30, BaseLabel::TEXT, false),
                             {.at = top - Vec2(0, 75)});
    caption->setColor({247, 143, 80});
    caption->limitLength(230);

    const std::string floor = std::to_string(LocalDataSer::getInstance()->getValue(LocalDataType::bestEndlessRoom));
    // Longer numbers get smaller type: two digits give 80, three give 70, five give 50, and from
    // seven on it stays at 30.
    const int fontSize = std::clamp(100 - 10 * int(floor.size()), 30, 80);
    add(BaseLabel::create(floor, fontSize, BaseLabel::TITLE, false), {.at = top - Vec2(0, 140)});
}

void HomePageEndless::initLeaderBoard()
{
    // One board is enough for the page, even if it enters more than once.
    if (m_leaderBoard)
        return;
    BaseLayer* board = make<HPELeaderBoard>()->runEnter();
    // Hidden in the same call that opens it, so it waits unseen for the button.
    board->setVisible(false);
    m_leaderBoard = board;
}
