/*
 * Checks how sprites look once drawn, and how sprites and textures are found, kept and decoded.
 * The drawing tests put a square on the fixture's stage, change its sprite, size, flip or scale,
 * and compare single pixels that Seen gives as "rrggbb". The asset tests write pictures and
 * atlases to a temporary folder, mount it, and then change or remove the files to learn which
 * loads read them again. TakeProblems tells what was reported on the way.
 */
#include "engine/core/Assets.h"
#include "unit/engine/render/DrawingTest.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

using testing::HasSubstr;

constexpr Pixel kRedPixel{255, 0, 0, 255};
constexpr Pixel kGreenPixel{0, 255, 0, 255};
constexpr Pixel kBluePixel{0, 0, 255, 255};

class RenderSprites : public DrawingTest {
protected:
    /// A red border of 2, 4, 6, 8 around a middle of 8 x 8: its left half green, its right half blue.
    SpriteRenderer& AddFramed(Vec2 size) {
        // Paste counts rows from the top: 8 rows of border, 8 of middle and 4 of border make 20,
        // and 2 + 8 + 6 columns make 16. So the border {2, 4, 6, 8} stands for left, bottom,
        // right, top.
        Image image = Image::Filled(16, 20, kRedPixel);
        image.Paste(Image::Filled(4, 8, kGreenPixel), 2, 8);
        image.Paste(Image::Filled(4, 8, kBluePixel), 6, 8);
        SpriteRenderer& framed = AddSquare(kWhite);
        framed.SetSprite(SpriteOf(image, {2, 4, 6, 8}));
        framed.SetSize(size);
        return framed;
    }
};

TEST_F(RenderSprites, AStretchedOneKeepsItsBorder) {
    // Around its centre the sprite covers x from -20 to 19 and y from -40 to 39. The left border
    // ends at -19, the right one starts at 14, the lower one ends at -37 and the upper one starts
    // at 32. The middle grows from 8 to 32 pixels in width, so green turns to blue between -3 and
    // -2.
    AddFramed({40, 80});
    for (const auto [x, y] : {std::pair{-20, 0}, {-19, 0}, {14, 0}, {19, 0}, {0, -37}, {0, 32}, {19, 39}})
        EXPECT_EQ(Seen(x, y), "ff0000") << x << "," << y;
    EXPECT_EQ(Seen(-15, -30), "00ff00");
    EXPECT_EQ(Seen(11, 26), "0000ff");
    EXPECT_EQ(Seen(20, 0), "000000");
}

TEST_F(RenderSprites, ABorderThatDoesNotFitShrinks) {
    // The borders need 8 x 12 pixels, twice what there is. They must shrink into x from -2 to 1
    // and y from -3 to 2 instead of sticking out.
    AddFramed({4, 6});
    EXPECT_EQ(Seen(1, 2), "ff0000");
    for (const auto [x, y] : {std::pair{2, 0}, {-3, 0}, {0, 3}, {0, -4}}) EXPECT_EQ(Seen(x, y), "000000");
}

TEST_F(RenderSprites, ATiledOneRepeatsItsMiddleAndCutsTheLastTile) {
    AddFramed({28, 40}).SetFill(SpriteFill::Tiled);
    std::string row;
    for (int x = -14; x < 14; ++x) row += Seen(x, 0) == "ff0000" ? 'r' : Seen(x, 0) == "00ff00" ? 'g' : 'b';
    // 28 pixels less 2 and 6 of border leave 20 for the middle: two whole tiles of 8, and of a
    // third the first 4, its green half.
    EXPECT_EQ(row, "rrggggbbbbggggbbbbggggrrrrrr");
}

TEST_F(RenderSprites, FlipsAndTurnsAroundItsPivot) {
    // A copy, so that the new pivot does not reach other squares that show mSquare.
    auto cornered = std::make_shared<Sprite>(*mSquare);
    cornered->pivot = {0, 0};
    SpriteRenderer& square = AddSquare(kRed);
    square.SetSprite(cornered);
    // With the pivot in its lower left corner the square lies up and right of its position, and
    // each flip mirrors it across that point. Flipped vertically it lies at (15, -15), and a
    // quarter turn to the left takes that to (15, 15).
    const std::tuple<Flip, float, int, int> flipAngleAndPlace[] = {{Flip::None, 0, 15, 15},
                                                                   {Flip::Horizontal, 0, -15, 15},
                                                                   {Flip::Both, 0, -15, -15},
                                                                   {Flip::Vertical, 90, 15, 15}};
    for (const auto [flip, angle, x, y] : flipAngleAndPlace) {
        square.SetFlip(flip);
        square.Object().SetRotation(angle);
        EXPECT_EQ(Seen(x, y), "ff0000") << EnumName(flip);
        EXPECT_TRUE(square.WorldBounds().Contains(Vec2(x, y) * kWorldUnitsPerPixel)) << EnumName(flip);
    }
}

TEST_F(RenderSprites, FineLinesDrawnSmallDoNotShimmer) {
    Image lines = Image::Filled(96, 96, {0, 0, 0, 255});
    for (int x = 0; x < 96; x += 2) lines.Paste(Image::Filled(1, 96, kRedPixel), x, 0);
    SpriteRenderer& square = AddSquare(kWhite);
    square.SetSprite(SpriteOf(lines));
    // Three columns of the picture now fall on one pixel. Taking just one of them would give 255
    // or 0 depending on the position, while the mean of red and black is about 128 at each of the
    // three places.
    square.Object().SetScale(1 / 3.0f);
    for (const float x : {0.0f, 0.17f, 0.33f}) {
        square.Object().SetPosition({x, 0});
        EXPECT_NEAR(std::stoi(Seen().substr(0, 2), nullptr, 16), 128, 8);
    }
}

