/*
 * Puts a block's sprite on a renderer by name, and asks for it only if the one shown has another
 * name.
 */
#include "game/assets/SpriteExtensions.h"

#include "engine/render/Sprite.h"
#include "game/packages/ResourcesManager.h"

namespace game {

void SetBlockSprite(Ref<SpriteRenderer> renderer, std::string_view name) {
    if (!renderer) return;
    // Folders are cut off only together with an extension: without a dot, "blocks/red" stays as it
    // is.
    const std::string bare = name.find('.') == name.npos ? std::string(name) : Path(name).stem().string();
    if (renderer->GetSprite() && renderer->GetSprite()->Name() == bare) return;
    if (Asset<Sprite> sprite = ResourcesManager::GetBlockSprite(bare)) renderer->SetSprite(std::move(sprite));
}

void SetBlockSprite(Ref<SceneObject> object, std::string_view name) {
    if (object) SetBlockSprite(object->FindBelow<SpriteRenderer>(Inactive::Skip), name);
}

} // namespace game
