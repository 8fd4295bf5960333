#include "engine/text/TextMesh.h"

#include "engine/device/Screen.h"
#include "engine/render/Painter.h"
#include "engine/text/TextLayout.h"

namespace engine {
namespace {

float PixelsPerLocalUnit(const Painter& painter, const Transform& toWorld) {
    const float scale = std::max(toWorld.right.Length(), toWorld.up.Length());
    return scale * Screen::Get().Size().y / painter.View().Size().y;
}

template <class ColorOf>
void DrawLayer(Painter& painter, const TextLayout& layout, const TextPaint& paint,
               std::span<const GlyphAtlas::Picture> pictures, Vec2 shift, ColorOf colorOf) {
    const Vec2 right = paint.toWorld.right * layout.FontSize();
    const Vec2 up = paint.toWorld.up * layout.FontSize();
    for (size_t i = 0; i < pictures.size(); ++i) {
        const PlacedGlyph& glyph = layout.Glyphs()[i];
        if (glyph.letter >= paint.letterLimit) break;
        const auto& [sheet, uv, area] = pictures[i];
        if (!sheet) continue;

        const Transform toWorld{right, up, paint.toWorld.Point(glyph.position + shift)};
        const Pixel color = colorOf(glyph);
        const std::span<Vertex> quad = painter.Quads(1, sheet.get(), paint.material);
        quad[0] = {toWorld.Point(area.min), uv.min, color};
        quad[1] = {toWorld.Point({area.min.x, area.max.y}), {uv.min.x, uv.max.y}, color};
        quad[2] = {toWorld.Point(area.max), uv.max, color};
        quad[3] = {toWorld.Point({area.max.x, area.min.y}), {uv.max.x, uv.min.y}, color};
    }
}

} // namespace

Rect TextMesh::Reach(const TextLayout& layout, const TextEffects& effects) {
    const Vec2 overhang = Vec2{1, 1} * (layout.FontSize() * (0.5f + effects.outline / 2));
    const Rect letters{layout.Bounds().min - overhang, layout.Bounds().max + overhang};
    return letters.With({letters.min + effects.shadow, letters.max + effects.shadow});
}

void TextMesh::Draw(Painter& painter, const TextLayout& layout, const TextPaint& paint) {
    const TextEffects& effects = paint.effects;
    const float screenSize = layout.FontSize() * PixelsPerLocalUnit(painter, paint.toWorld);
    if (paint.color.a <= 0 || screenSize <= 0) return;
    if (!painter.Shows(paint.toWorld.Bounds(Reach(layout, effects)))) return;
    const float outline = effects.outlineColor.a > 0 ? effects.outline : 0;
    const Purpose purpose{layout.Revision(), GlyphAtlas::PixelSizeFor(screenSize), outline};
    if (purpose != mPurpose) Fetch(layout.Glyphs(), purpose);

    // What lies under a fading face fades sooner, or it would shine through and muddy it.
    const auto underneath = [fade = paint.color.a * paint.color.a](Color color) {
        return [pixel = Premultiplied(color.WithAlpha(color.a * fade))](const PlacedGlyph&) { return pixel; };
    };
    if (effects.shadowColor.a > 0) {
        const auto& shapes = mOutlines.empty() ? mFaces : mOutlines;
        DrawLayer(painter, layout, paint, shapes, effects.shadow, underneath(effects.shadowColor));
    }
    DrawLayer(painter, layout, paint, mOutlines, {}, underneath(effects.outlineColor));
    DrawLayer(painter, layout, paint, mFaces, {}, [&, own = Premultiplied(paint.color)](const PlacedGlyph& glyph) {
        return glyph.color ? Premultiplied(glyph.color->WithAlpha(paint.color.a)) : own;
    });
}

void TextMesh::Fetch(std::span<const PlacedGlyph> glyphs, const Purpose& purpose) {
    mPurpose = purpose;
    mFaces.clear();
    mOutlines.clear();
    GlyphAtlas& atlas = GlyphAtlas::Get();
    for (const PlacedGlyph& glyph : glyphs) {
        mFaces.push_back(atlas.PictureOf(*glyph.font, glyph.id, purpose.pixelSize, 0));
        if (purpose.outline > 0)
            mOutlines.push_back(atlas.PictureOf(*glyph.font, glyph.id, purpose.pixelSize, purpose.outline));
    }
}

} // namespace engine
