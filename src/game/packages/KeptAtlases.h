#pragma once

#include "engine/core/Asset.h"
#include "game/frame/Singleton.h"

#include <span>

namespace engine {
struct Sprite;
}

namespace game {

/// The atlases that the present scene draws from. With a window a page is decoded and uploaded when it is loaded, which
/// takes several frames' time: so a scene loads its pages behind its cover, and they outlast `UnloadUnusedAssets`.
class KeptAtlases : public Singleton<KeptAtlases> {
public:
    /// Loads these atlases, by their folders' names in content/art/, and lets go of all others.
    void KeepOnly(std::span<const std::string_view> atlases);
    /// One or more of each page.
    std::span<const Asset<Sprite>> Sprites() const { return mSprites; }

private:
    std::vector<Asset<Sprite>> mSprites;
};

} // namespace game
