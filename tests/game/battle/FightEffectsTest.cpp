// What a fight shows: numbers, bars, crumbs, blasts, dust and the shaking of the view.
#include "Classes/Base/Widget/QzNumberLabel.h"
#include "Classes/Game/Game/Battle/Base/BarrageManager.h"
#include "Classes/Game/Game/Battle/Cache/CacheFactory.h"
#include "Classes/Game/Game/Common/EnemyConfig.h"
#include "Classes/Game/Game/Effect/BombBlastNew.h"
#include "Classes/Game/Game/Effect/DisappearTenEffect.h"
#include "Classes/Game/Game/Effect/FireworkEffect.h"
#include "Classes/Game/Game/Effect/HintLine.h"
#include "Classes/Game/Game/Effect/Hit/AttriBlastEffect.h"
#include "Classes/Game/Game/Effect/Hit/BulletBlastMgr.h"
#include "Classes/Game/Game/Effect/Hit/CommonDustEffect.h"
#include "Classes/Game/Game/Effect/Hit/EnemyDeadEffect.h"
#include "Classes/Game/Game/Effect/Hit/EnemyExplosiveEffect.h"
#include "Classes/Game/Game/Effect/Hit/EnemyHurtEffect.h"
#include "Classes/Game/Game/Effect/HurtEnemyNumberEffect.h"
#include "Classes/Game/Game/Effect/ParTailEffect.h"
#include "Classes/Game/Game/Effect/WalkingDust.h"
#include "Classes/Game/Game/Entity/Bullet/PlayerBullet.h"
#include "Classes/Game/Game/Entity/Enemy/BaseEnemy.h"
#include "Classes/Game/Game/Entity/Player/PlayerEntity.h"
#include "Classes/Game/Game/GameNode/Hud/HPBarEnemyHP.h"
#include "Classes/Game/Game/GameNode/Hud/HPBarPlayer.h"
#include "Classes/Game/Game/GameNode/Map/MapParent.h"
#include "Classes/Game/Game/Helper/Cells/GameHelper.h"
#include "Classes/Game/Game/Helper/ContinuousSoundMgr.h"
#include "Classes/Game/Game/Helper/EnemyHPManager.h"
#include "Classes/Game/Game/Helper/GameData.h"
#include "Classes/Game/Game/Helper/GameEffectHelper.h"
#include "Classes/Game/Game/Helper/ShakeMgr.h"
#include "Classes/Game/Game/Helper/ShakeScreen.h"
#include "Classes/Game/Main/CurrentRun.h"
#include "Classes/Game/Main/GameModeFeatureBase.h"
#include "Classes/Service/CommonSoundFilename.h"
#include "Classes/Service/LanguageService.h"
#include "Classes/Service/LocalDataSer.h"
#include "Classes/Service/Tables/ResConfigSer.h"
#include "tests/support/BattleStage.h"
#include <gmock/gmock.h>
#include <set>

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// An empty room in which the mage does not shoot.
class QuietRoom : public BattleStage {
public:
    QuietRoom()
    {
        // Firing is stopped before the room is entered, so no shot of the mage can add bullets,
        // sounds or damage to what a test counts.
        holdFire();
        enter();
    }

    MapParent* map() const { return current::mapParent(); }
    // Counts the whole scene, not just the map. Tests compare it before and after an effect to
    // find nodes that stay behind.
    std::size_t countNodes() const { return findAll<Node>(scene()).size(); }
};

std::vector<std::string> shownTexts(Node* root)
{
    std::vector<std::string> texts;
    for (const Label* label : findAll<Label>(root))
        if (label->isShown())
            texts.push_back(label->getText());
    return texts;
}

// The white part and the coloured one, in that order.
std::vector<float> widthsOf(HPBarBase* bar)
{
    // The first slice found is left out, and the order of the other two is the order in which the
    // bar holds them. A bar built in another order, or with fewer than three slices, would break
    // this.
    const std::vector<NineSlice*> parts = findAll<NineSlice>(bar);
    return {parts[1]->getWidth(), parts[2]->getWidth()};
}

