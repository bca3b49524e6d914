/*
 * Runs an offer of artifacts from the draw to the report. The subclass's constructor calls
 * initBase(), which asks the virtual createArtifactChoice() for types and makes a card for each.
 * m_offer keeps the types of the draw, while m_cards loses each card that is picked. Picks go into
 * two lists: one for the mage's cheer when the board hides, one for the event sent at a redraw or
 * at the end. Selection is held back while cards slide, since their positions are then in motion.
 */
#include "Classes/Game/Game/Artifact/ArtifactSelectBoardBase.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/BaseNode.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Common/Analytics/VelmoraEventMgr.h"
#include "Classes/Game/Game/Artifact/ArtifactItemSprite.h"
#include "Classes/Game/Game/Battle/Helper/PlayerArtifactManager.h"
#include "Classes/Game/Game/Common/ArtifactConfig.h"
#include "Classes/Game/Game/Effect/Banner/ArtifactGainEffect.h"
#include "Classes/Game/Game/Entity/Player/PlayerAnimController.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Main/CommonData.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/Draw/DrawArtifactMgr.h"
#include "Classes/Game/Main/GameStatistics.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Platform/PlatformADController.h"
#include "Classes/Platform/PlatformHelper.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/ProxyDataMgr.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Test/TestData.h"
#include "Classes/Util/QzStringUtil.h"
#include "engine/node/Stage.h"
#include <algorithm>

namespace {

constexpr float slideSeconds = 0.25f;
constexpr float fullTextWidth = 680;
constexpr float textWidthBesidePrice = 450;

// How often a run may redraw artifacts. The publisher sets it from afar; it is read once.
struct RunRefreshLimit : Object {
    const int times = PlatformHelper::getInstance()->getOnlineIntValue("refresh_artifact_max", 100);
    // A limit of 5 is shown to the player as the number left; the default of 100 isn't.
    const bool isWorthShowing = times < 6;
};

int countRefreshesLeftInRun()
{
    // Can fall below 0 if the limit is lower than what the run has used already, so callers test
    // for <= 0.
    return service<RunRefreshLimit>()->times - current::statistics().getRefreshArtifactTimes();
}

int getBoardRefreshLimit()
{
    return TestData::s_testMaxRefreshArtifact ? 999 : ProxyDataMgr::getInstance()->getGuankiaArtifactRefreshTimes();
}

const ArtifactConfig* configOf(ArtifactType type) { return ResConfigSer::getInstance()->getArtifactConfig(type); }

std::vector<std::string> getChineseNames(const std::vector<ArtifactType>& types)
{
    std::vector<std::string> names;
    // Needs types with a config, which drawOffer() makes sure of for the offer and so for the
    // picks.
    for (const ArtifactType type : types)
        names.push_back(configOf(type)->displayNameCn);
    return names;
}

// The cards come from, and go to, the left and the right in turn.
Vec2 getWayOut(std::size_t index) { return {index % 2 ? stage::size().width : -stage::size().width, 0}; }

void cheer(PlayerEntity* mage)
{
    PlayerAnimController* look = mage->getPlayerAnimController();
    // The answer serves as the length of one round: at 0.8 the mage returns to rest after 2.4
    // seconds.
    const float round = look->setCharacterState(CharacterState::dressing);
    // A timer left from an earlier cheer would cut this one short.
    mage->stopTimer("finishCheer");
    mage->after(3 * round, "finishCheer", [look] {
        // Another state may have taken over in the meantime, and it must not be overwritten.
        if (look->getCurCharacterState() == CharacterState::dressing)
            look->setCharacterState(CharacterState::stay);
    });
}

} // namespace

ADPositionType getADPositionTypeRefreshArtifact()
{
    // Tested first, so a boss room in a challenge counts as the challenge. The bar is what remains
    // when nothing else fits.
    if (CommonData::getInstance()->isChallengeGame())
        return ADPositionType::DayChallengeRefreshArtifact;
    if (current::record().isBoss())
        return ADPositionType::RefreshArtifactBoss;
    return current::record().isElie() ? ADPositionType::RefreshArtifactElite : ADPositionType::RefreshArtifactBar;
}

// Picks made since the last redraw have no later one to report them.
ArtifactSelectBoardBase::~ArtifactSelectBoardBase() { reportPicks(); }

void ArtifactSelectBoardBase::onShow()
{
    BaseDialog::onShow();
    // The unreported picks stay, as they belong to the offer and not to the visit.
    m_pickedSinceShown.clear();
}

void ArtifactSelectBoardBase::onHide()
{
    BaseDialog::onHide();
    playerFeedbackOnChosenArtifact();
}

