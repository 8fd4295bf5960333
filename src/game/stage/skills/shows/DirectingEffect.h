#pragma once

#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Label;
}

namespace game {

/// On the root of an effect that is placed, or given a number, by whoever shows it.
class DirectingEffect final : public Component {
    COMPONENT(DirectingEffect, Component);

public:
    /// In the world. Along an axis that its template doesn't let change, it stays where it is.
    void SetPosition(Vec2 position);
    void SetLabelChange(const std::string& text);

private:
    bool mChangeMoveX = true;
    bool mChangeMoveY = true;
    std::vector<Link<Label>> mLabel;
};

} // namespace game
