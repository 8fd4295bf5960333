/*
 * Turns the batches of a `Painter` into OpenGL calls. `Begin` must come first, as it sets the
 * blending and the picture size by which clips are scaled. `Submit` uploads the loose quads in one
 * go, then walks the batches and changes only the state that differs from the batch before. Loose
 * quads share one stream buffer, while a mesh keeps a buffer and layout of its own; both take
 * their triangles from the same index buffer.
 */
#include "engine/render/Driver.h"

#include "engine/core/Clock.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/ShaderProgram.h"

#include <GLES3/gl3.h>

#include <array>
#include <bit>

namespace engine {
namespace {

// Two triangles that share the diagonal from corner 0 to corner 2.
constexpr std::array<uint32_t, 6> kQuadIndices{0, 1, 2, 0, 2, 3};

/// OpenGL takes an offset into a buffer as a pointer.
const void* AsPointer(size_t offset) {
    return std::bit_cast<const void*>(offset);
}

GpuObject MakeSampler(GLint wrap) {
    GpuObject sampler(GpuObject::Kind::Sampler);
    glSamplerParameteri(sampler.Id(), GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
    glSamplerParameteri(sampler.Id(), GL_TEXTURE_WRAP_S, wrap);
    glSamplerParameteri(sampler.Id(), GL_TEXTURE_WRAP_T, wrap);
    return sampler;
}

void SetUniform(GLint place, Vec2 first, Vec2 second) {
    glUniform4f(place, first.x, first.y, second.x, second.y);
}

} // namespace

Driver::Driver()
    : mWhite(Texture::FromImage(Image::Filled(1, 1, {255, 255, 255, 255}))),
      mNothing(Texture::FromImage(Image::Filled(1, 1, {}))),
      mClamping(MakeSampler(GL_CLAMP_TO_EDGE)),
      mRepeating(MakeSampler(GL_REPEAT)) {
    // `mIndices` has its initializer in the class, so it already exists here and the layout can
    // refer to it.
    MakeLayout(mStreamLayout, mStream);
}

void Driver::Begin(int width, int height) {
    mSize = {static_cast<float>(width), static_cast<float>(height)};
    // The only blending there is: a shader adds light by giving colour without alpha.
    glEnable(GL_BLEND);
    // The source is added as it is, so its colour must already be multiplied by its alpha: at
    // alpha 0.5 half of the ground remains, at alpha 0 all of it does and the colour comes on top.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

void Driver::Clear(Color color) {
    glClearColor(color.r, color.g, color.b, color.a);
    glClear(GL_COLOR_BUFFER_BIT);
}

int Driver::Submit(const Painter& painter) {
    if (painter.mQuadCount > 0) {
        // Which index buffer is bound is part of the layout, and the upload may refill the indices
        // through that binding. So the layout has to be bound before it.
        glBindVertexArray(mStreamLayout.Id());
        UploadQuads(std::span(painter.mVertices).first(painter.mQuadCount * kQuadCorners), mStream, GL_STREAM_DRAW);
    }
    const Painter::Batch* last = nullptr;
    const ShaderProgram* program = nullptr;
    for (const Painter::Batch& batch : painter.mBatches) {
        // Uniforms belong to a program, and the material also has a say in offset, tint and
        // texture. So a new material sets place, clip and texture again, even if the batch repeats
        // them.
        const bool newMaterial = !last || batch.material != last->material;
        if (newMaterial) program = UseMaterial(batch.material, painter.mView);
        if (!program) return 0;
        if (newMaterial || batch.toWorld != last->toWorld || batch.tint != last->tint)
            SetPlace(*program, batch, painter.mView);
        if (newMaterial || batch.clip != last->clip) SetClip(*program, batch.clip, painter.mView);
        if (newMaterial || batch.texture != last->texture) {
            // The batch's own texture goes before the material's main one. With neither,
            // `BindTexture` gets null and takes white.
            const bool materialGives = !batch.texture && batch.material;
            BindTexture(materialGives ? batch.material->GetTexture(Material::kMainTexture) : batch.texture);
        }
        if (batch.range.mesh) BindMesh(*batch.range.mesh);
        else if (last && last->range.mesh) glBindVertexArray(mStreamLayout.Id());

        // Counts are in indices and offsets in bytes: 3 quads from quad 10 on are 18 indices that
        // start at byte 240, as each quad takes six indices of four bytes.
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(batch.range.quadCount * kQuadIndices.size()), GL_UNSIGNED_INT,
                       AsPointer(batch.range.firstQuad * sizeof(kQuadIndices)));
        last = &batch;
    }
    return static_cast<int>(painter.mBatches.size());
}

void Driver::MakeLayout(GpuObject& layout, GpuObject& buffer) const {
    layout = GpuObject(GpuObject::Kind::VertexArray);
    buffer = GpuObject(GpuObject::Kind::Buffer);
    // While the layout is bound it records the index buffer and, with each attribute pointer, the
    // vertex buffer bound at that moment. Afterwards binding the layout alone is enough to draw.
    // The attributes 0, 1 and 2 are position, uv and colour, with the colour's bytes scaled to 0
    // to 1.
    glBindVertexArray(layout.Id());
    glBindBuffer(GL_ARRAY_BUFFER, buffer.Id());
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, mIndices.Id());
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), AsPointer(offsetof(Vertex, position)));
    glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), AsPointer(offsetof(Vertex, uv)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), AsPointer(offsetof(Vertex, color)));
    for (const GLuint attribute : {0, 1, 2}) glEnableVertexAttribArray(attribute);
}

