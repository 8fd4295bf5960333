#include "simulator/Bots.h"

#include "game/frame/Collections.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/specials/ComboDetector.h"
#include "game/puzzle/board/specials/RainbowBomb.h"
#include "game/puzzle/board/specials/SpecialBomb.h"

namespace simulator {
namespace {

// What the goal-seeker gives for ...
constexpr float kGoalBlock = 1;
constexpr float kHitOnGoalObstacle = 4;
constexpr float kHitOnOtherObstacle = 1;
constexpr float kAnyBlock = 0.02f;
/// ... each block of a group beyond the fourth, since it makes a greater special.
constexpr float kForASpecial = 1;
constexpr int kMissileGroup = 4;
/// ... any special, even a missile, while there are obstacles: it reaches what no group touches.
constexpr float kReach = 1.5f;
/// ... a line or a bomb that is born within reach of a partner.
constexpr float kMakingAPair = 4;
/// ... the swarm that a rainbow makes of a line or a bomb. Nobody can tell where that will strike.
constexpr float kSwarm = 20;
/// ... a pop next to an obstacle that it wants; half of that a cell further, and so on. It brings new colours there.
constexpr float kStirring = 1;
/// ... a move that it hasn't seen: less than for any other.
constexpr float kOverlooked = -1;

/// The careless bot taps at random one move in so many.
constexpr int kMovesPerRandomTap = 4;

template <class Kind> bool Is(const Ref<Tile>& tile) {
    return dynamic_cast<const Kind*>(tile.Get()) != nullptr;
}

/// A missile is left out: asking it for its target would draw from the board's dice.
bool HasBlast(const Ref<Tile>& tile) {
    return Is<SpecialBomb>(tile) || Is<RainbowBomb>(tile);
}

class GoalSeeker {
public:
    GoalSeeker(PuzzleBoard& board, const GameState& state) : mState(state), mGrid(board.Grid()) {
        for (const TileLayer layer : kBlockLayers) {
            for (const Ref<Tile>& tile : mGrid.GetTileLayer(layer)) {
                if (!GetAvailableTile(tile) || !tile->IsInCurrentPhase()) continue;
                if (tile->GetBlockType() == BlockType::Obstacle) mObstacles.push_back(tile);
                if (HasBlast(tile)) mPartners.push_back(tile);
            }
        }
    }

    float Value(const PuzzleMove& move) const {
        return Is<SpecialBlock>(move.tapped) ? ValueOfBlast(move) : ValueOfGroup(move);
    }

private:
    float ValueOfGroup(const PuzzleMove& move) const {
        float value = 0;
        for (const Ref<Tile>& tile : move.tiles) value += Worth(*tile);

        const int beyond = static_cast<int>(move.tiles.size()) - kMissileGroup;
        if (beyond >= 0 && !mObstacles.empty()) value += kReach;
        if (beyond > 0) {
            const auto isBeside = [&](const Ref<Tile>& partner) { return Steps(*partner, *move.tapped) == 1; };
            value += kForASpecial * static_cast<float>(beyond);
            if (std::ranges::any_of(mPartners, isBeside)) value += kMakingAPair;
        }

        float stirring = 0;
        for (const Ref<Tile>& obstacle : mObstacles) {
            const int distance = StepsTo(*obstacle, move.tiles);
            if (distance <= (obstacle->IsCenterLayer() ? 1 : 0)) value += Worth(*obstacle);
            else stirring = std::max(stirring, kStirring / static_cast<float>(distance));
        }
        return value + stirring;
    }

    /// With all that it sets off. A blast hurts what it covers, and nothing beside that.
    float ValueOfBlast(const PuzzleMove& move) const {
        const size_t joined = ComboDetector::BestPartners(*move.tapped).empty() ? 1 : 2;
        TileList hit = move.tiles;
        for (size_t i = joined; i < hit.size(); ++i) {
            if (HasBlast(hit[i])) AddRangeNotContains(hit, static_cast<SpecialBlock&>(*hit[i]).Foresee());
        }

        float value = 0;
        for (const Ref<Tile>& tile : hit) value += Worth(*tile);
        const auto pair = std::span(move.tiles).first(joined);
        const bool isSwarm = std::ranges::any_of(pair, Is<RainbowBomb>) && std::ranges::any_of(pair, Is<SpecialBomb>);
        return isSwarm ? value + kSwarm : value;
    }

    float Worth(const Tile& tile) const {
        const CollectBlockGoal* goal = mState.TryGoalCollectable(tile);
        const bool isWanted = goal && !mState.IsComplete(*goal);
        if (tile.GetBlockType() == BlockType::Obstacle) return isWanted ? kHitOnGoalObstacle : kHitOnOtherObstacle;
        return isWanted ? kGoalBlock : kAnyBlock;
    }

    int Steps(const Tile& from, const Tile& to) const {
        const Cell here = mGrid.NearestCell(from.GetPosition());
        const Cell there = mGrid.NearestCell(to.GetPosition());
        return std::abs(here.x - there.x) + std::abs(here.y - there.y);
    }

    /// From the nearest of them.
    int StepsTo(const Tile& obstacle, const TileList& tiles) const {
        int fewest = std::numeric_limits<int>::max();
        for (const Ref<Tile>& tile : tiles) fewest = std::min(fewest, Steps(*tile, obstacle));
        return fewest;
    }

    const GameState& mState;
    const PuzzleTileGrid& mGrid;
    TileList mObstacles;
    TileList mPartners; ///< The specials with which a new one would combine.
};

template <class Value> const PuzzleMove& Best(std::span<const PuzzleMove> moves, Random& whim, Value value) {
    std::vector<std::pair<float, uint64_t>> ranks;
    for (const PuzzleMove& move : moves) ranks.emplace_back(value(move), whim.Next());
    return moves[std::ranges::max_element(ranks) - ranks.begin()];
}

} // namespace

const PuzzleMove& Choose(Bot bot, Round& round, std::span<const PuzzleMove> moves, Random& whim) {
    return Choose(bot, round.Board(), round.CurrentScore(), moves, whim);
}

const PuzzleMove& Choose(Bot bot, PuzzleBoard& board, const GameState& state, std::span<const PuzzleMove> moves,
                         Random& whim) {
    const bool tapsAtRandom = bot == Bot::AnyGroup || (bot == Bot::Careless && whim.Range(0, kMovesPerRandomTap) == 0);
    if (tapsAtRandom) return moves[whim.Range(0, static_cast<int>(moves.size()))];
    if (bot == Bot::LargestGroup) return Best(moves, whim, [](const PuzzleMove& move) { return move.tiles.size(); });
    const GoalSeeker seeker(board, state);
    if (bot == Bot::Careless) {
        const int firstSeen = whim.Range(0, 2);
        return Best(moves, whim, [&](const PuzzleMove& move) {
            return (&move - moves.data()) % 2 == firstSeen ? seeker.Value(move) : kOverlooked;
        });
    }
    const float sign = bot == Bot::GoalAvoider ? -1 : 1;
    return Best(moves, whim, [&](const PuzzleMove& move) { return sign * seeker.Value(move); });
}

} // namespace simulator
