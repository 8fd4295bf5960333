/*
 * Draws one sprite around its object's pivot. `Draw` takes the sprite's bounds at the size in
 * force, mirrors them before the object's own transform applies, and stops if the painter doesn't
 * show that place. Without a set size it writes a single quad; with one, `DrawPatch` builds a
 * nine-patch.
 */
#include "engine/render/SpriteRenderer.h"

#include "engine/core/Describe.h"
#include "engine/render/NinePatch.h"
#include "engine/render/Painter.h"
#include "engine/render/Sprite.h"
#include "engine/scene/SceneObject.h"

namespace engine {

DESCRIBE(SpriteRenderer) {
    type.Field("sprite", &SpriteRenderer::mSprite);
    type.Field("size", &SpriteRenderer::mSize);
    type.Field("fill", &SpriteRenderer::mFill);
    type.Field("flip", &SpriteRenderer::mFlip);
}

void SpriteRenderer::SetSprite(std::string_view name) {
    mSprite = name.empty() ? nullptr : Assets::Get().Load<Sprite>(name);
}

Vec2 SpriteRenderer::Size() const {
    // Only zero on both axes counts as unset: (0, 50) is taken as it is.
    return mSprite && mSize == Vec2{} ? mSprite->size : mSize;
}

Transform SpriteRenderer::Mirror() const {
    const auto sign = [this](Flip axis) { return mFlip == axis || mFlip == Flip::Both ? -1.0f : 1.0f; };
    // A scale of -1 mirrors around the local origin, which is the pivot. With the pivot at a
    // quarter of a width of 40, x from -10 to 30 becomes -30 to 10.
    return Transform::From({}, 0, {sign(Flip::Horizontal), sign(Flip::Vertical)});
}

Rect SpriteRenderer::LocalBounds() const {
    return mSprite ? Mirror().Bounds(mSprite->Bounds(Size())) : Rect();
}

void SpriteRenderer::Draw(Painter& painter) {
    if (!mSprite || GetColor().a <= 0) return;
    const Rect rect = mSprite->Bounds(Size());
    const Transform toWorld = mFlip == Flip::None ? Object().ToWorld() : Object().ToWorld() * Mirror();
    if (!painter.Shows(toWorld.Bounds(rect))) return;

    if (mSize != Vec2{}) return DrawPatch(painter, rect, toWorld);
    const std::span<Vertex> quad = painter.Quads(1, mSprite->texture.get(), GetMaterial());
    FillQuad(quad, rect, mSprite->uv, Premultiplied(GetColor()), toWorld);
}

void SpriteRenderer::DrawPatch(Painter& painter, const Rect& rect, const Transform& toWorld) const {
    // Each call overwrites it, so drawing has to stay on one thread.
    static std::vector<Vertex> vertices; // Shared by all, so that none allocates.
    vertices.clear();
    const Vec4 border = mSprite->border;
    const NinePatch patch{rect, mSprite->uv, mSprite->InnerUv(), border};
    // The middle's own size without the borders: 30 by 40 with borders of 10 leaves 10 by 20.
    const Vec2 middle = mSprite->size - Vec2{border.x + border.z, border.y + border.w};
    if (mFill == SpriteFill::Tiled) AppendTiled(vertices, patch, middle, Premultiplied(GetColor()));
    else AppendStretched(vertices, patch, Premultiplied(GetColor()));
    painter.Quads(vertices, toWorld, mSprite->texture.get(), GetMaterial());
}

} // namespace engine