void Driver::BindMesh(const Mesh& mesh) {
    // The layout is made at the first draw, so a mesh that is never drawn takes nothing from the
    // driver.
    if (!mesh.mLayout) MakeLayout(mesh.mLayout, mesh.mBuffer);
    glBindVertexArray(mesh.mLayout.Id());
    // The vertices go up only while the flag is unset, and this sets it. The layout is bound first
    // for the same reason as in `Submit`.
    if (!std::exchange(mesh.mUploaded, true)) UploadQuads(mesh.mVertices, mesh.mBuffer, GL_DYNAMIC_DRAW);
}

void Driver::UploadQuads(std::span<const Vertex> vertices, const GpuObject& buffer, unsigned usage) {
    glBindBuffer(GL_ARRAY_BUFFER, buffer.Id());
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size_bytes()), vertices.data(), usage);
    GrowIndices(vertices.size() / kQuadCorners);
}

// Needs a layout bound that refers to `mIndices`. Since the buffer keeps its name when it is
// refilled, the layouts made earlier see the longer list too.
void Driver::GrowIndices(size_t quadCount) {
    constexpr size_t kLeastQuads = 4096;
    if (quadCount <= mIndexedQuads) return;
    // Doubling keeps refills rare as the need creeps up: 10 quads make room for 4096, and 5000
    // make room for 10000.
    mIndexedQuads = std::max(2 * quadCount, kLeastQuads);
    std::vector<uint32_t> indices;
    indices.reserve(mIndexedQuads * kQuadIndices.size());
    for (uint32_t quad = 0; quad < mIndexedQuads; ++quad) {
        for (const uint32_t corner : kQuadIndices) indices.push_back(quad * kQuadCorners + corner);
    }
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(std::span(indices).size_bytes()), indices.data(),
                 GL_STATIC_DRAW);
}

const ShaderProgram* Driver::UseMaterial(const Material* material, const Rect& view) {
    // A material without a shader, or whose shader gives no program, falls back to the plain one.
    // `own` stays null then, and the shader's properties are skipped.
    const ShaderProgram* own = material && material->GetShader() ? material->GetShader()->Program() : nullptr;
    const ShaderProgram* program = own ? own : mPlain.Program();
    if (!program) return nullptr;
    glUseProgram(program->Id());
    // A shifted texture reads past its edge and must repeat; an unshifted one is clamped, so that
    // its opposite edge doesn't bleed in.
    glBindSampler(0, material && material->TextureOffset() != Vec2{} ? mRepeating.Id() : mClamping.Id());
    if (own) {
        // Single precision couldn't tell one tick from the next after some days.
        constexpr double kSecondsWrap = 3600;
        const double seconds = std::fmod(Clock::Get().Now(Time::Real), kSecondsWrap);
        glUniform1f(own->Place(ShaderProgram::Seconds), static_cast<float>(seconds));
        // Scale and origin that take a pixel to its place in the world: with 200 pixels over a
        // view 100 wide, a pixel is 0.5 units.
        SetUniform(own->Place(ShaderProgram::PixelToWorld), view.Size() / mSize, view.min);
        SetProperties(*material, *own);
    }
    return program;
}

