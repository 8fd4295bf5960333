/*
 * Checks in drawn pixels that a clip area hides what hangs below its object. AddArea puts an area
 * on a new object, a test hangs squares below it, and Seen draws and reads back one pixel at a
 * time. Nested areas leave only their common part.
 */
#include "engine/core/Assets.h"
#include "engine/render/ClipArea.h"
#include "engine/render/Material.h"
#include "unit/engine/render/DrawingTest.h"

namespace engine {
namespace {

class RenderClipping : public DrawingTest {
protected:
    static ClipArea& AddArea(const Rect& area, SceneObject& parent) {
        auto& clip = SceneObject::Create("clip", &parent).Add<ClipArea>();
        clip.SetArea(area);
        return clip;
    }
};

TEST_F(RenderClipping, CutsAtThePixelWithEveryShader) {
    ClipArea& clip = AddArea({{-2, -4}, {6, 8}}, mStage);
    Renderer& square = AddSquare(kWhite, &clip.Object());
    for (const char* shader : {"Plain", "Grey", "Burn", "Additive"}) {
        SCOPED_TRACE(shader);
        square.SetMaterial(Assets::Get().Load<Material>(shader));
        // The lower edges are inside and the upper ones outside: -2 to 6 shows columns -2 to 5.
        for (const auto [x, y] : {std::pair{-2, -4}, {5, 7}}) EXPECT_EQ(Seen(x, y), "ffffff");
        for (const auto [x, y] : {std::pair{-3, 0}, {0, -5}, {6, 0}, {0, 8}}) EXPECT_EQ(Seen(x, y), "000000");
    }
}

TEST_F(RenderClipping, FadesTowardsASoftEdge) {
    ClipArea& clip = AddArea({{-10, -10}, {10, 10}}, mStage);
    clip.SetSoftness({0, 2.5f});
    AddSquare(kRed, &clip.Object());
    EXPECT_EQ(Seen(9, 0), "ff0000");
    // The fade goes by the pixel's centre: (10 - 8.5) / 2.5 is 0.6, hex 99, and 0.5 / 2.5 is 0.2,
    // hex 33.
    EXPECT_EQ(Seen(0, 8), "990000");
    EXPECT_EQ(Seen(0, 9), "330000");
    EXPECT_EQ(Seen(0, -10), "330000");
}

TEST_F(RenderClipping, HoldsBelowItsObjectOnlyAndNests) {
    ClipArea& outer = AddArea({{0, -50}, {50, 50}}, mStage);
    ClipArea& inner = AddArea({{-50, 0}, {50, 50}}, outer.Object());
    AddSquare(kRed, &inner.Object());
    AddSquare(kBlue).SetOrder(-1);
    EXPECT_EQ(Seen(5, 5), "ff0000");
    EXPECT_EQ(Seen(-5, 5), "0000ff");
    EXPECT_EQ(Seen(5, -5), "0000ff");

    AddSquare(kGreen).Object().SetPosition({-10, -10});
    EXPECT_EQ(Seen(-5, -5), "00ff00");

    // Only the component goes, so the inner area still cuts at y 0.
    outer.Destroy();
    Tick();
    EXPECT_EQ(Seen(-5, 5), "ff0000");
}

} // namespace
} // namespace engine
