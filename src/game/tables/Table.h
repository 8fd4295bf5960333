#pragma once

#include "game/tables/RowRef.h"

#include <cstddef>
#include <cstdint>

namespace game {

/// Rows by key, in the order in which their keys first came. `Table<T>` knows their type.
class AnyTable {
public:
    struct Entry {
        int key;
        int line; ///< In its file, from 1.
        AnyRow row;
    };

    int Count() const { return static_cast<int>(mEntries.size()); }
    const std::vector<Entry>& Entries() const { return mEntries; }
    const Entry* FindEntry(int key) const;
    const void* FindRow(int key) const { return mPlaces.empty() ? nullptr : mPlaces[PlaceOf(key)].row; }

    /// Makes room for so many rows.
    void Reserve(size_t rows);
    /// A row under a known key takes the old one's place.
    void Store(Entry entry);
    /// Takes over the rows whose keys are new.
    void Merge(AnyTable later);
    void Clear();

private:
    struct Place {
        const void* row = nullptr; ///< Null while it is free.
        int key = 0;
        int position = 0; ///< In `mEntries`.
    };

    /// Where the key is in `mPlaces`, or the free place that it would get.
    size_t PlaceOf(int key) const {
        constexpr uint32_t kScatter = 0x9e3779b9; // Ids mostly count up, in steps of all kinds.
        size_t place = uint64_t{static_cast<uint32_t>(key) * kScatter} * mPlaces.size() >> 32;
        while (mPlaces[place].row && mPlaces[place].key != key) place = place + 1 < mPlaces.size() ? place + 1 : 0;
        return place;
    }

    std::vector<Entry> mEntries;
    /// At least half of them are free. Unlike a `std::unordered_map`, this allocates nothing for a single row.
    std::vector<Place> mPlaces;
};

/// `for (const RowRef<ItemTable>& item : table)` walks it in file order.
template <class T> class Table : public AnyTable {
public:
    struct Iterator {
        using value_type = RowRef<T>;
        using difference_type = std::ptrdiff_t;

        RowRef<T> operator*() const { return RowRef<T>::Sharing(entry->row.Get()); }
        Iterator& operator++() {
            ++entry;
            return *this;
        }
        Iterator operator++(int) { return {entry++}; }
        bool operator==(const Iterator&) const = default;

        const Entry* entry = nullptr;
    };

    RowRef<T> Find(int key) const { return RowRef<T>::Sharing(FindRow(key)); }

    /// The first row for which `test(row)` holds, or none.
    template <class Test> RowRef<T> FindFirst(Test test) const {
        for (const Entry& entry : Entries()) {
            if (test(*static_cast<const T*>(entry.row.Get()))) return RowRef<T>::Sharing(entry.row.Get());
        }
        return nullptr;
    }

    Iterator begin() const { return {Entries().data()}; }
    Iterator end() const { return {Entries().data() + Entries().size()}; }
};

/// Where the loaded table of one row type lives. Only `TableStore` touches it.
template <class T> struct TableSlot {
    static inline Table<T> table;
    static inline bool loaded = false;
};

} // namespace game
