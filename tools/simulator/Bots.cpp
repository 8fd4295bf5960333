#include "simulator/Bots.h"

#include "game/puzzle/board/grid/PuzzleTileGrid.h"

namespace simulator {
namespace {

// What the goal-seeker gives for ...
constexpr float kGoalBlock = 1;
constexpr float kHitOnGoalObstacle = 4;
constexpr float kHitOnOtherObstacle = 1;
constexpr float kMakingASpecial = 2;
constexpr float kAnyBlock = 0.02f;
/// ... a pop next to an obstacle that it wants; half of that a cell further, and so on. It brings new colours there.
constexpr float kStirring = 1;

class GoalSeeker {
public:
    explicit GoalSeeker(Round& round) : mState(round.CurrentScore()), mGrid(round.Board().Grid()) {
        for (const TileLayer layer : kBlockLayers) {
            for (const Ref<Tile>& tile : mGrid.GetTileLayer(layer)) {
                if (GetAvailableTile(tile) && tile->GetBlockType() == BlockType::Obstacle && tile->IsInCurrentPhase())
                    mObstacles.push_back(tile.Get());
            }
        }
    }

    float Value(const PuzzleMove& move) const {
        float value = move.matchData ? kMakingASpecial : 0;
        for (const Ref<Tile>& tile : move.tiles) value += IsWanted(*tile) ? kGoalBlock : kAnyBlock;

        float stirring = 0;
        for (const Tile* obstacle : mObstacles) {
            const int distance = StepsTo(*obstacle, move);
            const float worth = IsWanted(*obstacle) ? kHitOnGoalObstacle : kHitOnOtherObstacle;
            if (distance <= (obstacle->IsCenterLayer() ? 1 : 0)) value += worth;
            else stirring = std::max(stirring, kStirring / static_cast<float>(distance));
        }
        return value + stirring;
    }

private:
    bool IsWanted(const Tile& tile) const {
        const CollectBlockGoal* goal = mState.TryGoalCollectable(tile);
        return goal && !mState.IsComplete(*goal);
    }

    /// From the nearest piece that the move takes.
    int StepsTo(const Tile& obstacle, const PuzzleMove& move) const {
        const Cell there = mGrid.NearestCell(obstacle.GetPosition());
        int fewest = std::numeric_limits<int>::max();
        for (const Ref<Tile>& tile : move.tiles) {
            const Cell here = mGrid.NearestCell(tile->GetPosition());
            fewest = std::min(fewest, std::abs(here.x - there.x) + std::abs(here.y - there.y));
        }
        return fewest;
    }

    const GameState& mState;
    const PuzzleTileGrid& mGrid;
    std::vector<const Tile*> mObstacles;
};

template <class Value> const PuzzleMove& Best(std::span<const PuzzleMove> moves, Random& whim, Value value) {
    std::vector<std::pair<float, uint64_t>> ranks;
    for (const PuzzleMove& move : moves) ranks.emplace_back(value(move), whim.Next());
    return moves[std::ranges::max_element(ranks) - ranks.begin()];
}

} // namespace

const PuzzleMove& Choose(Bot bot, Round& round, std::span<const PuzzleMove> moves, Random& whim) {
    if (bot == Bot::AnyGroup) return moves[whim.Range(0, static_cast<int>(moves.size()))];
    if (bot == Bot::LargestGroup) return Best(moves, whim, [](const PuzzleMove& move) { return move.tiles.size(); });
    const GoalSeeker seeker(round);
    return Best(moves, whim, [&seeker](const PuzzleMove& move) { return seeker.Value(move); });
}

} // namespace simulator
