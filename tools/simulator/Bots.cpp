#include "simulator/Bots.h"

#include "game/frame/Collections.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/specials/ComboDetector.h"
#include "game/puzzle/board/specials/RainbowBomb.h"
#include "game/puzzle/board/specials/SpecialBomb.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"
#include "simulator/Stakes.h"

namespace simulator {
namespace {

// Beside the `Stakes`, what the goal-seeker gives for ...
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
    GoalSeeker(PuzzleBoard& board, const GameState& state) : mStakes(board, state), mGrid(board.Grid()) {
        for (const Ref<Tile>& tile : mGrid.GetAvailableCenterTiles()) {
            if (HasBlast(tile)) mPartners.push_back(tile);
        }
    }

    float Value(const PuzzleMove& move) const {
        return Is<SpecialBlock>(move.tapped) ? ValueOfBlast(move) : ValueOfGroup(move);
    }

private:
    float ValueOfGroup(const PuzzleMove& move) const {
        float value = 0;
        for (const Ref<Tile>& tile : move.tiles) value += mStakes.Worth(*tile);

        const int beyond = static_cast<int>(move.tiles.size()) - kMissileGroup;
        if (beyond >= 0 && !mStakes.Obstacles().empty()) value += kReach;
        if (beyond > 0) {
            const auto isBeside = [&](const Ref<Tile>& partner) { return Steps(*partner, *move.tapped) == 1; };
            value += kForASpecial * static_cast<float>(beyond);
            if (std::ranges::any_of(mPartners, isBeside)) value += kMakingAPair;
        }

        float stirring = 0;
        for (const Ref<Tile>& obstacle : mStakes.Obstacles()) {
            const int distance = StepsTo(*obstacle, move.tiles);
            const bool isHitFromBeside = obstacle->IsCenterLayer() || obstacle->LayerType() == TileLayer::Upper;
            const int hits = distance <= (isHitFromBeside ? 1 : 0) ? HitsOn(*obstacle, move) : 0;
            if (hits > 0) value += mStakes.Worth(*obstacle) * static_cast<float>(hits);
            else stirring = std::max(stirring, kStirring / static_cast<float>(std::max(distance, 1)));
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
        for (const Ref<Tile>& tile : hit) {
            const bool shrugsOffBlasts = tile->GetBlockSubType() == BlockSubType::MultiColor;
            if (!shrugsOffBlasts) value += mStakes.Worth(*tile);
        }
        const auto pair = std::span(move.tiles).first(joined);
        const bool isSwarm = std::ranges::any_of(pair, Is<RainbowBomb>) && std::ranges::any_of(pair, Is<SpecialBomb>);
        return isSwarm ? value + kSwarm : value;
    }

    /// How often the group's pop hits an obstacle that it touches.
    int HitsOn(const Tile& obstacle, const PuzzleMove& move) const {
        const BlockData& row = obstacle.TileData();
        if (row.sub == BlockSubType::MultiColor) return obstacle.IsNearExplode(move.tapped->TileData().color) ? 1 : 0;
        if (row.sub == BlockSubType::GeneralTrainHead)
            return static_cast<int>(
                std::ranges::count_if(move.tiles, [&](Ref<Tile> tile) { return Steps(*tile, obstacle) == 1; }));
        return row.nearExplodeMatch != BlockColor::None || row.overlapExplodeMatch != BlockColor::None ? 1 : 0;
    }

    /// To the nearest cell of a large piece, or of the two that a wall parts.
    int Steps(const Tile& from, const Tile& to) const {
        const Cell here = mGrid.NearestCell(from.GetPosition());
        const Cell first = to.RigBody() ? mGrid.NearestCell(to.GetPosition()) : to.GetCell();
        Cell size = GetSize(to.TileData());
        if (to.IsPartition()) size = to.LayerType() == TileLayer::Row ? Cell{1, 2} : Cell{2, 1};
        return std::abs(here.x - std::clamp(here.x, first.x, first.x + size.x - 1)) +
               std::abs(here.y - std::clamp(here.y, first.y, first.y + size.y - 1));
    }

    /// From the nearest of them.
    int StepsTo(const Tile& obstacle, const TileList& tiles) const {
        int fewest = std::numeric_limits<int>::max();
        for (const Ref<Tile>& tile : tiles) fewest = std::min(fewest, Steps(*tile, obstacle));
        return fewest;
    }

    Stakes mStakes;
    const PuzzleTileGrid& mGrid;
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
