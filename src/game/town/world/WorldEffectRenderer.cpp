/*
 * Splits the renderers below an effect into a background and a foreground group, once on creation,
 * and orders both around the target's range. The target's order can change at any time, so Sort
 * runs again before each draw; without a target it leaves the orders alone.
 */
#include "game/town/world/WorldEffectRenderer.h"

#include "engine/core/Describe.h"
#include "engine/render/Renderer.h"
#include "game/town/world/WorldObject.h"

namespace game {

DESCRIBE(WorldEffectRenderer) {
    FIELD(mBackgroundRoots);
}

void WorldEffectRenderer::OnCreated() {
    std::vector<Renderer*> behind;
    std::vector<Renderer*> inFront;
    Object().ForEachBelow<Renderer>(Inactive::Include, [&](Renderer& found) {
        const auto holdsIt = [&found](const Link<SceneObject>& root) { return found.Object().IsWithin(*root); };
        (std::ranges::any_of(mBackgroundRoots, holdsIt) ? behind : inFront).push_back(&found);
    });
    mForeground = RendererGroup(inFront);
    mBackground = RendererGroup(behind);
    Sort();
}

void WorldEffectRenderer::SetTarget(Ref<WorldObject> target) {
    mTarget = target;
    Sort();
}

void WorldEffectRenderer::Sort() {
    if (!mTarget) return;
    mForeground.SetOrder(mTarget->GetMaxSortingOrder() + 2);
    // A target at orders 10 to 12 and three background renderers give 10 - 3 = 7, so the
    // background has 7 to 9 to itself.
    mBackground.SetOrder(mTarget->GetMinSortingOrder() - mBackground.Count());
}

} // namespace game
