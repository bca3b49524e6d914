/*
 * Builds the lift door from layered pictures and slides its two leaves apart on open(). The frame
 * carries the leaves, the arrow board and the neon sign, placed in its own picture's points, while
 * the inside and its two pulsing lights hang on the node itself. The arrow's visibility doubles as
 * the open state, so it must change only together with the leaves.
 */
#include "Classes/Game/Game/GameNode/Map/LobbyDoor.h"
#include "Classes/Game/Component/ClippingLayer.h"
#include "Classes/Game/Game/GameNode/Map/Scenery.h"
#include "Classes/Service/AnimationSer.h"
#include "Classes/Service/AudioSer.h"
#include "engine/picture/Shapes.h"

namespace {

// In the frame's picture.
constexpr float thresholdY = 32;
constexpr Rect opening = {168, 34, 437, 400};

// Both leaves together open a gap of 318 points in a window 437 wide.
constexpr float leafTravel = 159;
constexpr float openingSeconds = 0.5f;

} // namespace

LobbyDoor::LobbyDoor()
{
    addPicture(this, "lobby_door_inside.png", {.at = {-4, 0}, .anchor = {0.5f, 0}});
    for (const float x : {-80.f, 80.f}) {
        Sprite* light = addPicture(this, "lobby_door_light.png", {.at = {x, -40}, .anchor = {0.5f, 0}});
        light->setBlend(Blend::add);
        runLightAction(light);
    }

    Node* frame = addPicture(this, "lobby_door_frame.png");
    const Vec2 threshold = {frame->getWidth() / 2, thresholdY};
    // Brings the threshold to the node's origin, whatever the picture's size.
    frame->setAnchor(anchorAt(frame, threshold));

    // The window cuts the leaves off where they slide past the opening, and z -1 keeps them behind
    // the frame.
    Node* doorway = frame->add(ClippingLayer::createWindow(opening), {.z = -1})->getCliper();
    m_leftLeaf = addPicture(doorway, "lobby_door_left.png", {.at = threshold, .anchor = {1, 0}});
    m_rightLeaf = addPicture(doorway, "lobby_door_right.png", {.at = threshold, .anchor = {0, 0}});

    Node* board = addPicture(frame, "lobby_lift_arrow_board.png", {.at = {674, 281}});
    m_arrow = addPicture(board, "lobby_lift_arrow.png", {.at = {board->getWidth() / 2, 88}});
    m_arrow->setVisible(false);

    addPicture(frame, "lobby_neonlight_1.png", {.at = {threshold.x, 530}, .anchor = {0.5f, 0.087f}})
        ->run(forever(animate(AnimationSer::getInstance()->createTempAnimation("lobby_neonlight_", 2, 4))));
}

void LobbyDoor::runLightAction(Node* light) { light->run(forever({fadeTo(0.75f, 100), fadeIn(0.75f)})); }

void LobbyDoor::open()
{
    m_leftLeaf->run(moveBy(openingSeconds, {-leafTravel, 0}));
    m_rightLeaf->run(moveBy(openingSeconds, {leafTravel, 0}));
    m_arrow->setVisible(true);
    AudioSer::getInstance()->playEffect(EffectType::liftOpens);
}
