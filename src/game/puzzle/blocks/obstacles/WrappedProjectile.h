#pragma once

#include "engine/scene/Component.h"
#include "game/puzzle/board/BoardTypes.h"
#include "game/puzzle/board/movers/GuidedMovement.h"
#include "game/puzzle/board/state/BoardConditions.h"

namespace game {

/// Carries one clone from a parcel or a sack to its place, and goes back to its pool there. It stands on an effect,
/// whose life time must outlast the flight. During the award it brings nothing.
class WrappedProjectile final : public Component {
    COMPONENT(WrappedProjectile, Component);

public:
    void SetPuzzleBoard(PuzzleBoard& board);
    /// The target has been claimed. It is let go if the flight comes to nothing.
    void OnTrigger(Tile& target, int cloneBlockID);
    void OnTrigger(Vec2 position, int cloneBlockID);

private:
    bool IsAvailable() const;
    GuidedMovement& PrepareFlight();
    void EndFlight(Outcome outcome);

    // Rows of the sound and effect tables, or 0.
    int mTrailSoundID = 0;
    int mTrailEffectID = 0;
    int mGoalEffectID = 0;

    Ref<PuzzleBoard> mPuzzleBoard;
    /// The turn waits for the clone, and so does the refill, which can't tell what is lacking while blocks are held.
    ConditionHold mFlying;
};

} // namespace game
