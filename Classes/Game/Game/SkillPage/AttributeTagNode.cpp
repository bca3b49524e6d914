/*
 * Keeps a row of bookmarks in step with the player's active combos. The combo manager holds the
 * truth; initOrResetTags() compares it with the tags on show, lets ended ones sink, adds new ones
 * at free places and makes changed ones sink and rise again. A place in the array is null when it
 * is free, and its index alone decides where the tag stands. The combos must be refreshed before
 * the tags are, as nothing here recalculates them. A rising tag also brings its light, sound and a
 * short-lived cloud of mist.
 */
#include "Classes/Game/Game/SkillPage/AttributeTagNode.h"
#include "Classes/Base/BaseSprite.h"
#include "Classes/Game/Component/CommonActionHelper.h"
#include "Classes/Game/Component/SparkEffect.h"
#include "Classes/Game/Game/Battle/Cache/CacheFactory.h"
#include "Classes/Game/Game/Common/StrategyConfig.h"
#include "Classes/Game/Game/SkillPage/AttributeBuffDetailBoard.h"
#include "Classes/Game/Main/PlayerSkillComboMgr.h"
#include "Classes/Service/AudioSer.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "Classes/Util/Assertion.h"
#include "Classes/Util/QzStringUtil.h"
#include "Classes/Util/RandUtil.h"
#include "Classes/Util/ToastUtil.h"
#include "engine/picture/Picture.h"
#include <algorithm>

namespace {

constexpr float placeXs[] = {-450, -300, -150, 150, 300, 450}; // the book's spine lies between
constexpr float rowHeight = 130;
constexpr int maxRank = 7;

// Places fill a row of six before the next one begins. Place 7 gives column 7 % 6 = 1 and row 7 /
// 6 = 1, hence (-300, 130).
Vec2 homeOf(int place) { return {placeXs[place % std::size(placeXs)], rowHeight * int(place / std::size(placeXs))}; }

SpriteFrame* getTagPicture(StrategyType strategy)
{
    const StrategyConfig* config = ResConfigSer::getInstance()->getStrategyConfig(strategy);
    // A strategy without a config or without a picture of its own gets the common one, so a tag
    // has a picture either way.
    SpriteFrame* own = config ? pictures::find("skillpage_tag_" + config->tag + ".png") : nullptr;
    return own ? own : pictures::get("skillpage_tag_other.png");
}

void showUpgradeTips(StrategyType strategy, int rank)
{
    const std::string name = ResConfigSer::getStrategyName(strategy);
    ToastUtil::showToastCenter(QzStringUtil::format(LanguageService::getText("%s流派增强").c_str(), name.c_str()) +
                               (rank == maxRank ? "\n MAX" : QzStringUtil::format("\n LV.%d", rank)));
}

} // namespace

AttributeTagSprite::AttributeTagSprite(StrategyType strategy, int rank)
    : Button(make<Sprite>(getTagPicture(strategy))), m_strategy(strategy), m_rank(rank)
{
    // The rank is read at the touch, so a tag whose rank was changed explains the present one.
    setOnClick([this] { make<AttributeBuffDetailBoard>()->show2(m_strategy, m_rank); });
}

void AttributeTagSprite::runHighLight()
{
    // Takes the old light away first, or a tag that rises again would carry two of them.
    removeHighLightIfNeed();
    Node* light = add(BaseSprite::create("skillpage_tag_bg_light.png"), {.at = getSize() / 2, .z = -1});
    CommonActionHelper::runRepeatFadeAction(light, 1, 150, 255);
    m_highlight = light;
}

void AttributeTagSprite::removeHighLightIfNeed()
{
    if (Node* light = m_highlight)
        light->removeSelf();
}

AttributeTagNode::AttributeTagNode() { initOrResetTags(true); }

AttributeTagSprite* AttributeTagNode::getAttributeTagSprite(StrategyType strategy) const
{
    for (AttributeTagSprite* tag : m_tags)
        if (tag && tag->getStrategyType() == strategy)
            return tag;
    return nullptr;
}

int AttributeTagNode::getEmptyIndex() const
{
    const auto free = std::ranges::find(m_tags, nullptr);
    return expect(free != m_tags.end()) ? int(free - m_tags.begin()) : 0;
}