TEST(DamageNumbers, QuickHitsAddUpAndTheFadedNumberStaysAway)
{
    QuietRoom test;
    BaseEnemy* enemy = test.spawnDummy({8, 5});
    HurtEnemyNumberEffect* numbers = enemy->getHurtEnemyNumberEffect();

    numbers->showHurtText(10, {}, 1);
    test.frames(3);
    // Three frames after the first hit its number is still fresh, so 15 is added to it and one
    // label shows 25. After the 0.3 s below, a new hit gets a label of its own instead.
    numbers->showHurtText(15, {}, 1);
    EXPECT_THAT(shownTexts(numbers), ElementsAre("25"));

    test.wait(0.3f);
    // The raised ratio changes only the look: the number is drawn in the colour of thunder, but
    // the text stays 7 and is not doubled to 14.
    current::roomData()->setTempHurtEnemyRatioBySkill(2);
    numbers->showHurtText(7, {}, 1);
    const Label* seven = findLabel(numbers, "7");
    ASSERT_TRUE(seven);
    EXPECT_AT(seven->getPosition(), 0, 100);
    EXPECT_EQ(seven->getColor(), GameHelper::getAttributeColor(SkillAttribute::thunder));

    test.wait(1);
    // Resetting the enemy's opacity, as other effects may do, must not bring the faded number back
    // into view.
    enemy->setOpacity(255);
    EXPECT_THAT(shownTexts(numbers), IsEmpty());
}

TEST(DamageNumbers, TicksLandBesideTheHeadOnLabelsThatAreUsedAgain)
{
    QuietRoom test;
    // Gathers the labels by address over both enemies. The first shows 20 ticks at once and needs
    // 20 labels; after 0.6 s these are free, and the second enemy must get the same ones, so the
    // total stays at 20.
    std::set<const Node*> labels;
    for (const MapPos cell : {MapPos{8, 3}, MapPos{8, 7}}) {
        HurtEnemyNumberEffect* numbers = test.spawnDummy(cell)->getHurtEnemyNumberEffect();
        for (int tick = 0; tick < 20; ++tick)
            numbers->showStatusText(3, {0, 255, 0});
        for (const Label* label : findAll<Label>(numbers)) {
            if (!label->isVisible())
                continue;
            labels.insert(label);
            // The distance from straight up has to lie between 22.5 and 45 degrees on either side.
            // A label at 60 degrees is 30 away and fits, while one right above the head, at 90,
            // does not.
            EXPECT_NEAR(std::abs(toDegrees(label->getPosition().heading()) - 90), 33.75f, 11.26f);
            EXPECT_EQ(label->getOpacity(), 255);
        }
        test.wait(0.6f);
    }
    EXPECT_EQ(labels.size(), 20u);
}

TEST(HPBars, TheWhitePartTrailsALossAndOddValuesStayInTheFrame)
{
    QuietRoom test;
    const auto addBar = [&](int full) {
        return test.scene()->add(make<HPBarBase>("hpbar_bg.png", "hpbar_enemy_hp.png", full, Size(200, 20)));
    };
    HPBarBase* bar = addBar(1000);
    test.frames(1);
    const int drawCalls = test.countDrawCalls();
    EXPECT_EQ(bar->subHP(600), 400);
    // The coloured part drops at once to 200 * 400 / 1000 = 80, while the white one still has its
    // old width. It then loses 20 HP in a frame, which is 200 * 20 / 1000 = 4, and so shows 196.
    EXPECT_THAT(widthsOf(bar), ElementsAre(200, 80));
    test.frames(1); // twice the gap in a second: 20 HP
    EXPECT_THAT(widthsOf(bar), ElementsAre(196, 80));
    EXPECT_EQ(test.countDrawCalls(), drawCalls) << "a crowd of hurt enemies would add up";
    test.wait(1.5f);
    EXPECT_THAT(widthsOf(bar), ElementsAre(80, 80));

    // Both directions stop at the ends: healing by 5000 gives the full 1000, and losing 5000 gives
    // 0 and nothing below. On a gain the white part follows within a frame, as there is no loss to
    // show.
    EXPECT_EQ(bar->addHP(5000), 1000);
    test.frames(1);
    EXPECT_THAT(widthsOf(bar), ElementsAre(200, 200));
    EXPECT_EQ(bar->subHP(5000), 0);

    // The bar was made for 1000. The value of 3000 is kept as it is, but the drawing goes no wider
    // than 200. A full value of 0 must give empty parts and not a division by zero.
    bar->setHP(3000, true);
    EXPECT_EQ(bar->getCurrentHp(), 3000);
    EXPECT_THAT(widthsOf(bar), ElementsAre(200, 200));
    EXPECT_THAT(widthsOf(addBar(0)), ElementsAre(0, 0));

    // 149 and 150 lie on either side of the border where the first line appears. The number of
    // lines does not grow on with the HP: even at 5000 there are just nine.
    for (const auto& [full, lines] : {std::pair{149, 0u}, {150, 1u}, {420, 3u}, {5000, 9u}}) {
        _setBaseHPCount(full);
        EXPECT_EQ(findAll<Sprite>(make<HPBarPlayerHP>()).size(), lines) << full;
    }
}

