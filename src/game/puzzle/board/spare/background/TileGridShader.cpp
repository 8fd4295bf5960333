/*
 * Keeps a grid's offset, tile size and distance from the camera in pixels, and passes them to a
 * material. `UpdateTransform` must run whenever the camera or the object has moved, since
 * `IsVisible` and `UpdateShader` both use the distance it stored.
 */
#include "game/puzzle/board/spare/background/TileGridShader.h"

#include "engine/device/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/scene/SceneObject.h"
#include "game/puzzle/board/spare/background/AtticUtil.h"

namespace game {
namespace {

Vec2 RoundedDown(Vec2 pixels) {
    // Floors instead of cutting off, so negative values also go down: -0.5 becomes -1.
    return {std::floor(pixels.x), std::floor(pixels.y)};
}

} // namespace

void TileGridShader::SetOffset(Vec2 pixels) {
    mOffset = RoundedDown(pixels);
}

void TileGridShader::SetTileSize(Vec2 pixels) {
    mSize = RoundedDown(pixels);
}

void TileGridShader::UpdateTransform(const Camera& camera, Vec2 worldPosition) {
    // Camera less object, the sign that `GetPixelX` and `GetPixelY` expect.
    const Vec2 toCamera = camera.Object().WorldPosition() - worldPosition;
    mFromCamera = {AtticUtil::GetPixelX(camera, toCamera.x), AtticUtil::GetPixelY(camera, toCamera.y)};
}

bool TileGridShader::IsVisible(const CellRange& cells) const {
    const auto cornerOf = [this](int column, int row) {
        return mOffset + mFromCamera + mSize * Vec2{static_cast<float>(column), static_cast<float>(row)};
    };
    const Vec2 least = cornerOf(cells.left, cells.bottom);
    // The range includes its last cell, so the far edge is one more: cells 0 to 2 of 100 pixels
    // end at 300.
    const Vec2 greatest = cornerOf(cells.right + 1, cells.top + 1);
    const Vec2 screen = Screen::Get().Size();
    return least.x <= screen.x && least.y <= screen.y && greatest.x >= 0 && greatest.y >= 0;
}

void TileGridShader::UpdateShader(Material& material) const {
    // The camera's part can have a fraction, so the sum is rounded again: 3 + 10.6 gives 13.
    const Vec2 offset = RoundedDown(mOffset + mFromCamera);
    material.Set("m_Offset", Vec4{offset.x, offset.y, 0, 0});
    material.Set("m_Size", Vec4{mSize.x, mSize.y, 0, 0});
    material.Set("m_Screen", Vec4{AtticUtil::GetScaleW(), AtticUtil::GetScaleH(), 0, 0});
    material.Set("m_Color", Vec4{color.r, color.g, color.b, color.a});
    // Without a texture, the material keeps the one it has.
    if (texture) material.Set("m_Texture", texture);
}

} // namespace game
