/*
 * Offers a chest's artifacts and lets a limited number be picked. The constructor settles picks
 * and offer size by the kind of run before initBase() sets up the board. createArtifactChoice()
 * supplies the types, and decorateArtifactItem() makes the cards touchable. A touch leads to
 * selectArtifact(), which counts down to complete().
 */
#include "Classes/Game/Game/Artifact/ArtifactSelectBoardChest.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Base/Widget/TouchSpriteNode.h"
#include "Classes/Game/Game/Artifact/ArtifactItemSprite.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/Draw/ArtifactSelector.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Game/Main/PlayerDataRe.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Util/QzStringUtil.h"
#include "Classes/Util/RandUtil.h"

namespace {

constexpr float bossArtifactChanceInChallenge = 0.12f; // for each card

} // namespace

ArtifactSelectBoardChest::ArtifactSelectBoardChest(bool bossChest, Function<void()> onComplete)
    : m_onComplete(std::move(onComplete)), m_bossChest(bossChest)
{
    if (CommonData::getInstance()->isChallengeGame()) {
        m_picksLeft = 2;
        m_offerSize = 5;
    } else if (current::record().isElie()) {
        // Added to the defaults of 1 pick and 3 cards; the cast drops any fraction.
        m_picksLeft += int(runValue(PDTypeEliteChestTwo));
        m_offerSize += int(runValue(PDTypeEliteChestAddOne));
    }
    initBase(false);
    if (getArtifactItems().empty()) {
        // The board is still being constructed here, so completion is put off instead of running
        // inside the constructor.
        after(0, "complete", [this] { complete(); });
        return;
    }
    const std::string title = QzStringUtil::format(LanguageService::getText("挑选%d个神器").c_str(), m_picksLeft);
    m_childCreator.createChildLabel(title, int(80 * m_cardScale), true, m_top + Vec2(0, 150 * m_cardScale))
        ->limitLength(screen::designWidth - 100);
}

std::vector<ArtifactType> ArtifactSelectBoardChest::createArtifactChoice()
{
    const ArtifactSelector* selector = GameRoot::getInstance()->getAritfactSelector();
    if (!CommonData::getInstance()->isChallengeGame())
        return selector->createChestArtifactChoice(m_offerSize, m_bossChest);

    int ofBoss = 0;
    // The comparison adds 0 or 1. Two hits among 5 cards mean 3 ordinary artifacts and 2 of the
    // boss's.
    for (int card = 0; card < m_offerSize; ++card)
        ofBoss += RandUtil::randFloat(0, 1) <= bossArtifactChanceInChallenge;
    std::vector<ArtifactType> offer = selector->createChestArtifactChoice(m_offerSize - ofBoss, false);
    for (const ArtifactType type : selector->createChestArtifactChoice(ofBoss, true))
        offer.push_back(type);
    // The boss's artifacts were appended last, so without this their place would tell them apart.
    RandUtil::shuffle(offer);
    return offer;
}

void ArtifactSelectBoardChest::decorateArtifactItem(ArtifactItemSprite* card)
{
    card->createTouchEvent({}, {}, false)->setOnShortTouchFunc([this, card] {
        if (enableSelect())
            selectArtifact(card);
    });
}

void ArtifactSelectBoardChest::selectArtifact(ArtifactItemSprite* card)
{
    ArtifactSelectBoardBase::selectArtifact(card);
    card->removeTouchEvent();
    // An offer smaller than the picks left also ends the choice, else the board would wait for a
    // card that isn't there.
    if (--m_picksLeft == 0 || getArtifactItems().empty())
        complete();
}

void ArtifactSelectBoardChest::complete()
{
    std::exchange(m_onComplete, nullptr)();
    runLeave();
}
