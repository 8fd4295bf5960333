/*
 * Loads all sprites of an atlas, uploads the texture pages behind them over several frames, and
 * holds the sprites so that their pages stay in memory. `KeepOnly` and `KeepToo` both collect
 * through `SpritesOf` and upload through `UploadPagesOf`; they differ in whether `mSprites` is
 * replaced or extended.
 */
#include "game/packages/KeptAtlases.h"

#include "engine/core/Assets.h"
#include "engine/core/Problem.h"
#include "engine/render/HeldTextures.h"
#include "engine/render/Sprite.h"

namespace game {
namespace {

using Sprites = std::vector<Asset<Sprite>>;

Sprites SpritesOf(std::string_view atlas) {
    Sprites sprites;
    for (const std::string& name : Sprite::NamesIn(Assets::Get(), atlas)) {
        if (Asset<Sprite> sprite = Assets::Get().Load<Sprite>(name)) sprites.push_back(std::move(sprite));
    }
    if (sprites.empty())
        Report({fmt::format("art/{}", atlas), 0, "a scene preloads this atlas, which has no sprites."});
    return sprites;
}

/// One in each frame, so that the cover goes on moving.
Routine Upload(std::vector<Asset<Texture>> pages) {
    for (const Asset<Texture>& page : pages) {
        co_await Until([&page] { return page->IsDecoded(); });
        if (page->UploadEarly()) co_await NextFrame();
    }
}

// This is no coroutine itself: it gathers the pages at once and hands them over, so `sprites` may
// be a temporary.
Routine UploadPagesOf(const Sprites& sprites) {
    std::vector<Asset<Texture>> pages;
    for (const Asset<Sprite>& sprite : sprites) {
        // Only neighbours are compared, so sprites on pages A, A, B, A give A, B, A.
        if (pages.empty() || pages.back() != sprite->texture) pages.push_back(sprite->texture);
    }
    return Upload(std::move(pages));
}

} // namespace

Routine KeptAtlases::KeepOnly(std::vector<std::string_view> atlases) {
    Sprites kept;
    // For atlases a and b, the first pass loads a and uploads nothing, the second loads b and
    // uploads a, and the call after the loop uploads b.
    Sprites last;
    // The names are read across frames, so their text must outlive the routine.
    for (const std::string_view atlas : atlases) {
        // Other threads decode this atlas while the last one is uploaded.
        co_await UploadPagesOf(std::exchange(last, SpritesOf(atlas)));
        kept.insert(kept.end(), last.begin(), last.end());
    }
    co_await UploadPagesOf(last);
    // The former sprites are let go only now, so an atlas that both scenes use is held throughout.
    mSprites = std::move(kept);
}

Routine KeptAtlases::KeepToo(std::string_view atlas) {
    const Sprites sprites = SpritesOf(atlas);
    mSprites.insert(mSprites.end(), sprites.begin(), sprites.end());
    co_await UploadPagesOf(sprites);
}

Routine KeptAtlases::UploadOthers() {
    return Upload(HeldTextures());
}

} // namespace game
