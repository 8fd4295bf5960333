#pragma once

// More in the manner of SpriteExtensions.h. Whatever is null or destroyed is left out.

#include "game/assets/SpriteExtensions.h"

#include <span>

namespace engine {
class Picture;
}

namespace game {

/// Of the active sprite renderers on the object and below it.
void SetSortingOrder(Ref<SceneObject> object, int order);
void SetSortingOrder(std::span<const Link<Renderer>> renderers, int order);
/// Each gets `order` plus its own offset.
void SetSortingOrder(std::span<const Link<Renderer>> renderers, std::span<const int> offsets, int order);
void SetSortingLayer(std::span<const Link<Renderer>> renderers, SortingLayer layer);
/// Each gets `addDepth` plus its own.
void SetDepth(std::span<const Link<Picture>> pictures, std::span<const int> depths, int addDepth);

/// Of the sprite renderers of its direct children, as far as those are switched on.
void SetSpriteColor(Ref<SceneObject> parent, Color color);
/// Of all of this kind on the object and below it, inactive ones too.
template <class T> void SetChildrensColor(Ref<SceneObject> object, Color color) {
    if (object) object->ForEachBelow<T>(Inactive::Include, [color](T& each) { each.SetColor(color); });
}

/// Board and blocks share their sprites' names.
void SetBoardSprite(auto&& target, std::string_view name) {
    SetBlockSprite(target, name);
}
void Clear(Ref<SpriteRenderer> renderer);

} // namespace game
