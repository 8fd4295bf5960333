#pragma once

#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "game/puzzle/board/BoardTypes.h"

#include <memory>
#include <span>
#include <typeinfo>

namespace game {

class Flow;
struct LevelSpawner;

/// Brings pieces onto the board, after one of the level's spawner records. It lives as long as the level is open.
class TileSpawner : public Referable {
public:
    TileSpawner(PuzzleBoard& board, const LevelSpawner& record) : mBoard(board), mRecord(record) {}

    /// Null for a record of a kind that nobody has registered.
    static std::unique_ptr<TileSpawner> CreateSpawner(PuzzleBoard& board, const LevelSpawner& record);

    const LevelSpawner& CurrentLevelSpawner() const { return mRecord; }
    /// The cells of its group.
    std::span<const int> GetGroupRanges() const;

    /// Whether it takes part in fills now.
    virtual bool IsAvailable() const { return false; }
    /// Whether its group is that of the phase that has begun.
    virtual void SetAvailable(bool) {}
    /// Tells the cells through which it keeps the board full. A spawner that only mixes pieces in has none.
    virtual std::span<const int> GetEntryCells() const { return {}; }
    /// The first fill, when the level has been laid out.
    virtual void CreateTiles() {}
    /// The refill after each turn. The next spawner waits for it.
    virtual Routine CreateTilesRoutine() { return {}; }
    /// Called between turns, for gaps that have opened late.
    virtual void TopUp() {}
    /// Where in the world so many new blocks could come in; none if it isn't the one to ask.
    virtual std::vector<Vec2> GetNewPositions(int /*count*/) { return {}; }
    /// How many pieces it has made in this level, if it keeps count.
    virtual int GetSpawnedCount() const { return 0; }
    /// How many of that spreading block it has on the board.
    virtual int GetProliferationBlockCount(int /*blockID*/) const { return 0; }

protected:
    /// The time from one piece of a refill to the next: one tick.
    static constexpr float kRefillSeconds = 0.015f;

    PuzzleBoard& mBoard;

private:
    const LevelSpawner& mRecord;
};

/// A spawner that the phases switch on and off.
class DynamicBlockSpawner : public TileSpawner {
public:
    using TileSpawner::TileSpawner;
    bool IsAvailable() const override { return mIsAvailable; }
    void SetAvailable(bool available) override { mIsAvailable = available; }

private:
    bool mIsAvailable = true;
};

namespace detail {
using MakeSpawner = std::unique_ptr<TileSpawner> (*)(PuzzleBoard&, const LevelSpawner&);
void RegisterSpawner(const std::type_info& record, MakeSpawner make);
} // namespace detail

/// A kind of spawner enters by one line in its source file:
/// `const SpawnerKind<ClimbLevelSpawner, ClimbBlockSpawner> kKind;`
template <class Record, class Spawner> struct SpawnerKind {
    SpawnerKind() {
        detail::RegisterSpawner(typeid(Record), [](PuzzleBoard& board, const LevelSpawner& record) {
            return std::unique_ptr<TileSpawner>(new Spawner(board, static_cast<const Record&>(record)));
        });
    }
};

/// All spawners of a level, in the order in which they fill: group by group, the lowest priority first.
class SpawnerGroups {
public:
    void CreateTileSpawnersFromLevel(PuzzleBoard& board);
    void DestroyTileSpanwers();
    /// Switches this group on and all others off.
    void SetActiveSpawner(int groupID);
    /// Tells the flow where the spawners that are switched on bring their blocks in.
    void SetEntriesOf(Flow& flow) const;

    void CreateTileFromSpanwers();
    /// Waits for any refill that is still running. It ends early only with the level.
    Routine Refill();
    bool IsRefilling() const { return mRefillsEnded != mRefillsBegun; }
    void TopUp();

    std::vector<Vec2> GetNewBlockPositions(int count);
    int GetProliferationBlockCount(int blockID) const;

private:
    std::vector<std::unique_ptr<TileSpawner>> mSpawners;
    int mRefillsBegun = 0;
    int mRefillsEnded = 0;
};

} // namespace game
