/*
 * Builds a mesh with one textured face for each floor or rim tile of a grid. `TileAt` chooses the
 * tile from the cell and its eight neighbours, the tileset gives its texture corners, and
 * `UpdateMesh` packs the faces and notes which cells they cover. `Update` then compares those
 * cells with the screen through `mHandle`, which holds the mesh's place in pixels.
 */
#include "game/puzzle/board/spare/background/TileGridMesh.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/TouchRouter.h"
#include "game/packages/SceneObjectFactory.h"
#include "game/puzzle/board/spare/background/AtticUtil.h"

namespace game {
namespace {

constexpr std::string_view kTemplate = "boards/puzzle_game_background.prefab";
/// Behind all pieces.
constexpr int kOrder = -2;

Vec2 CornerOf(int x, int y) {
    return {static_cast<float>(x), static_cast<float>(y)};
}

// The corners run anticlockwise from the lower left, while an unturned tile's `uvs` start at its
// top left. That is why the top of the atlas tile ends up on the cell's lower edge.
void AddFace(std::vector<Vertex>& vertices, int x, int y, const std::array<Vec2, kQuadCorners>& uvs) {
    const std::array corners{CornerOf(x, y), CornerOf(x + 1, y), CornerOf(x + 1, y + 1), CornerOf(x, y + 1)};
    // The engine counts v from a texture's top.
    for (size_t i = 0; i < kQuadCorners; ++i)
        vertices.push_back({corners[i], {uvs[i].x, 1 - uvs[i].y}, Premultiplied({})});
}

} // namespace

DESCRIBE(TileGridMesh) {}

TileGridMesh* TileGridMesh::CreateInstance(std::shared_ptr<const Tileset> tiles, TileGrid grid, Borders borders) {
    SceneObject* object = SceneObjectFactory::CreateObject(kTemplate, Origin::Package, nullptr);
    if (!object) return nullptr;
    auto& mesh = object->GetOrAdd<TileGridMesh>();
    mesh.Initialize(std::move(tiles), std::move(grid), borders);
    return &mesh;
}

// The tiles must not be null here, because their size is read before `SetTiles` gets to check
// them.
void TileGridMesh::Initialize(std::shared_ptr<const Tileset> tiles, TileGrid grid, Borders borders) {
    SetSortingLayer(SortingLayer::Default);
    SetOrder(kOrder);
    mHandle = {};
    mHandle.SetTileSize(CornerOf(tiles->TileW(), tiles->TileH()));
    mGrid = std::move(grid);
    mBorders = borders;
    mPatchOffset = 0;
    mIsOnScreen = true;
    // Comes last because it rebuilds the mesh, which reads the grid, the borders and the patch
    // offset set above.
    SetTiles(std::move(tiles));
}

void TileGridMesh::SetGrid(TileGrid grid) {
    mGrid = std::move(grid);
    UpdateMesh();
}

void TileGridMesh::SetTiles(std::shared_ptr<const Tileset> tiles) {
    if (!tiles) return;
    mTiles = std::move(tiles);
    mHandle.texture = mTiles->GetTexture();
    SetTexture(mTiles->GetTexture());
    UpdateMesh();
}

CellRange TileGridMesh::DrawnCells() const {
    const int columns = mBorders.columns ? 1 : 0;
    const int rows = mBorders.rows ? 1 : 0;
    // With both borders, a grid of 8 by 10 gives columns -1 to 8 and rows -1 to 10.
    return {-columns, -rows, mGrid.W() - 1 + columns, mGrid.H() - 1 + rows};
}

std::optional<TileByte> TileGridMesh::TileAt(int x, int y) const {
    if (!mTiles) return std::nullopt;
    if (mGrid.IsSolid(x, y)) return mTiles->GetSolid(x, y + mPatchOffset);
    uint8_t mask = 0;
    // The first neighbour ends up in the highest bit: if only the left one, fourth in
    // `kNeighbours`, is solid, the mask is 16. Neighbours outside the grid count as empty.
    for (const Cell step : TileUtil::kNeighbours) mask = mask << 1 | mGrid.IsSolid(x + step.x, y + step.y);
    if (mask == 0) return std::nullopt;
    return mTiles->GetEmpty(TileUtil::GetType(mask));
}

void TileGridMesh::UpdateMesh() {
    const auto [left, bottom, right, top] = DrawnCells();
    std::vector<Vertex>& vertices = GetMesh().Edit();
    vertices.clear();
    // Starts inside out, so that the first face sets all four limits.
    mUsedCells = {right + 1, top + 1, left, bottom};
    for (int y = bottom; y <= top; ++y) {
        for (int x = left; x <= right; ++x) {
            const std::optional<TileByte> tile = TileAt(x, y);
            if (!tile) continue;
            AddFace(vertices, x, y, mTiles->CornersOf(*tile));
            mUsedCells = {std::min(mUsedCells.left, x), std::min(mUsedCells.bottom, y), std::max(mUsedCells.right, x),
                          std::max(mUsedCells.top, y)};
        }
    }
    // Pads the mesh to one face per drawn cell, so its size depends on the grid's size and borders
    // but not on its holes: 8 by 10 cells with both borders always give 10 * 12 = 120 faces.
    vertices.resize(kQuadCorners * (right + 1 - left) * (top + 1 - bottom));
    mHasCells = !vertices.empty();
}

void TileGridMesh::Update() {
    const Camera* camera = TouchRouter::FindCamera();
    // Without a camera, the last place and visibility stay.
    if (!camera) return;
    mHandle.UpdateTransform(*camera, Object().WorldPosition());
    mIsOnScreen = mHandle.IsVisible(mUsedCells);
}

int TileGridMesh::GetTileX(float x) const {
    const float width = mHandle.TileSize().x;
    // With tiles 100 wide, no offset and the object at 200, pixel 350 is in column 1. The test
    // keeps a width of 0 from dividing.
    return width > 0 ? static_cast<int>((x - mHandle.Offset().x - mHandle.FromCamera().x) / width) : 0;
}

int TileGridMesh::GetTileY(float y) const {
    const float height = mHandle.TileSize().y;
    return height > 0 ? static_cast<int>((y - mHandle.Offset().y - mHandle.FromCamera().y) / height) : 0;
}

Vec2 TileGridMesh::MinOffset() const {
    const CellRange cells = DrawnCells();
    // Leaves `FromCamera` out. With tiles 100 wide and a border column at -1, x is 100.
    return -mHandle.TileSize() * CornerOf(cells.left, cells.bottom);
}

Vec2 TileGridMesh::MaxOffset() const {
    const CellRange cells = DrawnCells();
    // The last cell's far edge is one further: 8 columns with borders end at 9, so tiles 100 wide
    // give -900.
    return -mHandle.TileSize() * CornerOf(cells.right + 1, cells.top + 1);
}

Rect TileGridMesh::LocalBounds() const {
    return AtticUtil::CreateLargeBounds();
}

} // namespace game
