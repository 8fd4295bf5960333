#pragma once

// What a skill may be aimed at, and what it picks by itself.

#include "game/frame/UIEventData.h"
#include "game/puzzle/board/BoardTypes.h"

#include <span>

namespace game {

struct SkillTable;
struct SkillWappingTable;

EventSkillData InputOf(const Tile& tile);
/// Null for a bare position, and once the piece has gone.
Tile* TileOf(const EventSkillData& input);

/// Whether the row's `targetSubType` and `targetValue` allow this piece. Nothing that lies under the blocks does.
bool InputBlockDataCheck(const SkillWappingTable& skill, const Tile& tile);

/// Where a skill strikes: where the piece is now, or else in the middle of the tapped cell. A range around the bare
/// tap would reach into one more row and column.
Vec2 AimPointOf(const PuzzleBoard& board, const EventSkillData& input);
std::vector<Vec2> AimPointsOf(const PuzzleBoard& board, std::span<const EventSkillData> inputs);
/// What the skill would hit if it struck now, without what it picks by chance or sets off.
TileList TilesAimedAt(const PuzzleBoard& board, const SkillTable& skill, std::span<const EventSkillData> inputs);
std::vector<Vec2> PositionsOf(const TileList& tiles);

// Each picks up to the row's `targetCount`, none twice.

/// Of the types or sub types that the row names; none if it names something else.
TileList PickRandomTiles(PuzzleBoard& board, const SkillWappingTable& skill);
/// Of the rarest colour for `MinBlock`, and else of the commonest.
TileList PickMinMaxTiles(PuzzleBoard& board, const SkillWappingTable& skill);

} // namespace game