TEST(HPBars, TheBossBarFillsFollowsAndHidesHoweverWeakTheBoss)
{
    for (const auto& [weak, fillingSeconds] : {std::pair{"0", 2.f}, {"1", 50 / 60.f}}) {
        // The first setting decides between the boss's ordinary HP and a very low one, which also
        // shortens the filling of the bar. The second keeps the boss from acting, so that nothing
        // else happens during the measurement.
        BattleStage test({.settings = {{"dev.testingMinEnemyHP", weak}, {"dev.disableEnemyLoop", "1"}}});
        test.holdFire();
        test.enter({.type = GuankiaType::boss, .enemies = {{7, 5, 0, 12}}});
        HPBarEnemyHPBoss* bar = test.battle()->getEnemyBossHPBar();
        BaseEnemy* boss = GameHelper::getLiveEnemies().at(0);
        test.wait(fillingSeconds / 2);
        EXPECT_NEAR(widthsOf(bar)[1], 400, 100);
        // With the half already waited this makes 1.2 times the filling time, so the bar must be
        // full. The boss is hurt only after that, because a bar still filling could not be
        // compared with its HP.
        test.wait(fillingSeconds * 0.7f);
        EXPECT_EQ(bar->getCurrentHp(), boss->getFullHP());

        boss->subHp(20);
        test.frames(1);
        EXPECT_EQ(bar->getCurrentHp(), boss->getFullHP() - 20);
        // Right after the loss the white part must still be wider, which shows that the boss bar
        // trails a loss like the ordinary one.
        EXPECT_GT(widthsOf(bar)[0], widthsOf(bar)[1]);
        boss->deadWithType(BaseEnemy::DeadType::killed);
        test.frames(2);
        EXPECT_FALSE(bar->isVisible());
    }
}

TEST(Crumbs, AHitThrowsThemOntoTheFloorBeyondTheEnemy)
{
    QuietRoom test;
    BaseEnemy* enemy = test.spawnDummy({6, 5});
    const float width = std::clamp(2 * enemy->getRealBodySize().width, 150.f, 300.f);
    for (const auto& [angle, offset] :
         {std::pair{0.f, Vec2(100, 0)}, {pi / 2, Vec2(0, 150)}, {-pi / 2, Vec2(0, -50)}}) {
        EnemyHurtEffect::show(enemy, angle);
        auto* effect = test.find<EnemyExplosiveEffect>();
        // Only a push upwards puts the crumbs behind the enemy. Sideways, at an angle of 0, and
        // downwards they are drawn in front of it.
        EXPECT_EQ(effect->getZ() < enemy->getZ(), angle > 0);
        test.frames(2);
        const std::vector<Sprite*> pieces = findAll<Sprite>(effect);
        // The effect removes itself before the final check. The strong references keep the pieces
        // alive, so their last position and opacity can still be read.
        const std::vector<Strong<Sprite>> held(pieces.begin(), pieces.end());
        EXPECT_GE(held.size(), 5u);
        test.wait(3.1f);
        // The landing area is half as high as it is wide, and lies beyond the enemy in the
        // direction of the hit. The extra 1 allows for rounding at the edge.
        const Rect floor = Rect::around(enemy->getPosition() + offset, {width + 1, width / 2 + 1});
        for (const Sprite* piece : held) {
            EXPECT_TRUE(floor.contains(piece->getPosition())) << angle;
            EXPECT_EQ(piece->getOpacity(), 0);
        }
    }
}

