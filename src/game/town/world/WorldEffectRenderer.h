#pragma once

#include "game/town/world/RendererGroup.h"

namespace game {

class WorldObject;

/// Keeps an effect around whatever it belongs to, wherever that is drawn: its background roots just behind that, all
/// else in front.
class WorldEffectRenderer : public Component {
    COMPONENT(WorldEffectRenderer, Component); // Field: mBackgroundRoots.

public:
    void SetTarget(Ref<WorldObject> target);

private:
    void OnCreated() override;
    void BeforeDraw() override { Sort(); }
    void Sort();

    std::vector<Link<SceneObject>> mBackgroundRoots;

    Ref<WorldObject> mTarget;
    RendererGroup mForeground;
    RendererGroup mBackground;
};

} // namespace game
