#include "game/town/world/WorldEffectRenderer.h"

#include "engine/core/Describe.h"
#include "engine/render/Renderer.h"
#include "game/town/world/WorldObject.h"

namespace game {

DESCRIBE(WorldEffectRenderer) {
    FIELD(mBackgroundRoots);
}

void WorldEffectRenderer::OnCreated() {
    Object().ForEachBelow<Renderer>(Inactive::Include, [this](Renderer& found) {
        const bool isBehind = std::ranges::any_of(
            mBackgroundRoots, [&found](const Link<SceneObject>& root) { return found.Object().IsWithin(*root); });
        (isBehind ? mBackground : mForeground).push_back({found, found.Order()});
    });
    for (std::vector<Part>* parts : {&mForeground, &mBackground}) {
        if (parts->empty()) continue;
        const int lowest = std::ranges::min(*parts, {}, &Part::order).order;
        for (Part& part : *parts) part.order -= lowest;
    }
    if (!mBackground.empty()) mBackgroundSortingOrderMax = std::ranges::max(mBackground, {}, &Part::order).order;
    Sort();
}

void WorldEffectRenderer::SetTarget(Ref<WorldObject> target) {
    mTarget = target;
    Sort();
}

void WorldEffectRenderer::Sort() {
    if (!mTarget) return;
    const int front = mTarget->GetMaxSortingOrder() + 2;
    const int back = mTarget->GetMinSortingOrder() - 1 - mBackgroundSortingOrderMax;
    for (const Part& part : mForeground) {
        if (part.renderer) part.renderer->SetOrder(front + part.order);
    }
    for (const Part& part : mBackground) {
        if (part.renderer) part.renderer->SetOrder(back + part.order);
    }
}

} // namespace game
