#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/TouchRouter.h"
#include "game/frame/Game.h"

namespace game {

/// Beside a `HitBox`: tells how far a finger that began there has moved in each tick, in screen points.
class UIDragReceiver : public Component, public TouchListener {
    COMPONENT(UIDragReceiver, Component);

public:
    void SetOnDrag(std::function<void(Vec2)> onDrag) { mOnDrag = std::move(onDrag); }

private:
    void OnDrag(const Touch& touch) override;

    std::function<void(Vec2)> mOnDrag;
};

} // namespace game
