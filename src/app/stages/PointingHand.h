#pragma once

#include "app/stages/Round.h"

namespace app {

/// Teaches without a word: while the player hesitates, it taps at the largest group that a goal wants.
class PointingHand final : public Component {
    COMPONENT(PointingHand, Component);

public:
    /// Null: it stays away.
    void Guide(Round* round);

private:
    void Update() override;
    void Point();

    Link<SceneObject> mHand;

    Ref<Round> mRound;
    int mTicksWaited = 0;
};

} // namespace app
