/*
 * Records where an object has been and draws a ribbon through these places. `LateUpdate` advances
 * the trail's own time, adds the current position unless the object rests, and lets `DropOld` cut
 * what is older than `mLife`. `Draw` measures the whole way, then goes from the oldest point to
 * the newest with one quad for each stretch. The points are in the world, so the quads need no
 * transform.
 */
#include "engine/render/TrailRenderer.h"

#include "engine/core/Clock.h"
#include "engine/core/Describe.h"
#include "engine/render/Painter.h"
#include "engine/render/Sprite.h"
#include "engine/scene/SceneObject.h"

namespace engine {

DESCRIBE(TrailRenderer) {
    type.Field("sprite", &TrailRenderer::mSprite);
    type.Field("width", &TrailRenderer::mWidth);
    type.Field("life", &TrailRenderer::mLife);
    type.Field("widthOverLength", &TrailRenderer::mWidthOverLength);
    type.Field("alphaOverLength", &TrailRenderer::mAlphaOverLength);
    type.Field("realTime", &TrailRenderer::mRealTime);
    OPERATION(Clear);
}

void TrailRenderer::OnDeactivated() {
    Renderer::OnDeactivated();
    // Otherwise the ribbon would reach from the old place to wherever the object is activated
    // again.
    Clear();
}

void TrailRenderer::LateUpdate() {
    constexpr float kLeastStep = 1e-3f; // About a pixel. A shorter one has no direction to speak of.
    const float delta = Clock::Get().Delta(mRealTime ? Time::Real : Time::Game);
    mNow += delta;
    const Vec2 position = Object().WorldPosition();
    const bool rests = !mPoints.empty() && Distance(mPoints.back().position, position) < kLeastStep;
    // Without time passing there is no new point, so the times keep rising from point to point.
    // While the object rests, the old points still age and the ribbon shrinks towards it.
    if (!rests && delta > 0) mPoints.push_back({position, mNow});
    DropOld();
}

void TrailRenderer::DropOld() {
    const double end = mNow - std::max(mLife, 0.0f);
    const auto firstYoung = std::ranges::find_if(mPoints, [end](const Point& point) { return point.time > end; });
    // Also catches an empty list, where both are the end; the next line needs a last point.
    if (firstYoung == mPoints.begin()) return;
    // All are too old: the last place stays as a fresh start for the ribbon. A life of zero ends
    // here each time, and a single point draws nothing.
    if (firstYoung == mPoints.end()) return mPoints.assign(1, Point{mPoints.back().position, mNow});
    // The tail's end slides along its last stretch, so that it doesn't shrink in jerks.
    const auto tail = firstYoung - 1;
    // The tail is no younger than `end` and the next point is younger, so the divisor is above
    // zero. With `end` at 0.7 between 0.65 and 0.75 this is 0.5, half the stretch.
    const auto slid = static_cast<float>((end - tail->time) / (firstYoung->time - tail->time));
    *tail = {Lerp(tail->position, firstYoung->position, slid), end};
    mPoints.erase(mPoints.begin(), tail);
}

Vec2 TrailRenderer::SidewaysAt(size_t index) const {
    // Inner points take the direction between both neighbours, which evens out corners. The first
    // and the last have one neighbour and stand in for the other themselves.
    const Vec2 ahead = mPoints[std::min(index + 1, mPoints.size() - 1)].position;
    const Vec2 along = (ahead - mPoints[index > 0 ? index - 1 : 0].position).Normalized();
    return {-along.y, along.x};
}

Rect TrailRenderer::LocalBounds() const {
    const Transform toLocal = Object().ToWorld().Inverse();
    Rect bounds;
    for (const Point& point : mPoints)
        bounds = bounds.With(Rect::Around(toLocal.Point(point.position), {mWidth, mWidth}));
    return bounds;
}

void TrailRenderer::Draw(Painter& painter) {
    float length = 0;
    for (size_t i = 1; i < mPoints.size(); ++i) length += Distance(mPoints[i - 1].position, mPoints[i].position);
    if (length <= 0) return;

    // The root of the area's scale is a mean of both axes: scales of 2 and 8 give 4, so a width of
    // 40 has a half of 80. A mirrored object has a negative determinant, hence `abs`.
    const float halfWidth = mWidth * std::sqrt(std::abs(Object().ToWorld().Determinant())) / 2;
    const Rect uv = mSprite ? mSprite->uv : Rect{{0, 1}, {1, 0}};
    // Its right and left edge at a point that lies so far behind the object.
    const auto edges = [&](size_t index, float behind) {
        const Vec2 side = SidewaysAt(index) * (halfWidth * mWidthOverLength.At(behind / length));
        const Pixel color = Premultiplied(GetColor().WithAlpha(GetColor().a * mAlphaOverLength.At(behind / length)));
        const float u = Lerp(uv.max.x, uv.min.x, behind / length);
        return std::array{Vertex{mPoints[index].position - side, {u, uv.min.y}, color},
                          Vertex{mPoints[index].position + side, {u, uv.max.y}, color}};
    };

    float behind = length;
    auto older = edges(0, behind);
    for (size_t i = 1; i < mPoints.size(); ++i) {
        behind -= Distance(mPoints[i - 1].position, mPoints[i].position);
        const auto newer = edges(i, behind);
        const std::span<Vertex> quad = painter.Quads(1, mSprite ? mSprite->texture.get() : nullptr, GetMaterial());
        // Seen along the way these are lower left, upper left, upper right and lower right, the
        // order of a quad's corners. Neighbouring quads share an edge, so no gap opens between
        // them.
        std::ranges::copy(std::array{older[0], older[1], newer[1], newer[0]}, quad.begin());
        older = newer;
    }
}

} // namespace engine
