/*
 * Copies loose images onto one square sheet and points widgets at their parts of it. A request
 * loads and packs a picture only if its name is new, then binds the widget and refreshes the bound
 * ones. Packing stores the coordinates that the refresh hands out, so it has to come first.
 */
#include "game/ui/spare/UITextureAtlas.h"

#include "engine/render/Texture.h"
#include "engine/ui/Picture.h"
#include "game/packages/ResourcesManager.h"

namespace game {
namespace {

constexpr int kAtlasSize = 128;
constexpr int kAtlasMaxSize = 1024;
constexpr int kGap = 2;

struct Corner {
    int x = 0;
    int y = 0;
};

/// Row by row. Empty if they don't fit into a square of that size.
std::vector<Corner> Shelve(const std::vector<const Image*>& images, int size) {
    // In a square of 128, pictures of 60x40, 60x50 and 60x20 land at (0, 0), (62, 0) and (0, 52):
    // the third would end at 184, and the taller of the first two sets the next row.
    std::vector<Corner> corners;
    Corner next;
    int nextRow = 0;
    for (const Image* image : images) {
        if (next.x + image->width > size) next = {0, nextRow};
        if (next.x + image->width > size || next.y + image->height > size) return {};
        corners.push_back(next);
        next.x += image->width + kGap;
        nextRow = std::max(nextRow, next.y + image->height + kGap);
    }
    return corners;
}

} // namespace

void UITextureAtlas::SetPackedTexture(TexturePicture& widget, const std::string& name) {
    if (!mPacked.contains(name)) {
        const auto bytes = ResourcesManager::LoadText(fmt::format("UI/Textrure/{}.png", name), Origin::Package);
        Result<Image> image = Image::Decode(bytes.value_or(""));
        if (!image) return;
        AddPackedTexture(name, std::move(*image));
        // If the new picture doesn't fit, only it is dropped. The sheet and the other coordinates
        // are still those of the last packing.
        if (!SetPacked()) return RemovePackedTexture(name);
    }
    AddPackedTexture(widget, name);
    SetUITexturePack();
}

void UITextureAtlas::AddPackedTexture(TexturePicture& widget, const std::string& name) {
    // Drops entries whose widget is gone too, and leaves this widget with a single name.
    std::erase_if(mUITextureList, [&widget](const auto& bound) { return !bound.first || bound.first == &widget; });
    mUITextureList.emplace_back(widget, name);
}

bool UITextureAtlas::SetPacked() {
    std::vector<const Image*> images;
    for (const auto& [name, packed] : mPacked) images.push_back(&packed.image);
    for (int size = kAtlasSize; size <= kAtlasMaxSize; size *= 2) {
        const std::vector<Corner> corners = Shelve(images, size);
        if (corners.empty()) continue;
        Image sheet = Image::Filled(size, size, {});
        // Pixels count down from the top, coordinates up from the bottom. On a sheet of 128, a
        // 60x40 picture at (62, 0) spans y from 88/128 to 1.
        const auto uvOf = [size](int x, int y) {
            return Vec2{static_cast<float>(x), static_cast<float>(size - y)} / static_cast<float>(size);
        };
        for (size_t index = 0; auto& [name, packed] : mPacked) {
            // The map is walked in the same order as when the images were gathered, so corners
            // match by position.
            const auto [x, y] = corners[index++];
            sheet.Paste(packed.image, x, y);
            packed.uv = {uvOf(x, y + packed.image.height), uvOf(x + packed.image.width, y)};
        }
        mAtlas = Texture::FromImage(std::move(sheet));
        return true;
    }
    return false;
}

void UITextureAtlas::SetUITexturePack() {
    for (const auto& [widget, name] : mUITextureList) {
        const auto packed = mPacked.find(name);
        if (!widget || packed == mPacked.end()) continue;
        widget->SetTexture(mAtlas);
        widget->SetUv(packed->second.uv);
    }
}

void UITextureAtlas::ClearPackedTexture() {
    mPacked.clear();
    mAtlas = nullptr;
    mUITextureList.clear();
}

} // namespace game
