// Both sides draw to one pixel only, or a software driver's filling would hide everything else.

#include "bench/Bench.h"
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

#include <bit>
#include <chrono>

namespace engine {
namespace {

constexpr int kRounds = 40;
constexpr Vec2 kCorner = (kReferenceScreen - Vec2{16, 16}) / 2;

/// A camera, and four sprites of 16 x 16 pixels from one atlas.
class Stage {
public:
    Stage() {
        SceneObject::Create("camera").Add<Camera>();
        mRoot.SetScale(1 / kUIUnitsPerWorldUnit);
        for (const float left : {0.0f, 0.25f, 0.5f, 0.75f}) {
            mSprites.push_back(std::make_shared<Sprite>(
                Sprite{"", mAtlas, {{left, 1}, {left + 0.25f, 0}}, {16, 16}, {0.5f, 0.5f}, {4, 4, 4, 4}}));
        }
        Draw();
        glEnable(GL_SCISSOR_TEST);
        glScissor(0, 0, 1, 1);
    }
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
        for (int i = 0; i < sprites + patches; ++i) {
            SpriteRenderer& renderer = AddSprite();
            renderer.SetOrder(mRandom.Range(0, 200));
            if (i >= sprites) renderer.SetSize({120, 60});
            const Sprite& sprite = *renderer.GetSprite();
            const NinePatch whole{renderer.WorldBounds(), sprite.uv, sprite.uv};
            const float border = sprite.border.x / kUIUnitsPerWorldUnit;
            const NinePatch nine{whole.drawing, sprite.uv, sprite.InnerUv(), {border, border, border, border}};
            AppendStretched(vertices, i < sprites ? whole : nine, Premultiplied(kWhite));
        }
        return vertices;
    }

    void Draw() {
        ASSERT(mEngine.Draw());
        glFinish();
    }
    void Frame() {
        mEngine.Tick();
        Draw();
    }

private:
    Engine mEngine;
    Random mRandom;
    SceneObject& mRoot = SceneObject::Create("stage");
    Asset<Texture> mAtlas = Texture::FromImage(Image::Filled(64, 16, {200, 100, 50, 255}));
    std::vector<Asset<Sprite>> mSprites;
};

/// The least that the driver needs to draw these quads: its own small shader, one buffer, one call.
class BareDriver {
public:
    BareDriver(std::vector<Vertex> vertices, Asset<Texture> texture)
        : mVertices(std::move(vertices)), mTexture(std::move(texture)) {
        Attach(GL_VERTEX_SHADER, "layout(location = 0) in vec2 p; layout(location = 1) in vec2 t;"
                                 "layout(location = 2) in vec4 c; out vec2 uv; out vec4 tint;"
                                 "void main() { gl_Position = vec4(p.x / 0.5625, p.y, 0, 1); uv = t; tint = c; }");
        Attach(GL_FRAGMENT_SHADER, "in vec2 uv; in vec4 tint; uniform sampler2D picture; out vec4 color;"
                                   "void main() { color = texture(picture, uv) * tint; }");
        glLinkProgram(mProgram.Id());

        std::vector<uint32_t> indices;
        for (uint32_t first = 0; first < mVertices.size(); first += 4)
            indices.insert(indices.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
        glBindVertexArray(mLayout.Id());
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, mIndices.Id());
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, std::ssize(indices) * 4, indices.data(), GL_STATIC_DRAW);
        Upload();
        glVertexAttribPointer(0, 2, GL_FLOAT, false, sizeof(Vertex), nullptr);
        glVertexAttribPointer(1, 2, GL_FLOAT, false, sizeof(Vertex), std::bit_cast<void*>(offsetof(Vertex, uv)));
        glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, true, sizeof(Vertex),
                              std::bit_cast<void*>(offsetof(Vertex, color)));
        for (const GLuint attribute : {0, 1, 2}) glEnableVertexAttribArray(attribute);
    }

    void Upload() const {
        glBindBuffer(GL_ARRAY_BUFFER, mBuffer.Id());
        glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(std::span(mVertices).size_bytes()), mVertices.data(),
                     GL_STREAM_DRAW);
    }

    void Draw() const {
        glClear(GL_COLOR_BUFFER_BIT);
        glUseProgram(mProgram.Id());
        glBindVertexArray(mLayout.Id());
        mTexture->Bind();
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(mVertices.size() / 4 * 6), GL_UNSIGNED_INT, nullptr);
        glFinish();
        ASSERT(glGetError() == GL_NO_ERROR);
    }

private:
    void Attach(GLenum stage, const char* code) const {
        const char* pieces[] = {"#version 300 es\nprecision highp float;\n", code};
        const GLuint shader = glCreateShader(stage);
        glShaderSource(shader, 2, pieces, nullptr);
        glCompileShader(shader);
        glAttachShader(mProgram.Id(), shader);
        glDeleteShader(shader);
    }

    std::vector<Vertex> mVertices;
    Asset<Texture> mTexture;
    GpuObject mProgram{GpuObject::Kind::Program};
    GpuObject mLayout{GpuObject::Kind::VertexArray};
    GpuObject mBuffer{GpuObject::Kind::Buffer};
    GpuObject mIndices{GpuObject::Kind::Buffer};
};

/// A change of shader costs a software driver more than all else, so each side has an untimed frame first.
double BestFrameRatio(const std::function<void()>& ours, const std::function<void()>& bare) {
    return bench::BestRatio(
        kRounds, [&] { return ours(), bench::Time(ours); }, [&] { return bare(), bench::Time(bare); });
}

BENCH(drawing) {
    Stage stage;
    const BareDriver bare(stage.AddCrowd(2000, 500), stage.Atlas());
    const double ratio = BestFrameRatio([&] { stage.Frame(); }, [&] { bare.Upload(), bare.Draw(); });
    bench::AtMost("drawing/bare-driver", ratio, 2);
}

BENCH(mesh) {
    Stage stage;
    auto& renderer = SceneObject::Create("mesh").Add<MeshRenderer>();
    renderer.SetTexture(stage.Atlas());
    renderer.GetMesh().Edit() = stage.AddCrowd(0, 500);
    stage.Root().DestroyChildren();
    const BareDriver bare(renderer.GetMesh().Edit(), stage.Atlas());
    bench::AtMost("resting-mesh/bare-driver", BestFrameRatio([&] { stage.Frame(); }, [&] { bare.Draw(); }), 1.2);
}

class Bouncer : public Component {
public:
    explicit Bouncer(Vec2 velocity) : mVelocity(velocity) {}

    void Update() override {
        const Vec2 next = Object().Position() + mVelocity * kTickSeconds;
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
    for (int i = 0; i < kCount; ++i) stage.AddSprite().Object().Add<Bouncer>(stage.AnyPoint() / kCorner * 300);
    stage.Frame();

    const auto start = std::chrono::steady_clock::now();
    std::chrono::duration<double> spent{};
    int frames = 0;
    for (; spent.count() < 3; ++frames) {
        stage.Frame();
        spent = std::chrono::steady_clock::now() - start;
    }
    fmt::print("sprites a second:\n{:.0f}\n", frames * kCount / spent.count());
}

} // namespace
} // namespace engine
