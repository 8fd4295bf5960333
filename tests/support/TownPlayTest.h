#pragma once

#include "play/WholeTown.h"
#include "support/PlayTest.h"

namespace game {

class BuildingField;

using play::kWholeTown;
using play::TownWish;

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
