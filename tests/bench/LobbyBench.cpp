#include "bench/Bench.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/Prefab.h"
#include "engine/scene/World.h"
#include "engine/ui/Picture.h"
#include "game/lobby/UIWindowLobby.h"
#include "game/lobby/UIWindowTopWidget.h"
#include "game/save/CachingManager.h"
#include "game/ui/windows/UIManager.h"
#include "play/StartContent.h"
#include "support/EngineTest.h"

#include <set>

namespace game {
namespace {

/// As RGBA, before mipmaps, and without the letters' sheets. One sprite counts with its whole page.
double MegabytesOfShownTextures() {
    std::set<const Texture*> textures;
    const auto addPageOf = [&textures](const Asset<Sprite>& sprite) {
        if (sprite) textures.insert(sprite->texture.get());
    };
    const World& world = World::Get();
    for (const auto* picture : world.FindAll<Picture>(Inactive::Skip)) addPageOf(picture->GetSprite());
    for (const auto* renderer : world.FindAll<SpriteRenderer>(Inactive::Skip)) addPageOf(renderer->GetSprite());
    for (const auto* picture : world.FindAll<TexturePicture>(Inactive::Skip))
        textures.insert(picture->GetTexture().get());

    double bytes = 0;
    for (const Texture* texture : textures) bytes += texture ? 4.0 * texture->Width() * texture->Height() : 0;
    return bytes / (1024 * 1024);
}

// With every button open.
BENCH(lobby) {
    Engine engine(HeadlessOptions());
    play::StartContent::Instance()->Start();
    CachingManager& save = *CachingManager::Instance();
    save.Initialize();
    save.ExpireDataInitialize();
    save.SetFinalStage(10040);

    Instantiate("scenes/LobbyScene", nullptr);
    UIManager::Instance()->OpenModalWindow<UIWindowLobby>();
    UIManager::Instance()->OpenModalWindow<UIWindowTopWidget>({{1, 1, 1, 1}, true});
    engine.Tick();
    bench::AtMost("lobby/texture-megabytes", MegabytesOfShownTextures(), 24);
}

} // namespace
} // namespace game
