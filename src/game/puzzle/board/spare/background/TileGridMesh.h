#pragma once

#include "engine/render/MeshRenderer.h"
#include "game/puzzle/board/spare/background/TileGrid.h"
#include "game/puzzle/board/spare/background/TileGridShader.h"
#include "game/puzzle/board/spare/background/Tileset.h"

namespace game {

/// Draws a floor tile in each solid cell of a grid, and a rim in each empty cell beside one. A cell is one unit wide,
/// and cell (0, 0) begins at the object's origin. Faces are packed row by row from the bottom; those left over are
/// empty.
class TileGridMesh final : public MeshRenderer {
    COMPONENT(TileGridMesh, MeshRenderer);

public:
    /// Whether rims are also drawn in one more column at each side, and in one more row at each end.
    struct Borders {
        bool columns = true;
        bool rows = true;
    };

    /// Makes a root object from the background's template. Null if that is missing.
    static TileGridMesh* CreateInstance(std::shared_ptr<const Tileset> tiles, TileGrid grid, Borders borders);
    void Initialize(std::shared_ptr<const Tileset> tiles, TileGrid grid, Borders borders);

    // Both rebuild the mesh.
    void SetGrid(TileGrid grid);
    void SetTiles(std::shared_ptr<const Tileset> tiles);
    /// Shifts the floor's pattern by so many rows, from the next `UpdateMesh` on.
    void SetPatchOffset(int rows) { mPatchOffset = rows; }
    void UpdateMesh();

    /// The tile that is drawn in a cell; none for an empty cell without a solid neighbour.
    std::optional<TileByte> TileAt(int x, int y) const;
    bool IsValidTile(int x, int y) const { return mGrid.IsInside(x, y); }
    /// The cells that got a face.
    const CellRange& UsedCells() const { return mUsedCells; }
    /// Whether it has cells to draw, and they were on the screen in the last update.
    bool Visible() const { return mHasCells && mIsOnScreen; }

    // In the pixels of its `Handle`.

    TileGridShader& Handle() { return mHandle; }
    /// The column and the row under a pixel, cut off towards zero.
    int GetTileX(float x) const;
    int GetTileY(float y) const;
    /// The offsets that bring the first and the last edge of the drawn cells to pixel 0.
    Vec2 MinOffset() const;
    Vec2 MaxOffset() const;

    Rect LocalBounds() const override;

private:
    void Update() override;
    CellRange DrawnCells() const;

    TileGridShader mHandle;
    std::shared_ptr<const Tileset> mTiles;
    TileGrid mGrid{0, 0, false};
    Borders mBorders;
    int mPatchOffset = 0;
    CellRange mUsedCells;
    bool mHasCells = false;
    bool mIsOnScreen = true;
};

} // namespace game
