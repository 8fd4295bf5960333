#pragma once

#include "engine/motion/Curve.h"
#include "game/frame/Motion.h"
#include "game/puzzle/board/Flow.h"

namespace game {

/// How the board feels: content/builtin/puzzle_conf.json. Times are seconds.
struct PuzzleConfiguration {
    /// The slide of one special block onto another.
    float mEaseInBlockDragMovementTime = 0.16f;
    Curve mEaseInBlockDragMovementCurve = Ease::QuadIn;
    /// The slide back. No block slides back so far.
    float mEaseOutBlockDragMovementTime = 0.12f;
    Curve mEaseOutBlockDragMovementCurve = Ease::QuadOut;
    Curve mEaseTrainBlockSpeedMovementCurve = Ease::SineInOut;

    FlowTuning flow;
    float popStagger = motion::kPopStagger;  ///< From one ring of a popping group to the next, at most.
    float landSquash = motion::kLandSquash;  ///< The share of its height that a landing block gives way.
    float noteStagger = motion::kPopStagger; ///< From one note of a pop to the next.
    int risingNotes = 11;                    ///< How far up the scale a pop climbs; 11 is two octaves.

    DESCRIBED(PuzzleConfiguration);

    /// A running board follows changes at once. It is loaded when first asked for, and ends with the engine.
    static PuzzleConfiguration& Instance();
    /// Reads the file again. Without one, or with a broken one, the values above hold.
    static PuzzleConfiguration& Load();
};

} // namespace game
