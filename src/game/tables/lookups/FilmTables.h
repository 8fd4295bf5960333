#pragma once

#include "game/tables/RowRef.h"

namespace game {

struct OvaTable;

/// No loading sequence reads the films, so these find nothing before `LoadOvaTable`.
class FilmTables {
public:
    static RowList<OvaTable> GetOvaTables();
    /// A film is listed as often as it names the character.
    static RowList<OvaTable> GetOvaTables(int chrId);
    /// The film that a stage unlocks.
    static RowRef<OvaTable> GetOvaTableForStageIndex(int stageId);
};

} // namespace game
