/*
 * Looks through one level for mistakes that would spoil it in play, and returns a sentence for
 * each. FindLevelTraps makes a TrapFinder, whose Run goes from single tiles to the whole board:
 * records, bottom row, spawners, phases, colours, goals, then reach, rooms and crates. Rails,
 * obstacles and bosses have finders of their own, and their results join the same list. The checks
 * share small questions about a cell, such as IsHole, IsCrate and IsFixedForGood, and don't wait
 * for each other: a mistake in one doesn't stop the next.
 */
#include "inspect/LevelTraps.h"

#include "game/puzzle/board/Currents.h"
#include "game/puzzle/board/level/LevelDrawing.h"
#include "game/puzzle/board/level/LevelFile.h"
#include "game/puzzle/board/level/drawing/Legend.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"
#include "inspect/BossTraps.h"
#include "inspect/ObstacleTraps.h"
#include "inspect/RailTraps.h"

namespace inspect {
namespace {

using namespace game;

// The most rows that a phase may have.
constexpr int kMostRowsInView = 9;
constexpr int kMostGoals = 3;
constexpr int kMostCornerCrates = 2;

// Serves for one run: it keeps references to the level and the lookup, gathers sentences in
// mTraps, and gives that list away at the end.
class TrapFinder {
public:
    TrapFinder(const Level& level, const BlockLookup& blocks) : mLevel(level), mBlocks(blocks) {}

    std::vector<std::string> Run() {
        if (mLevel.width > kMostColumns) Say("{} columns don't fit the screen; {} do.", mLevel.width, kMostColumns);
        CheckRecords();
        std::ranges::move(FindRailTraps(mLevel, mBlocks), std::back_inserter(mTraps));
        CheckBottomRow();
        CheckSpawners();
        CheckPhases();
        CheckColors();
        CheckGoals();
        std::ranges::move(FindObstacleTraps(mLevel, mBlocks), std::back_inserter(mTraps));
        CheckReach();
        CheckRooms();
        CheckCrates();
        std::ranges::move(FindBossTraps(mLevel, mBlocks), std::back_inserter(mTraps));
        // Moves the list out, so a second Run on the same finder would not start from a known
        // state.
        return std::move(mTraps);
    }

private:
    // Returns nothing, which lets a check write "return Say(...)" to report and leave in one step.
    // The placeholders are checked against the arguments when this is compiled.
    template <class... Args> void Say(fmt::format_string<Args...> format, Args&&... args) {
        mTraps.push_back(fmt::format(format, std::forward<Args>(args)...));
    }

    /// "block 401 (crate)": the number in the table, and the word in a drawing.
    static std::string Named(int block) {
        const auto& signs = drawing::Legend::Get().signs;
        const auto sign = std::ranges::find(signs, block, &drawing::Sign::block);
        // The word is left out if the legend has no sign for the block, or one without a word.
        return fmt::format("block {}{}", block,
                           sign == signs.end() || sign->word.empty() ? "" : fmt::format(" ({})", sign->word));
    }

    // Column first, then row, both from 0: on a board 9 wide, cell 12 is (3, 1). Row 0 is at the
    // top, since BottomCell takes the last one.
    std::string Place(int cell) const { return fmt::format("({}, {})", cell % mLevel.width, cell / mLevel.width); }
    auto Cells() const { return std::views::iota(0, mLevel.GetTotalCount()); }
    int BottomCell(int x) const { return mLevel.GetCoord(x, mLevel.height - 1); }

    /// Those that are no holes.
    std::vector<int> Neighbours(int cell) const {
        const auto [x, y] = *mLevel.GetCoordToXY(cell);
        std::vector<int> cells;
        // At the edge this asks for x - 1 = -1 and the like. IsHole is all that keeps those out,
        // so it must count what lies beyond the board as a hole.
        for (const Cell next : {Cell{x - 1, y}, Cell{x + 1, y}, Cell{x, y - 1}, Cell{x, y + 1}}) {
            if (!mLevel.IsHole(next.x, next.y)) cells.push_back(mLevel.GetCoord(next.x, next.y));
        }
        return cells;
    }

