#pragma once

#include "game/puzzle/board/BoardTypes.h"

#include <memory>

namespace game {

class Combo;

namespace ComboDetector {

/// The neighbours that the table of mix hints pairs with this piece at its highest priority. A tap draws among them.
TileList BestPartners(const Tile& tapped);
/// The partner for this tap, or null.
Tile* DetectComboMatch(Tile& tapped);
/// Null without a partner, and for a pair that no kind of combination takes.
std::unique_ptr<Combo> GetCombo(Tile& tapped);

} // namespace ComboDetector

} // namespace game
