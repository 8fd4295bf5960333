#pragma once

// Which pieces touch, and which of them form groups. Plain data: places are in cells, pieces are their numbers.

#include "engine/core/Math.h"
#include "game/frame/Game.h"

#include <array>
#include <span>
#include <vector>

namespace game {

/// Whether a circle of three quarters of a cell around one block touches a block that lies `gap` away.
bool AreNeighbours(Vec2 gap);

/// Who lies beside whom. Keep one, and building it anew allocates nothing.
class NeighbourTable {
public:
    void Build(std::span<const Vec2> places);
    int Count() const { return static_cast<int>(mRows.size()); }
    std::span<const int> Of(int piece) const { return std::span(mRows[piece].pieces).first(mRows[piece].count); }

private:
    struct Row {
        std::array<int, 10> pieces; ///< More fit only when blocks lie inside each other.
        size_t count = 0;
    };

    std::vector<Row> mRows;
    std::vector<int> mByHeight;
};

/// A piece of this kind joins no group.
constexpr int kLoner = 0;

/// Finds the sets of two or more touching pieces of one kind.
class GroupFinder {
public:
    /// In the order of their first pieces. They hold until the next call.
    std::span<const std::span<const int>> Find(const NeighbourTable& table, std::span<const int> kinds);

private:
    std::vector<int> mMembers;
    std::vector<char> mSeen;
    std::vector<std::span<const int>> mGroups;
};

/// For each place, how many steps from neighbour to neighbour it lies from place `first`. Those that can't be reached
/// count as 0.
std::vector<int> RingsAround(int first, std::span<const Vec2> places);

} // namespace game
