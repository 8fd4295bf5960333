/*
 * Declares the card that closes a round: `Show` takes the outcome from the round and sets it out,
 * and `Open` animates it, with the links filled through the description in the source file.
 */
#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Label.h"
#include "simulator/Round.h"

namespace app {

using namespace simulator;

/// How a round has ended: its stars and the way on, or a second try.
class ResultCard final : public engine::Component {
    COMPONENT(ResultCard, Component);

public:
    void Show(Round& round);
    void Hide() { Object().SetActive(false); }

private:
    engine::Routine Open(bool isWon, int stars, int score);

    engine::Link<engine::Widget> mDim;
    engine::Link<engine::SceneObject> mCard;
    engine::Link<engine::Label> mTitle;
    engine::Link<engine::Label> mScore;
    // Their number also limits how many stars `Open` lights, and must not exceed its list of
    // notes.
    std::array<engine::Link<engine::SceneObject>, 3> mStars;
    engine::Link<engine::SceneObject> mWon;
    engine::Link<engine::SceneObject> mLost;
    engine::Link<engine::Grid> mOpenGoals;
    engine::Link<engine::Button> mNext;
    engine::Link<engine::Button> mRetry;
};

} // namespace app