TEST(Crumbs, AnEnemyWithoutCrumbsOrColourStillDies)
{
    QuietRoom test;
    BaseEnemy* enemy = test.spawnDummy({6, 5});
    // The cast changes the very config the enemy points to and not a copy, so both effects below
    // find the empty lists.
    auto* row = const_cast<EnemyConfig*>(enemy->getEnemyConfig());
    row->particles.clear();
    row->colors.clear();
    EnemyHurtEffect::show(enemy, 0);
    EnemyDeadEffect::show(enemy);
    test.frames(3);
    for (EnemyExplosiveEffect* effect : findAll<EnemyExplosiveEffect>(test.scene()))
        EXPECT_TRUE(effect->getChildren().empty());
    // The first and the last occurrence are the same, so the message is logged at most once
    // although two effects were shown. This would also hold if it were missing, which the next
    // check rules out.
    EXPECT_EQ(test.log().find("no particle"), test.log().rfind("no particle"));
    EXPECT_THAT(test.log(), testing::HasSubstr("no particle"));
}

TEST(Blasts, ABulletEndsAsItsRowSays)
{
    QuietRoom test;
    const struct {
        BulletType type;
        int id;
        bool head;
        // The numbers of spark, mist and dust effects expected, in that order. Bullet 1001 is
        // listed twice because only the head bullet of a shot gives sparks; the others end without
        // any effect.
        std::vector<std::size_t> sparksMistDust;
    } cases[] = {
        {BulletType::enemy, 2, false, {1, 0, 0}},     {BulletType::enemy, 8, false, {0, 0, 1}},
        {BulletType::player, 1001, true, {1, 0, 0}},  {BulletType::player, 1001, false, {0, 0, 0}},
        {BulletType::player, 1103, false, {0, 1, 0}},
    };
    for (const auto& [type, id, head, expected] : cases) {
        BaseBullet* bullet = CacheFactory::getInstance()->createBullet(type, id);
        if (type == BulletType::player)
            static_cast<PlayerBullet*>(bullet)->setHeadBullet(head);
        GameEffectHelper::showBulletBlast(bullet, test.pointOf({6, 5}));
        const std::vector shown = {findAll<BulletBlastEffect03>(test.map()).size(),
                                   findAll<AttriBlastEffect>(test.map()).size(),
                                   findAll<CommonDustEffect>(test.map()).size()};
        EXPECT_EQ(shown, expected) << id;
        // Effects would otherwise live on into the next case and be counted there too.
        for (BaseGameEffect* effect : findAll<BaseGameEffect>(test.map()))
            effect->removeSelf();
    }
}

TEST(Blasts, ABombsRingsReachItsRadiusWhenItsDamageDoes)
{
    QuietRoom test;
    auto* blast = make<BombBlastNew>();
    const BlastGrowth growth = blast->show(test.pointOf({6, 5}), 300, SkillAttribute::fire);
    EXPECT_EQ(growth.startRadius, 80);
    // The last sprite in the tree is taken as the innermost ring. It and its parent are held
    // because the blast may remove itself before they are measured.
    const Strong<Sprite> innermost = findAll<Sprite>(blast).back();
    const Strong<Node> holder = innermost->getParent();
    test.wait(growth.seconds + 0.03f);
    // The ring is scaled twice, by itself and by its holder, so the radius is the width times both
    // scales, halved. The wait is about two frames longer than the growth, to be sure that the
    // last step has been taken.
    EXPECT_NEAR(innermost->getWidth() * innermost->getScale() * holder->getScale() / 2, 300, 0.1f);
}

