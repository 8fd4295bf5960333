#pragma once

#include "engine/scene/SceneObject.h"
#include "game/frame/Game.h"

namespace engine {
class Renderer;
}

namespace game {

class WorldObject;

/// Keeps an effect around whatever it belongs to, wherever that is drawn: its background roots just behind that, all
/// else in front.
class WorldEffectRenderer : public Component {
    COMPONENT(WorldEffectRenderer, Component); // Field: mBackgroundRoots.

public:
    void SetTarget(Ref<WorldObject> target);

private:
    struct Part {
        Link<Renderer> renderer;
        int order; ///< Counted from the lowest of its group.
    };

    void OnCreated() override;
    void BeforeDraw() override { Sort(); }
    void Sort();

    std::vector<Link<SceneObject>> mBackgroundRoots;

    Ref<WorldObject> mTarget;
    std::vector<Part> mForeground;
    std::vector<Part> mBackground;
    int mBackgroundSortingOrderMax = 0;
};

} // namespace game