void ArtifactSelectBoardBase::initBase(bool barLayout)
{
    // The layout and the offer have to be known before the cards are made, and the cards before
    // the button, which stands below them and is left out if there are none.
    m_barLayout = barLayout;
    m_offer = drawOffer();
    m_cardHolder = add(make<BaseNode>());
    addGrayLayer();
    initArtifactSelector();
    createRefreshButton();
}

// A draw that has run dry fills up with blanks.
std::vector<ArtifactType> ArtifactSelectBoardBase::drawOffer()
{
    std::vector<ArtifactType> types = createArtifactChoice();
    // Everything after this uses the configs without a test.
    std::erase_if(types, [](ArtifactType type) { return !configOf(type); });
    return types;
}

void ArtifactSelectBoardBase::initArtifactSelector()
{
    m_cardHolder->removeChildren();
    m_cards.clear();
    // With no cards both stay in the middle, so a subclass can still place things by them.
    m_top = m_bottom = screen::center();
    const int count = int(m_offer.size());
    if (count == 0)
        return;

    // Four cards get 0.78 in the bar and 0.9 elsewhere. A single one in the bar would get 0.9 +
    // 0.24 = 1.14 and is held to 1.1.
    m_cardScale = m_barLayout ? 0.9f - 0.12f * (count - 3) : 1 - 0.1f * (count - 3);
    m_cardScale = std::min(m_cardScale, 1.1f); // fewer than three would grow wider than the screen
    // This frame is made only to be measured, and its size stands for all cards.
    const Size cell = make<Sprite>("artifact_frame_1.png")->getSize() * m_cardScale;
    const std::vector<Vec2> points = CommonHelper::getGridPoints(screen::center(), count, 1, cell, 0, 20 * m_cardScale);
    for (int i = 0; i < count; ++i) {
        auto* card =
            ArtifactItemSprite::create(m_offer[i], m_barLayout ? textWidthBesidePrice : fullTextWidth, fullTextWidth);
        decorateArtifactItem(card);
        m_cards.push_back(m_cardHolder->add(card, {.at = points[i], .scale = m_cardScale}));
    }
    m_top = points.front() + Vec2(0, cell.height / 2);
    m_bottom = points.back() - Vec2(0, cell.height / 2);
}

void ArtifactSelectBoardBase::createRefreshButton()
{
    // m_refreshButton is then never made, which is why other methods test it.
    if (LocalDataSer::getInstance()->getValue(LocalDataType::firstRun) || m_cards.empty())
        return;
    const auto watchVideoToRefresh = [this] {
        PlatformADController::getInstance()->showVideo({this, &ArtifactSelectBoardBase::refreshArtifactItems},
                                                       getADPositionTypeRefreshArtifact());
    };
    const Size size = {LanguageService::getInstance()->isLongTextLan() ? 430.f : 380.f, 170};
    // The button shrinks less than the cards: beside four cards of 0.78 it stays at 0.9.
    const float scale = std::max(m_cardScale, 0.9f);
    m_refreshButton = add(make<Menu>(), {.z = 10})
                          ->add(QzVideoButton::create(LanguageService::getText("刷新"), watchVideoToRefresh, size),
                                {.at = m_bottom - Vec2(0, 150 * m_cardScale)});
    m_refreshButton->setInitScale(scale);

    // The run's limit doesn't apply to challenges, whose redraws aren't counted either.
    if (!CommonData::getInstance()->isChallengeGame()) {
        if (const int left = countRefreshesLeftInRun(); left <= 0) {
            m_refreshButton->setVisible(false);
        } else if (service<RunRefreshLimit>()->isWorthShowing) {
            const std::string text = QzStringUtil::format(LanguageService::getText("剩余%d次").c_str(), left);
            m_refreshLabel = m_childCreator.createChildLabel(text, int(45 * scale), true,
                                                             m_refreshButton->getPosition() - Vec2(0, 130 * scale));
        }
    }
    checkVideoButtonActive();
}

void ArtifactSelectBoardBase::checkVideoButtonActive()
{
    if (m_refreshButton && m_refreshButton->isVisible())
        PlatformADController::getInstance()->showVideoButton(getADPositionTypeRefreshArtifact());
}

void ArtifactSelectBoardBase::refreshArtifactItems()
{
    // Has to come before the new draw, because the report names the offer that the picks came
    // from.
    reportPicks();
    // With a limit of 2 the first redraw leaves the button and the second hides it.
    if (++m_refreshes >= getBoardRefreshLimit())
        m_refreshButton->setVisible(false);
    checkVideoButtonActive();
    if (!CommonData::getInstance()->isChallengeGame())
        current::statistics().addRefreshArtifactTimes(1);
    // Its number was worked out when the button was made and is now out of date.
    if (m_refreshLabel)
        m_refreshLabel->setVisible(false);

    // Covers both slides, out and in: 2 * 0.25 = 0.5 seconds.
    disableAnyTouch(2 * slideSeconds);
    holdSelection(2 * slideSeconds); // against a finger that is on a card already
    for (std::size_t i = 0; i < m_cards.size(); ++i)
        m_cards[i]->run(moveBy(slideSeconds, getWayOut(i)));
    after(slideSeconds, "onMoveOutFinish", [this] { showNewOffer(); });
}