TEST(Effects, AllCleanUpAfterThemselvesAndThePoolsStopGrowing)
{
    QuietRoom test;
    BaseEnemy* enemy = test.spawnDummy({8, 5});
    const Vec2 point = test.pointOf({6, 5});
    const Strong<BaseBullet> bullet = CacheFactory::getInstance()->createBullet(BulletType::enemy, 2);
    // Whatever spawning the enemy and the bullet has set going must be over before the nodes are
    // counted, as this count is the measure for all three rounds.
    test.wait(5);
    const std::size_t nodesBefore = test.countNodes();

    std::set<const Node*> pooled;
    std::vector<std::size_t> poolSizes;
    for (int round = 0; round < 3; ++round) {
        EnemyDeadEffect::show(enemy);
        enemy->getHurtEnemyNumberEffect()->showCritEffect(99);
        enemy->getHurtEnemyNumberEffect()->showSpecialText("!");
        make<BombBlastNew>()->show(point, 300, SkillAttribute::ice);
        make<DisappearTenEffect>()->show({}, point, 4, 2);
        test.map()->add(make<FireworkEffect>());
        GameEffectHelper::showBulletBlast(bullet, point);
        GameEffectHelper::showCommonAttributeBlastMist(point, SkillAttribute::dark, 0);
        GameEffectHelper::showCommonAttributeBlastParticle(point, SkillAttribute::poison);
        GameEffectHelper::showGroundCrack(point);
        GameEffectHelper::showThunderBallBlast(point);
        GameEffectHelper::showShadow(1, point, {}, 80, 0.75f);
        GameEffectHelper::showPlayerAddHPHint(20, true);
        GameEffectHelper::showPlayerAddArmorHint(5);
        GameEffectHelper::showPlayerDodgeBulletHint();
        GameEffectHelper::createBodyLightingOnCharacter(enemy, 1);
        GameEffectHelper::createLoseHPAtmosphere();
        // Gathers the sprites of two pooled effects by address. If later rounds take them back out
        // of the pool, the set does not grow, so its size after the third round equals that after
        // the first.
        for (Node* effect :
             {static_cast<Node*>(test.find<CommonDustEffect>()), static_cast<Node*>(test.find<BulletBlastEffect03>())})
            for (const Sprite* sprite : findAll<Sprite>(effect))
                pooled.insert(sprite);
        poolSizes.push_back(pooled.size());
        // Each round has to be over completely in 5.1 s. Nodes left by one round would show in the
        // next comparison as well.
        test.wait(5.1f);
        EXPECT_EQ(test.countNodes(), nodesBefore);
    }
    EXPECT_EQ(poolSizes.back(), poolSizes.front());
    EXPECT_EQ(test.log(), "");
}

TEST(Effects, OutsideARoomNothingIsShown)
{
    RunStage test;
    // A run without a battle has no map or view for effects to hang on. The calls must return
    // quietly, and a shake has to answer with noShake in place of an id.
    test.start();
    GameEffectHelper::createDust({}, 100);
    GameEffectHelper::showThunderBallBlast({});
    GameEffectHelper::showPlayerSubHPHint(5);
    GameEffectHelper::showPlayerHitGlowEffect({});
    GameEffectHelper::createIceAtmosphere(1);
    EXPECT_EQ(ShakeScreen::shakeStrong(0), ShakeScreen::noShake);
    test.frames(2);
    EXPECT_TRUE(test.scene()->getChildren().empty());
}

TEST(Emitters, ATailEndsWithItsBulletAlsoWhenThatIsUsedAgainAtOnce)
{
    QuietRoom test;
    for (const bool reused : {false, true}) {
        GameEntity* bullet = test.map()->add(GameEntity::create(), {.at = test.pointOf({6, 2})});
        bullet->run(moveBy(5, {500, 0}));
        std::vector<float> headings;
        const auto makePuff = [] { return CacheFactory::getInstance()->createMist(SkillAttribute::ice); };
        auto* tail = make<ParTailEffect>(bullet, makePuff, 0.05f, 0.3f, Vec2(1, 1));
        tail->look.onParCreated = [&](Node* puff) { headings.push_back(puff->getRotation()); };
        tail->show();
        // The tail removes itself, so it is watched through a weak reference that turns null when
        // that happens.
        const Weak<Node> watched = tail;
        test.frames(31);
        // 31 frames are a little over 0.5 s. With one puff at the start and one every 0.05 s, that
        // makes 1 + 10 = 11.
        EXPECT_EQ(headings.size(), 11u);

        // A bullet taken from the pool again may be alive at the next look, so the tail cannot
        // tell its end from a dead flag alone. In both cases no further puff may appear, and the
        // tail has to go.
        reused ? bullet->startNewLife() : bullet->setDead(false);
        test.wait(1.1f);
        EXPECT_EQ(headings.size(), 11u);
        EXPECT_FALSE(watched);
    }
}

