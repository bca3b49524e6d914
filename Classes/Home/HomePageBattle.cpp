/*
 * Assembles the battle page in its constructor. The scenery follows the Christmas setting, while
 * the purchase group and the letter's button are for Brastow's edition. The start button makes no
 * run itself but asks the home layer, which guards against double starts and knows about a saved
 * run.
 */
#include "Classes/Home/HomePageBattle.h"
#include "Classes/Base/BaseNode.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Common/GiftPackButtonNode.h"
#include "Classes/Common/RemoveADButtonNode.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Home/HPBattleView.h"
#include "Classes/Home/HPBattleXmasView.h"
#include "Classes/Home/HPEEndlessInfoMail.h"
#include "Classes/Home/HomeLayer.h"
#include "Classes/Home/HomePageSet.h"
#include "Classes/Home/IAPButtonGroup.h"
#include "Classes/Platform/PlatformHelper.h"
#include "Classes/Service/GameDefineData.h"
#include "Classes/Service/LanguageService.h"
#include <cmath>

HomePageBattle::HomePageBattle()
{
    if (GameDefineData::s_xmas)
        add(make<HPBattleXmasView>());
    else
        add(make<HPBattleView>());
    initMenu();
    addExpRank();
    addDiamondUI(true);
    createOtherBtn();
    if (GameDefineData::isBrastow())
        createIAPButton();
}

void HomePageBattle::initMenu()
{
    const auto start = [] {
        // The pointer is weak, so without a home layer the press does nothing.
        if (HomeLayer* home = HomeLayer::instanceHomeLayer)
            home->startNormalGame(GameDifficulty::easy);
    };
    m_childCreator.createTextButton(LanguageService::getText("开始"), start,
                                    {screen::center().x, std::trunc(screen::designBottom() / 2 + 500)});
}

void HomePageBattle::createOtherBtn()
{
    // Moves on only when a button is really made, which keeps the column free of gaps: without the
    // button for more games, the letter stands at place 1 instead of 2. It is captured by
    // reference, so addButton must not outlive this function.
    int nextPlace = 0;
    const auto addButton = [this, &nextPlace](const char* picture, Function<void(Object*)> onClick) {
        return m_childCreator.createImageButton(picture, std::move(onClick), getSmallBtnPoint(false, nextPlace++));
    };

    QzScaleButton* settings = addButton("home_selector_setting.png", [] { make<HomePageSet>()->runEnter(); });
    // Goes by the width wanted, so a picture of another size would still come out at 103.5.
    settings->setInitScale(scaleForWidth(settings, 103.5f));
    settings->createBubble();

    if (PlatformHelper::getInstance()->isMoreGameButtonActive()) {
        QzScaleButton* more = addButton("btn_moregame.png", [] { PlatformHelper::getInstance()->showMoreGamePage(); });
        more->setInitScale(scaleForWidth(more, 69));
        more->createBubble();
    }
    if (GameDefineData::isBrastow())
        addButton("home_endless_mail_btn.png", [] { make<HPEEndlessInfoMail>()->runEnter(); })->setInitScale(1.3f);
}

void HomePageBattle::createIAPButton()
{
    auto* group = add(make<IAPButtonGroup>());
    group->addButton(make<RemoveADButtonNode>());
    group->addButton(GiftPackButtonNode::create(GiftPackType::battlePage));
}
