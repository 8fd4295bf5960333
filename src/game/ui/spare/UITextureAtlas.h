#pragma once

#include "engine/core/Asset.h"
#include "engine/core/Math.h"
#include "engine/render/Image.h"
#include "game/frame/Singleton.h"

#include <map>

namespace engine {
class Texture;
class TexturePicture;
} // namespace engine

namespace game {

/// Packs loose pictures onto one texture while the game runs, so that the widgets that show them draw as one.
class UITextureAtlas : public Singleton<UITextureAtlas> {
public:
    /// Loads "UI/Textrure/NAME.png" from the packages, unless it is packed already, and lets the widget show it.
    void SetPackedTexture(TexturePicture& widget, const std::string& name);
    /// Its place stays empty until the next packing.
    void RemovePackedTexture(const std::string& name) { mPacked.erase(name); }
    void ClearPackedTexture();

    // The steps of `SetPackedTexture`, for packing several pictures at once.

    /// The picture gets its place at the next packing. The first picture of a name stays.
    void AddPackedTexture(const std::string& name, Image image) { mPacked.try_emplace(name, std::move(image)); }
    /// Binds the widget to that picture, in the place of any other.
    void AddPackedTexture(TexturePicture& widget, const std::string& name);
    /// Packs all pictures anew. False, with nothing changed, if they don't fit.
    bool SetPacked();
    /// Lets each bound widget show its picture.
    void SetUITexturePack();

private:
    struct Packed {
        Image image;
        Rect uv;
    };

    std::map<std::string, Packed> mPacked;
    Asset<Texture> mAtlas;
    std::vector<std::pair<Ref<TexturePicture>, std::string>> mUITextureList;
};

} // namespace game