    // Null means either that no tile lies there or that the table lacks its block.
    const BlockData* BlockAt(TileLayer layer, int cell) const {
        const LevelTile* tile = mLevel.GetTile(layer, cell);
        return tile ? mBlocks(tile->index) : nullptr;
    }

    /// A piece that stands still until it is broken.
    bool IsCrate(int cell) const {
        const BlockData* block = BlockAt(TileLayer::Center, cell);
        return block && block->moveCheck != 1 && block->destructCheck == 1;
    }

    // True for what no move can ever open. A crate is not fixed for good, since it can be broken,
    // and neither is a cell without a piece.
    bool IsFixedForGood(int cell) const {
        const BlockData* block = BlockAt(TileLayer::Center, cell);
        using enum BlockSubType;
        // Asked first, so these pieces count as passable whatever their own checks or a cover
        // above them say.
        if (block && (block->sub == ChainHolder || block->sub == ChainLock || block->sub == ExpressTrainHead))
            return false;
        const BlockData* cover = BlockAt(TileLayer::Upper, cell);
        // These covers close the cell even if the piece below could move.
        if (cover && (cover->sub == TrainStationE || cover->sub == TrainTransfer)) return true;
        return mLevel.IsHole(cell) || (block && block->moveCheck != 1 && block->destructCheck != 1);
    }

    /// The pieces in that cell which the goal counts.
    int CountFor(const CollectBlockGoal& goal, int cell) const {
        const BlockData* wanted = mBlocks(goal.collect);
        // Goes through all layers, so one cell can count more than once.
        return static_cast<int>(std::ranges::count_if(mLevel.tileLayers, [&](const auto& layer) {
            const BlockData* block = BlockAt(layer.first, cell);
            // A goal by base takes each variant with the same baseID. Otherwise the addresses are
            // compared, which needs a lookup that gives the same object for the same index each
            // time.
            return block && wanted && (goal.isBase ? block->baseID == wanted->baseID : block == wanted);
        }));
    }

    /// What a parcel or a sack in that cell will bring for the goal.
    int CountWrappedFor(const CollectBlockGoal& goal, int cell) const {
        const BlockData* block = BlockAt(TileLayer::Center, cell);
        const BlockData* clone = block && block->sub == BlockSubType::Wrapped ? mBlocks(block->cloneBlockID) : nullptr;
        // Gives the number of pieces inside, not of wrappings: a sack with a cloneBlockCount of 3
        // counts as 3.
        return clone && (goal.isBase ? clone->baseID : clone->index) == goal.collect ? block->cloneBlockCount : 0;
    }

    void CheckRecords() {
        for (const auto& [layer, tiles] : mLevel.tileLayers) {
            for (const int cell : Cells()) {
                if (tiles[cell]) CheckRecord(*tiles[cell], layer, cell);
            }
        }
        for (const auto& [cell, direction] : mLevel.slopes) {
            if (!mLevel.IsHole(cell)) Say("the slope at {} needs a hole in its cell.", Place(cell));
            // Asks the same function as GridWhere, so what is judged here is the side that decides
            // where blocks flow.
            const BlockAnchor side = mLevel.GetSlopeDir(cell);
            if (side != BlockAnchor::Left && side != BlockAnchor::Right)
                Say("the slope at {} is neither Left (1) nor Right (2).", Place(cell));
        }
    }

