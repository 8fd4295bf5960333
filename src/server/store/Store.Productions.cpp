/*
 * Remembers when production in a player's building ends.
 */
#include "server/store/Store.h"

namespace server {

// Gives nullopt if no end was ever set for this building.
std::optional<int64_t> Store::ProductionEnd(int64_t userKey, int64_t buildingId) {
    return mDatabase.Number("SELECT expected FROM productions WHERE userKey = ? AND buildingId = ?",
                            {userKey, buildingId});
}

// A new end takes the place of the former.
void Store::SetProductionEnd(int64_t userKey, int64_t buildingId, int64_t end) {
    mDatabase.Run("INSERT OR REPLACE INTO productions VALUES (?, ?, ?)", {userKey, buildingId, end});
}

} // namespace server
