/*
 * Looks films up directly in the loaded rows and keeps no index, so there is nothing to wrap after
 * loading.
 */
#include "game/tables/lookups/FilmTables.h"

#include "game/tables/lookups/Indexing.h"
#include "game/tables/rows/FilmRows.h"
#include "game/tables/rows/StageRows.h"

namespace game {

RowList<OvaTable> FilmTables::GetOvaTables() {
    return ListOf<OvaTable>();
}

RowList<OvaTable> FilmTables::GetOvaTables(int chrId) {
    RowList<OvaTable> films;
    if (chrId < 1) return films;
    for (const RowRef<OvaTable>& film : TableStore::Rows<OvaTable>()) {
        // One entry per match: a film whose `actor` is 5, 7, 5 goes in twice for 5 and not at all
        // for 3.
        films.insert(films.end(), std::ranges::count(film->actor, chrId), film);
    }
    return films;
}

RowRef<OvaTable> FilmTables::GetOvaTableForStageIndex(int stageId) {
    if (stageId <= 0) return nullptr;
    // Counts stages from 1: `kFirstNormalStage` gives 1, and lower positive ids are raised to 1 as
    // well.
    const int number = std::max(stageId - kFirstNormalStage + 1, 1);
    return TableStore::Rows<OvaTable>().FindFirst([number](const OvaTable& film) { return film.stageLock == number; });
}

} // namespace game
