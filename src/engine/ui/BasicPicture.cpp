/*
 * Turns a texture region into coloured quads for a widget. Fill asks the derived class for a
 * Source, lays it out as a nine-patch in DrawingArea, and then drops the middle, cuts to the
 * revealed amount and colours what is left. That order matters: the middle is found while the
 * quads are still whole, and colours come last so that corners made by cutting get theirs too.
 */
#include "engine/ui/BasicPicture.h"

#include "engine/core/Describe.h"
#include "engine/render/NinePatch.h"
#include "engine/render/Texture.h"

namespace engine {
namespace {

/// The points on the side of a line to which `inwards` points.
struct HalfPlane {
    Vec2 point;
    Vec2 inwards;

    // Positive inside, zero on the line, negative outside. Callers use only its sign and ratios,
    // so `inwards` need not have unit length.
    float Depth(const Vertex& vertex) const { return Dot(vertex.position - point, inwards); }
};

/// Appends what lies in the half plane of each quad. Colours are not blended.
void AppendCut(std::vector<Vertex>& kept, std::span<const Vertex> quads, const HalfPlane& half) {
    // Walks around each quad and collects the corners of the part that is kept. `kept` must not be
    // the storage behind `quads`, since it grows while that is read.
    for (size_t first = 0; first < quads.size(); first += kQuadCorners) {
        // Each of the four edges adds at most its first corner and one crossing, hence room for
        // eight.
        std::array<Vertex, 2 * kQuadCorners> outline;
        size_t count = 0;
        for (size_t i = 0; i < kQuadCorners; ++i) {
            const Vertex& from = quads[first + i];
            const Vertex& to = quads[first + (i + 1) % kQuadCorners];
            if (half.Depth(from) >= 0) outline[count++] = from;
            // A product of zero means that an end lies on the line. No crossing is added then, as
            // that end counts as a kept corner itself; this also keeps the division below from
            // being by zero.
            if (half.Depth(from) * half.Depth(to) >= 0) continue;
            // With depths of 3 and -1 the crossing lies 3 / (3 + 1) = 0.75 of the way along the
            // edge.
            const float share = half.Depth(from) / (half.Depth(from) - half.Depth(to));
            outline[count++] = {Lerp(from.position, to.position, share), Lerp(from.uv, to.uv, share), from.color};
        }
        // Splits the outline into quads that fan out from its first corner, repeating the last
        // corner where one is lacking. Five corners give 0,1,2,3 and 0,3,4,4; three give 0,1,2,2;
        // fewer than three give nothing.
        for (size_t i = 1; i + 1 < count; i += 2) {
            kept.insert(kept.end(), {outline[0], outline[i], outline[i + 1], outline[std::min(i + 2, count - 1)]});
        }
    }
}

void RemoveWithin(std::vector<Vertex>& quads, const Rect& hole) {
    size_t kept = 0;
    for (size_t first = 0; first < quads.size(); first += kQuadCorners) {
        // Corners 0 and 2 lie opposite each other, so their mean is the middle of the quad. This
        // holds for whole rectangles, not for pieces that AppendCut has made.
        if (hole.Contains((quads[first].position + quads[first + 2].position) / 2)) continue;
        for (size_t i = 0; i < kQuadCorners; ++i) quads[kept++] = quads[first + i];
    }
    quads.resize(kept);
}

} // namespace

DESCRIBE(BasicPicture) {
    type.Field("fill", &BasicPicture::mFill);
    type.Field("flip", &BasicPicture::mFlip);
    type.Field("hollow", &BasicPicture::mHollow);
    type.Field("keepAspect", &BasicPicture::mKeepAspect);
    type.Field("region", &BasicPicture::mRegion);
    type.Field("reveal", &BasicPicture::mReveal);
    type.Field("amount", &BasicPicture::mAmount);
    type.Field("invert", &BasicPicture::mInvert);
    type.Field("gradientTop", &BasicPicture::mGradientTop);
    type.Field("gradientBottom", &BasicPicture::mGradientBottom);
}

Rect BasicPicture::DrawingArea() const {
    const Source source = GetSource();
    Rect area = Area();
    // A source without width or height has no aspect to keep, and would be divided by.
    if (mKeepAspect && source.size.x > 0 && source.size.y > 0) {
        const Vec2 scale = area.Size() / source.size;
        area = Rect::Around(area.Center(), source.size * std::min(scale.x, scale.y));
    }
    const Vec2 room{std::max(area.Size().x - source.border.x - source.border.z, 0.0f),
                    std::max(area.Size().y - source.border.y - source.border.w, 0.0f)};
    // The region applies only to the room between the borders. An area from 0 to 100 with borders
    // of 10 and a region from 0 to 0.5 has a room of 80 and ends at 100 - 80 * 0.5 = 60: two
    // borders and 40 between them.
    return {area.min + room * mRegion.min, area.max - room * (Vec2{1, 1} - mRegion.max)};
}

void BasicPicture::UploadEarly() const {
    if (const Texture* texture = GetSource().texture) texture->UploadEarly();
}

NinePatch BasicPicture::PatchOf(const Source& source) const {
    NinePatch patch{DrawingArea(), source.uv, source.innerUv, source.border};
    const auto flip = [&patch](float Vec2::* axis, float& firstBorder, float& secondBorder) {
        std::swap(patch.outerUv.min.*axis, patch.outerUv.max.*axis);
        std::swap(patch.innerUv.min.*axis, patch.innerUv.max.*axis);
        // The border widths change places along with the texture coordinates, so that each border
        // is still drawn at its own size.
        std::swap(firstBorder, secondBorder);
    };
    if (mFlip == Flip::Horizontal || mFlip == Flip::Both) flip(&Vec2::x, patch.border.x, patch.border.z);
    if (mFlip == Flip::Vertical || mFlip == Flip::Both) flip(&Vec2::y, patch.border.y, patch.border.w);
    return patch;
}

const Texture* BasicPicture::Fill(std::vector<Vertex>& quads, Color color) {
    const Source source = GetSource();
    if (!source.texture) return nullptr;
    const NinePatch patch = PatchOf(source);
    const Rect& area = patch.drawing;
    const Vec2 lowBorder{patch.border.x, patch.border.y};
    const Vec2 highBorder{patch.border.z, patch.border.w};
    if (mFill == SpriteFill::Tiled) AppendTiled(quads, patch, source.size - lowBorder - highBorder, {});
    else AppendStretched(quads, patch, {});

    if (mHollow) RemoveWithin(quads, {area.min + lowBorder, area.max - highBorder});
    if (mReveal != Reveal::All && mAmount < 1) CutToAmount(quads, area);
    for (Vertex& vertex : quads) {
        // Measured over the whole drawing area, even after a cut, so the gradient does not shift
        // while the amount changes.
        const float height = (vertex.position.y - area.min.y) / area.Size().y;
        vertex.color = Premultiplied(color * Lerp(mGradientBottom, mGradientTop, height));
    }
    return source.texture;
}

void BasicPicture::CutToAmount(std::vector<Vertex>& quads, const Rect& area) const {
    // Shared by all, so that a running clock allocates nothing.
    static std::vector<Vertex> whole;
    static std::vector<Vertex> half;
    // The quads are copied out first, because AppendCut writes its result back into `quads`.
    whole.assign(quads.begin(), quads.end());
    quads.clear();
    if (mAmount <= 0) return;

    const float sign = mInvert ? -1 : 1;
    if (mReveal != Reveal::Radial) {
        const Vec2 growth = (mReveal == Reveal::Horizontal ? Vec2{1, 0} : Vec2{0, 1}) * sign;
        // At an amount of 0.25 the line of a horizontal reveal stands a quarter of the width left
        // of the centre, and what lies to its left is kept. `invert` turns the sign, which mirrors
        // both the line and the kept side.
        return AppendCut(quads, whole, {area.Center() + area.Size() * growth * (mAmount - 0.5f), -growth});
    }
    // The hand cuts the half in which it stands; an earlier half shows whole.
    const HalfPlane firstHalf{area.Center(), {sign, 0}};
    // At 0.25 the angle is 90 degrees, so what lies above the centre is kept; within the right
    // half that is the first quarter clockwise from the top. At 0.75 it is -90, which keeps the
    // lower part of the left half, next to a whole right half.
    const HalfPlane behindHand{area.Center(), UnitVector(180 - 360 * mAmount) * Vec2{sign, 1}};
    if (mAmount > 0.5f) AppendCut(quads, whole, firstHalf);
    half.clear();
    AppendCut(half, whole, mAmount > 0.5f ? HalfPlane{area.Center(), {-sign, 0}} : firstHalf);
    AppendCut(quads, half, behindHand);
}

} // namespace engine
