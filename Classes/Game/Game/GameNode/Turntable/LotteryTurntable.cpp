/*
 * Shows the big wheel, spins it and gives the prize that stops at the top. Each subclass draws the
 * prizes, and the base class shuffles them and sets them into sectors. startLottery settles the
 * winning sector before the wheel moves; the animation only leads up to it. At its end
 * dealWithLotteryResult gives the prize and calls onLotteryComplete, where the normal wheel offers
 * its close button and the devil's wheel prepares to leave.
 */
#include "Classes/Game/Game/GameNode/Turntable/LotteryTurntable.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Common/GlobalHelper.h"
#include "Classes/Game/Game/GameNode/Hud/GameCoinButton.h"
#include "Classes/Game/Game/Helper/CoinPayment.h"
#include "Classes/Game/Main/CommonHelper.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/Draw/DrawArtifactMgr.h"
#include "Classes/Game/Main/GameRoot.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Platform/PlatformHelper.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Util/LogUtil.h"
#include "Classes/Util/QzVarActions.h"
#include "Classes/Util/RandUtil.h"

namespace {

constexpr int sectorCount = 6;
// The count must divide 360 without remainder. Otherwise the sectors wouldn't close the circle,
// and dividing the rotation by this angle would name the wrong prize.
constexpr int sectorDegrees = 360 / sectorCount;
constexpr int spinPrice = 48;

// When there are too few they repeat, and when there is none, hearts stand in.
std::vector<LotteryItemInfo> asPrizes(std::vector<ArtifactType> artifacts, std::size_t count)
{
    // The empty type goes first, so that a list of nothing else counts as empty. Artifacts A and B
    // for three places then give A, B, A.
    std::erase(artifacts, ArtifactType::none);
    std::vector<LotteryItemInfo> prizes(count, {LotteryItemInfo::HP});
    for (std::size_t i = 0; i < count && !artifacts.empty(); ++i)
        prizes[i] = {LotteryItemInfo::ARTIFACT, int(artifacts[i % artifacts.size()])};
    return prizes;
}

std::vector<LotteryItemInfo> drawNormalPrizes()
{
    std::vector<ArtifactType> artifacts = ResConfigSer::getInstance()->getVecLotteryArtifactTypes();
    RandUtil::shuffle(artifacts);
    return asPrizes(std::move(artifacts), sectorCount);
}

std::vector<LotteryItemInfo> drawDevilPrizes()
{
    constexpr int half = sectorCount / 2;
    // asPrizes fills this half up to three even when the draw returns fewer artifacts, so the
    // boosts added below still complete the six sectors.
    std::vector<LotteryItemInfo> prizes = asPrizes(
        GameRoot::getInstance()->getDrawArtifactMgr()->drawArtifactTypesWithOccasion(half, ArtifactOccasion::common),
        half);
    for (const int boost :
         CommonHelper::createRandIndexs(int(BasePlayerDataType::attack), int(BasePlayerDataType::speed), half))
        prizes.push_back({LotteryItemInfo::BASE_PLAYER_DATA, boost, 2});
    return prizes;
}

} // namespace

LotteryTurntable* LotteryTurntable::create(TurntableType type)
{
    if (type == TurntableType::normal)
        return make<LotteryTurntableNormal>();
    return make<LotteryTurntableDevil>();
}

LotteryTurntable::LotteryTurntable(TurntableType type, std::vector<LotteryItemInfo> prizes) : m_type(type)
{
    // The devil's prizes arrive as artifacts followed by boosts; unshuffled, each sort would fill
    // one side of the wheel.
    RandUtil::shuffle(prizes);
    addGrayLayer();
    initTurntable(prizes);
    PlatformHelper::getInstance()->event("转盘展示");
}

void LotteryTurntable::initTurntable(const std::vector<LotteryItemInfo>& prizes)
{
    const char* wheelPicture = m_type == TurntableType::normal ? "normal_turntable_big.png" : "devil_turntable_big.png";
    const Vec2 hub = screen::center() + Vec2(0, 300);
    m_wheel = add(make<Node>(), {.at = hub, .z = 1});
    const float radius = m_wheel->add(make<Sprite>(wheelPicture))->getHeight() / 2;
    add(make<Sprite>("turntable_leg.png"), {.at = hub + Vec2(0, 100 - radius)});
    add(make<Sprite>("turntable_heart.png"), {.at = hub + Vec2(0, radius), .z = 2});
    add(make<Sprite>("turntable_pointer.png"), {.at = hub, .z = 2});

    for (const LotteryItemInfo& prize : prizes) {
        // The number of items so far is the index of this one, and the half puts it in the middle
        // of its sector: the first lies at 90 + 30 = 120 degrees, the second at 180.
        const float heading = toRadians(90 + (float(m_items.size()) + 0.5f) * sectorDegrees);
        m_items.push_back(m_wheel->add(make<LotteryItemNodeBase>(prize),
                                       {.at = Vec2::polar(heading, 250), .rotation = rotationForHeading(heading)}));
    }
}

