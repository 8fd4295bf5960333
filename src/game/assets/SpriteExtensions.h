#pragma once

#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "game/frame/Game.h"

namespace game {

// "blocks/red.png" means "red". An unknown name changes nothing. Of an object, the first sprite renderer is meant.
void SetBlockSprite(Ref<SpriteRenderer> renderer, std::string_view name);
void SetBlockSprite(Ref<SceneObject> object, std::string_view name);

} // namespace game
