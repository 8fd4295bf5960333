/*
 * Remembers how far each renderer's order lies above the lowest, so that the whole stack can be
 * moved later.
 */
#include "game/town/world/RendererGroup.h"

#include "engine/render/Renderer.h"

namespace game {

RendererGroup::RendererGroup(const std::vector<Renderer*>& renderers) {
    if (renderers.empty()) return;
    const auto [lowest, highest] = std::ranges::minmax(renderers, {}, &Renderer::Order);
    // Gaps count as well: orders 5, 7 and 7 give a count of 3 and the parts 0, 2 and 2.
    mCount = highest->Order() - lowest->Order() + 1;
    for (Renderer* renderer : renderers) mParts.push_back({renderer, renderer->Order() - lowest->Order()});
}

void RendererGroup::SetOrder(int lowest) const {
    for (const Part& part : mParts) {
        if (part.renderer) part.renderer->SetOrder(lowest + part.order);
    }
}

void RendererGroup::SetVisible(bool isVisible) const {
    for (const Part& part : mParts) {
        if (part.renderer) part.renderer->SetEnabled(isVisible);
    }
}

} // namespace game
