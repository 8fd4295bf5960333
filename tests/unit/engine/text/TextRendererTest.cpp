/*
 * Draws the text "HoH" with a real camera and judges the result by counting or comparing pixels of
 * the picture read back. The fixture sets up screen, camera and a red text of size 200 that the
 * tests then alter; face and outline get pure colours, so that counting exact matches ignores the
 * blended pixels at the edges. Other tests look at the glyph atlas, draw calls and allocations
 * behind the picture.
 */
#include "engine/text/TextRenderer.h"

#include "engine/device/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/scene/SceneObject.h"
#include "engine/text/Fonts.h"
#include "engine/text/Unicode.h"
#include "support/Allocations.h"
#include "support/EngineTest.h"

namespace engine {
namespace {

constexpr Pixel kFace{255, 0, 0, 255};
constexpr Pixel kEdge{0, 255, 0, 255};

class TextRendererTest : public EngineTest {
protected:
    TextRendererTest() {
        Screen::Get().Resize(270, 480);
        SceneObject::Create("camera").Add<Camera>();
        SetSize(200, 1);
        mText.SetText("HoH");
        mText.SetColor(Color::Rgb(0xff0000));
    }

    /// In UI units, of which `scale` is left to its object.
    void SetSize(float size, float scale) {
        // The two factors cancel out: size 200 at scale 400 means a font size of 0.5 on an object
        // 400 times larger, which looks as big as before.
        mText.Format().size = size / scale;
        mText.Object().SetScale(Vec2{scale, scale} / kUIUnitsPerWorldUnit);
    }

    std::vector<Pixel> Picture() {
        // The picture has to be drawn before it is read, or the pixels would be those of an
        // earlier state.
        EXPECT_TRUE(GetEngine().Draw());
        return Graphics::Get().ReadPicture().pixels;
    }

    // Created before the constructor's body runs, which already sets its size, text and colour.
    TextRenderer& mText = SceneObject::Create("text").Add<TextRenderer>();
};

TEST_F(TextRendererTest, FollowsTheFontsOfItsRoleAlsoWhileInactive) {
    const float before = mText.MeasuredSize().x;
    mText.Object().SetActive(false);
    // The text uses the Title role, so new fonts for Number must leave its width alone.
    Fonts::Get().SetRole(FontRole::Number, {"mplus"});
    EXPECT_EQ(mText.MeasuredSize().x, before);
    Fonts::Get().SetRole(FontRole::Title, {"mplus"});
    EXPECT_NE(mText.MeasuredSize().x, before);
}

TEST_F(TextRendererTest, NoOutlineCoversANeighboursFace) {
    // Letters pushed together by 20 lie within reach of each other's outlines.
    mText.Format().spacing.x = -20;
    const auto bare = std::ranges::count(Picture(), kFace);
    ASSERT_GT(bare, 100);

    mText.Effects() = {.outline = 0.4f, .outlineColor = Color::Rgb(0x00ff00), .shadowColor = kWhite};
    const std::vector<Pixel> outlined = Picture();
    EXPECT_GE(std::ranges::count(outlined, kFace), bare * 95 / 100);
    EXPECT_GT(std::ranges::count(outlined, kEdge), bare);
}

TEST_F(TextRendererTest, IsAsCrispUnderAnyScale) {
    const auto plain = static_cast<double>(std::ranges::count(Picture(), kFace));
    for (const float scale : {0.01f, 400.0f}) {
        SetSize(200, scale);
        EXPECT_NEAR(std::ranges::count(Picture(), kFace), plain, plain / 100) << scale;
    }
}

TEST_F(TextRendererTest, TheFirstLettersShowInTheirFinalPlaces) {
    // Centred, a lone "H" would stand further right than the first letter of "HoH"; from the left
    // both begin at the same place.
    mText.Format().align = TextAlign::Left;
    mText.SetLetterLimit(1);
    const std::vector<Pixel> limited = Picture();
    EXPECT_EQ(mText.ShownText(), "H");
    mText.SetText("H");
    EXPECT_TRUE(limited == Picture());
}

TEST_F(TextRendererTest, OutlivesAFullAtlas) {
    const std::vector<Pixel> before = Picture();
    const Font& font = *mText.Layout().Glyphs()[0].font;
    const auto sheetOf = [&](uint32_t glyph) { return GlyphAtlas::Get().PictureOf(font, glyph, 384, 0).sheet; };
    const uint32_t letter = mText.Layout().Glyphs()[0].id;
    // Held weakly, so that the test itself does not keep the sheet alive and expired() tells
    // whether the renderer let go of it.
    const std::weak_ptr<const Texture> first = sheetOf(letter);
    // Other glyphs are requested until the letter is answered from a new sheet, which means that
    // the old one has been given up by the atlas. The limit of 300 ends the loop if that does not
    // happen, and the assertion reports it.
    for (uint32_t glyph = 0; glyph < 300 && sheetOf(letter) == first.lock(); ++glyph) sheetOf(glyph);
    ASSERT_NE(sheetOf(letter), first.lock());
    EXPECT_TRUE(Picture() == before);

    mText.Object().SetActive(false);
    EXPECT_TRUE(first.expired());
    mText.Object().SetActive(true);
    EXPECT_NEAR(std::ranges::count(Picture(), kFace), std::ranges::count(before, kFace), 5);
}

TEST_F(TextRendererTest, AHugeTextRasterisesOnlyWhatIsInViewAndDrawsInOneCall) {
    std::string text;
    // The remainder keeps the letters within the block of Hangul syllables, which has a little
    // over 11,000.
    for (char32_t letter = 0; letter < 100'000; ++letter) AppendCodePoint(text, U'가' + letter % 11'000);
    mText.SetText(text);
    mText.Format().box.x = 1000;
    mText.Effects().outlineColor = kWhite;
    EXPECT_GT(std::ranges::count(Picture(), kFace), 1000);
    EXPECT_EQ(Graphics::Get().DrawCalls(), 1);
}

TEST_F(TextRendererTest, AllocatesNothingWhileItRestsOrFades) {
    mText.Effects().outlineColor = kWhite;
    Picture();
    // Counted after a first picture, which builds what is kept. The second drawing avoids
    // Picture(), whose vector of pixels would itself allocate.
    const size_t before = AllocationCount();
    mText.SetAlpha(0.5f);
    mText.SetText("HoH");
    Tick();
    EXPECT_TRUE(GetEngine().Draw());
    EXPECT_EQ(AllocationCount(), before);
}

} // namespace
} // namespace engine
