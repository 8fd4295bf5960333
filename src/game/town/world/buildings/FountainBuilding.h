#pragma once

#include "game/town/world/buildings/FunctionalBuilding.h"

namespace game {

/// The wishing well. The server says when its next reward is ready.
class FountainBuilding : public FunctionalBuilding {
    COMPONENT(FountainBuilding, FunctionalBuilding);

public:
    Done OnFunction(Callback onSuccess) override;

private:
    void Update() override;
};

} // namespace game
