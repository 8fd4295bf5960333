#pragma once

#include "engine/core/Assets.h"
#include "engine/core/Color.h"
#include "engine/core/Math.h"
#include "game/frame/Game.h"

namespace engine {
class Camera;
class Material;
class Texture;
} // namespace engine

namespace game {

/// Cells from the least column and row to the greatest, both included.
struct CellRange {
    int left = 0;
    int bottom = 0;
    int right = 0;
    int top = 0;

    bool operator==(const CellRange&) const = default;
};

/// Where a `TileGridMesh` lies in pixels, for a shader that draws it pixel by pixel.
class TileGridShader {
public:
    Color color;
    Asset<Texture> texture;

    // Offset and tile size are rounded down to whole pixels.
    Vec2 Offset() const { return mOffset; }
    void SetOffset(Vec2 pixels);
    Vec2 TileSize() const { return mSize; }
    void SetTileSize(Vec2 pixels);

    /// How far the object lies to the right of the camera and below it.
    Vec2 FromCamera() const { return mFromCamera; }
    void UpdateTransform(const Camera& camera, Vec2 worldPosition);
    /// Whether any of these cells lies on the screen.
    bool IsVisible(const CellRange& cells) const;
    /// Sets "m_Offset", "m_Size", "m_Screen", "m_Color" and "m_Texture".
    void UpdateShader(Material& material) const;

private:
    Vec2 mOffset;
    Vec2 mFromCamera;
    Vec2 mSize{100, 100};
};

} // namespace game