TEST_F(RenderSprites, ComeFromAtlasesByName) {
    AddSquare(kWhite).SetSprite("dott");
    EXPECT_THAT(TakeProblems(), HasSubstr("there is no sprite \"dott\""));

    const TemporaryFolder package;
    Image page = Image::Filled(32, 64, kBluePixel);
    page.Paste(Image::Filled(8, 8, kRedPixel), 4, 12);
    page.Paste(Image::Filled(8, 8, kGreenPixel), 4, 20);
    ASSERT_TRUE(page.SavePng(package / "art/late.png"));
    ASSERT_TRUE(WriteFile(package / "art/late.atlas", R"(<atlas><page image="late.png" size="32,64">
        <sprite name="dot" rect="4,12,8,16" size="8,16" pivot="0,0.5"/></page></atlas>)"));
    Assets::Get().Mount(std::make_shared<FolderSource>(package.Where()));

    // The pivot is the middle of the left edge, so 8 x 16 pixels cover x from 0 to 7 and y from -8
    // to 7. Red from the upper half of the rect must be on top, and no blue of the page around it
    // may show.
    AddSquare(kWhite).SetSprite("dot");
    EXPECT_EQ(Seen(0, 7), "ff0000");
    EXPECT_EQ(Seen(7, -8), "00ff00");
    EXPECT_EQ(Seen(-1, 0), "000000");
    AddSquare(kWhite).SetSprite("dott");
    EXPECT_THAT(TakeProblems(), HasSubstr("Did you mean \"dot\"?"));
}

TEST_F(RenderSprites, TheListOfAllIsReadOnceWhileOneOfThemIsHeld) {
    const TemporaryFolder package;
    ASSERT_TRUE(Image::Filled(8, 8, kRedPixel).SavePng(package / "art/pair.png"));
    ASSERT_TRUE(WriteFile(package / "art/pair.atlas", R"(<atlas><page image="pair.png" size="8,8">
        <sprite name="one" rect="0,0,4,8" size="4,8"/><sprite name="two" rect="4,0,4,8" size="4,8"/></page></atlas>)"));
    Assets::Get().Mount(std::make_shared<FolderSource>(package.Where()));
    const Asset<Sprite> held = Assets::Get().Load<Sprite>("one");
    // With the atlas file gone, "two" can come only from the list read for "one", which
    // ForgetUnused must therefore spare as long as "one" is held.
    std::filesystem::remove(package / "art/pair.atlas");
    Assets::Get().ForgetUnused();
    EXPECT_TRUE(Assets::Get().Load<Sprite>("two"));
}

TEST_F(RenderSprites, APageThatIsStillHeldIsReadAnewOnlyIfItsFileChanged) {
    const TemporaryFolder folder;
    Assets::Get().Mount(std::make_shared<FolderSource>(folder.Where()));
    ASSERT_TRUE(Image::Filled(20, 10, kRedPixel).SavePng(folder / "page.png"));
    const Asset<Texture> held = Assets::Get().Load<Texture>("page.png");
    Assets::Get().Forget();
    EXPECT_EQ(Assets::Get().Load<Texture>("page.png"), held);

    // The new picture has the same size, so its dimensions don't give the change away. The old
    // texture stays held, so a new one can't pass for it by taking its address.
    ASSERT_TRUE(Image::Filled(20, 10, kBluePixel).SavePng(folder / "page.png"));
    Assets::Get().Forget();
    EXPECT_NE(Assets::Get().Load<Texture>("page.png"), held);
}

TEST_F(RenderSprites, WithoutAWindowAPictureIsDecodedWhenFirstAskedFor) {
    ASSERT_TRUE(Graphics::Get().StartDriverEarly());
    const TemporaryFolder folder;
    ASSERT_TRUE(Image::Filled(2000, 2000, kRedPixel).SavePng(folder / "large.png"));
    EXPECT_TRUE(Texture::FromFile(*ReadFile(folder / "large.png"))->IsDecoded());
}

TEST_F(RenderSprites, ADamagedPictureIsDecodedOnlyWhenDrawnAndThenReported) {
    const TemporaryFolder folder;
    ASSERT_TRUE(Image::Filled(20, 10, kRedPixel).SavePng(folder / "whole.png"));
    // The signature and header of a PNG take the first 33 bytes. 50 bytes thus still tell the
    // width, but break off before the pixels are complete.
    AddContent("art/cut.png", ReadFile(folder / "whole.png")->substr(0, 50));
    auto sprite = std::make_shared<Sprite>(*mSquare);
    sprite->texture = Assets::Get().Load<Texture>("art/cut.png");
    AddSquare(kWhite).SetSprite(sprite);
    Tick();
    EXPECT_EQ(TakeProblems(), "");
    EXPECT_EQ(sprite->texture->Width(), 20);

    EXPECT_EQ(Seen(), "000000");
    EXPECT_THAT(TakeProblems(), HasSubstr("art/cut.png"));
}

} // namespace
} // namespace engine