    void CheckRecord(const LevelTile& tile, TileLayer layer, int cell) {
        if (tile.IsHole()) {
            // Without an index the hole is in order, and nothing below applies to it either way.
            if (tile.index != 0) Say("the hole at {} has an index, and so is none.", Place(cell));
            return;
        }
        if (tile.index == 0) return Say("the piece at {} has index 0, which only a hole may have.", Place(cell));
        // The layers are compared by their order: those from Row on may lie over a hole. This
        // complaint doesn't end the check, so the block is still looked up.
        if (layer < TileLayer::Row && mLevel.IsHole(cell)) Say("a piece lies on the hole at {}.", Place(cell));
        // A tile of random colour has no fixed block that the tests below could compare.
        if (PuzzleLevelExtension::IsRandomTileColor(&tile)) return;

        const BlockData* block = mBlocks(tile.index);
        if (!block) return Say("the piece at {} is block {}, which the block table lacks.", Place(cell), tile.index);
        // A tile says its colour twice, by its type and by its index, and the two must agree.
        if (const auto* colored = tile.As<ColorTile>(); colored && colored->color != block->color)
            Say("the block at {} is called {}, but its index makes it {}.", Place(cell), EnumName(colored->color),
                EnumName(block->color));
        if (block->sub == BlockSubType::GoalCollect && mLevel.goalposts.empty())
            Say("the item at {} needs goalposts high on the board: it never sinks to the bottom row.", Place(cell));
    }

    // Blocks enter from below and rise, so each column is judged at its lowest cell. An open one
    // needs a colour spawner and no pillar; a closed one needs a pillar of group 1 and no open
    // cell above it.
    void CheckBottomRow() {
        for (int x = 0; x < mLevel.width; ++x) {
            const int cell = BottomCell(x);
            if (!mLevel.IsHole(cell)) {
                if (mLevel.IsPillar(cell)) Say("a pillar stands in the open cell {}.", Place(cell));
                if (!mLevel.IsColorSpawner(cell)) Say("no colour spawner feeds the bottom cell {}.", Place(cell));
                continue;
            }
            if (mLevel.GetPillarGroup(cell) != 1)
                Say("the closed bottom cell {} needs a pillar of group 1, or blocks slip under it.", Place(cell));
            if (mLevel.GetFirstColumn(x) >= 0) Say("column {} is closed at the bottom, but not all the way up.", x);
        }
    }

    void CheckSpawners() {
        int kept = 0;
        for (const auto& spawner : mLevel.spawners) {
            // Added before the group is looked up, so that a spawner without one still counts in
            // the sum below.
            kept += spawner->availableCount;
            const std::vector<int>* cells = mLevel.spawnerGroups.Find(spawner->groupID);
            if (!cells) Say("there is no spawner group {}.", spawner->groupID);
            if (const auto* items = spawner->As<AssignmentLevelSpawner>(); items && mLevel.goalposts.empty()) {
                const BlockData* block = mBlocks(items->blockID);
                if (block && block->sub == BlockSubType::GoalCollect)
                    Say("the items of spawner group {} need goalposts high on the board.", spawner->groupID);
            }
            // Where blocks enter matters for colour spawners alone, and without a group there are
            // no cells to ask.
            if (!cells || !spawner->As<ColorLevelSpawner>()) continue;
            const auto stray = std::ranges::find_if(*cells, [this](int cell) {
                const auto [x, y] = *mLevel.GetCoordToXY(cell);
                const LevelPhase* phase = mLevel.GetPhaseData(mLevel.GetPhaseStepID(cell));
                // Blocks must enter at the lowest row of the phase that the cell belongs to, or of
                // the board if it is in none. In a phase that starts at row 8, a spawner cell in
                // row 7 is reported.
                return mLevel.IsHole(x, y) || y != (phase ? phase->startPos : mLevel.height - 1);
            });
            if (stray != cells->end()) Say("new blocks enter at {}, which is no open bottom cell.", Place(*stray));
        }
        if (kept != BlocksToKeep(mLevel))
            Say("availableCount sums up to {}, but the board and its hidden rows hold {}.", kept, BlocksToKeep(mLevel));
    }

