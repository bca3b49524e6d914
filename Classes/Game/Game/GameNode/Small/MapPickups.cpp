/*
 * Lays hearts, a bottle and a card on the map and gives them contact checkers that run their
 * effects. The two hearts share showHeart and differ in the addHP they pass; the card calls
 * layOnMap and awaitMage itself, the bottle only awaitMage. The checker is given the position the
 * pickup has at that moment, so placing must come before waiting.
 */
#include "Classes/Game/Game/GameNode/Small/MapPickups.h"
#include "Classes/Base/BaseSkeletonAnimation.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/Helper/ContactPlayerChecker.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/GameStatistics.h"
#include "Classes/Game/Main/PlayerData.h"
#include "Classes/Game/Room/CurrentRoom.h"
#include "Classes/Service/AudioSer.h"

namespace {

constexpr float reach = 100;
constexpr float fadeSeconds = 0.25f;
constexpr int bottleHP = 100;

BaseSkeletonAnimation* layOnMap(Node* pickup, Vec2 point, const std::string& skeleton)
{
    // Without a map the pickup gets no parent and no position from here, but the skeleton is still
    // made and returned.
    if (MapParent* map = current::mapParent())
        map->addChildWithPoint(pickup, point);
    return pickup->add(BaseSkeletonAnimation::create(skeleton));
}

void awaitMage(Node* pickup, Function<void()> take)
{
    pickup->add(make<ContactPlayerChecker>(pickup->getPosition(), std::move(take), reach));
}

void showHeart(BaseNode* heart, Vec2 point, const std::string& skeleton, Function<void()> addHP)
{
    BaseSkeletonAnimation* picture = layOnMap(heart, point, skeleton);
    picture->setRepeatAnimation("animation");
    awaitMage(heart, [=] {
        AudioSer::getInstance()->playEffect(EffectType::barHeals);
        addHP();
        // Only the picture fades, within a quarter of a second; the node that holds it is removed
        // later, after a second.
        picture->run(fadeOut(fadeSeconds));
        heart->removeSelfWithDelay(1);
    });
}

} // namespace

void BarBonusHeart::show(int heal, int raise, Vec2 point)
{
    showHeart(this, point, "heart", [heal, raise] {
        PlayerData* player = current::player();
        // The return keeps the two gains apart: a heal ends here and leaves no entry in the
        // statistics.
        if (!player->isFullHP())
            return player->addCurrentHP(heal, true);
        player->addHPCountValue(raise, true);
        current::statistics().addBarBaseHpUpValue(raise); // a resumed run gets it back from there
    });
}

void BonusHeart::show(int heal, Vec2 point, float scale)
{
    setScale(scale);
    showHeart(this, point, "heart-shizi", [heal] { current::player()->addCurrentHP(heal, true); });
}

BloodBottle::BloodBottle() : BaseSprite("bloodBottle.png")
{
    setAnchor({0.5f, 0.35f});
    setScale(0.65f);
}

void BloodBottle::createTrigger()
{
    awaitMage(this, [this] { addHP(); });
}

void BloodBottle::addHP()
{
    current::player()->addCurrentHP(bottleHP, true);
    removeSelf();
}

GamePassSkillCard* GamePassSkillCard::show(Vec2 point, Function<void()> onOpen)
{
    BaseSkeletonAnimation* picture = layOnMap(this, point, "card_animation");
    const auto open = [this, picture, onOpen] {
        // onOpen doesn't wait for the fade. The card goes 0.1 seconds after it, about 0.35 seconds
        // from the contact.
        picture->run({fadeOut(fadeSeconds), call([this] { removeSelfWithDelay(0.1f); })});
        onOpen();
    };
    // The checker doesn't exist until the callback of "appear" makes it.
    picture->setOnceAnimation("appear", "stay", [this, open] { awaitMage(this, open); });
    return this;
}
