/*
 * Checks that trains, chains, locks and climbing monkeys have what they need in a level. Run takes
 * the verdict of CheckRails, then goes over the centre layer and the spawners, and hands each tile
 * or spawner to the check for its type. The checks add to one list of sentences, and leave early
 * where a finding makes the rest pointless. Cells are single indexes here, counted row by row.
 */
#include "inspect/RailTraps.h"

#include "game/frame/Collections.h"
#include "game/puzzle/board/PlayableLevel.h"

namespace inspect {
namespace {

using namespace game;

// A sentence in CheckTrain spells this number out as "two", so both must change together.
constexpr int kSpareSleepers = 2;

class RailTrapFinder {
public:
    RailTrapFinder(const Level& level, const BlockLookup& blocks) : mLevel(level), mBlocks(blocks) {}

    std::vector<std::string> Run() {
        // A failure here doesn't end the run, so CheckTrain has to cope with a train that has no
        // rail.
        if (const Result<> rails = CheckRails(mLevel); !rails) mTraps.push_back(rails.Reason());
        for (int cell = 0; cell < mLevel.GetTotalCount(); ++cell) {
            const LevelTile* tile = mLevel.GetTile(TileLayer::Center, cell);
            if (!tile) continue;
            if (const auto* train = tile->As<TrainHeadTile>()) CheckTrain(*train, cell);
            if (const auto* chain = tile->As<ChainHolderTile>()) CheckChain(*chain, cell);
            if (const auto* lock = tile->As<ChainLockTile>()) CheckLock(*lock, cell);
        }
        for (const auto& spawner : mLevel.spawners) {
            if (const auto* monkeys = spawner->As<ClimbLevelSpawner>()) CheckMonkeys(*monkeys);
        }
        return std::move(mTraps);
    }

private:
    // Returns nothing, so that a check can report and leave in one statement, `return Say(...)`.
    template <class... Args> void Say(fmt::format_string<Args...> format, Args&&... args) {
        mTraps.push_back(fmt::format(format, std::forward<Args>(args)...));
    }

    // In a level 9 wide, cell 22 is (4, 2): 22 % 9 is 4 and 22 / 9 is 2.
    std::string Place(int cell) const { return fmt::format("({}, {})", cell % mLevel.width, cell / mLevel.width); }

    // An unknown block counts as None, so callers can compare the kind without a test for null.
    BlockSubType KindOf(int blockID) const {
        const BlockData* block = mBlocks(blockID);
        return block ? block->sub : BlockSubType::None;
    }

    BlockSubType KindAt(TileLayer layer, int cell) const {
        const LevelTile* tile = mLevel.GetTile(layer, cell);
        return tile ? KindOf(tile->index) : BlockSubType::None;
    }

    void CheckTrain(const TrainHeadTile& train, int cell) {
        const std::vector<int>* rail = mLevel.GetRailGroup(train.group);
        if (!rail || !Contains(*rail, cell)) return Say("the train at {} stands on no rail.", Place(cell));
        // The rail holds the train's cell by now, so it isn't empty and back() is valid. A train
        // on the last cell has nothing ahead of it, whatever lies there.
        if (rail->back() == cell || KindAt(TileLayer::Upper, rail->back()) != BlockSubType::TrainStationE)
            Say("the rail of the train at {} ends nowhere: it needs a station ahead.", Place(cell));
        if (train.tailCount > 1) Say("the train at {} wants more cars, but a train has one.", Place(cell));
        if (KindOf(train.index) != BlockSubType::ExpressTrainHead) return;

        if (mLevel.trainRailGroups.begin()->first != train.group)
            return Say("the express at {} gets no rails: sleepers lay only the level's first.", Place(cell));
        // A rail of 12 cells asks for 12 - 2 + 2 = 12 sleepers, and 11 are reported as too few.
        // The size is taken as signed to match the count.
        const int needed = static_cast<int>(std::ssize(*rail)) - 2 + kSpareSleepers;
        if (CountSleepers() < needed)
            Say("the express at {} needs {} sleepers, two to spare, but has {}.", Place(cell), needed, CountSleepers());
    }