    // Phases are stacked from the bottom up without gaps, numbered from 1; bottom is the row where
    // the next must begin. On 18 rows, phase 1 may go from 17 to 9, with its anchor at 9 + 4 = 13,
    // and phase 2 from 8 to 0. That leaves bottom at -1, and the board is covered. A level without
    // phases is reported for all its rows.
    void CheckPhases() {
        int bottom = mLevel.height - 1;
        for (int step = 1; step <= std::ssize(mLevel.phases); ++step) {
            const LevelPhase& phase = *mLevel.phases[step - 1];
            const int rows = phase.startPos - phase.endPos + 1;
            if (phase.stepID != step || phase.startPos != bottom)
                Say("phase {} must have that stepID, and begin at row {}.", step, bottom);
            // An even number of rows has no middle one for the anchor, so the anchor is judged
            // only if the number is right.
            if (rows % 2 != 1 || rows > kMostRowsInView)
                Say("phase {} has {} rows; it needs an odd number, at most {}.", step, rows, kMostRowsInView);
            else if (phase.anchorPos != phase.endPos + rows / 2)
                Say("the anchorPos of phase {} must be its middle row, {}.", step, phase.endPos + rows / 2);
            if (!mLevel.spawnerGroups.contains(phase.spawnerGroup))
                Say("phase {} has no spawner group {}.", step, phase.spawnerGroup);
            // The last phase needs no trigger, as none follows it.
            if (step < std::ssize(mLevel.phases)) CheckTrigger(phase);
            // Goes on from where this phase really ends, so one wrong start isn't reported again
            // for each phase after it.
            bottom = phase.endPos - 1;
        }
        if (bottom >= 0) Say("the rows 0 to {} are in no phase.", bottom);
    }

    // The trigger group must have the number of the phase, and a phase that ends needs both the
    // group and the type.
    void CheckTrigger(const LevelPhase& phase) {
        const auto* ending = phase.As<TriggerLevelPhase>();
        const std::vector<int>* triggers = mLevel.triggerGroups.Find(phase.stepID);
        if (!ending || ending->triggerGroup != phase.stepID || !triggers)
            return Say("phase {0} never ends: it must be a TriggerLevelPhase with trigger group {0}.", phase.stepID);

        // Crates count as fixed here, unlike in CheckReach, because the question is where blocks
        // get to while no crate is broken yet.
        FlowGrid grid = GridWhere([this](int cell) { return IsFixedForGood(cell) || IsCrate(cell); });
        const Currents currents = FindCurrents(grid);
        const auto reached = std::ranges::find_if(*triggers, [&](int cell) {
            const LevelTile* tile = mLevel.GetTile(TileLayer::Center, cell);
            // Either blocks flow into the cell, or a coloured one lies there from the start.
            return currents.Reaches(cell) || (tile && tile->As<ColorTile>());
        });
        if (reached != triggers->end())
            Say("a block touches the trigger at {} before a move is made: close it with crates.", Place(*reached));
    }

    void CheckColors() {
        // Must leave here: the first weight is read below, and an empty list has none.
        if (mLevel.availableColors.empty() || mLevel.availableProbs.empty())
            return Say("availableColors and availableProbs must both be given.");
        for (const BlockColor color : mLevel.availableColors) {
            if (!mLevel.availableProbs.contains(color)) Say("{} has no weight in availableProbs.", EnumName(color));
        }
        const auto [favoured, weight] = *mLevel.availableProbs.begin();
        // The count includes the first weight itself, so 1 means that it is alone. Weights of 30,
        // 20, 20 pass; 30, 30, 20 don't.
        if (std::ranges::count(mLevel.availableProbs | std::views::values, weight) > 1)
            Say("the first weight must be one of its own: help after defeats goes to all colours that share it.");

        // The colours that goals ask for. Goals for other kinds of blocks don't count, so a level
        // without a colour goal skips the last test.
        std::vector<BlockColor> wanted;
        for (const auto& goal : mLevel.goals) {
            const auto* collect = goal->As<CollectBlockGoal>();
            const BlockData* block = collect ? mBlocks(collect->collect) : nullptr;
            if (!block || block->type != BlockType::Normal) continue;
            wanted.push_back(block->color);
            if (!mLevel.IsAvailableColor(block->color))
                Say("no {} blocks come for their goal: name the colour in \"colors:\".", EnumName(block->color));
        }
        if (!wanted.empty() && std::ranges::count(wanted, favoured) == 0)
            Say("help after defeats goes to the first colour, {}, which no goal wants: name a goal's colour first.",
                EnumName(favoured));
    }

