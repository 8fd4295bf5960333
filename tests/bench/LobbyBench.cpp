#include "bench/Bench.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Sprite.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/Texture.h"
#include "engine/scene/Prefab.h"
#include "engine/scene/World.h"
#include "engine/ui/Picture.h"
#include "game/lobby/UIWindowLobby.h"
#include "game/lobby/UIWindowTopWidget.h"
#include "game/save/CachingManager.h"
#include "game/town/world/WorldController.h"
#include "game/ui/windows/UIManager.h"
#include "play/StartContent.h"
#include "support/CompleteTown.h"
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
    const engine::World& world = engine::World::Get();
    for (const auto* picture : world.FindAll<Picture>(Inactive::Skip)) addPageOf(picture->GetSprite());
    for (const auto* renderer : world.FindAll<SpriteRenderer>(Inactive::Skip)) addPageOf(renderer->GetSprite());
    for (const auto* mesh : world.FindAll<MeshRenderer>(Inactive::Skip)) textures.insert(mesh->GetTexture().get());
    for (const auto* picture : world.FindAll<TexturePicture>(Inactive::Skip))
        textures.insert(picture->GetTexture().get());

    double bytes = 0;
    for (const Texture* texture : textures) bytes += texture ? 4.0 * texture->Width() * texture->Height() : 0;
    return bytes / (1024 * 1024);
}

// With every button open, over the complete town.
BENCH(lobby) {
    Engine engine(HeadlessOptions());
    play::StartContent::Instance()->Start();
    CachingManager& save = *CachingManager::Instance();
    save.Initialize();
    save.ExpireDataInitialize();
    save.SetFinalStage(10040);
    BuildCompleteTown();

    Instantiate("scenes/LobbyScene", nullptr);
    WorldController::ShowTown();
    UIManager::Instance()->OpenModalWindow<UIWindowLobby>();
    UIManager::Instance()->OpenModalWindow<UIWindowTopWidget>({{1, 1, 1, 1}, true});
    engine.Tick();
    // Half of it is the town's houses. They have two pixels for each unit, to stay sharp when one looks at a field.
    bench::AtMost("lobby/texture-megabytes", MegabytesOfShownTextures(), 60);
}

} // namespace
} // namespace game
