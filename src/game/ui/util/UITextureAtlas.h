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

private:
    struct Packed {
        Image image;
        Rect uv;
    };

    /// False, with nothing changed, if they don't fit.
    bool SetPacked();
    void SetUITexturePack();

    std::map<std::string, Packed> mPacked;
    Asset<Texture> mAtlas;
    std::vector<std::pair<Ref<TexturePicture>, std::string>> mUITextureList;
};

} // namespace game
