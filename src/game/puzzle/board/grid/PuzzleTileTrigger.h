#pragma once

#include "engine/physics/ContactListener.h"
#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace game {

/// Unseen. A colour block that rises into it ends its phase.
class PuzzleTileTrigger final : public Component, public ContactListener {
    COMPONENT(PuzzleTileTrigger, Component);

public:
    void Initialize(int phaseNum) { mPhaseNum = phaseNum; }

private:
    void OnContactBegan(Collider& own, Collider& other) override;

    int mPhaseNum = 0;
};

} // namespace game
