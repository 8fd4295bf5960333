#pragma once

#include <algorithm>
#include <vector>

namespace game {

/// A spawner's cell as a level editor lists it. A list holds each cell once.
struct LevelSpawnerData {
    int tileIndex = 0;
    bool iconCheck = false;
};

/// The cell's place in the list, or -1.
inline int Find(const std::vector<LevelSpawnerData>& list, int tileIndex) {
    const auto found = std::ranges::find(list, tileIndex, &LevelSpawnerData::tileIndex);
    return found == list.end() ? -1 : static_cast<int>(found - list.begin());
}

inline bool Contains(const std::vector<LevelSpawnerData>& list, int tileIndex) {
    return Find(list, tileIndex) >= 0;
}

inline void AddIfNotContains(std::vector<LevelSpawnerData>& list, LevelSpawnerData data) {
    if (!Contains(list, data.tileIndex)) list.push_back(data);
}

/// False if the cell was not in the list.
inline bool Remove(std::vector<LevelSpawnerData>& list, int tileIndex) {
    const int place = Find(list, tileIndex);
    if (place >= 0) list.erase(list.begin() + place);
    return place >= 0;
}

} // namespace game
