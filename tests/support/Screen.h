#pragma once
#include "engine/test/TestStage.h"
#include "host/Display.h"
#include "host/GlGraphics.h"

// A display without a desktop, and the renderer on it.
struct OffScreenGraphics {
    explicit OffScreenGraphics(Size pixels); // throws when the machine has no OpenGL ES

    std::unique_ptr<Display> display;
    GlGraphics graphics;
};

// A TestStage that really draws, 540 x 960 unless the options name a window.
//   Screen test;
//   test.scene()->add(make<Sprite>("hat.png"), {.at = {100, 100}});
//   test.frames(1);
//   EXPECT_EQ(test.pixelAt({100, 100}), (Color3B{255, 0, 0}));
//   test.savePicture("hat.png");
class Screen : private OffScreenGraphics, public TestStage {
public:
    Screen() : Screen(Options{}) {}
    explicit Screen(Options options);

    Color3B pixelAt(Vec2 point); // in design points, as the last frame left it
};
