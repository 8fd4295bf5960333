/*
 * Switches a peg's lit objects and moves its pictures between orders and layers as one group. Init
 * has to run first, because the sorting methods work on the list it fills.
 */
#include "game/puzzle/blocks/obstacles/MultiColor.h"

#include "engine/core/Describe.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"

namespace game {

DESCRIBE(MultiColor) {
    FIELD(mColor);
    FIELD(mActiveObjects);
}

void MultiColor::Init() {
    Object().ForEachBelow<Renderer>(Inactive::Include,
                                    [this](Renderer& renderer) { mPictures.push_back({renderer, renderer.Order()}); });
}

void MultiColor::SetFx(bool isOn) {
    mIsOn = isOn;
    for (const Link<SceneObject>& object : mActiveObjects) object->SetActive(isOn);
}

void MultiColor::SetSortingByMin(int minOrder) {
    if (mPictures.empty()) return;
    // Stored orders 3 and 5 with a minimum of 10 become 10 and 12; using the stored ones keeps
    // repeated calls from adding up.
    const int lowest = std::ranges::min(mPictures, {}, &Picture::order).order;
    for (const Picture& picture : mPictures) picture.renderer->SetOrder(picture.order - lowest + minOrder);
}

void MultiColor::SetSortingLayer(SortingLayer layer) {
    for (const Picture& picture : mPictures) picture.renderer->SetSortingLayer(layer);
}

} // namespace game
