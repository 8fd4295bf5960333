#include "game/tables/Table.h"

namespace game {

const AnyTable::Entry* AnyTable::FindEntry(int key) const {
    const auto found = mPlaces.find(key);
    return found == mPlaces.end() ? nullptr : &mEntries[found->second.position];
}

void AnyTable::Reserve(size_t rows) {
    mEntries.reserve(rows);
    mPlaces.reserve(rows);
}

void AnyTable::Store(Entry entry) {
    const auto [place, isNew] = mPlaces.try_emplace(entry.key, Place{nullptr, mEntries.size()});
    place->second.row = entry.row.Get();
    if (isNew) mEntries.push_back(std::move(entry));
    else mEntries[place->second.position] = std::move(entry);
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
