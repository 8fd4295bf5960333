#pragma once

#include "engine/scene/SceneObject.h"
#include "game/frame/Game.h"

namespace engine {
class Renderer;
}

namespace game {

/// Renderers that are given new orders together, and keep them among themselves.
class RendererGroup {
public:
    RendererGroup() = default;
    explicit RendererGroup(const std::vector<Renderer*>& renderers);

    /// The lowest of them gets this order.
    void SetOrder(int lowest) const;
    /// How many orders they cover.
    int Count() const { return mCount; }
    void SetVisible(bool isVisible) const;

private:
    struct Part {
        Link<Renderer> renderer;
        int order; ///< Counted from the lowest.
    };

    std::vector<Part> mParts;
    int mCount = 0;
};

} // namespace game
