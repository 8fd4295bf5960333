#pragma once

#include "engine/core/Assets.h"
#include "engine/core/Math.h"
#include "game/frame/Game.h"
#include "game/puzzle/board/spare/background/TileUtil.h"

namespace engine {
class Texture;
}

namespace game {

/// An atlas of equal tiles, each with a margin around it. All sizes are pixels, and 0 if the picture is missing.
class Tileset {
public:
    /// The picture is images/boards/<filename>. A `TileByte` reaches eight tiles each way.
    Tileset(std::string_view filename, int tilesX, int tilesY, int margin);
    virtual ~Tileset() = default;

    virtual TileByte GetEmpty(TileType) const { return 0; }
    virtual TileByte GetSolid(int /*x*/, int /*y*/) const { return 0; }

    const Asset<Texture>& GetTexture() const { return mTexture; }
    int TileW() const { return mTileW; }
    int TileH() const { return mTileH; }
    int StepX() const { return mTileW > 0 ? mTileW + 2 * mMargin : 0; }
    int StepY() const { return mTileH > 0 ? mTileH + 2 * mMargin : 0; }

    /// The texture coordinates (v upwards) for a face's corners, counterclockwise from its lower left. Unturned, the
    /// tile's top edge lies along the face's lower edge.
    std::array<Vec2, 4> CornersOf(TileByte tile) const;

private:
    Asset<Texture> mTexture;
    int mMargin = 0;
    int mTileW = 0;
    int mTileH = 0;
    Vec2 mScale; ///< From pixels to texture coordinates.
};

/// Four by four tiles, laid out like images/boards/simple_1.svg. The floor is chequered.
class SimpleTileset final : public Tileset {
public:
    explicit SimpleTileset(std::string_view filename);

    TileByte GetEmpty(TileType type) const override { return mTiles[static_cast<size_t>(type)]; }
    TileByte GetSolid(int x, int y) const override;

private:
    std::array<TileByte, kTileTypeCount> mTiles{};
};

} // namespace game
