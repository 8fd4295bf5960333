/*
 * Checks materials and shaders by the colours they leave on the screen, and the messages that
 * faulty content files produce. AddSquareOf gives a square the loaded material, which other
 * squares may share, and tests call OwnMaterial to change values for one square alone. Tests that
 * need other content write it with AddContent before loading it. TakeProblems hands over the
 * messages so far, so a second call shows whether any were repeated.
 */
#include "engine/core/Assets.h"
#include "engine/render/Material.h"
#include "engine/scene/Clone.h"
#include "unit/engine/render/DrawingTest.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

using testing::HasSubstr;

class RenderShaders : public DrawingTest {
protected:
    Renderer& AddSquareOf(std::string_view material, Color color) {
        Renderer& square = AddSquare(color);
        square.SetMaterial(Assets::Get().Load<Material>(material));
        return square;
    }
};

TEST_F(RenderShaders, AllInTheContentCompile) {
    for (const std::string& file : Assets::Get().List("shaders", ".frag"))
        AddSquareOf(Path(file).stem().string(), kRed);
    ASSERT_TRUE(GetEngine().Draw());
    // Guards against an empty list, with which the test would pass without compiling anything.
    EXPECT_GE(Graphics::Get().DrawCalls(), 3);
    EXPECT_EQ(TakeProblems(), "");
}

TEST_F(RenderShaders, PlainBlendsPictureRendererAndMaterialColour) {
    mCamera.SetBackground(kBlue);
    SpriteRenderer& square = AddSquare(kWhite);
    square.SetSprite(SpriteOf(Image::Filled(8, 8, {255, 255, 0, 102})));
    // Alpha 102 is 0.4: red and green give hex 66, and 0.6 of the blue background is left as 99.
    EXPECT_EQ(Seen(), "666699");
    square.SetColor(kRed);
    EXPECT_EQ(Seen(), "660099");
    square.OwnMaterial().SetColor(kWhite.WithAlpha(0.5f));
    // The alphas multiply, 0.4 * 0.5 = 0.2, so red falls to hex 33 and blue rises to cc.
    EXPECT_EQ(Seen(), "3300cc");
}

TEST_F(RenderShaders, GreyFadesAndBrightens) {
    Material& material = AddSquareOf("Grey", kRed).OwnMaterial();
    // Red weighs 0.299 in the grey, and 0.299 * 255 is about 76, hex 4c. The next value, hex 72,
    // is 1.5 times that.
    EXPECT_EQ(Seen(), "4c4c4c");
    material.Set("_Intensity", 3);
    EXPECT_EQ(Seen(), "727272");
    material.Set("_EffectAmount", 0);
    EXPECT_EQ(Seen(), "ff0000");
}

TEST_F(RenderShaders, BurnIsColdAtZeroAndGlowsAtOne) {
    Material& material = AddSquareOf("Burn", kGreen).OwnMaterial();
    EXPECT_EQ(Seen(), "00ff00");
    material.Set("_Intensity", 1);
    EXPECT_THAT(Seen(), testing::StartsWith("ff"));
}

TEST_F(RenderShaders, AdditiveAddsWithinItsAreaOfTheWorld) {
    mCamera.SetBackground(kBlue);
    Material& material = AddSquareOf("Additive", kRed).OwnMaterial();
    EXPECT_EQ(Seen(-5, -5), "ff00ff");

    material.Set("_Area", Vec4{0, 0, 1, 1});
    // The world's origin now appears at -10, -20. The pixels just left of it and below it are
    // still on the square but outside the area, so only the background shows there.
    mCamera.Object().SetPosition(Vec2{10, 20} * kWorldUnitsPerPixel);
    EXPECT_EQ(Seen(-10, -20), "ff00ff");
    EXPECT_EQ(Seen(-11, -20), "0000ff");
    EXPECT_EQ(Seen(-10, -21), "0000ff");
}