    void CheckGoals() {
        if (mLevel.goals.empty()) Say("without a goal the first move wins.");
        if (std::ssize(mLevel.goals) > kMostGoals) Say("only {} goals can be shown.", kMostGoals);
        std::set<int> seen;
        for (const auto& each : mLevel.goals) {
            const auto* goal = each->As<CollectBlockGoal>();
            if (!goal) continue;
            const BlockData* block = mBlocks(goal->collect);
            // Stands outside the chain below, so a doubled goal is still judged for itself.
            if (!seen.insert(goal->collect).second) Say("two goals collect {}.", Named(goal->collect));
            if (!block) Say("a goal collects block {}, which the block table lacks.", goal->collect);
            else if (IsSpecialBlock(*block))
                Say("a goal collects the special {}, but those never count.", Named(goal->collect));
            else if (block->destructCheck != 1 && block->sub == BlockSubType::None)
                Say("a goal collects {}, which never goes.", Named(goal->collect));
            else if (goal->amount < 1) Say("a goal wants none of {}, and is never met.", Named(goal->collect));
            else if (block->type != BlockType::Normal) {
                CheckAmount(*goal);
                // Pieces that move aren't tied to the phase where they start, and with a single
                // phase nothing is left behind.
                if (block->moveCheck != 1 && mLevel.phases.size() > 1) CheckPhasesOf(*goal);
            }
        }
    }

    /// What stands still goes with its phase, uncounted.
    void CheckPhasesOf(const CollectBlockGoal& goal) {
        int kept = 0;
        std::optional<int> lost;
        for (const int cell : Cells()) {
            const int count = CountFor(goal, cell);
            // The phases are numbered from 1, so the last has the number of phases as its step.
            // Wrapped pieces count there too, as they can still be unpacked.
            if (mLevel.GetPhaseStepID(cell) == std::ssize(mLevel.phases)) kept += count + CountWrappedFor(goal, cell);
            else if (count > 0) lost = cell;
        }
        // Pieces in earlier phases do no harm as long as the last holds enough: with 5 there, a
        // goal of 5 passes and one of 6 doesn't.
        if (lost && goal.amount > kept)
            Say("the goal's piece at {} is gone when the next phase begins: only the last may hold it.", Place(*lost));
    }

    void CheckAmount(const CollectBlockGoal& goal) {
        // A spawner of another kind than colour may bring more pieces, and then the number on the
        // board proves nothing.
        const bool moreMayCome = std::ranges::any_of(
            mLevel.spawners, [](const auto& spawner) { return !spawner->template As<ColorLevelSpawner>(); });
        int standing = 0;
        for (const int cell : Cells()) standing += CountFor(goal, cell);
        int wrapped = 0;
        for (const int cell : Cells()) wrapped += CountWrappedFor(goal, cell);
        // With 4 standing and 3 wrapped up, 4 to 7 are right. Less than what stands is refused as
        // well, so a goal can't leave pieces over.
        if (moreMayCome || (goal.amount >= standing && goal.amount <= standing + wrapped)) return;
        Say("a goal wants {} of {}, but {} stand on the board{}.", goal.amount, Named(goal.collect), standing,
            wrapped > 0 ? fmt::format(", and {} are wrapped up", wrapped) : "");
    }

