#pragma once

#include "engine/core/Asset.h"
#include "engine/core/Routine.h"
#include "game/frame/Singleton.h"

namespace engine {
struct Sprite;
}

namespace game {

/// The atlases that the present scene draws from. A scene loads them behind its cover, so that nothing has to be
/// decoded and uploaded while somebody plays, and they outlast `UnloadUnusedAssets`.
class KeptAtlases : public Singleton<KeptAtlases> {
public:
    /// Loads these atlases, by their folders' names in content/art/, and lets go of all others.
    Routine KeepOnly(std::vector<std::string_view> atlases);
    /// Loads one more, for this scene.
    Routine KeepToo(std::string_view atlas);
    /// Uploads the pictures that something else has loaded for itself, such as a window, or a stage's boss.
    static Routine UploadOthers();

private:
    std::vector<Asset<Sprite>> mSprites; ///< One or more of each page.
};

} // namespace game
