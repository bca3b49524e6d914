/*
 * Sells the offer for coins. The constructor lets the base draw and lay out the cards, which comes
 * back here for the choice and for each card's price button, and then stores the offer. A purchase
 * pays first, lets the base hand over the artifact, and then dims the buttons of cards that have
 * become useless. Closing only calls the function given by the owner.
 */
#include "Classes/Game/Game/Artifact/ArtifactSelectBoardBar.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/TouchLayer.h"
#include "Classes/Game/Game/Artifact/ArtifactItemSprite.h"
#include "Classes/Game/Game/Common/ArtifactConfig.h"
#include "Classes/Game/Game/Helper/CoinPayment.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/Draw/ArtifactSelector.h"
#include "Classes/Game/Main/Draw/DrawArtifactMgr.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/BackKeyHelper.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/StoredRecord.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Util/ToastUtil.h"
#include <algorithm>

namespace {

// Order and sizes are part of the saved data.
struct StoredOffer {
    std::int32_t count = 0;
    ArtifactType types[5] = {};
};
// Four bytes for the count and four for each of five types. A change of layout stops the build
// here instead of misreading stored offers.
static_assert(sizeof(StoredOffer) == 24);

bool isFirstRun() { return LocalDataSer::getInstance()->getValue(LocalDataType::firstRun) != 0; }

void saveArtifactListData(const std::vector<ArtifactType>& offer)
{
    if (!CommonData::getInstance()->isNormalGame())
        return;
    StoredOffer stored;
    // The array holds five, so an offer of seven would be stored as its first five.
    stored.count = int(std::min(offer.size(), std::size(stored.types)));
    std::copy_n(offer.begin(), stored.count, stored.types);
    writeStoredRecord(getBarArtifactListDataKey(), stored);
}

// Empty unless this is the first room after a resume, and something usable is stored.
std::vector<ArtifactType> checkLoadArtifactListData()
{
    const CommonData* game = CommonData::getInstance();
    // After a resume at index 6 the stored offer is used at index 7 and nowhere else.
    if (!game->isNormalGame() || game->getTurnGuankiaIndex() != game->getRecoverGuankiaIndex() + 1)
        return {};
    const StoredOffer stored = readStoredRecord<StoredOffer>(getBarArtifactListDataKey()).value_or(StoredOffer());
    // The count comes from storage and may be any number: -1 is taken as 0 and 9 as 5, which keeps
    // the range inside the array.
    std::vector<ArtifactType> offer(stored.types,
                                    stored.types + std::clamp(stored.count, 0, int(std::size(stored.types))));
    const std::set<ArtifactType> useless = createExcludeArtifactTypes(); // the offer may be an earlier bar's
    std::erase_if(offer, [&](ArtifactType type) {
        return !ResConfigSer::getInstance()->getArtifactConfig(type) || useless.contains(type);
    });
    return offer;
}

} // namespace

std::string getBarArtifactListDataKey()
{
    // Each difficulty has its own record. The text is part of the saved data, so changing it would
    // lose the stored offers.
    return "BarArtifactListDataKey_1_" + std::to_string(int(CommonData::getInstance()->getGameDifficulty()));
}

ArtifactSelectBoardBar::ArtifactSelectBoardBar(Function<void()> onClose) : m_onLeaveCounter(std::move(onClose))
{
    // Comes first, since it sets m_top and m_bottom, from which the decoration is placed, and
    // fills m_offer, which is saved at the end.
    initBase(true);
    addCloseHint(m_bottom - Vec2(0, 350));
    add(BaseSprite::create("artifact_board_rabbit.png"), {.at = m_top - Vec2(0, 25), .z = -1, .anchor = {0.5f, 0}});
    initTouchLayer();
    CoinPayment::showCounter();
    saveArtifactListData(m_offer);
}

std::vector<ArtifactType> ArtifactSelectBoardBar::createArtifactChoice()
{
    // The first draw is the one made by the constructor. Later ones are redraws and must not bring
    // the stored offer back.
    if (++m_draws == 1)
        if (std::vector<ArtifactType> stored = checkLoadArtifactListData(); !stored.empty())
            return stored;
    return GameRoot::getInstance()->getAritfactSelector()->createGuankiaArtifactChoice(isFirstRun() ? 3 : 4);
}

void ArtifactSelectBoardBar::initTouchLayer()
{
    const auto onTouch = [this](Vec2 point) {
        // The gaps between the cards count as outside too.
        if (std::ranges::none_of(getArtifactItems(),
                                 [point](const BaseSprite* card) { return card->getWorldBoundBox().contains(point); }))
            close();
    };
    add(TouchLayer::create(onTouch, false));
    BackKeyHelper::getInstance()->push(this, {this, &ArtifactSelectBoardBar::close});
}

void ArtifactSelectBoardBar::close()
{
    // The board outlives a visit and is merely hidden, so a close that arrives in between must do
    // nothing.
    if (isVisible())
        m_onLeaveCounter();
}

void ArtifactSelectBoardBar::decorateArtifactItem(ArtifactItemSprite* card)
{
    const ArtifactConfig* config = ResConfigSer::getInstance()->getArtifactConfig(card->getArtifactType());
    const int price = isFirstRun() ? config->sellPrice : config->barPrice;
    const auto buy = [this, card, price](Object* button) {
        // Asked before paying, so a tap that is refused here costs no coins.
        if (!enableSelect())
            return;
        if (!CoinPayment::pay(price)) {
            ToastUtil::showToastCenter(LanguageService::getText("你的金币不足"));
            AudioSer::getInstance()->playEffect(EffectType::invalidTap);
            return;
        }
        // The card stays on the screen while it slides out, and a second tap on it would pay
        // again.
        static_cast<Button*>(button)->setEnabled(false);
        selectArtifact(card);
    };
    Button* button = card->getChildCreator().createImageButton("artifact_board_buy_btn.png", buy,
                                                               {card->getWidth() - 150, card->getHeight() / 2});
    m_childCreator.createChildLabel(std::to_string(price), 50, false, Vec2(0, -3) + button->getSize() / 2, button)
        ->setColor({119, 65, 0});
    m_prices.emplace_back(card->getArtifactType(), button);
}

void ArtifactSelectBoardBar::selectArtifact(ArtifactItemSprite* card)
{
    // Has to come first: it activates the artifact, on which the exclusions may depend, and takes
    // the card off the list that hasArtifacts() looks at.
    ArtifactSelectBoardBase::selectArtifact(card);
    std::set<ArtifactType> useless = createExcludeArtifactTypes();
    useless.erase(ArtifactType::damageFromCoins); // it counts those that he has
    // Entries are never taken out of this list. Buttons of sold or redrawn cards are gone by then,
    // which the weak pointer shows as null.
    for (const auto& [type, button] : m_prices)
        if (Button* price = button; price && useless.contains(type)) {
            price->setEnabled(false);
            price->setOpacity(70);
        }
    if (hasArtifacts())
        disableAnyTouch(0.5f);
    else
        close();
}
