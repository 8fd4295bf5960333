#pragma once

// What the standard containers lack. An item is "null" when it is an empty pointer or a handle whose target is gone.

#include "engine/core/Random.h"
#include "game/frame/Game.h"

#include <algorithm>
#include <ranges>
#include <vector>

namespace game {

template <class List> using ItemOf = std::ranges::range_value_t<List>;

template <class T> bool IsNull(const T& item) {
    constexpr bool kIsHandle = requires {
        item.operator->();
        !item;
    };
    if constexpr (kIsHandle || std::is_pointer_v<T>) return !item;
    else return false;
}

template <class List> bool IsInOfRange(const List& list, std::integral auto index) {
    return std::cmp_greater_equal(index, 0) && std::cmp_less(index, std::size(list));
}

/// Whether it has at least so many items.
template <class List> bool IsInOfCount(const List& list, int count) {
    return std::ssize(list) >= count;
}

/// The index of the first equal item; -1 when there is none.
template <class List> int GetIndexOf(const List& list, const ItemOf<List>& item) {
    const auto found = std::find(std::begin(list), std::end(list), item);
    return found == std::end(list) ? -1 : static_cast<int>(std::distance(std::begin(list), found));
}

template <class List> bool Contains(const List& list, const ItemOf<List>& item) {
    return GetIndexOf(list, item) >= 0;
}

/// False when the item is null.
template <class List> bool AddNotNull(List& list, const ItemOf<List>& item) {
    if (IsNull(item)) return false;
    list.push_back(item);
    return true;
}

/// False when the item is null or there already.
template <class List> bool AddIfNotContains(List& list, const ItemOf<List>& item) {
    return !Contains(list, item) && AddNotNull(list, item);
}

template <class List, class Items> void AddRangeNotContains(List& list, const Items& items) {
    for (const auto& item : items) AddIfNotContains(list, item);
}

/// Into a list whose items rise.
template <class List> void InsertSorted(List& list, const ItemOf<List>& item) {
    list.insert(std::ranges::lower_bound(list, item), item);
}

/// The first equal item only.
template <class List> void RemoveIfContains(List& list, const ItemOf<List>& item) {
    if (const int index = GetIndexOf(list, item); index >= 0) list.erase(std::next(list.begin(), index));
}

/// Each of `items` takes at most one with it.
template <class List, class Items> void RemoveRange(List& list, Items items) {
    for (const auto& item : items) RemoveIfContains(list, item);
}

/// Zero or null for an empty list, which draws nothing.
template <class List> ItemOf<List> GetRandomItem(const List& list, Random& random = Chance::Get().Rules()) {
    if (std::empty(list)) return {};
    return *std::next(std::begin(list), random.Range(0, static_cast<int>(std::size(list))));
}

/// Draws one and takes it out. There must be one.
template <class List> ItemOf<List> TakeRandomItem(List& list, Random& random) {
    const auto drawn = std::next(list.begin(), random.Range(0, static_cast<int>(list.size())));
    ItemOf<List> item = std::move(*drawn);
    list.erase(drawn);
    return item;
}

/// Draws one number less than there are items.
template <class List> void ShuffleRandom(List& list, Random& random = Chance::Get().Shuffles()) {
    for (int count = static_cast<int>(std::size(list)); count > 1; --count) {
        std::ranges::swap(list[random.Range(0, count)], list[count - 1]);
    }
}

} // namespace game
