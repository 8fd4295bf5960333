/*
 * Gives rendering tests a tiny headless engine and turns what it draws into strings to compare.
 * The engine starts first, with the small screen, and then the members make the stage, the camera
 * and the shared white square. Seen draws a new frame before it reads a pixel, so a test can
 * change the scene and look at once.
 */
#pragma once

#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "support/EngineTest.h"

namespace engine {

constexpr Color kRed{1, 0, 0};
constexpr Color kGreen{0, 1, 0};
constexpr Color kBlue{0, 0, 1};

/// A small black screen, and a stage on which one unit is one pixel, counted from the screen's middle.
class DrawingTest : public EngineTest {
protected:
    static constexpr int kWidth = 54;
    static constexpr int kHeight = 96;
    // The camera shows 2 world units over the screen's height, here 96 pixels.
    static constexpr float kWorldUnitsPerPixel = 2.0f / kHeight;

    DrawingTest() : EngineTest(SmallScreen()) { mStage.SetScale(kWorldUnitsPerPixel); }

    static Asset<Sprite> SpriteOf(Image image, Vec4 border = {}) {
        // Read before the image is moved from below.
        const Vec2 size{static_cast<float>(image.width), static_cast<float>(image.height)};
        return std::make_shared<Sprite>(
            Sprite{"made", Texture::FromImage(std::move(image)), {{0, 1}, {1, 0}}, size, {0.5f, 0.5f}, border});
    }

    /// 20 x 20 pixels.
    SpriteRenderer& AddSquare(Color color, SceneObject* parent = nullptr) {
        auto& square = SceneObject::Create("square", parent ? parent : &mStage).Add<SpriteRenderer>();
        square.SetSprite(mSquare);
        square.SetColor(color);
        return square;
    }

    /// Draws, and answers the pixel whose lower left corner is at x, y as "rrggbb".
    std::string Seen(int x = 0, int y = 0) {
        const Result<> drawn = GetEngine().Draw();
        // The reason matches no colour, so a failed draw shows up in the test's message.
        if (!drawn) return drawn.Reason();
        // Rows count from the top: 0, 0 is column 27 of row 47.
        const Pixel pixel = Graphics::Get().ReadPicture().At(kWidth / 2 + x, kHeight / 2 - 1 - y);
        return fmt::format("{:02x}{:02x}{:02x}", pixel.r, pixel.g, pixel.b);
    }

    SceneObject& mStage = SceneObject::Create("stage");
    Camera& mCamera = SceneObject::Create("camera").Add<Camera>();
    Asset<Sprite> mSquare = SpriteOf(Image::Filled(20, 20, {255, 255, 255, 255}));

private:
    // Static, because it runs before the members exist.
    static EngineOptions SmallScreen() {
        EngineOptions options = HeadlessOptions();
        options.screenWidth = kWidth;
        options.screenHeight = kHeight;
        return options;
    }
};

} // namespace engine