TEST_F(RenderShaders, AnOwnMaterialLeavesTheSharedOneAlone) {
    Renderer& changed = AddSquareOf("Grey", kRed);
    changed.OwnMaterial().Set("_EffectAmount", 0);
    AddSquareOf("Grey", kRed).Object().SetPosition({0, 30});
    EXPECT_EQ(Seen(), "ff0000");
    EXPECT_EQ(Seen(0, 30), "4c4c4c");

    // The clone takes over the value 0 but not the material itself, so the later 0.5 must not
    // reach it.
    const Renderer& clone = Clone(changed.Object(), &mStage).Get<Renderer>();
    changed.OwnMaterial().Set("_EffectAmount", 0.5f);
    EXPECT_EQ(clone.GetMaterial()->Get("_EffectAmount").x, 0);

    // A new shared material replaces the own one, and the next OwnMaterial starts from Burn.
    changed.SetMaterial(Assets::Get().Load<Material>("Burn"));
    EXPECT_EQ(changed.OwnMaterial().ShaderName(), "Burn");
}

TEST_F(RenderShaders, AnOffsetScrollsTheTextureRound) {
    Image image = Image::Filled(20, 20, {0, 0, 255, 255});
    image.Paste(Image::Filled(10, 5, {255, 0, 0, 255}), 0, 0);
    SpriteRenderer& square = AddSquare(kWhite);
    square.SetSprite(SpriteOf(image));
    EXPECT_EQ(Seen(-5, 7), "ff0000");
    // Whole turns drop out, so 7.5 acts as 0.5. The red patch moves half the width, 10 pixels, to
    // the right and a quarter of the height, 5 pixels, down.
    square.OwnMaterial().SetTextureOffset({7.5f, 0.25f});
    EXPECT_EQ(Seen(-5, 7), "0000ff");
    EXPECT_EQ(Seen(5, 2), "ff0000");
}

TEST_F(RenderShaders, ANewOneNeedsOnlyFiles) {
    // The initial value in the source serves as the material's default, and a sampler without a
    // texture leaves the colour as it is. Shade ignores the renderer's colour, so the red of the
    // squares never shows.
    AddContent("shaders/Flat.frag", "uniform vec4 _Paint = vec4(0, 1, 0, 1); // Green.\n"
                                    "uniform sampler2D _Mask;\n"
                                    "vec4 Shade() { return _Paint * texture(_Mask, uv); }\n");
    AddContent("materials/yellow.material", R"(<material shader="Flat" _Paint="#ffff00" queue="10"/>)");
    AddSquareOf("Flat", kRed);
    Renderer& yellow = AddSquareOf("yellow", kRed);
    yellow.Object().SetPosition({0, 15});
    // Both squares cover y 5 to 9. The yellow one was added later, but its queue of 10 puts it
    // underneath.
    EXPECT_EQ(Seen(0, 7), "00ff00");
    EXPECT_EQ(Seen(0, 15), "ffff00");
    yellow.OwnMaterial().Set("_Mask", Texture::FromImage(Image::Filled(1, 1, {255, 0, 0, 255})));
    EXPECT_EQ(Seen(0, 15), "ff0000");
}

TEST_F(RenderShaders, MistakesAreNamedOnceAndDrawPlain) {
    AddContent("shaders/Broken.frag", "uniform float _A = 1.0;\n\nvec4 Shade() {\n    return nonsense;\n}\n");
    AddSquareOf("Broken", kRed);
    EXPECT_EQ(Seen(), "ff0000");
    // The reported line is that of the file itself, where the return stands on the fourth.
    EXPECT_THAT(TakeProblems(), AllOf(HasSubstr("shaders/Broken.frag:4:"), HasSubstr("nonsense")));
    EXPECT_EQ(Seen(), "ff0000");
    // The second draw uses the broken shader again but must not report it again.
    EXPECT_EQ(TakeProblems(), "");

    AddSquareOf("Gray", kGreen);
    EXPECT_THAT(TakeProblems(), HasSubstr("Did you mean \"Grey\"?"));
    EXPECT_EQ(Seen(), "00ff00");

    AddContent("materials/odd.material", "<material shader=\"Grey\"\n_Amount=\"1\"/>");
    AddSquareOf("odd", kRed);
    EXPECT_THAT(TakeProblems(), HasSubstr("materials/odd.material:2:"));
}

} // namespace
} // namespace engine
