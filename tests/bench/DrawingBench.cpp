// Both sides draw to one pixel only, or a software driver's filling would hide everything else.

#include "bench/BareDriver.h"
#include "engine/Engine.h"
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/device/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/NinePatch.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"

#include <GLES3/gl3.h>

#include <chrono>

namespace engine {
namespace {

// The farthest a sprite's centre may lie from the middle of the screen with all its 16 units in
// view: on a width of 640 it is 312, and 312 + 8 reaches the edge at 320.
constexpr Vec2 kCorner = (kReferenceScreen - Vec2{16, 16}) / 2;

/// A camera, and four sprites of 16 x 16 pixels from one atlas.
class Stage {
public:
    Stage() {
        SceneObject::Create("camera").Add<Camera>();
        mRoot.SetScale(1 / kUIUnitsPerWorldUnit);
        // Each sprite takes a quarter of the 64 pixel wide atlas, which is 16 pixels.
        for (const float left : {0.0f, 0.25f, 0.5f, 0.75f}) {
            mSprites.push_back(std::make_shared<Sprite>(
                Sprite{"", mAtlas, {{left, 1}, {left + 0.25f, 0}}, {16, 16}, {0.5f, 0.5f}, {4, 4, 4, 4}}));
        }
        Draw();
        // Clipping starts after one full frame and lasts as long as the stage. It is state of the
        // GL context, so it holds for the bare driver's drawing as well.
        glEnable(GL_SCISSOR_TEST);
        glScissor(0, 0, 1, 1);
    }
    // Runs before the members are destroyed, while the engine is still there.
    ~Stage() { glDisable(GL_SCISSOR_TEST); }

    SceneObject& Root() { return mRoot; }
    const Asset<Texture>& Atlas() const { return mAtlas; }
    Vec2 AnyPoint() { return kCorner * Vec2{mRandom.Range(-1.0f, 1.0f), mRandom.Range(-1.0f, 1.0f)}; }

    SpriteRenderer& AddSprite() {
        auto& renderer = SceneObject::Create("sprite", &mRoot).Add<SpriteRenderer>();
        renderer.SetSprite(mSprites[mRandom.Next() % mSprites.size()]);
        renderer.Object().SetPosition(AnyPoint());
        return renderer;
    }

    /// Answers their vertices, in world units.
    std::vector<Vertex> AddCrowd(int sprites, int patches) {
        std::vector<Vertex> vertices;
        // The first sprites are plain, the rest are stretched to 120 x 60 as nine patches. The
        // vertices come in the order of creation, while the random orders give the engine sorting
        // to do.
        for (int i = 0; i < sprites + patches; ++i) {
            SpriteRenderer& renderer = AddSprite();
            renderer.SetOrder(mRandom.Range(0, 200));
            if (i >= sprites) renderer.SetSize({120, 60});
            const Sprite& sprite = *renderer.GetSprite();
            // With equal outer and inner uv and no border, this one stands for a plain sprite.
            const NinePatch whole{renderer.WorldBounds(), sprite.uv, sprite.uv};
            // The bounds are in world units, so the border is converted too. One side is enough,
            // as the sprites have 4 on all four.
            const float border = sprite.border.x / kUIUnitsPerWorldUnit;
            const NinePatch nine{whole.drawing, sprite.uv, sprite.InnerUv(), {border, border, border, border}};
            AppendStretched(vertices, i < sprites ? whole : nine, Premultiplied(kWhite));
        }
        return vertices;
    }

    void Draw() {
        ASSERT(mEngine.Draw());
        // Waits until the driver has finished; otherwise the time would cover little more than
        // queueing the commands.
        glFinish();
    }
    void Frame() {
        mEngine.Tick();
        Draw();
    }

private:
    // Declared first, so that it exists when the root object and the atlas are created, and is
    // destroyed last.
    Engine mEngine;
    Random mRandom;
    SceneObject& mRoot = SceneObject::Create("stage");
    Asset<Texture> mAtlas = Texture::FromImage(Image::Filled(64, 16, {200, 100, 50, 255}));
    std::vector<Asset<Sprite>> mSprites;
};

BENCH(drawing) {
    Stage stage;
    const BareDriver bare(stage.AddCrowd(2000, 500), stage.Atlas());
    const double ratio = BestFrameRatio([&] { stage.Frame(); },
                                        [&] {
                                            bare.Upload();
                                            bare.Draw();
                                        });
    bench::AtMost("drawing/bare-driver", ratio, 2);
}

BENCH(mesh) {
    Stage stage;
    auto& renderer = SceneObject::Create("mesh").Add<MeshRenderer>();
    renderer.SetTexture(stage.Atlas());
    renderer.GetMesh().Edit() = stage.AddCrowd(0, 500);
    // The crowd was needed only for its vertices. Without it, the mesh is all that the stage
    // draws.
    stage.Root().DestroyChildren();
    const BareDriver bare(renderer.GetMesh().Edit(), stage.Atlas());
    // The bare side uploads nothing here, unlike in the bench above, because the mesh doesn't
    // change between frames.
    bench::AtMost("resting-mesh/bare-driver", BestFrameRatio([&] { stage.Frame(); }, [&] { bare.Draw(); }), 1.2);
}

class Bouncer : public Component {
public:
    explicit Bouncer(Vec2 velocity) : mVelocity(velocity) {}

    void Update() override {
        const Vec2 next = Object().Position() + mVelocity * kTickSeconds;
        // A step that would cross the edge is turned round before it is taken: 1 unit from the
        // edge with a step of 3, the sprite ends 4 units from it. It stays inside as long as a
        // step is shorter than the area.
        if (std::abs(next.x) > kCorner.x) mVelocity.x = -mVelocity.x;
        if (std::abs(next.y) > kCorner.y) mVelocity.y = -mVelocity.y;
        Object().SetPosition(Object().Position() + mVelocity * kTickSeconds);
    }

private:
    Vec2 mVelocity;
};

// Counts by the wall clock, over all frames, and ends with the bare number: for comparing with other engines.
BENCH(sprites) {
    constexpr int kCount = 10'000;
    Stage stage;
    // Dividing by kCorner brings each axis to between -1 and 1, so speeds reach 300 units a second
    // either way.
    for (int i = 0; i < kCount; ++i) stage.AddSprite().Object().Add<Bouncer>(stage.AnyPoint() / kCorner * 300);
    stage.Frame();

    const auto start = std::chrono::steady_clock::now();
    std::chrono::duration<double> spent{};
    int frames = 0;
    for (; spent.count() < 3; ++frames) {
        stage.Frame();
        spent = std::chrono::steady_clock::now() - start;
    }
    // Divides by the time really spent, as the last frame runs past the 3 seconds: 180 frames in
    // 3.0 seconds give 600,000.
    fmt::print("sprites a second:\n{:.0f}\n", frames * kCount / spent.count());
}

} // namespace
} // namespace engine
