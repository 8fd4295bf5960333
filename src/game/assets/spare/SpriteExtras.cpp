/*
 * Sets the order, layer, depth, colour or sprite of renderers and pictures, many at a time or one.
 */
#include "game/assets/spare/SpriteExtras.h"

#include "engine/render/Sprite.h"
#include "engine/ui/Picture.h"

namespace game {

void SetSortingOrder(Ref<SceneObject> object, int order) {
    if (object) object->ForEachBelow<SpriteRenderer>(Inactive::Skip, [order](Renderer& each) { each.SetOrder(order); });
}

void SetSortingOrder(std::span<const Link<Renderer>> renderers, int order) {
    for (const Link<Renderer> renderer : renderers) {
        if (renderer) renderer->SetOrder(order);
    }
}

void SetSortingOrder(std::span<const Link<Renderer>> renderers, std::span<const int> offsets, int order) {
    // Offsets belong to renderers by index, and a null renderer still uses up its offset. Spare
    // offsets are ignored, but too few would be read past their end. Offsets 0 and 3 with an order
    // of 10 give 10 and 13.
    ASSERT(offsets.size() >= renderers.size());
    for (size_t i = 0; i < renderers.size(); ++i) {
        if (renderers[i]) renderers[i]->SetOrder(order + offsets[i]);
    }
}

void SetSortingLayer(std::span<const Link<Renderer>> renderers, SortingLayer layer) {
    for (const Link<Renderer> renderer : renderers) {
        if (renderer) renderer->SetSortingLayer(layer);
    }
}

void SetDepth(std::span<const Link<Picture>> pictures, std::span<const int> depths, int addDepth) {
    ASSERT(depths.size() >= pictures.size());
    for (size_t i = 0; i < pictures.size(); ++i) {
        if (pictures[i]) pictures[i]->SetDepth(addDepth + depths[i]);
    }
}

void SetSpriteColor(Ref<SceneObject> parent, Color color) {
    if (!parent) return;
    for (const SceneObject& child : parent->Children()) {
        SpriteRenderer* renderer = child.Find<SpriteRenderer>();
        // Only the child's own switch counts, so children are coloured even while their parent is
        // hidden.
        if (renderer && child.IsActiveSelf()) renderer->SetColor(color);
    }
}

void Clear(Ref<SpriteRenderer> renderer) {
    // An empty asset takes the picture away; the renderer itself stays and can be given another.
    if (renderer) renderer->SetSprite(Asset<Sprite>());
}

} // namespace game