TEST(Emitters, WalkingDustUsesSevenPuffsAndTakesThemAlong)
{
    QuietRoom test;
    Node* walker = test.map()->add(make<Node>(), {.at = test.pointOf({6, 2})});
    // Counted with the walker but before its dust is added, so the final comparison covers the
    // emitter and its puffs together.
    const std::size_t nodesBefore = test.countNodes();
    auto* dust = walker->add(make<WalkingDust>(walker, 0.05f));
    std::multiset<Node*> puffs;
    dust->setOnDustCreateFunc([&](Node* puff) { puffs.insert(puff); });
    for (int walk = 0; walk < 2; ++walk) {
        dust->startShow();
        test.wait(1);
        dust->stopShow();
        test.wait(1);
    }
    // Two walks of 1 s with a puff every 0.05 s would give about 40, and none may come in the
    // pauses. The multiset counts every use, while the set made from it shows that only seven
    // nodes serve them all.
    EXPECT_NEAR(double(puffs.size()), 38, 6);
    EXPECT_EQ(std::set(puffs.begin(), puffs.end()).size(), 7u);

    dust->removeSelf();
    test.wait(0.8f);
    EXPECT_EQ(test.countNodes(), nodesBefore);
}

TEST(Hints, AWordAndItsNumberStandApartWhereTheLanguageHasBlanks)
{
    QuietRoom test;
    for (const auto& [language, text] : {std::pair(LanguageType::english, "Max HP +20"),
                                         {LanguageType::korean, "최대 체력 +20"},
                                         {LanguageType::japanese, "最大HP+20"}}) {
        // The language has to be set before the hint is made, since the text is put together at
        // that moment. English and Korean get a blank before the number, Japanese does not.
        LanguageService::getInstance()->setCurrentLanguageType(language);
        GameEffectHelper::showPlayerAddHPHint(20, true);
        EXPECT_TRUE(findLabel(test.scene(), text)) << text;
    }
}

TEST(HintLine, ItReachesFromPointToPointAndOnlyTheAimBlinks)
{
    QuietRoom test;
    for (const HintLine::LineType type : {HintLine::AIM, HintLine::RED}) {
        auto* line = test.scene()->add(make<HintLine>(type));
        line->setLineInfo({100, 100}, {400, 500});
        // The line is 300 wide and 400 high as a step, so 500 long and turned. Taking the middles
        // of its two short edges through its transform must give back exactly the two points.
        EXPECT_AT(line->toWorld({line->getWidth(), line->getHeight() / 2}), 400, 500);
        EXPECT_AT(line->toWorld({0, line->getHeight() / 2}), 100, 100);
        EXPECT_FLOAT_EQ(line->getCurrentSize().height, type == HintLine::RED ? 100 : line->getHeight());

        const SpriteFrame* plain = line->getFrame();
        // The frame is looked at after 3 and after 9 frames. An aim line shows another picture at
        // the first look and its own again at the second, while a red one keeps its picture
        // throughout.
        line->runLightAction();
        test.frames(3);
        EXPECT_EQ(line->getFrame() != plain, type == HintLine::AIM);
        test.frames(6);
        EXPECT_EQ(line->getFrame(), plain);
    }
}