// As many cards as were left, on the places of the whole draw.
void ArtifactSelectBoardBase::showNewOffer()
{
    // These settings are static and would weigh on other draws, so they hold for this one draw and
    // are put back at once. The old types, picked ones included, get no weight in it.
    DrawArtifactMgr::s_zeroWeightArtifactTypes = m_offer;
    DrawArtifactMgr::s_bigStrengthenPlayerStrategyWeight = true;
    m_offer = drawOffer();
    DrawArtifactMgr::s_zeroWeightArtifactTypes.clear();
    DrawArtifactMgr::s_bigStrengthenPlayerStrategyWeight = false;
    if (m_offer.empty()) // nothing else is to be had: the old ones come back
        for (const ArtifactItemSprite* card : m_cards)
            m_offer.push_back(card->getArtifactType());

    // Read before initArtifactSelector() clears the list. If one of four was picked, a new draw of
    // four is laid out on four places and its last card is removed, which leaves three. m_offer
    // shrinks in step, so the report names only what was shown.
    const std::size_t count = m_cards.size();
    initArtifactSelector();
    for (; m_cards.size() > count; m_cards.pop_back(), m_offer.pop_back())
        m_cards.back()->removeSelf();
    for (std::size_t i = 0; i < m_cards.size(); ++i) {
        // Each new card starts beyond the side by which the old one of the same index left, and
        // slides back to its place.
        m_cards[i]->setPosition(m_cards[i]->getPosition() + getWayOut(i));
        m_cards[i]->run(moveBy(slideSeconds, -getWayOut(i)));
    }
}

void ArtifactSelectBoardBase::selectArtifact(ArtifactItemSprite* card)
{
    const ArtifactType type = card->getArtifactType();
    m_pickedSinceShown.push_back(type);
    m_unreportedPicks.push_back(type);
    current::artifacts()->activeArtifact(type, false, true);
    make<ArtifactGainEffect>()->show(type, ArtifactGainEffect::GAIN);
    moveOutArtifactSprite(card);
    // With no card left a redraw would have nothing to replace.
    if (m_cards.empty() && m_refreshButton)
        m_refreshButton->setVisible(false);
}

void ArtifactSelectBoardBase::moveOutArtifactSprite(ArtifactItemSprite* card)
{
    // Each card below moves to the place of the one above and passes on its own. With cards at
    // 600, 400 and 200, picking the first sends the second to 600 and the third to 400. The
    // positions read must be resting places, so the hold at the end keeps further picks off until
    // the slide is over.
    Vec2 gap = card->getPosition();
    for (auto below = m_cards.erase(std::ranges::find(m_cards, card)); below != m_cards.end(); ++below)
        (*below)->run(moveTo(slideSeconds, std::exchange(gap, (*below)->getPosition())));
    card->run({moveBy(slideSeconds, {-stage::size().width, 0}), leave()});
    holdSelection(slideSeconds);
}

void ArtifactSelectBoardBase::holdSelection(float seconds)
{
    m_selectEnabled = false;
    // Otherwise the timer of an earlier hold would allow selection before this one is over.
    stopTimer("enableSelect");
    after(seconds, "enableSelect", [this] { m_selectEnabled = true; });
}

void ArtifactSelectBoardBase::playerFeedbackOnChosenArtifact()
{
    PlayerEntity* mage = current::mage();
    if (!mage || m_pickedSinceShown.empty())
        return;
    // One match between the mage's strategies and the picks of this visit is enough, and he cheers
    // once however many there are.
    for (const StrategyType strategy : CommonHelper::getPlayerCurrentStrategys())
        for (const ArtifactType type : m_pickedSinceShown)
            if (configOf(type)->containsStrategyType(strategy))
                return cheer(mage);
}

void ArtifactSelectBoardBase::reportPicks()
{
    // An offer from which nothing was picked sends no event. The exchange empties the list as it
    // is sent, so the call from the destructor can't report the same picks again.
    if (!m_unreportedPicks.empty())
        VelmoraEventMgr::getInstance()->eventItemSelect(getChineseNames(m_offer),
                                                        getChineseNames(std::exchange(m_unreportedPicks, {})));
}
