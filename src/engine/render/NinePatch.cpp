#include "engine/render/NinePatch.h"

namespace engine {
namespace {

struct Interval {
    float from;
    float to;
};

/// One column or row of quads.
struct Strip {
    Interval place;
    Interval uv;
};

/// A nine-patch along one of its axes: the first border, the tiles of the middle, the second border.
class Axis {
public:
    /// A `tileLength` of 0 stretches.
    Axis(Interval drawing, Interval outerUv, Interval innerUv, Interval border, float tileLength)
        : mDrawing(drawing), mOuterUv(outerUv), mInnerUv(innerUv) {
        const float length = std::max(drawing.to - drawing.from, 0.0f);
        const float borders = border.from + border.to;
        const float shrink = borders > length ? length / borders : 1;
        const float middle = std::max(length - borders, 0.0f);
        mMiddle.from = drawing.from + border.from * shrink;
        mMiddle.to = middle > 0 ? drawing.to - border.to : mMiddle.from;
        mTileLength = tileLength > 0 ? std::max(tileLength, middle / kMostTiles) : middle;
        mTiles = middle > 0 ? static_cast<int>(std::ceil(middle / mTileLength - kSliver)) : 0;
    }

    template <class Visit> void ForEachStrip(Visit visit) const {
        if (mMiddle.from > mDrawing.from) visit(Strip{{mDrawing.from, mMiddle.from}, {mOuterUv.from, mInnerUv.from}});
        for (int tile = 0; tile < mTiles; ++tile) {
            const float from = TileEdge(tile);
            const float to = tile + 1 < mTiles ? TileEdge(tile + 1) : mMiddle.to;
            visit(Strip{{from, to}, {mInnerUv.from, Lerp(mInnerUv.from, mInnerUv.to, (to - from) / mTileLength)}});
        }
        if (mDrawing.to > mMiddle.to) visit(Strip{{mMiddle.to, mDrawing.to}, {mInnerUv.to, mOuterUv.to}});
    }

private:
    /// Beyond this the tiles grow: a tiny tile on a huge area shall not eat all memory.
    static constexpr float kMostTiles = 256;
    /// So much of a tile is a rounding error.
    static constexpr float kSliver = 1e-4f;

    float TileEdge(int tile) const { return mMiddle.from + static_cast<float>(tile) * mTileLength; }

    Interval mDrawing;
    Interval mOuterUv;
    Interval mInnerUv;
    Interval mMiddle{};
    float mTileLength = 0;
    int mTiles = 0;
};

Interval Across(const Rect& rect) {
    return {rect.min.x, rect.max.x};
}

Interval Upwards(const Rect& rect) {
    return {rect.min.y, rect.max.y};
}

} // namespace

void AppendStretched(std::vector<Vertex>& vertices, const NinePatch& patch, Pixel color) {
    AppendTiled(vertices, patch, {}, color);
}

void AppendTiled(std::vector<Vertex>& vertices, const NinePatch& patch, Vec2 tileSize, Pixel color) {
    const auto& [drawing, outerUv, innerUv, border] = patch;
    const Axis columns(Across(drawing), Across(outerUv), Across(innerUv), {border.x, border.z}, tileSize.x);
    const Axis rows(Upwards(drawing), Upwards(outerUv), Upwards(innerUv), {border.y, border.w}, tileSize.y);
    rows.ForEachStrip([&](const Strip& y) {
        columns.ForEachStrip([&](const Strip& x) {
            // Each corner comes from its own numbers, so that neighbours share it exactly and show no seam.
            vertices.push_back({{x.place.from, y.place.from}, {x.uv.from, y.uv.from}, color});
            vertices.push_back({{x.place.from, y.place.to}, {x.uv.from, y.uv.to}, color});
            vertices.push_back({{x.place.to, y.place.to}, {x.uv.to, y.uv.to}, color});
            vertices.push_back({{x.place.to, y.place.from}, {x.uv.to, y.uv.from}, color});
        });
    });
}

} // namespace engine
