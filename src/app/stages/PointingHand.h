#pragma once

#include "simulator/Round.h"

namespace app {

using namespace simulator;

/// Teaches without a word, while the player hesitates. On the first stage it taps at the largest group that a goal
/// wants; on the next four, at a special block.
class PointingHand final : public Component {
    COMPONENT(PointingHand, Component);

public:
    void Guide(Round& round);

private:
    void Update() override;
    void Withdraw();
    Ref<Tile> FindGoalGroup() const;
    Ref<Tile> FindSpecialBlock() const;

    Link<SceneObject> mHand;

    Ref<Round> mRound;
    int mTicksWaited = 0;
};

} // namespace app
