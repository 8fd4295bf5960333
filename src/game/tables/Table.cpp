/*
 * Keeps rows in arrival order in one vector, with a second, open-addressed one leading from a key
 * to its position; storing updates both, and merging adds only rows whose keys are still unknown.
 */
#include "game/tables/Table.h"

#include <algorithm>

namespace game {

const AnyTable::Entry* AnyTable::FindEntry(int key) const {
    return FindRow(key) ? &mEntries[mPlaces[PlaceOf(key)].position] : nullptr;
}

void AnyTable::Reserve(size_t rows) {
    mEntries.reserve(rows);
    mPlaces.assign(2 * std::max(rows, mEntries.size()), {});
    for (int position = 0; const Entry& entry : mEntries) {
        mPlaces[PlaceOf(entry.key)] = {entry.row.Get(), entry.key, position++};
    }
}

void AnyTable::Store(Entry entry) {
    constexpr size_t kLeastRows = 8;
    // Half of the places stay free, so that each search ends: the ninth row would need 18 places
    // of 16, so room for 16 rows makes 32.
    if (2 * (mEntries.size() + 1) > mPlaces.size()) Reserve(std::max(2 * mEntries.size(), kLeastRows));
    Place& place = mPlaces[PlaceOf(entry.key)];
    const bool isNew = !place.row;
    place = {entry.row.Get(), entry.key, isNew ? Count() : place.position};
    if (isNew) mEntries.push_back(std::move(entry));
    else mEntries[place.position] = std::move(entry);
}

void AnyTable::Merge(AnyTable later) {
    if (mEntries.empty()) {
        *this = std::move(later);
        return;
    }
    for (Entry& entry : later.mEntries) {
        if (!FindRow(entry.key)) Store(std::move(entry));
    }
}

void AnyTable::Clear() {
    *this = {};
}

} // namespace game