    // Adds the sleepers in the centre layer to the full maxSpawnCount of each spawner that drops
    // them: 5 on the board and two spawners of 3 make 11.
    int64_t CountSleepers() const {
        int64_t count = 0;
        for (int cell = 0; cell < mLevel.GetTotalCount(); ++cell) {
            if (KindAt(TileLayer::Center, cell) == BlockSubType::TrainRailItem) ++count;
        }
        for (const auto& spawner : mLevel.spawners) {
            const auto* drops = spawner->As<AssignmentLevelSpawner>();
            if (drops && KindOf(drops->blockID) == BlockSubType::TrainRailItem) count += drops->maxSpawnCount;
        }
        return count;
    }

    void CheckChain(const ChainHolderTile& chain, int cell) {
        if (chain.startAnchor > chain.endAnchor) Say("the chain at {} starts after its end.", Place(cell));
        const LevelTile* anchor = mLevel.GetTile(TileLayer::Center, chain.linkAnchor);
        // The last test compares addresses, so `chain` must be the level's own tile and not a
        // copy.
        if (!anchor || !anchor->As<ObstacleTile>() || anchor == &chain)
            Say("the chain at {} has no lock, and so never falls.", Place(cell));
    }

    void CheckLock(const ChainLockTile& lock, int cell) {
        const BlockData* wanted = mBlocks(lock.collectBlock);
        if (!wanted || lock.collectCount < 1) return Say("the lock at {} asks for nothing.", Place(cell));
        // Only Normal blocks are held against the level's colours; a lock that wants another type
        // passes.
        if (wanted->type == BlockType::Normal && !mLevel.IsAvailableColor(wanted->color))
            Say("no {} blocks come for the lock at {}.", EnumName(wanted->color), Place(cell));
    }

    void CheckMonkeys(const ClimbLevelSpawner& monkeys) {
        const BlockData* block = mBlocks(monkeys.blockID);
        // The order counts: `block` must be known before its sub and refID are read, and the lines
        // below rely on it too.
        if (!block || block->sub != BlockSubType::ClimbHead || KindOf(block->refID) != BlockSubType::ClimbTail)
            return Say("block {} is no monkey with a rope.", monkeys.blockID);
        if (block->intervalTurn < 1) Say("the intervalTurn of block {} must be 1 or more.", monkeys.blockID);
        if (mLevel.phases.size() > 1) Say("monkeys can't climb through several phases.");
        const std::vector<int>* cells = mLevel.spawnerGroups.Find(monkeys.groupID);
        // A group without cells gives an empty list. The conditional yields a temporary copy,
        // which lives until the loop ends.
        for (const int cell : cells ? *cells : std::vector<int>()) CheckMonkeyColumn(cell % mLevel.width);
    }

    // Goes down to the bottom row and names only the topmost obstacle. A block passes if it can be
    // moved or destroyed, but a tile in the Upper layer bars the way whatever it is.
    void CheckMonkeyColumn(int x) {
        // A negative first row would give a cell off the board, so the search starts at 0 then.
        for (int y = std::max(mLevel.GetFirstColumn(x), 0); y < mLevel.height; ++y) {
            const int cell = mLevel.GetCoord(x, y);
            const LevelTile* tile = mLevel.GetTile(TileLayer::Center, cell);
            const BlockData* block = tile ? mBlocks(tile->index) : nullptr;
            const bool isLikeStone = block && block->moveCheck != 1 && block->destructCheck != 1;
            if (mLevel.IsHole(cell) || isLikeStone || mLevel.GetTile(TileLayer::Upper, cell))
                return Say("what stands at {} keeps the monkeys out of that column.", Place(cell));
        }
    }

    const Level& mLevel;
    const BlockLookup& mBlocks;
    std::vector<std::string> mTraps;
};

} // namespace

std::vector<std::string> FindRailTraps(const Level& level, const BlockLookup& blocks) {
    return RailTrapFinder(level, blocks).Run();
}

} // namespace inspect
