/*
 * Checks the drawing layer from end to end: what the camera shows, how meshes and textures take
 * changes, the overlay, pictures drawn apart from the screen, and image editing. Most tests build
 * a scene on the stage and compare pixels from Seen, often drawing more than once so that an
 * outdated copy of a mesh or texture would show. The image test at the end needs no engine.
 */
#include "engine/device/Screen.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/NinePatch.h"
#include "unit/engine/render/DrawingTest.h"

namespace engine {
namespace {

using RenderGraphics = DrawingTest;

void AppendQuad(Mesh& mesh, const Rect& rect, Color color) {
    AppendStretched(mesh.Edit(), {rect}, Premultiplied(color));
}

TEST_F(RenderGraphics, ACameraShowsTheReferenceScreenOnEveryShape) {
    // Narrower than 9:16 keeps the width and shows more height: 540 wide asks for 960 rows, and
    // 1170 / 960 is 1.21875. A wider screen keeps the half height of 1.
    const std::tuple<int, int, float> screenAndHalfHeight[] = {{1080, 1920, 1}, {540, 1170, 1.21875f}, {1440, 1920, 1}};
    mCamera.Object().SetPosition({3, 4});
    for (const auto [width, height, halfHeight] : screenAndHalfHeight) {
        Screen::Get().Resize(width, height);
        EXPECT_FLOAT_EQ(mCamera.HalfHeight(), halfHeight);
        const Vec2 top{Screen::Get().Size().x / 2, Screen::Get().Size().y};
        EXPECT_LT(Distance(mCamera.ScreenToWorld(top), {3, 4 + halfHeight}), 1e-5f);
        EXPECT_LT(Distance(mCamera.WorldToScreen(mCamera.View().min), {}), 1e-2f);
    }
}

TEST_F(RenderGraphics, ACameraSeesWhatReachesIntoItsView) {
    Renderer& square = AddSquare(kRed);
    // The square spans 26 to 46 and the screen ends at 27, so one column shows. A zoom of 1.1
    // pulls the edge in to about 24.5.
    square.Object().SetPosition({36, 0});
    EXPECT_TRUE(mCamera.Sees(square));
    EXPECT_EQ(Seen(26, 0), "ff0000");
    mCamera.SetZoom(1.1f);
    EXPECT_FALSE(mCamera.Sees(square));
}

TEST_F(RenderGraphics, AMeshSortsAmongSpritesAndShowsItsChanges) {
    AddSquare(kBlue);
    auto& renderer = SceneObject::Create("mesh", &mStage).Add<MeshRenderer>();
    AppendQuad(renderer.GetMesh(), {{0, 0}, {20, 20}}, kWhite);
    renderer.SetColor(kRed);
    AddSquare(kGreen).Object().SetPosition({20, 20});
    EXPECT_EQ(Seen(-5, -5), "0000ff");
    EXPECT_EQ(Seen(5, 5), "ff0000");
    EXPECT_EQ(Seen(15, 15), "00ff00");

    // The first quad now lies below the screen, whose lowest row is -48, and the new one at -40 to
    // -30. Bounds left over from the first quad would hide the whole mesh.
    renderer.Object().SetPosition({0, -100});
    AppendQuad(renderer.GetMesh(), {{0, 60}, {20, 70}}, kWhite);
    EXPECT_EQ(Seen(5, -35), "ff0000");
}

TEST_F(RenderGraphics, TheOverlayDrawsClippedTrianglesAndRangesInPixels) {
    AddSquare(kBlue);
    Mesh mesh;
    AppendQuad(mesh, {{0, 0}, {4, 4}}, kRed);
    AppendQuad(mesh, {{4, 0}, {8, 4}}, kGreen);
    Graphics::Get().SetOverlay([&mesh](Painter& painter) {
        // Draws the second quad alone, at 4 to 8 across and 90 to 94 up. Overlay pixels count from
        // the lower left corner.
        painter.Draw({&mesh, 1, 1}, {.origin = {0, 90}}, kWhite, nullptr, nullptr);
        const Pixel red = Premultiplied(kRed);
        const Vertex corners[] = {{{0, 0}, {}, red}, {{200, 0}, {}, red}, {{0, 200}, {}, red}};
        const uint16_t indices[] = {2, 0, 1};
        // The triangle covers the whole screen, so the cut at row 48 comes from the clip alone:
        // row 47 is red, row 48 still blue.
        painter.SetClip({{{0, 0}, {kWidth, kHeight / 2}}});
        painter.Triangles(corners, indices, nullptr, nullptr);
    });
    EXPECT_EQ(Seen(0, -1), "ff0000");
    EXPECT_EQ(Seen(0, 0), "0000ff");
    EXPECT_EQ(Seen(-26, 43), "000000");
    EXPECT_EQ(Seen(-22, 43), "00ff00");
}

TEST_F(RenderGraphics, ATextureTakesUpdatesBeforeAndAfterItsFirstUse) {
    const std::shared_ptr<Texture> texture = Texture::FromImage(Image::Filled(20, 20, {}));
    auto sprite = std::make_shared<Sprite>(*mSquare);
    sprite->texture = texture;
    AddSquare(kWhite).SetSprite(sprite);
    texture->Update(Image::Filled(5, 5, {255, 0, 0, 255}), 0, 0);
    EXPECT_EQ(Seen(-8, 8), "ff0000");
    // Row 0 is the top, so this is the upper right corner. An alpha of 51 is 0.2, which leaves hex
    // 33 on black.
    texture->Update(Image::Filled(5, 5, {0, 255, 0, 51}), 15, 0);
    EXPECT_EQ(Seen(8, 8), "003300");
    EXPECT_EQ(Seen(-8, 8), "ff0000");
}

TEST_F(RenderGraphics, APictureOfItsOwnIsTransparentAndLeavesTheScreenAlone) {
    AddSquare(kRed.WithAlpha(0.4f));
    ASSERT_TRUE(GetEngine().Draw());
    const Image screen = Graphics::Get().ReadPicture();

    const Rect view{{}, Vec2{20, 20} * kWorldUnitsPerPixel};
    const Result<Image> picture = Graphics::Get().DrawPicture(view, LayerMask::All(), 2, 2);
    ASSERT_TRUE(picture);
    // Each picture pixel spans 10 x 10 screen pixels, and the square reaches only the lower left
    // one, third in rows from the top. The colour comes back undimmed beside its alpha, 0.4 * 255
    // = 102.
    EXPECT_EQ(picture->pixels, (std::vector<Pixel>{{}, {}, {255, 0, 0, 102}, {}}));
    EXPECT_EQ(Graphics::Get().ReadPicture().pixels, screen.pixels);

    EXPECT_FALSE(Graphics::Get().DrawPicture(view, LayerMask::All(), 1'000'000, 1));
    EXPECT_EQ(Seen(), "660000");
}

TEST(RenderImage, ShrinksWithoutTheColourOfUnseenPixelsAndPastesOverEdges) {
    Image image = Image::Filled(2, 2, {0, 255, 0, 0});
    // Of columns -2 to 0 only the last hits the image, which turns its left half red; the next
    // paste misses it entirely.
    image.Paste(Image::Filled(3, 9, {255, 0, 0, 255}), -2, -3);
    image.Paste(Image::Filled(3, 3, {}), 2, 0);
    // Colours are weighted by alpha, so the clear green adds nothing, while alpha averages to
    // 127.5 and rounds to 128.
    EXPECT_EQ(image.Resized(1, 1).At(0, 0), (Pixel{255, 0, 0, 128}));
}

} // namespace
} // namespace engine