void Driver::SetProperties(const Material& material, const ShaderProgram& program) const {
    const std::vector<Shader::Property>& properties = material.GetShader()->Properties();
    GLint unit = 0;
    for (size_t i = 0; i < properties.size(); ++i) {
        const GLint place = program.PlaceOfProperty(i);
        const Vec4 value = material.Get(properties[i].name);
        switch (properties[i].type) {
        case Shader::Property::Type::Number: glUniform1f(place, value.x); break;
        case Shader::Property::Type::Vector: glUniform4f(place, value.x, value.y, value.z, value.w); break;
        case Shader::Property::Type::Texture:
            // Unit 0 belongs to the main texture, so the properties' textures count from 1.
            glUniform1i(place, ++unit);
            glBindSampler(unit, mRepeating.Id());
            glActiveTexture(GL_TEXTURE0 + unit);
            BindTexture(material.GetTexture(properties[i].name));
            // `BindTexture` binds to whichever unit is active, and `Submit` binds the main texture
            // after this, so unit 0 must be active again.
            glActiveTexture(GL_TEXTURE0);
            break;
        }
    }
}

void Driver::SetPlace(const ShaderProgram& program, const Painter::Batch& batch, const Rect& view) const {
    // OpenGL's screen runs from -1 to 1, hence the 2. For a view from 0 to 100 the scale is 0.02
    // and the shift -1, so 100 lands on 1.
    const Vec2 scale = Vec2{2, 2} / view.Size();
    const Transform toScreen = Transform::From(-view.Center() * scale, 0, scale) * batch.toWorld;
    const Vec2 offset = batch.material ? batch.material->TextureOffset() : Vec2{};
    SetUniform(program.Place(ShaderProgram::Axes), toScreen.right, toScreen.up);
    // Whole repeats look the same, so only the fraction is sent, which keeps it precise: an offset
    // of (2.25, 0.5) becomes (0.25, -0.5).
    SetUniform(program.Place(ShaderProgram::Shift), toScreen.origin,
               {std::fmod(offset.x, 1.0f), -std::fmod(offset.y, 1.0f)});

    const Color tint = batch.material ? batch.tint * batch.material->GetColor() : batch.tint;
    // Only alpha is clamped; colours above 1 pass through. A tint of (1, 0.5, 0, 0.5) goes out
    // premultiplied as (0.5, 0.25, 0, 0.5).
    const float alpha = Clamp01(tint.a);
    glUniform4f(program.Place(ShaderProgram::Tint), tint.r * alpha, tint.g * alpha, tint.b * alpha, alpha);
}

void Driver::SetClip(const ShaderProgram& program, const Clip& clip, const Rect& view) const {
    const Vec2 pixelsPerUnit = mSize / view.Size();
    // A pixel's middle lies half a pixel inside a hard edge, and shall show in full.
    const auto slopes = [&](Vec2 softness) {
        const Vec2 pixels = softness * pixelsPerUnit;
        // The share gained per pixel inward: a softness of 10 pixels gives 0.1. A softness of 0
        // gives 2, which reaches 1 after half a pixel and also avoids a division by zero.
        return Vec2{1 / std::max(pixels.x, 0.5f), 1 / std::max(pixels.y, 0.5f)};
    };
    SetUniform(program.Place(ShaderProgram::ClipEdges), (clip.area.min - view.min) * pixelsPerUnit,
               (clip.area.max - view.min) * pixelsPerUnit);
    // Right and top slopes are negative, so that the distance from an edge times its slope is
    // positive inside on all four sides.
    SetUniform(program.Place(ShaderProgram::ClipSlopes), slopes({clip.softness.x, clip.softness.y}),
               -slopes({clip.softness.z, clip.softness.w}));
}

void Driver::BindTexture(const Texture* texture) const {
    // White stands in for no texture, while one that isn't decoded yet draws as the clear pixel
    // and so adds nothing to the picture.
    if (!texture) texture = mWhite.get();
    (texture->IsDecoded() ? *texture : *mNothing).Bind();
}

} // namespace engine
