#include "engine/text/TextMesh.h"

#include "engine/device/Screen.h"
#include "engine/render/Painter.h"
#include "engine/text/TextLayout.h"

namespace engine {
namespace {

// In sizes, with the widest outline: how far ink may lie from its pen, and outside the bounds of its layout.
constexpr float kGlyphReach = 1.5f;
constexpr float kOverhang = 0.75f;

Rect Widened(const Rect& rect, float margin) {
    return {rect.min - Vec2{margin, margin}, rect.max + Vec2{margin, margin}};
}

float PixelsPerLocalUnit(const Painter& painter, const Transform& toWorld) {
    const float scale = std::max(toWorld.right.Length(), toWorld.up.Length());
    return scale * Screen::Get().Size().y / painter.View().Size().y;
}

void FillQuad(std::span<Vertex> quad, const GlyphAtlas::Picture& picture, const Transform& toWorld, Pixel color) {
    const auto& [sheet, uv, area] = picture;
    quad[0] = {toWorld.Point(area.min), uv.min, color};
    quad[1] = {toWorld.Point({area.min.x, area.max.y}), {uv.min.x, uv.max.y}, color};
    quad[2] = {toWorld.Point(area.max), uv.max, color};
    quad[3] = {toWorld.Point({area.max.x, area.min.y}), {uv.max.x, uv.min.y}, color};
}

} // namespace

Rect TextMesh::Reach(const TextLayout& layout, const TextEffects& effects) {
    const Rect letters = Widened(layout.Bounds(), layout.FontSize() * kOverhang);
    return letters.With({letters.min + effects.shadow, letters.max + effects.shadow});
}

void TextMesh::Draw(Painter& painter, const TextLayout& layout, const TextPaint& paint) {
    const TextEffects& effects = paint.effects;
    if (paint.color.a <= 0 || paint.toWorld.Determinant() == 0) return;
    if (!painter.Shows(paint.toWorld.Bounds(Reach(layout, effects)))) return;

    const int pixelSize = GlyphAtlas::PixelSizeFor(layout.FontSize() * PixelsPerLocalUnit(painter, paint.toWorld));
    const float outline = effects.outlineColor.a > 0 ? effects.outline : 0;
    if (const Purpose purpose{layout.Revision(), pixelSize, outline}; purpose != mPurpose) {
        mPurpose = purpose;
        mFaces.assign(layout.Glyphs().size(), std::nullopt);
        mOutlines.assign(layout.Glyphs().size(), std::nullopt);
    }

    // What lies under a fading face fades sooner, or it would shine through and muddy it.
    const Color fade = kWhite.WithAlpha(paint.color.a * paint.color.a);
    if (effects.shadowColor.a > 0)
        DrawLayer(painter, layout, paint, {mOutlines, outline, effects.shadow, effects.shadowColor * fade});
    if (outline > 0) DrawLayer(painter, layout, paint, {mOutlines, outline, {}, effects.outlineColor * fade});
    DrawLayer(painter, layout, paint, {.pictures = mFaces, .color = paint.color, .takesMarkup = true});
}

void TextMesh::DrawLayer(Painter& painter, const TextLayout& layout, const TextPaint& paint, const Layer& layer) const {
    const float size = layout.FontSize();
    const Rect inView = Widened(paint.toWorld.Inverse().Bounds(painter.View()), size * kGlyphReach);
    const Pixel plain = Premultiplied(layer.color);
    for (size_t i = 0; i < layer.pictures.size(); ++i) {
        const PlacedGlyph& glyph = layout.Glyphs()[i];
        const Vec2 pen = glyph.position + layer.shift;
        if (glyph.letter >= paint.letterLimit || !inView.Contains(pen)) continue;

        std::optional<GlyphAtlas::Picture>& picture = layer.pictures[i];
        if (!picture) picture = GlyphAtlas::Get().PictureOf(*glyph.font, glyph.id, mPurpose.pixelSize, layer.outline);
        if (!picture->sheet) continue;

        const Transform toWorld{paint.toWorld.right * size, paint.toWorld.up * size, paint.toWorld.Point(pen)};
        const bool marked = layer.takesMarkup && glyph.color;
        const Pixel color = marked ? Premultiplied(glyph.color->WithAlpha(layer.color.a)) : plain;
        FillQuad(painter.Quads(1, picture->sheet.get(), paint.material), *picture, toWorld, color);
    }
}

} // namespace engine
