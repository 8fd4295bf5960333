#pragma once

#include <string_view>

namespace play {

/// A building that the player wants.
struct TownWish {
    int field;
    std::string_view tab; ///< Of the list in which it stands.
    int building;
};

/// All that can be built, in an order in which each is allowed.
inline constexpr TownWish kWholeTown[] = {
    {1001, "homes", 61},   {1002, "food", 81},     {1003, "homes", 61},   {1004, "food", 81},    {1010, "homes", 71},
    {1011, "food", 91},    {1005, "useful", 101},  {1006, "useful", 111}, {1007, "useful", 131}, {1008, "useful", 141},
    {2001, "useful", 161}, {2002, "useful", 171},  {2003, "useful", 181}, {2004, "useful", 191}, {1012, "useful", 121},
    {2005, "useful", 151}, {2006, "special", 201},
};

} // namespace play