void AttributeTagNode::initOrResetTags(bool initial)
{
    const PlayerSkillComboMgr* combos = PlayerSkillComboMgr::getInstance();
    // Ended combos give up their places first, so that new ones can take them in the loop below.
    // The place is cleared at once, while the tag itself is still sinking and leaves at the end of
    // its action.
    for (int place = 0; place < int(m_tags.size()); ++place)
        if (m_tags[place] && !combos->hasCombo(m_tags[place]->getStrategyType()))
            runDisapearAction(std::exchange(m_tags[place], nullptr), homeOf(place), leave());

    for (const SkillComboData& combo : combos->getVecSkillComboData()) {
        AttributeTagSprite* tag = getAttributeTagSprite(combo.strategy);
        if (!tag) {
            const int place = getEmptyIndex();
            tag = m_tags[place] = m_childCreator.checkCreateMenu()->add(
                make<AttributeTagSprite>(combo.strategy, combo.rank),
                {.at = homeOf(place), .z = -place}); // the upper row stands behind
            if (!initial)
                runAppearAction(tag, homeOf(place), true);
        } else if (tag->getBuffRank() != combo.rank) {
            const Vec2 home = homeOf(int(std::ranges::find(m_tags, tag) - m_tags.begin()));
            const bool grown = combo.rank > tag->getBuffRank();
            // The new rank is stored before the animation, so another refresh during it sees no
            // difference and does not start it again. A fall in rank sinks and rises too, but
            // without the toast.
            tag->setBuffRank(combo.rank);
            runDisapearAction(tag, home, call([=, this] { runAppearAction(tag, home, grown); }));
        }
    }
}

void AttributeTagNode::runDisapearAction(AttributeTagSprite* tag, Vec2 home, Action then)
{
    tag->removeHighLightIfNeed();
    // Stopping may catch a tag in the middle of its swell to 1.2. Scale 1 is restored before the
    // height is measured, since getSizeHeight() depends on it. A rise that was still due after an
    // earlier sinking is dropped as well.
    tag->stopActions();
    tag->setScale(1);
    tag->run({moveTo(0.25f, home - Vec2(0, tag->getSizeHeight())), std::move(then)});
}

void AttributeTagNode::runAppearAction(AttributeTagSprite* tag, Vec2 home, bool showTips)
{
    AudioSer::getInstance()->playEffect(EffectType::elementCombo);
    // Starts one tag height below its home, where the sinking ends, so a changed tag comes up from
    // where it went down.
    tag->setPosition(home - Vec2(0, tag->getSizeHeight()));
    tag->run({
        bounceOut(moveTo(0.35f, home)),
        scaleTo(0.1f, 1.2f),
        scaleTo(0.1f, 1),
        call([tag] { SparkEffect::create()->show(static_cast<Sprite*>(tag->getNormalPicture())); }),
    });
    tag->runHighLight();
    add(make<AttributeAppearEffect>(tag->getStrategyType()), {.at = tag->getPosition()});
    if (showTips)
        showUpgradeTips(tag->getStrategyType(), tag->getBuffRank());
}

AttributeAppearEffect::AttributeAppearEffect(StrategyType strategy) : m_strategy(strategy)
{
    updateCreateMist();
    every(0.02f, "updateCreateMist", [this] { updateCreateMist(); });
    // One puff every 0.02 seconds for 3 seconds. The slowest takes 600 / 480 = 1.25 seconds to
    // rise, so the 2 seconds of delay let the last one finish before the node goes.
    after(3, "stopFunc", [this] {
        stopTimer("updateCreateMist");
        removeSelfWithDelay(2);
    });
}

void AttributeAppearEffect::updateCreateMist()
{
    constexpr float rise = 600;
    // The cache may have no mist to give; this turn is then skipped and the timer tries again.
    BaseSprite* mist = CacheFactory::getInstance()->createMist(m_strategy);
    if (!mist)
        return;
    add(mist, {.at = {RandUtil::randFloat(-85, 85), RandUtil::randFloat(-150, -50)},
               .scale = RandUtil::randFloat(0.6f, 0.9f)});
    mist->setOpacity(255);
    // Speed is what varies, from 480 to 720 points a second, so a puff lives between 0.83 and 1.25
    // seconds and fades out just as it reaches the top.
    const float seconds = rise / RandUtil::randFloat(480, 720);
    mist->run({together({moveBy(seconds, {0, rise}), fadeOut(seconds)}), leave()});
}
