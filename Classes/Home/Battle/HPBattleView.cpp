/*
 * Builds a still scene once, in the constructor, and leaves the motion to endless actions on
 * single pieces. Towers and stones stay put, cards and book bob, the swirl turns, and the flash
 * and the eyes glimmer at two places by turns. The pieces set on the layer are given no depth of
 * their own, so the order of the calls decides what covers what.
 */
#include "Classes/Home/Battle/HPBattleView.h"
#include "Classes/Base/BaseNode.h"
#include "Classes/Base/BaseSkeletonAnimation.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Game/Component/CommonActionHelper.h"
#include "engine/node/Stage.h"

using screen::bandPoint;

namespace {

constexpr float pieceScale = 1.15f;

// The jump and the turn take no time and come before the fade, so they happen while the piece is
// still unseen from the last fadeOut.
Action glimmerAt(Vec2 point, float degrees, float seconds)
{
    return {moveTo(0, point), rotateTo(0, degrees), fadeIn(seconds), fadeOut(seconds)};
}

void bob(Node* piece, float height, float period)
{
    CommonActionHelper::runMoveAndBackAction(piece, period, {0, height}, false);
}

} // namespace

HPBattleView::HPBattleView()
{
    addBackgroundWithColor({40, 21, 57, 255});
    initBuildings();
    initStonesAndCards();
    initMagicBook();
    initMonsterEyes();
    add(BaseSkeletonAnimation::create("home_battle_player_2"), {.at = bandPoint(0, 766), .scale = pieceScale})
        ->setRepeatAnimation("animation");
    addGameTitleLogo(bandPoint(0, 1870));
}

Node* HPBattleView::addPiece(const char* picture, Vec2 point, Vec2 anchor)
{
    return add(make<Sprite>(picture), {.at = point, .scale = pieceScale, .anchor = anchor});
}

void HPBattleView::initBuildings()
{
    const auto [width, height] = stage::size();
    addPiece("home_battle2_building_left.png", {0, 0}, {0, 0});
    addPiece("home_battle2_building_right.png", {width, 0}, {1, 0});

    // It hangs from the upper edge, and grows so as to reach as far down on a tall screen.
    Node* mall = addPiece("home_battle2_mall.png", {width / 2, height}, {0.5f, 1});
    // Anchored at its top, the mall grows downwards only. With a height of 1000 and a designBottom
    // of 100 the factor is 1.1, and the scale 1.265.
    mall->setScale(pieceScale * scaleForHeight(mall, mall->getHeight() + screen::designBottom()));

    Node* swirl = addPiece("home_battle2_swirl.png", bandPoint(0, 991));
    // The swirl's own centre is this point of the picture; turning about any other would make it
    // wobble. At 30 degrees a second a full turn takes 12 seconds.
    swirl->setAnchor(anchorAt(swirl, {545, 533}));
    swirl->run(forever(rotateBy(1, 30)));
    CommonActionHelper::runScaleAction(swirl, 5, 1.1f);
}

void HPBattleView::initStonesAndCards()
{
    Node* underMage = addPiece("home_battle2_stone1.png", bandPoint(0, 766));
    underMage->setAnchor({0.5f, anchorAt(underMage, {0, 240}).y});
    addPiece("home_battle2_stone3.png", bandPoint(-258, 457));
    addPiece("home_battle2_stone4.png", bandPoint(200, 392));
    addPiece("home_battle2_stone2.png", bandPoint(-193, 270));

    bob(addPiece("home_battle2_card1.png", bandPoint(-411, 761)), 20, 2);
    bob(addPiece("home_battle2_card3.png", bandPoint(412, 1256)), 10, 4);
    bob(addPiece("home_battle2_card2.png", bandPoint(371, 1185)), 24, 8.f / 3);
}

void HPBattleView::initMagicBook()
{
    Node* book = addPiece("home_battle2_magic_book.png", bandPoint(-385, 1122));
    // As a child of the book the light bobs along with it, and the negative depth puts it behind.
    book->add(make<Sprite>("home_battle2_magic_book_light.png"), {.at = book->getSize() / 2, .z = -1});
    bob(book, 30, 2.5f);

    Node* flash = addPiece("home_battle2_flash.png", bandPoint(-362, 1303));
    // Unseen from the start, so that the first fadeIn has something to fade from. One round is two
    // glimmers of half a second in and half a second out, 2 seconds in all.
    flash->setOpacity(0);
    flash->run(forever({glimmerAt(flash->getPosition(), 0, 0.5f), glimmerAt(bandPoint(-460, 1265), -20, 0.5f)}));
}

void HPBattleView::initMonsterEyes()
{
    Node* eyes = addPiece("home_battle2_monster_eyes.png", bandPoint(-482, 1869));
    eyes->setOpacity(0);
    eyes->run(forever({glimmerAt(eyes->getPosition(), 0, 0.75f), glimmerAt(bandPoint(332, 2040), 40, 0.75f)}));
}
