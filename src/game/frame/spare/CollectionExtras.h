#pragma once

// More in the manner of Collections.h.

#include "game/frame/Collections.h"

namespace game {

template <class Map> auto ToKeyArray(const Map& map) {
    std::vector<typename Map::key_type> keys;
    for (const auto& entry : map) keys.push_back(entry.first);
    return keys;
}

template <class Map> auto ToValArray(const Map& map) {
    std::vector<typename Map::mapped_type> values;
    for (const auto& entry : map) values.push_back(entry.second);
    return values;
}

template <class List, class Items> void AddRangeIfNotNull(List& list, Items items) {
    for (const auto& item : items) AddNotNull(list, item);
}

/// Overwrites from `position` on (a negative one is 0). False, with nothing written, when they don't all fit.
template <class List, class Items> bool SetRangeItem(List& list, int position, const Items& items) {
    const int start = std::max(position, 0);
    if (start + std::ssize(items) > std::ssize(list)) return false;
    std::ranges::copy(items, std::begin(list) + start);
    return true;
}

/// Leaves out the first item that equals `exclude`; further ones can still be drawn.
template <class List>
ItemOf<List> GetRandomWithoutItem(const List& list, const ItemOf<List>& exclude,
                                  Random& random = Chance::Get().Rules()) {
    std::vector<ItemOf<List>> rest(std::begin(list), std::end(list));
    RemoveIfContains(rest, exclude);
    return GetRandomItem(rest, random);
}

} // namespace game
