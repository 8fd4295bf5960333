/*
 * Turns a layout into textured quads, either straight into a painter or into a vector that is
 * kept. Both ways go through Fill, which forgets its pictures if layout, pixel size or outline
 * changed, and then runs FillLayer for shadow, outline and face, from back to front. The caller's
 * `room` hands out the vertices, and FillLayer fetches missing pictures as it goes.
 */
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

int TextMesh::PixelSizeIn(const Painter& painter, const TextLayout& layout, const Transform& toWorld) {
    // The longer axis counts, so that stretched text has enough pixels along it. Size 40 at scale
    // 2, in a view 540 high on a screen 1080 high, asks for 40 * 2 * 2 = 160 pixels.
    const float scale = std::sqrt(std::max(toWorld.right.LengthSquared(), toWorld.up.LengthSquared()));
    return GlyphAtlas::PixelSizeFor(layout.FontSize() * (scale * Screen::Get().Size().y / painter.View().Size().y));
}

void TextMesh::Draw(Painter& painter, const TextLayout& layout, const TextPaint& paint) {
    // A transform without area has no inverse, which the view in layout space needs below.
    if (paint.color.a <= 0 || paint.toWorld.Determinant() == 0) return;
    if (!painter.Shows(paint.toWorld.Bounds(Reach(layout, paint.effects)))) return;

    // Pens are tested, not ink: the margin keeps glyphs whose pen is outside the view while their
    // ink reaches in.
    const Rect inView = Widened(paint.toWorld.Inverse().Bounds(painter.View()), layout.FontSize() * kGlyphReach);
    Fill(layout, paint, PixelSizeIn(painter, layout, paint.toWorld), inView,
         [&](const Texture* sheet) { return painter.Quads(1, sheet, paint.material); });
}

const Texture* TextMesh::Append(std::vector<Vertex>& quads, const TextLayout& layout, const TextPaint& paint,
                                int pixelSize) {
    const Texture* first = nullptr;
    bool several = false;
    Fill(layout, paint, pixelSize, Clip().area, [&](const Texture* sheet) {
        if (!first) first = sheet;
        several |= sheet != first;
        // Growing may move the vertices, so a span holds only until the next call. FillQuad has
        // filled it by then.
        quads.resize(quads.size() + kQuadCorners);
        return std::span(quads).last(kQuadCorners);
    });
    // The quads stay appended even if the answer is null because of several sheets.
    return several ? nullptr : first;
}

template <class Room>
void TextMesh::Fill(const TextLayout& layout, const TextPaint& paint, int pixelSize, const Rect& inView, Room room) {
    const TextEffects& effects = paint.effects;
    const float outline = effects.outlineColor.a > 0 ? effects.outline : 0;
    // Only the revision is compared, not the layout itself, so a mesh has to stay with one layout.
    if (const Purpose purpose{layout.Revision(), pixelSize, outline}; purpose != mPurpose) {
        mPurpose = purpose;
        mFaces.assign(layout.Glyphs().size(), std::nullopt);
        mOutlines.assign(layout.Glyphs().size(), std::nullopt);
    }

    // What lies under a fading face fades sooner, or it would shine through and muddy it.
    const Color fade = kWhite.WithAlpha(paint.color.a * paint.color.a);
    const auto fill = [&](const Layer& layer) { FillLayer(layout, paint, layer, inView, room); };
    // A text alpha of 0.5 leaves 0.25 for the effects. The shadow shares its pictures with the
    // outline, so it is as wide as the outlined letter.
    if (effects.shadowColor.a > 0) fill({mOutlines, outline, effects.shadow, effects.shadowColor * fade});
    if (outline > 0) fill({mOutlines, outline, {}, effects.outlineColor * fade});
    fill({.pictures = mFaces, .color = paint.color, .takesMarkup = true});
}

template <class Room>
void TextMesh::FillLayer(const TextLayout& layout, const TextPaint& paint, const Layer& layer, const Rect& inView,
                         Room room) const {
    const float size = layout.FontSize();
    const Pixel plain = Premultiplied(layer.color);
    for (size_t i = 0; i < layer.pictures.size(); ++i) {
        const PlacedGlyph& glyph = layout.Glyphs()[i];
        const Vec2 pen = glyph.position + layer.shift;
        if (glyph.letter >= paint.letterLimit || !inView.Contains(pen)) continue;

        std::optional<GlyphAtlas::Picture>& picture = layer.pictures[i];
        // Stored through the layer's reference in the mesh itself, so the next drawing finds it
        // there.
        if (!picture) picture = GlyphAtlas::Get().PictureOf(*glyph.font, glyph.id, mPurpose.pixelSize, layer.outline);
        if (!picture->sheet) continue;

        // The area of a picture is in sizes, so the axes are scaled by the font size.
        const Transform toWorld{paint.toWorld.right * size, paint.toWorld.up * size, paint.toWorld.Point(pen)};
        const bool marked = layer.takesMarkup && glyph.color;
        // Markup replaces the colour but not the alpha, so marked letters fade with the rest.
        const Pixel color = marked ? Premultiplied(glyph.color->WithAlpha(layer.color.a)) : plain;
        FillQuad(room(picture->sheet.get()), *picture, toWorld, color);
    }
}

} // namespace engine
