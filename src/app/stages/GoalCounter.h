#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/puzzle/board/IPuzzleScreen.h"
#include "game/puzzle/board/level/Goal.h"

namespace app {

using namespace game;

/// A goal's picture, with the number that is still wanted or a check. The number waits for pieces that fly to it.
class GoalCounter final : public Component, public IGoalElement {
    COMPONENT(GoalCounter, Component);

public:
    void Show(const CollectBlockGoal& goal);
    int Block() const { return mGoal.collect; }
    void UpdateGoal(const GameState& state) override;
    /// Lets a piece fly in from that point of the world, under `parent`. False if enough are on their way.
    bool Fetch(Vec2 from, SceneObject& parent);

private:
    /// By now the rules and the flights agree about this tick's pieces.
    void LateUpdate() override;

    Link<Picture> mIcon;
    Link<Label> mCount;
    Link<SceneObject> mCheck;

    CollectBlockGoal mGoal;
    int mWanted = 0; ///< By the rules; below 0 after a surplus.
    int mInFlight = 0;
    int mShown = 0;
};

} // namespace app
