/*
 * Lays out a ribbon's mesh when the object is created. `SmoothLine` turns the points or the arc
 * into a fine polyline, `Walk` picks places at even distances along it, and one of the `Lay`
 * methods puts quads on those places. They rely on what `Walk` promises: the number of places is a
 * multiple of `steps`, plus one, so a repetition begins at each multiple of `steps` and the last
 * one ends with the line.
 */
#include "engine/render/RibbonRenderer.h"

#include "engine/core/Describe.h"
#include "engine/render/Sprite.h"

namespace engine {
namespace {

/// Short enough that a bend shows no corners, in the ribbon's units.
constexpr float kLongestQuad = 12;

/// Through `b` and `c`, with what comes before and after them.
Vec2 Between(Vec2 a, Vec2 b, Vec2 c, Vec2 d, float t) {
    // A Catmull-Rom spline: t = 0 gives `b` and t = 1 gives `c`. The slope at `b` is (c - a) / 2,
    // which the piece before it also ends with, so the pieces join without a kink.
    const float t2 = t * t;
    const float t3 = t2 * t;
    return (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * t2 + (b * 3 - a - c * 3 + d) * t3) / 2;
}

} // namespace

DESCRIBE(RibbonRenderer) {
    type.Field("sprite", &RibbonRenderer::mSprite);
    type.Field("line", &RibbonRenderer::mLine);
    type.Field("arc", &RibbonRenderer::mArc);
    type.Field("style", &RibbonRenderer::mStyle);
    type.Field("width", &RibbonRenderer::mWidth);
    type.Field("step", &RibbonRenderer::mStep);
    type.Field("colorAlong", &RibbonRenderer::mColorAlong);
}

void RibbonRenderer::CheckTemplate(std::vector<std::string>& complaints) const {
    // A row needs the sprite itself, whatever the width; a filled inside needs neither, as the
    // line gives its extent.
    if (!mSprite && (mStyle == RibbonStyle::Row || (mStyle != RibbonStyle::Inside && mWidth <= 0)))
        complaints.push_back("a ribbon needs a sprite, or a width");
    if (mLine.size() < 2 && mArc == Vec2{}) complaints.push_back("a ribbon needs a line or an arc");
}

void RibbonRenderer::OnCreated() {
    if (mLine.size() < 2 && mArc == Vec2{}) return;
    if (mSprite) SetTexture(mSprite->texture);
    const Way way = Walk();
    if (mStyle == RibbonStyle::Inside) LayInside(way);
    else if (mStyle != RibbonStyle::Row) LayStrip(way);
    else if (mSprite) LayRow(way);
}

Rect RibbonRenderer::Uv() const {
    // Without a sprite min.y is greater than max.y, so a strip's lower edge gets v = 1 and its
    // upper edge v = 0.
    return mSprite ? mSprite->uv : Rect{{0, 1}, {1, 0}};
}

std::vector<Vec2> RibbonRenderer::SmoothLine() const {
    constexpr int kArcParts = 96;
    constexpr int kParts = 16; // From point to point.
    std::vector<Vec2> line;
    if (mLine.empty()) {
        // From 180 to 360 degrees: (-x, 0), down through (0, -y), to (x, 0).
        for (int i = 0; i <= kArcParts; ++i) line.push_back(mArc * UnitVector(180 + 180.0f * i / kArcParts));
        return line;
    }
    // At both ends the missing neighbour is replaced by the end point itself. Three points give 2
    // × 16 + 1 = 33 places; the last is added after the loop, because each piece stops short of t
    // = 1.
    const auto point = [this](size_t index) { return mLine[std::min(index, mLine.size() - 1)]; };
    for (size_t i = 0; i + 1 < mLine.size(); ++i) {
        for (int part = 0; part < kParts; ++part) {
            const float t = static_cast<float>(part) / kParts;
            line.push_back(Between(point(i > 0 ? i - 1 : 0), point(i), point(i + 1), point(i + 2), t));
        }
    }
    line.push_back(mLine.back());
    return line;
}

RibbonRenderer::Way RibbonRenderer::Walk() const {
    const std::vector<Vec2> line = SmoothLine();
    float length = 0;
    for (size_t i = 1; i < line.size(); ++i) length += Distance(line[i - 1], line[i]);

    const float step = mStep > 0 ? mStep : mSprite ? mSprite->size.x : kLongestQuad;
    // Rounded to whole repetitions, at least one. A length of 100 with a step of 30 gives 3
    // repetitions of 33.3; the step needs ceil(30 / 12) = 3 quads, so there are 9 quads and 10
    // places.
    const auto repetitions = static_cast<size_t>(std::max(1.0f, std::round(length / step)));
    Way way{{}, static_cast<size_t>(std::ceil(step / kLongestQuad))};
    const size_t count = repetitions * way.steps;

    size_t next = 1;
    float walked = 0; // To the point before `next`.
    for (size_t i = 0; i <= count; ++i) {
        const float goal = length * static_cast<float>(i) / static_cast<float>(count);
        float part = Distance(line[next - 1], line[next]);
        // `next` never goes back, as the goals only grow, so the line is walked once. It stops at
        // the last point even if rounding puts the last goal a little beyond the summed length.
        while (walked + part < goal && next + 1 < line.size()) {
            walked += part;
            ++next;
            part = Distance(line[next - 1], line[next]);
        }
        // Two equal points in a row have no length between them, and dividing by it must be
        // avoided.
        way.places.push_back(Lerp(line[next - 1], line[next], part > 0 ? Clamp01((goal - walked) / part) : 0));
    }
    return way;
}

Pixel RibbonRenderer::ColorAt(float fraction) const {
    if (mColorAlong.empty()) return Premultiplied({});
    // With three colours, 0.25 gives place 0.5, halfway from the first to the second. At 1 the
    // place is the last colour itself, so `after` is clamped to stay in the list.
    const float place = fraction * static_cast<float>(mColorAlong.size() - 1);
    const auto before = std::min(static_cast<size_t>(place), mColorAlong.size() - 1);
    const size_t after = std::min(before + 1, mColorAlong.size() - 1);
    return Premultiplied(Lerp(mColorAlong[before], mColorAlong[after], place - static_cast<float>(before)));
}

void RibbonRenderer::LayStrip(const Way& way) {
    const auto& [places, steps] = way;
    const float width = mWidth > 0 || !mSprite ? mWidth : mSprite->size.y;
    const auto edgesAt = [&](size_t i) {
        if (mStyle == RibbonStyle::Hanging) return std::pair{places[i], places[i] - Vec2{0, width}};
        // The direction comes from the neighbours on both sides, so two quads that meet share the
        // same edge and leave no gap in a bend. The side is that direction turned left: "upper" is
        // up for a line that runs to the right.
        const Vec2 ahead = places[std::min(i + 1, places.size() - 1)] - places[i > 0 ? i - 1 : 0];
        const Vec2 side = Vec2{-ahead.y, ahead.x}.Normalized() * (width / 2);
        return std::pair{places[i] + side, places[i] - side};
    };
    const Rect uv = Uv();
    const auto last = static_cast<float>(places.size() - 1);
    std::vector<Vertex>& vertices = GetMesh().Edit();
    for (size_t i = 0; i + 1 < places.size(); ++i) {
        const auto across = [&](size_t step) {
            return Lerp(uv.min.x, uv.max.x, static_cast<float>(step) / static_cast<float>(steps));
        };
        const float left = across(i % steps);
        // Not (i + 1) % steps, which would be 0 at the end of a repetition and run the sprite
        // backwards. With 3 steps the quads cover 0 to 1/3, 1/3 to 2/3 and 2/3 to 1, then begin
        // again at 0.
        const float right = across(i % steps + 1);
        const auto [upperLeft, lowerLeft] = edgesAt(i);
        const auto [upperRight, lowerRight] = edgesAt(i + 1);
        const Pixel color = ColorAt(static_cast<float>(i) / last);
        const Pixel nextColor = ColorAt(static_cast<float>(i + 1) / last);
        vertices.push_back({lowerLeft, {left, uv.min.y}, color});
        vertices.push_back({upperLeft, {left, uv.max.y}, color});
        vertices.push_back({upperRight, {right, uv.max.y}, nextColor});
        vertices.push_back({lowerRight, {right, uv.min.y}, nextColor});
    }
}

void RibbonRenderer::LayRow(const Way& way) {
    const auto last = static_cast<float>(way.places.size() - 1);
    std::vector<Vertex>& vertices = GetMesh().Edit();
    // Both ends of the line get a copy, so 3 repetitions make 4 copies.
    for (size_t i = 0; i < way.places.size(); i += way.steps) {
        vertices.resize(vertices.size() + kQuadCorners);
        // The span is taken anew after each `resize`, which may move the vertices.
        FillQuad(std::span(vertices).last(kQuadCorners), mSprite->Bounds(mSprite->size), mSprite->uv,
                 ColorAt(static_cast<float>(i) / last), Transform::From(way.places[i], 0, {1, 1}));
    }
}

void RibbonRenderer::LayInside(const Way& way) {
    Rect bounds{way.places[0], way.places[0]};
    for (const Vec2 place : way.places) bounds = bounds.With({place, place});
    const Rect uv = Uv();
    const auto corner = [&](Vec2 place) {
        const Vec2 part = (place - bounds.min) / bounds.Size();
        return Vertex{place, uv.min + uv.Size() * part, ColorAt(0)};
    };
    std::vector<Vertex>& vertices = GetMesh().Edit();
    // A fan around the middle of the bounds. The doubled last corner flattens each quad to a
    // triangle, and the remainder leads from the last place back to the first, which closes an
    // open line.
    for (size_t i = 0; i < way.places.size(); ++i) {
        const Vertex next = corner(way.places[(i + 1) % way.places.size()]);
        vertices.insert(vertices.end(), {corner(bounds.Center()), corner(way.places[i]), next, next});
    }
}

} // namespace engine
