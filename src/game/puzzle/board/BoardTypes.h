#pragma once

// The small words in which the board and its pieces speak to each other.

#include "engine/core/Math.h"
#include "engine/core/Ref.h"
#include "game/frame/Game.h"
#include "game/puzzle/board/level/Cell.h"

#include <vector>

namespace game {

class PuzzleBoard;
class Tile;
struct Level;

/// An entry turns null when its piece leaves the board, even if the object comes back as another piece.
using TileList = std::vector<Ref<Tile>>;

/// Who set the blocks rising. Only the player's turns are counted.
enum class Mover { Player, Board };
/// What sets a piece off. Only a match also hits the pieces beside it.
enum class Cause { Match, Blast };
/// How a piece leaves. Only an explosion lets it fly to its goal.
enum class Exit { Explosion, Quiet };
enum class Scoring { Scored, Unscored };
/// Whether what breaks counts towards the praise at the end of the turn.
enum class Compliment { Counts, Ignored };
enum class Fx { Shown, Hidden };

/// One blow.
struct Hit {
    int count = 1;
    bool isBooster = false;
};

} // namespace game
