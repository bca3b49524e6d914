/*
 * Builds the battle page's Christmas scene in one go, in the constructor. Most of the furniture
 * hangs on two points: base, for what stands around the chair, and title, for the logo and the
 * cutlery, while trees and front also keep to the window's edges. Pieces without a depth cover one
 * another in the order they are added; the snow is raised above them, and the mage above the snow.
 */
#include "Classes/Home/Battle/HPBattleXmasView.h"
#include "Classes/Base/BaseSkeletonAnimation.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Game/Game/Effect/SnowFlakeView.h"
#include "Classes/Util/RandUtil.h"
#include "engine/node/Stage.h"

namespace {

constexpr float pieceScale = 1.15f;

// Large and small in turn.
constexpr Vec2 starPoints[] = {{115, 52}, {39, 123},   {25, 398},   {217, 358},
                               {926, 65}, {1011, 140}, {1026, 285}, {899, 403}};

} // namespace

HPBattleXmasView::HPBattleXmasView()
{
    const auto [width, height] = stage::size();
    const Vec2 base = screen::bandPoint(0, 500);
    // The distance from the centre grows with the stage's height: 550 at the design height, 605 on
    // a stage a tenth taller.
    const Vec2 title = screen::center() + Vec2(0, height / screen::designHeight * 550);
    const auto addPiece = [this](const char* picture, Vec2 point, Vec2 anchor) {
        return add(make<Sprite>(picture), {.at = point, .scale = pieceScale, .anchor = anchor});
    };

    addBackgroundWithFilename("xmas_home_bg.png");
    // Added before the chair, so that the chair covers it.
    addChairShadow(base + Vec2(0, 18));
    addPiece("xmas_home_book.png", base + Vec2(-309, 571), {0.5f, 0.5f});
    addPiece("xmas_home_chair.png", base + Vec2(0, -20), {0.5f, 0});
    addPiece("xmas_home_lefttree.png", {0, base.y + 540}, {0, 0});
    addPiece("xmas_home_righttree.png", {width, base.y + 35}, {1, 0});
    addPiece("xmas_home_spoon.png", {100, title.y - 600}, {0.5f, 0});
    addPiece("xmas_home_fork.png", {width - 100, title.y - 600}, {0.5f, 0});
    // Replaces the scale that addPiece has set, so pieceScale is multiplied in again. A stage 1.2
    // times the design width gives 1.38.
    addPiece("xmas_home_front.png", {0, 192}, {0, 0})
        ->setScale(pieceScale * width / screen::designWidth); // edge to edge
    addPiece("xmas_home_centertree.png", base + Vec2(0, 580), {0.5f, 0});
    // The depth of 3 keeps the mage in front of the snow, which initSnow puts at 1.
    add(BaseSkeletonAnimation::create("home_battle_player_2"), {.at = base + Vec2(0, 250), .z = 3, .scale = pieceScale})
        ->setRepeatAnimation("animation");

    initLights();
    initStar();
    initSnow();
    addGameTitleLogo(title);
}

// No part of the background, which is stretched with the window while the chair is not.
void HPBattleXmasView::addChairShadow(Vec2 point)
{
    auto* shadow = add(make<Sprite>("circle.png"), {.at = point});
    // Two separate scales flatten the round picture into an ellipse of 800 by 112.
    shadow->setScale(scaleForWidth(shadow, 800), scaleForHeight(shadow, 112));
    shadow->setColor({43, 44, 98});
    shadow->setOpacity(90);
}

void HPBattleXmasView::initLights()
{
    const auto [width, height] = stage::size();
    // Size and distance from the upper edge share this factor, so the string of lights fits other
    // widths in proportion: at 1.2 times the design width it hangs 120 below the edge.
    const float scale = width / screen::designWidth;
    add(BaseSkeletonAnimation::create("xmas_colorlight"), {.at = {width / 2, height - 100 * scale}, .scale = scale})
        ->setRepeatAnimation("lights");
}

void HPBattleXmasView::initStar()
{
    bool large = true;
    for (const Vec2 point : starPoints) {
        // Sizes go by place in starPoints, the first being large, so a point put in the middle
        // would swap large and small for those after it. Within its range each size is drawn anew
        // whenever the view is built.
        const float scale = large ? RandUtil::randFloat(0.6f, 0.9f) : RandUtil::randFloat(0.1f, 0.3f);
        add(make<Sprite>("xmas_home_star.png"), {.at = screen::bandPoint(-521, 1600) + point, .scale = scale});
        large = !large;
    }
}

void HPBattleXmasView::initSnow()
{
    const SnowFlakeView::Weather weather = {
        .picture = "xmas_home_snowflake.png",
        .startHeight = stage::size().height + 50,
        .endHeight = -50,
        .largestScale = 0.75f,
        .interval = 1,
        .speedFactor = 0.7f,
        .spin = true,
    };
    add(make<SnowFlakeView>(weather), {.z = 1});
}
