/*
 * Pairs each kind of prize with two functions, one that draws it into its sector and one that
 * gives it. LotteryItemNodeBase keeps the info, calls the first while it is built and the second
 * from activate(), so picture and gain come from the same table row. The number in info.type means
 * something different to each kind, so only the functions of its own row may read it.
 */
#include "Classes/Game/Game/GameNode/Turntable/LotteryItemNode.h"
#include "Classes/Base/BaseLabel.h"
#include "Classes/Base/BaseSkeletonAnimation.h"
#include "Classes/Game/Game/Artifact/ArtifactSprite.h"
#include "Classes/Game/Game/Battle/Helper/PlayerArtifactManager.h"
#include "Classes/Game/Game/Effect/Banner/ArtifactGainEffect.h"
#include "Classes/Game/Game/Effect/Banner/NewNegaArtifactEffect.h"
#include "Classes/Game/Game/NegativeArtifact/View/NegaArtiViews.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Util/QzStringUtil.h"
#include "Classes/Util/ToastUtil.h"
#include "engine/node/Stage.h"
#include <algorithm>

namespace {

constexpr int prizeHP = 100;

void showBoost(Node* sector, const LotteryItemInfo& info)
{
    // The type is used as an index unchecked and must lie from 0 to 3; type 2 at level 2 reads
    // "HP↑↑".
    static constexpr const char* names[] = {"ATK", "CRIT", "HP", "SPD"}; // by BasePlayerDataType
    const std::string text = std::string(names[info.type]) + (info.level == 1 ? "↑" : "↑↑");
    BaseLabel* label = sector->add(BaseLabel::create(text, 50, BaseLabel::TITLE, false));
    label->setColor({250, 218, 217});
    label->setOutline({168, 75, 29, 255}, 3);
}

// The first eight artifact types are the boosts: each value at one arrow and at two.
void giveBoost(const LotteryItemInfo& info)
{
    // Types 0 to 3 with level 1 or 2 give the numbers 1 to 8: crit with two arrows is 2 * 1 + 2 =
    // 4. Reordering either enum would hand out the wrong boost.
    current::artifacts()->activeArtifact(ArtifactType(2 * info.type + info.level), false, true);
}

void showArtifact(Node* sector, const LotteryItemInfo& info)
{
    sector->add(make<Sprite>("turntable_hole.png"), {.scale = 1.15f});
    ArtifactSprite* icon = sector->add(ArtifactSprite::create(ArtifactType(info.type)));
    // Wide icons shrink to 150, narrow ones keep their size: 300 gives 0.5, 100 stays at 1.
    icon->setScale(std::min(1.f, scaleForWidth(icon, 150))); // only the normal wheel's prizes are drawn to fit a sector
}

void giveArtifact(const LotteryItemInfo& info)
{
    current::artifacts()->activeArtifact(ArtifactType(info.type), false, false);
    make<ArtifactGainEffect>()->show(ArtifactType(info.type), ArtifactGainEffect::GAIN);
}

void showHeart(Node* sector, const LotteryItemInfo&)
{
    constexpr float scale = 0.67f;
    auto* heart = make<HeartSprite>();
    // The heart stands on its position, so it is lowered by half its scaled height to centre it,
    // and by 10 more. A height of 120 gives about -50.
    sector->add(heart, {.at = {0, -heart->getHeight() * scale / 2 - 10}, .scale = scale});
}

void giveHP(const LotteryItemInfo&)
{
    current::player()->addCurrentHP(prizeHP, true);
    // The translated text serves as the format, so each language must keep its one integer
    // placeholder.
    ToastUtil::showToastTop(QzStringUtil::format(LanguageService::getText("生命值恢复%d").c_str(), prizeHP));
}

void showCurse(Node* sector, const LotteryItemInfo& info)
{
    sector->add(NegaArtiSprite::create(info.type), {.scale = 0.5f});
}

void giveCurse(const LotteryItemInfo& info)
{
    // Nothing is given here directly: the curse's id only goes to the panel, which is shown in the
    // scene and not in the sector.
    auto* panel = make<NewNegaArtifactEffect>();
    panel->setZ(BaseLayer::enteredZ);
    panel->showWithNID(info.type, stage::scene());
}

// The kind is the index into the table of these pairs, so a new kind needs a row at its own place.
// Both pointers are called unchecked; a prize that does nothing needs empty functions, not null.
struct PrizeKind {
    void (*createItemLogo)(Node* sector, const LotteryItemInfo&);
    void (*activate)(const LotteryItemInfo&);
};

// By LotteryItemInfo::Kind.
constexpr PrizeKind prizeKinds[] = {
    {showBoost, giveBoost}, {showArtifact, giveArtifact},
    {showHeart, giveHP},    {[](Node*, const LotteryItemInfo&) {}, [](const LotteryItemInfo&) {}}, // coins: a blank
    {showCurse, giveCurse},
};

} // namespace

LotteryItemNodeBase::LotteryItemNodeBase(const LotteryItemInfo& info) : m_info(info)
{
    // The node passes itself as the sector, so the pictures become its children and turn with the
    // wheel.
    prizeKinds[info.kind].createItemLogo(this, info);
}

void LotteryItemNodeBase::activate() const { prizeKinds[m_info.kind].activate(m_info); }

HeartSprite::HeartSprite() : m_heart(add(BaseSkeletonAnimation::create("heart-shizi")))
{
    m_heart->setHiddenSlots({"shadow"});
    // The node takes over the skeleton's size so that getHeight() answers for the heart, as
    // showHeart needs for its offset.
    setSize(m_heart->getSkeletonSize());
}

void HeartSprite::playAnimation() { m_heart->setRepeatAnimation("animation"); }
