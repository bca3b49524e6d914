/*
 * Composes the endless page's picture for any window size. The sky covers the window, the stair
 * and tower hang together on one point near the middle, and the floor with the mage keeps to the
 * lower edge.
 */
#include "Classes/Home/Endless/HPEBackground.h"
#include "Classes/Base/ScreenLayout.h"
#include "Classes/Game/Game/GameNode/Map/GameStarGroup.h"
#include "Classes/Util/KprCommon.h"
#include "engine/node/Stage.h"
#include "engine/picture/Sprite.h"
#include <algorithm>

HPEBackground::HPEBackground()
{
    constexpr float pieceScale = 1.15f;
    const auto [width, height] = stage::size();
    Node* sky = add(make<Sprite>("home_endless_bg.png"), {.at = screen::center()});
    // The larger of the two scales leaves no edge bare: with 1.2 for the width and 1.5 for the
    // height, 1.5 is used and the sides run over.
    sky->setScale(std::max(scaleForWidth(sky, width), scaleForHeight(sky, height)));
    createStarGroup();

    // Takes a point in the picture and puts it on a point of the layer. Because it becomes the
    // anchor, the scale does not shift it.
    const auto standOn = [this](const char* picture, Vec2 picturePoint, Vec2 point) {
        Node* piece = add(make<Sprite>(picture), {.at = point, .scale = pieceScale});
        piece->setAnchor(anchorAt(piece, picturePoint));
    };
    const Vec2 stairHead = screen::center() + Vec2(292, 40);
    standOn("home_endless_stair.png", {400, 705}, stairHead);
    add(make<Sprite>("home_endless_building.png"),
        {.at = stairHead + Vec2(0, 10), .scale = pieceScale, .anchor = {0.5f, 0}});

    Node* floor = add(make<Sprite>("home_endless_floor.png"), {.anchor = {0.5f, 1}});
    floor->setScale(scaleForWidth(floor, width));
    // This is the floor's upper edge. A floor 600 high stands on the window's lower edge at scale
    // 1.2, at 720; at scale 1.5 it stops at 780 and its lowest 120 are cut off. The mage is placed
    // from this value, so he comes after.
    floor->setPosition({width / 2, std::min(floor->getHeight() * floor->getScale(), floor->getHeight() + 180)});
    standOn("home_endless_player.png", {196, 373}, {190, floor->getY() - 50});
}

void HPEBackground::createStarGroup()
{
    const auto [width, height] = stage::size();
    const std::vector<Vec2> points = KprCommon::createRectPoints(7, 5, {25, height / 2, width - 50, height / 2});
    add(make<GameStarGroup>(points, GameStarGroup::Stars{.picture = "home_endless_star.png",
                                                         .interval = 0.5f,
                                                         .twinkling = true,
                                                         .smallestScale = 0.3f,
                                                         .jitter = 20}));
}