void LotteryTurntable::startLottery()
{
    // Two full turns, then some whole sectors, then a part of one, so the wheel needn't stop in
    // the middle of a sector. The sum is at most 720 + 300 + 60 = 1080.
    const int degrees =
        720 + sectorDegrees * RandUtil::randInt(0, sectorCount - 1) + RandUtil::randInt(0, sectorDegrees);
    m_rotation += degrees;
    // The wheel isn't turned back between spins, so the sector follows from the sum of them. A
    // first spin of 885 gives 885 / 60 = 14 and 14 % 6 = 2, the third prize; 800 more make 1685,
    // then 28, then 4, the fifth.
    const int sector = m_rotation / sectorDegrees % sectorCount;

    // The last step of the sequence below lifts this block, after the prize has been given.
    // onLotteryComplete therefore still runs with touches blocked.
    GlobalHelper::blockTouch();
    m_spin = m_wheel->run({
        QzRotateVarBy::create(3, float(degrees), QzVarAction::DECELERATE),
        wait(1),
        call([this, sector] { dealWithLotteryResult(sector); }),
        call(GlobalHelper::unblockTouch),
    });
    AudioSer::getInstance()->playEffect(EffectType::turntableSpins);
    ++m_spinCount;
    // The fifth spin is still reported as "5"; from the sixth on they share "5+".
    PlatformHelper::getInstance()->event("转盘次数_" + (m_spinCount > 5 ? "5+" : std::to_string(m_spinCount)));
}

void LotteryTurntable::dealWithLotteryResult(int sector)
{
    LogUtil::log("##lottery result:%d", sector + 1);
    // The sector is an index from 0 to 5 in the order in which initTurntable placed the items;
    // only the log counts from 1.
    m_items[sector]->activate();
    onLotteryComplete();
}

// A finger that lay on the button before the spin began can still lift from it. Leaving then would lose the prize, and
// nobody would take the block off the screen.
void LotteryTurntable::close()
{
    if (!m_spin)
        runLeave();
}

LotteryTurntableNormal::LotteryTurntableNormal() : LotteryTurntable(TurntableType::normal, drawNormalPrizes())
{
    const Vec2 start = screen::center() - Vec2(0, 500);
    // startLottery takes no coins itself; the price is left to the button, which gets it from the
    // number of spins: 0 for none so far, 48 after that.
    add(make<GameCoinButton>([this] { startLottery(); }, [](int spins) { return spins == 0 ? 0 : spinPrice; }),
        {.at = start});
    m_closeButton = m_childCreator.createTextButton(
        LanguageService::getText("关闭"), [this] { close(); }, start - Vec2(0, 300), QzCommonButton::PURPLE);
    // It appears with the first prize, so this button offers no way out before the free spin.
    // Later it stays visible, and close() ignores it while the wheel turns.
    m_closeButton->setVisible(false);
    CoinPayment::showCounter();
}

void LotteryTurntableNormal::onLotteryComplete() { m_closeButton->setVisible(true); }

LotteryTurntableDevil::LotteryTurntableDevil() : LotteryTurntable(TurntableType::devil, drawDevilPrizes())
{
    // A tenth of the HP count, without the fraction: 1250 gives 125, and 95 gives 9. It is worked
    // out once, so the button's label and the amount taken agree.
    const int hpCost = PlayerBaseData::getCurrentHPCount() / 10;
    const auto spin = [this, hpCost] {
        startLottery();
        current::player()->subHPCountValue(hpCost);
        // With the menu hidden no second spin can be started; the wheel then leaves through
        // onLotteryComplete. Until the spin, the back button lets the mage go without paying.
        m_childCreator.checkCreateMenu()->setVisible(false);
    };
    m_childCreator.createImageButton("common_btn_back.png", [this] { close(); }, {200, 400});
    QzCommonButton* start = m_childCreator.createTextButton(
        LanguageService::getText("开始"), spin, {screen::center().x, 400}, QzCommonButton::PURPLE, 60, {438, 250});

    // The caption moves up by 40 to make room for the price, which lies 90 below it: the heart
    // left of the button's middle, the number starting at the middle.
    Node* caption = start->getTextLabel();
    caption->setY(caption->getY() + 40);
    const Vec2 price = {start->getWidth() / 2, caption->getY() - 90};
    start->add(make<HeartSprite>(), {.at = price - Vec2(50, 28), .scale = 0.5f});
    start->add(BaseLabel::create("- " + std::to_string(hpCost), 50, BaseLabel::NORMAL, true),
               {.at = price, .anchor = {0, 0.5f}});
}

// By then the prize has been shown.
void LotteryTurntableDevil::onLotteryComplete()
{
    // Closing at once would do nothing: this is called from within the spin's sequence, which
    // still has its last step to run, and close() refuses while it is running.
    after(1.5f, "close", [this] { close(); });
}
