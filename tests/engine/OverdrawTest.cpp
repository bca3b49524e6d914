/*
 * Checks that leaving out hidden and empty parts of pictures saves painting without changing what
 * is seen. The first test draws random scenes to the window and again to a render target, and
 * compares the pixels. The second feeds quads straight to Overdraw and measures the area that it
 * keeps.
 */
#include "host/Overdraw.h"
#include "engine/node/Layer.h"
#include "engine/picture/Picture.h"
#include "engine/picture/RenderTarget.h"
#include "engine/picture/Shapes.h"
#include "engine/picture/Sprite.h"
#include "tests/support/Screen.h"
#include <gtest/gtest.h>
#include <random>

namespace {

constexpr int side = 256;

// An opaque disc with a soft rim and a pinhole, on nothing.
std::vector<std::uint8_t> disc(int width, int height)
{
    std::vector<std::uint8_t> rgba;
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            // The distance to a circle of radius 0.4 * width, positive inside. Times 60, alpha
            // climbs from 0 to 255 within about 4 pixels, which makes the soft rim.
            const float inside = 0.4f * float(width) - std::hypot(float(x - width / 2), float(y - height / 2));
            const int alpha = x == width / 2 && y == height / 2 ? 0 : std::clamp(int(60 * inside), 0, 255);
            // The colours are multiplied by alpha already, as the texture made from them is
            // declared premultiplied.
            for (const int value : {x * alpha / width, y * alpha / height, alpha, alpha})
                rgba.push_back(std::uint8_t(value));
        }
    return rgba;
}

} // namespace

// What is drawn on a texture is not trimmed.
TEST(Overdraw, TheWindowShowsWhatPaintingEveryPixelWould)
{
    Screen test({.design = {side, side}, .window = {side, side}});
    const Strong<SpriteFrame> frame =
        make<SpriteFrame>(make<Texture>(disc(203, 190), 203, 190, Texture::Alpha::premultiplied));
    std::mt19937 random(1);
    const auto between = [&](float least, float most) { return std::uniform_real_distribution(least, most)(random); };

    for (int round = 0; round < 12; ++round) {
        Node* scene = test.scene();
        scene->removeChildren();
        scene->add(make<ColorLayer>(Color4B{0, 90, 0}));
        auto* window = make<ShapeNode>();
        window->addRect({60, 60, 90, 90}, {});
        Node* clip = scene->add(make<ClipNode>(window), {.z = 1});
        // The first sprite goes into the clip and shows in its window alone, so it must not hide
        // anything outside. Blends, opacity 200 and turns are spread by different remainders, so
        // sprites that let the ground shine through mix with opaque ones.
        for (int i = 0; i < 14; ++i) {
            auto* sprite = (i == 0 ? clip : scene)
                               ->add(make<Sprite>(frame.get()),
                                     {.at = {between(0, side), between(0, side)}, .scale = between(0.15f, 1.3f)});
            sprite->setFlipped(random() % 2, random() % 2);
            sprite->setBlend(i % 7 == 5 ? Blend::add : i % 7 == 6 ? Blend::brighten : Blend::normal);
            sprite->setOpacity(i % 5 == 4 ? 200 : 255);
            sprite->setRotation(i % 6 == 3 ? 30 : 0);
        }
        test.frames(1);
        const std::vector<std::uint8_t> shown = machine().graphics->read(0);
        auto* whole = make<RenderTarget>(side, side);
        whole->draw(scene);
        // Each channel may differ by up to 6 of 255; a difference in length fails as well.
        EXPECT_TRUE(std::ranges::equal(shown, whole->read(), [](int a, int b) { return std::abs(a - b) <= 6; }))
            << "round " << round;
    }
}

TEST(Overdraw, LeavesOutEmptyMarginsAndWhatIsCovered)
{
    const auto quad = [](float unit) {
        return std::vector<Vertex>{{{0, 0}, {0, 1}, {}, unit},
                                   {{side, 0}, {1, 1}, {}, unit},
                                   {{side, side}, {1, 0}, {}, unit},
                                   {{0, side}, {0, 0}, {}, unit}};
    };
    Overdraw overdraw;
    overdraw.study(7, disc(side, side), side, side);
    const auto layersOf = [&](float lower, float upper) {
        std::vector<Vertex> vertices = quad(lower);
        std::ranges::copy(quad(upper), std::back_inserter(vertices));
        const Batch batch = {.textures = {7}, .textureCount = 1, .quadCount = 2};
        const auto& kept = overdraw.trim(vertices, {&batch, 1}, {side, side}, {side, side}).vertices;
        float area = 0;
        // Corners 0 and 2 of a quad lie opposite each other, so their differences give width and
        // height. This holds for upright rectangles. An area of 1 is the whole screen painted
        // once.
        for (std::size_t i = 0; i < kept.size(); i += 4)
            area += (kept[i + 2].place.x - kept[i].place.x) * (kept[i + 2].place.y - kept[i].place.y);
        return area / (side * side);
    };
    constexpr float picture = 0, color = -1;
    EXPECT_FLOAT_EQ(layersOf(picture, color), 1);
    EXPECT_LT(layersOf(color, picture), 1.4f); // only the disc's rim is painted twice
    overdraw.forget(7);
    // Once the texture is forgotten, nothing tells which of its parts are opaque or empty, so both
    // quads stay whole.
    EXPECT_FLOAT_EQ(layersOf(color, picture), 2);
}
