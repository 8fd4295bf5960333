#pragma once

#include "game/puzzle/board/level/LevelRecord.h"

namespace game {

/// A band of rows that is played by itself. Phase 1 is the lowest.
struct LevelPhase : LevelRecord {
    int stepID = 1;
    int spawnerGroup = 1; ///< Switched on when the phase begins.
    int anchorPos = 0;    ///< The row that the camera looks at.
    int startPos = 0;     ///< Its lowest row, which has the greater number.
    int endPos = 0;       ///< Its highest row.

    bool HasRow(int y) const { return y >= endPos && y <= startPos; }
    /// Describes the phase in the log, in Korean: "[step] kind phase (spawner or trigger group)".
    virtual std::string ToString() const;

    LEVEL_RECORD(LevelPhase);
};

struct NormalLevelPhase : LevelPhase {
    std::string ToString() const override;
    LEVEL_RECORD(NormalLevelPhase, LevelPhase);
};

/// Ends when a block rises into one of its triggers.
struct TriggerLevelPhase : LevelPhase {
    int triggerGroup = 0;

    std::string ToString() const override;
    LEVEL_RECORD(TriggerLevelPhase, LevelPhase);
};

} // namespace game