    // Turns the board into the simpler grid that the flow functions read, cell by cell in the
    // order of their numbers. What counts as fixed is the caller's choice.
    FlowGrid GridWhere(const std::function<bool(int cell)>& isFixed) const {
        FlowGrid grid{.width = mLevel.width, .height = mLevel.height};
        for (const int cell : Cells()) {
            const BlockAnchor slope = mLevel.GetSlopeDir(cell);
            // Slopes come first: they lie in holes, which IsFixedForGood calls fixed, so the other
            // way round no slope would ever be seen.
            grid.cells.push_back(slope == BlockAnchor::Left    ? FlowCell::SlopeLeft
                                 : slope == BlockAnchor::Right ? FlowCell::SlopeRight
                                 : isFixed(cell)               ? FlowCell::Fixed
                                                               : FlowCell::Open);
        }
        return grid;
    }

    void CheckReach() {
        // Crates are open here, since they can be broken. What is found stays closed to blocks for
        // the whole level.
        for (const int cell : FindUnreachableCells(GridWhere([this](int cell) { return IsFixedForGood(cell); })))
            Say("no block can rise or slide into {}.", Place(cell));
    }

    bool ServesAGoal(int cell) const {
        return std::ranges::any_of(mLevel.goals, [&](const auto& each) {
            const auto* goal = each->template As<CollectBlockGoal>();
            const BlockData* block = goal ? mBlocks(goal->collect) : nullptr;
            // A goal that isn't bound to obstacles can be served from anywhere, so one such goal
            // makes each room useful. For an obstacle, a piece that counts must be in this very
            // cell.
            return !block || block->type != BlockType::Obstacle || CountFor(*goal, cell) > 0;
        });
    }

    // Splits the board into rooms, cells joined side by side without holes between them, and asks
    // of each whether some cell serves a goal.
    void CheckRooms() {
        std::set<int> visited;
        for (const int first : Cells()) {
            if (mLevel.IsHole(first) || !visited.insert(first).second) continue;
            std::vector<int> room{first};
            // The room grows while it is walked, so this goes by index: push_back may move the
            // cells and would break an iterator. Cells are marked when they are added, so none is
            // added twice.
            for (size_t i = 0; i < room.size(); ++i) {
                for (const int next : Neighbours(room[i])) {
                    if (visited.insert(next).second) room.push_back(next);
                }
            }
            const bool isOfUse = std::ranges::any_of(room, [this](int cell) { return ServesAGoal(cell); });
            // Without goals each room would seem useless; CheckGoals has told of that already.
            if (!isOfUse && !mLevel.goals.empty()) Say("nothing in the room around {} helps a goal.", Place(first));
        }
    }

    // A crate lies open if a cell beside it holds no crate. Holes and the edge aren't neighbours,
    // so they open nothing.
    void CheckCrates() {
        const auto liesOpen = [this](int cell) {
            return std::ranges::any_of(Neighbours(cell), [this](int next) { return !IsCrate(next); });
        };
        int inCorners = 0;
        for (const int cell : Cells()) {
            if (!IsCrate(cell)) continue;
            // Adds 1 for two neighbours or fewer, which takes in narrow passages and dead ends as
            // well as corners.
            inCorners += Neighbours(cell).size() <= 2;
            // Two deep is allowed, when a neighbour lies open. In a passage one cell wide with
            // five crates in a row and open ends, just the middle one is reported.
            if (!liesOpen(cell) && std::ranges::none_of(Neighbours(cell), liesOpen))
                Say("the crate at {} lies more than two deep.", Place(cell));
        }
        if (inCorners > kMostCornerCrates)
            Say("{} crates stand in corners; with more than {}, luck decides.", inCorners, kMostCornerCrates);
    }

    // References, not copies: the level and the lookup must outlive the finder.
    const Level& mLevel;
    const BlockLookup& mBlocks;
    std::vector<std::string> mTraps;
};

} // namespace

// The finder lives for this one expression, so the references it keeps stay valid. An empty list
// means that none of these checks found a mistake.
std::vector<std::string> FindLevelTraps(const Level& level, const BlockLookup& blocks) {
    return TrapFinder(level, blocks).Run();
}

} // namespace inspect
