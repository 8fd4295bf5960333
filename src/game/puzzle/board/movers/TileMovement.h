#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace game {

/// Carries its object somewhere by itself, whatever the other blocks do.
class TileMovement : public Component {
    COMPONENT(TileMovement, Component);

protected:
    /// If its object is a piece, that is drawn over the whole board from now on.
    void LiftAboveBoard() const;
};

} // namespace game
