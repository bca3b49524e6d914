#pragma once

class Painter;

// What the frame does with the stage; the game has Stage.h.
namespace stageHand {

bool switchScene(); // true when the scene last asked for has taken over
void advanceFade(float dt);
bool isFading();
void draw(Painter& painter);
void clear();

} // namespace stageHand
