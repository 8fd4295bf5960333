#pragma once

#include "support/PlayTest.h"

namespace game {

class BuildingField;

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

/// A test of the whole game whose player builds by taps, and so needs the goods for it.
class TownPlayTest : public PlayTest {
protected:
    static BuildingField& Field(int fieldId);
    /// The row of what stands there.
    static int StandingOn(int fieldId);

    /// Drags the town until the field is in reach, and taps what stands there, until its window offers this button.
    static void Visit(int fieldId, std::string_view button);

    /// Taps the bubble over each resident: for their gold, or to cure them.
    static void VisitResidents();

    // Each ends when the town shows it.
    static void Clear(int fieldId);
    static void Build(const TownWish& wish);
    static void Upgrade(int fieldId);
    /// What the player's goods allow of the whole town. Saves stars for the next building, and tells before each deed
    /// what it is. True when nothing is left to do.
    static bool BuildOn(const std::function<void(std::string_view)>& tell);

private:
    static void DragIntoReach(const std::function<Vec2()>& point);
};

} // namespace game