TEST(Shake, TheStrongestWinsOnEachAxisAndTheViewComesBack)
{
    QuietRoom test;
    Node* view = test.battle()->getGameScreen();
    const Vec2 rest = view->getPosition();
    // Steps frame by frame and keeps the greatest distance from rest on each axis separately. A
    // single look could catch the view just as it swings through its resting place.
    const auto farthestIn = [&](int frames) {
        Vec2 farthest;
        for (; frames > 0; --frames) {
            test.frames(1);
            const Vec2 off = view->getPosition() - rest;
            farthest = {std::max(farthest.x, std::abs(off.x)), std::max(farthest.y, std::abs(off.y))};
        }
        return farthest;
    };

    ShakeScreen::shakeWeak(pi / 2);
    ShakeScreen::shakeWeak(pi / 2);
    ShakeScreen::shake(ShakeScreen::STRONG, ShakeScreen::HORIZONTAL, ShakeScreen::SHORT);
    // Two equal weak shakes upwards do not add up but give 15, and the strong one to the side
    // gives 25 without touching y. The short ones are over after these 10 frames, which is why x
    // is 0 in the next measurement.
    EXPECT_AT(farthestIn(10), 25, 15);

    const int endless = ShakeScreen::shake(ShakeScreen::MIDDLE, ShakeScreen::VERTICAL, ShakeScreen::LONG);
    // 63 frames are more than a second, and the shake still goes on, so it needs stopShake with
    // its id. The view must then be back in place at once, without another frame.
    EXPECT_AT(farthestIn(63), 0, 20);
    EXPECT_NE(view->getPosition(), rest);
    ShakeScreen::stopShake(endless);
    EXPECT_EQ(view->getPosition(), rest);

    // Times this short, and even 0 or a negative one, still get an id of their own, greater than
    // the earlier one, but must not move the view at all.
    for (const float seconds : {0.04f, 0.f, -0.1f})
        EXPECT_GT(ShakeScreen::shake(ShakeScreen::WEAK, ShakeScreen::VERTICAL, ShakeScreen::TIMED, seconds), endless);
    EXPECT_AT(farthestIn(10), 0, 0);

    ShakeScreen::rotateShake();
    test.frames(2);
    EXPECT_GT(view->getRotation(), 0);
    test.frames(8);
    EXPECT_EQ(view->getRotation(), 0);
    // Finished shakes have to remove their nodes. With the player's setting off, as below, none is
    // started and the answer is noShake.
    EXPECT_TRUE(test.battle()->getShakeMgr()->getChildren().empty());

    LocalDataSer::getInstance()->setValue(LocalDataType::shakeOn, 0);
    EXPECT_EQ(ShakeScreen::shakeStrong(0), ShakeScreen::noShake);
    EXPECT_EQ(ShakeScreen::rotateShake(), ShakeScreen::noShake);
}

TEST(ContinuousSound, ItFillsItsTimeAndRestsWithItsEnemy)
{
    QuietRoom test;
    const char* laser = CommonSoundFilename::ENEMY_LASER;
    BaseEnemy* enemy = test.spawnDummy({8, 5});
    // Asks for 1 s of a sound shorter than that, so it has to be played several times in a row. It
    // belongs to the enemy, while the second sound belongs to the mage and is not touched by the
    // enemy's pause.
    ContinuousSoundMgr::playAudio(laser, 1.f, enemy, 1);
    ContinuousSoundMgr::playAudio(CommonSoundFilename::OWL_ACTIVE, 5.f, test.mage(), 1);
    test.wait(0.3f);
    enemy->pauseAll(true);
    test.wait(1);
    // Both plays were started in the first 0.3 s, and the second of pause added none. After
    // resuming, the remaining 0.7 s bring three more, which makes 5, and the rest of the wait
    // stays silent.
    EXPECT_EQ(test.countSounds(laser), 2);
    enemy->resumeAll();
    test.wait(2);
    EXPECT_EQ(test.countSounds(laser), 5);
    EXPECT_EQ(test.countSounds(CommonSoundFilename::OWL_ACTIVE), 1);
}

TEST(EnemyHP, ItGrowsWithTheRoomButNotThatOfTheQueensHearts)
{
    RunStage test;
    test.start();
    test.room.index = 20;
    const float ratio = current::mode()->getGuankiaEnemyHPMultiple(0, 20);
    // The ratio has to be clearly above 1, or the scaled HP and the plain one of the row could not
    // be told apart below.
    ASSERT_GT(ratio, 1.5f);
    auto* hp = make<EnemyHPManager>();
    hp->refresh();
    const auto rowHP = [](int id) { return ResConfigSer::getInstance()->getEnemyConfig(id)->hp; };
    // The product is cut to a whole number, not rounded: 55 * 1.7 = 93.5 would give 93. Enemy 501
    // keeps the HP of its row whatever the room, and an id without a row gives 0.
    EXPECT_EQ(hp->getEnemyRealHP(502), int(rowHP(502) * ratio));
    EXPECT_EQ(hp->getEnemyRealHP(501), rowHP(501));
    EXPECT_EQ(hp->getEnemyRealHP(77777), 0);
}

} // namespace
