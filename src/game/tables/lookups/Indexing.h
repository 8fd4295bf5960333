#pragma once

// What the lookups of all topics build their indexes with.

#include "engine/core/Random.h"
#include "game/tables/TableStore.h"

#include <algorithm>
#include <functional>

#include <map>

namespace game {

/// For indexes of large tables, which are built in several steps.
constexpr int kRowsIndexedInOneStep = 252;

/// The loaded rows in file order, in a list that a reload doesn't touch.
template <class T> RowList<T> ListOf() {
    RowList<T> rows;
    rows.reserve(TableStore::GetTableCount<T>());
    for (RowRef<T> row : TableStore::Rows<T>()) rows.push_back(std::move(row));
    return rows;
}

/// Ascending; equal rows keep their order.
template <class T, class Value> RowList<T> SortedBy(Value T::* field) {
    RowList<T> rows = ListOf<T>();
    std::ranges::stable_sort(rows, [field](const auto& a, const auto& b) { return (*a).*field < (*b).*field; });
    return rows;
}

template <class T, class Value> std::map<int, RowList<T>> GroupedBy(Value T::* field, const RowList<T>& rows) {
    std::map<int, RowList<T>> groups;
    for (const RowRef<T>& row : rows) groups[(*row).*field].push_back(row);
    return groups;
}

/// The value under a key, or null.
template <class Map, class Key> auto* FindIn(Map& map, const Key& key) {
    const auto found = map.find(key);
    return found == map.end() ? nullptr : &found->second;
}

/// The first row for which `test(row)` holds; none also without a list.
template <class T, class Test> RowRef<T> FirstOf(const RowList<T>* rows, Test test) {
    if (!rows) return nullptr;
    const auto found = std::ranges::find_if(*rows, [&](const RowRef<T>& row) { return test(*row); });
    return found == rows->end() ? nullptr : *found;
}

template <class T> const T& OrBlank(const RowRef<T>& row) {
    return row ? *row : *BlankRow<T>();
}

template <class T, class Value> RowRef<T> CopyWith(T row, Value T::* field, Value value) {
    row.*field = value;
    return MakeRow<T>(std::move(row));
}

/// Weights are 0 or more. When all are 0 nothing is drawn.
template <class T, class Weight> RowRef<T> DrawByWeight(const RowList<T>& rows, Weight weight) {
    int64_t total = 0;
    for (const RowRef<T>& row : rows) total += std::invoke(weight, *row);
    if (total == 0) return nullptr;
    Random& random = Chance::Get().Rules();
    int64_t drawn = std::in_range<int>(total) ? random.Range(0, static_cast<int>(total))
                                              : static_cast<int64_t>(random.Next() % total);
    return FirstOf(&rows, [&](const T& row) { return (drawn -= std::invoke(weight, row)) < 0; });
}

} // namespace game
