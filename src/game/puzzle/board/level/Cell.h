#pragma once

namespace game {

/// Column 0 is at the left, row 0 at the top.
struct Cell {
    int x = 0;
    int y = 0;

    constexpr bool operator==(const Cell&) const = default;
};

} // namespace game
