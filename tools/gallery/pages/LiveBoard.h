#pragma once

#include "simulator/Round.h"

namespace gallery {

/// A page with a real round behind it, which begins anew when it is over and goes when the page does.
/// What the console command "flow" changes holds until then.
class LiveBoard : public engine::Component {
    COMPONENT(LiveBoard, Component); // Fields: level. Operations: Restart.

protected:
    void OnActivated() override;
    void OnDeactivated() override;
    /// Null if its level doesn't load.
    simulator::Round* CurrentRound() const { return mRound.Get(); }

private:
    engine::Routine RestartWhenOver();
    void Restart();

    int mLevel = 0;
    engine::Ref<simulator::Round> mRound;
};

} // namespace gallery
