#include "game/packages/KeptAtlases.h"

#include "engine/core/Assets.h"
#include "engine/core/Problem.h"
#include "engine/render/Sprite.h"

namespace game {

void KeptAtlases::KeepOnly(std::span<const std::string_view> atlases) {
    Assets& assets = Assets::Get();
    std::vector<Asset<Sprite>> sprites;
    for (const std::string_view atlas : atlases) {
        const std::vector<std::string> names = Sprite::NamesIn(assets, atlas);
        if (names.empty())
            Report({fmt::format("art/{}", atlas), 0, "a scene preloads this atlas, which has no sprites."});
        for (const std::string& name : names) sprites.push_back(assets.Load<Sprite>(name));
    }
    mSprites = std::move(sprites);
}

} // namespace game
