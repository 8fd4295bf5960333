/*
 * Covers the supply of blocks, from the weighted draw of a colour, through the refill of gaps by
 * floating blocks, to spawners that put given blocks into chosen cells. The board tests build a
 * Level, change its spawner records and groups, and hand it to Begin, so the records have to be
 * complete by then. After that they remove tiles, start gravity, let the board settle and compare
 * its text or its tile counts. Groups number the cells row by row while Cell holds column and row:
 * on a board three wide, 4 is (1, 1).
 */
#include "support/BoardTest.h"

#include "game/frame/Collections.h"
#include "game/puzzle/board/search/TileSearches.h"
#include "game/puzzle/board/spawn/ColorWeights.h"
#include "support/FloatingBoard.h"

#include <set>

namespace game {
namespace {

using enum BlockColor;

TEST(ColorWeightsTest, TheDrawFollowsTheWeightsAndItsRoundingFavoursTheLast) {
    const ColorWeights weights{{Red, 50}, {Green, 0}, {Blue, 30}, {Yellow, 20}};
    // The weights add up to 100, and the expected colours fit a fraction that is scaled to 100 and
    // rounded: 0.494 gives 49, still Red, and 0.496 gives 50, the first of Blue. Green has no
    // weight and is passed over. A fraction of 1 gives 100, past the last share, and still has to
    // yield Yellow.
    const std::pair<float, BlockColor> cases[] = {{0, Red},      {0.494f, Red},    {0.496f, Blue},
                                                  {0.79f, Blue}, {0.796f, Yellow}, {1, Yellow}};
    for (const auto& [fraction, color] : cases) EXPECT_EQ(ColorAt(weights, fraction), color) << fraction;
}

TEST(ColorWeightsTest, TheBonusGoesToAColourAsHeavyAsTheFirst) {
    engine::Random random(1);
    EXPECT_EQ(WithBonus({{Red, 10}, {Blue, 5}, {Green, 5}}, 3, random),
              (ColorWeights{{Red, 13}, {Green, 5}, {Blue, 5}}));
    std::set<BlockColor> favoured;
    // Red and Blue tie at 20, so either may get the bonus, and the favoured colour is read from
    // the front of the result. Twenty draws from one generator give both a chance to turn up.
    for (int i = 0; i < 20; ++i) favoured.insert(WithBonus({{Red, 20}, {Green, 10}, {Blue, 20}}, 5, random)[0].color);
    EXPECT_EQ(favoured, std::set({Red, Blue}));
}

class SpawnersTest : public BoardTest {
protected:
    // The level and the caller share the record, so the returned reference stays good when the
    // level is moved into Begin. Every spawner added here uses group 9, and a second call replaces
    // the cells of the first.
    template <class Record> static Record& AddSpawner(Level& level, std::vector<int> cells) {
        auto record = std::make_shared<Record>();
        record->groupID = 9;
        record->availableCount = 0;
        level.spawnerGroups[9] = std::move(cells);
        level.spawners.push_back(record);
        return *record;
    }
    TileList Blocks(int id) const { return CollectTilesByID(Board(), id, IdKind::Block); }
    /// Each open cell holds one block, and each block lies in the middle of its cell.
    void ExpectFullAndTidy() const {
        EXPECT_EQ(std::ranges::count(Shown(), '.'), 0) << Shown();
        for (const Ref<Tile> tile : Grid().CenterLayer()) {
            if (!tile || !Grid().IsInPlay(tile->GetPosition())) continue;
            const Cell cell = Grid().NearestCell(tile->GetPosition());
            // Two blocks crowded into one cell fail here, because At can name just one of them.
            EXPECT_EQ(At(cell), tile.Get()) << Shown();
            EXPECT_LT(tile->Distance(Grid().GetTilePos(cell)), 0.2f * kCellSize) << Shown();
        }
    }
    void RemoveAndRefill(const std::vector<Cell>& cells) {
        // All cells are emptied before gravity starts. If blocks moved in between, At would find a
        // different tile in a later cell of the list.
        for (const Cell cell : cells) Board().DestroyTile(At(cell), Scoring::Unscored);
        Board().StartApplyGravityWaitAsync();
        Settle();
    }
    /// Every other time the largest. True if it was a special block that went off.
    bool MakeAnyMove(engine::Random& random) {
        // A board without moves has to be recoloured first, since neither the random pick nor the
        // maximum below works on an empty list.
        if (Board().IsNeedRegenLevel()) Board().RecolorBlocks();
        const std::vector<PuzzleMove> moves = Board().ListMoves();
        const auto size = [](const PuzzleMove& move) { return move.tiles.size(); };
        const PuzzleMove move = random.Range(0, 2) ? GetRandomItem(moves, random) : std::ranges::max(moves, {}, size);
        // Read before the move, which may destroy the tapped piece.
        const bool isBlast = move.tapped->IsSelectExplode();
        EXPECT_TRUE(Board().MakeMove(move));
        return isBlast;
    }
};

TEST_F(SpawnersTest, TwoSecondsAfterAPopAndFourAfterABlastTheMeasuredBoardsAreFullAndTidy) {
    // Address sanitizer slows the run a lot, so it gets a tenth of the pops.
    constexpr int kPops = __has_feature(address_sanitizer) ? 10 : 100;
    for (const auto& [name, grid] : MeasuredBoards()) {
        std::string rows;
        for (int cell = 0; cell < grid.Count(); ++cell) {
            // Turns the measured grid back into level text. The characters stand in the order of
            // the cell enum's values, so a change to that enum has to be matched here.
            rows += ".#LR"[static_cast<int>(grid.cells[cell])];
            if (grid.ColumnOf(cell) == grid.width - 1) rows += '\n';
        }
        Begin(rows);
        engine::Random random(7);
        for (int pop = 0; pop < kPops; ++pop) {
            const bool isBlast = MakeAnyMove(random);
            // The turn ends 0.2 s after the blocks are let go, however long its explosions took.
            ASSERT_TRUE(TickUntil([this] { return Board().IsStill(); }));
            // Together with the 0.2 s that the turn has already taken, this makes 4 s after a
            // blast and 2 s after a pop.
            TickFor(isBlast ? 3.8f : 1.8f);
            ASSERT_EQ(std::ranges::count(Shown(), '.'), 0) << name << ", pop " << pop << ": " << Shown();
            const TileList blocks = Grid().GetAvailableCenterTiles();
            const auto inPlace = std::ranges::count_if(blocks, [this](Ref<Tile> tile) {
                const Vec2 position = tile->GetPosition();
                return Distance(position, Grid().GetTilePos(Grid().NearestCell(position))) <= 0.1f * kCellSize;
            });
            // At least 95 percent, in whole numbers: of 99 blocks, 95 in place pass with 9500
            // against 9405, and 94 fail with 9400.
            ASSERT_GE(inPlace * 100, std::ssize(blocks) * 95) << name << ", pop " << pop;
            ASSERT_LE(CollectTilesByType(Board(), BlockType::Normal).size(), 99 + 9) << name << ": blocks pile up";
        }
    }
}

TEST_F(SpawnersTest, ARoomFillsThroughTheOneGapInItsDam) {
    Begin("_____\n_____\n_____\n11111\n.....\n.....");
    // Opens the middle of the crate row. The fifteen empty cells above it can then be reached from
    // below through this one cell.
    Board().DestroyTileNonRecursive(At({2, 3}), Scoring::Unscored, Fx::Hidden);
    Board().StartApplyGravityWaitAsync();
    TickFor(6);
    EXPECT_EQ(std::ranges::count(Shown(), '.'), 0) << Shown();
}

TEST_F(SpawnersTest, RefillStopsAtTheLevelsNumberAndSurvivesAGroupOfHoles) {
    Level few = LevelOf("___\n___\n___");
    // Nine cells start empty, and the supply ends after four blocks.
    few.spawners[0]->availableCount = 4;
    Begin(std::move(few));
    TickFor(1);
    EXPECT_EQ(CollectTilesByType(Board(), BlockType::Normal).size(), 4);

    Level closed = LevelOf("#__\n#__");
    // Cell 3 is the hole at (0, 1), so this spawner has no open cell to work in and the board
    // stays empty without the round failing.
    closed.spawnerGroups[1] = {3};
    Begin(std::move(closed));
    EXPECT_EQ(Shown(), "#../#..");
}

TEST_F(SpawnersTest, AnyGroupOfCellsKeepsTheBoardFullAsFarAsBlocksCanFloat) {
    const struct {
        std::string_view rows;
        std::vector<int> group;
        // In turn: one cell in the middle of the bottom row, two halves parted by a row of holes
        // with a group in each, one cell that has to fill an empty board, and a cell in mid-board
        // together with the bottom row.
        std::vector<Cell> removed;
    } cases[] = {
        {".....\n.....\n.....", {12}, {{0, 0}, {0, 1}, {0, 2}, {4, 0}, {4, 1}, {3, 1}}},
        {"...\n...\n###\n...", {3, 4, 5, 9, 10, 11}, {{0, 0}, {0, 1}, {2, 0}, {1, 3}}},
        {"___\n___\n___\n###", {7}, {{0, 0}, {2, 0}, {2, 1}}},
        {"...\n...\n...\n...", {4, 9, 10, 11}, {{1, 0}, {1, 1}, {1, 3}, {0, 2}}},
    };
    for (const auto& [rows, group, removed] : cases) {
        SCOPED_TRACE(rows);
        Level level = LevelOf(rows);
        level.spawnerGroups[1] = group;
        Begin(std::move(level));
        // Repeated, because a refill that leaves a block off its place may show up in a later
        // turn.
        for (int turn = 0; turn < 3; ++turn) {
            RemoveAndRefill(removed);
            ExpectFullAndTidy();
        }
    }
}

TEST_F(SpawnersTest, APhaseRefillsFromItsOwnGroup) {
    Level level = LevelOf("...\n=====\n...");
    level.triggerGroups = {};
    // Has to be the group number that AddSpawner gives its record, or the phase would not find
    // that spawner.
    level.phases[1]->spawnerGroup = 9;
    AddSpawner<ColorLevelSpawner>(level, {3});
    Begin(std::move(level));
    Board().OnStartPhase(2);
    for (int turn = 0; turn < 4; ++turn) RemoveAndRefill({{2, 0}});
    ExpectFullAndTidy();
}

TEST_F(SpawnersTest, AnAssignmentAboveTheBottomRowMakesRoomForItsBlock) {
    constexpr int kBomb = 203;
    const struct {
        std::string_view rows;
        // A cell that is listed several times gets several blocks, and the earlier ones move on:
        // from (1, 1) down to (1, 2) and (1, 3), or up to (1, 0) where a hole lies below.
        std::vector<int> group;
        std::vector<Cell> atFirst;
    } cases[] = {
        {"...\n...\n...\n...", {4}, {{1, 1}}},
        {"...\n...\n...\n...", {4, 4, 4}, {{1, 1}, {1, 2}, {1, 3}}},
        {"...\n...\n.#.\n...", {4, 4}, {{1, 1}, {1, 0}}},
    };
    for (const auto& [rows, group, atFirst] : cases) {
        SCOPED_TRACE(testing::Message() << rows << ", " << group.size() << " times");
        Level level = LevelOf(rows);
        auto& bombs = AddSpawner<AssignmentLevelSpawner>(level, group);
        bombs.blockID = kBomb;
        // Lets as many bombs be on the board at once as the group has entries, so that each entry
        // can be served.
        bombs.activityLimitCount = static_cast<int>(group.size());
        Begin(std::move(level));
        ExpectFullAndTidy();
        for (const Cell cell : atFirst) EXPECT_TRUE(At(cell) && At(cell)->BlockID() == kBomb) << Shown();

        // Once into columns that stand still, once into one that rises.
        for (const Cell gap : {Cell{0, 0}, {1, 0}}) {
            // Takes the bombs away without leaving gaps. The assignment is below its limit again,
            // and the one cell removed next has to be enough to bring all of them back.
            for (const Ref<Tile> bomb : Blocks(kBomb)) Grid().ReplaceColor(*bomb, Red);
            RemoveAndRefill({gap});
            ExpectFullAndTidy();
            EXPECT_EQ(Blocks(kBomb).size(), group.size()) << Shown();
        }
    }
}

TEST_F(SpawnersTest, AnAssignmentKeepsToItsTwoLimits) {
    Level level = WithoutRefill(LevelOf("____\n____"));
    auto& purples = AddSpawner<AssignmentLevelSpawner>(level, {4, 5, 6, 7});
    purples.blockID = 104;
    purples.maxSpawnCount = 5;
    purples.activityLimitCount = 2;
    Begin(std::move(level));
    // Two at a time and five in all: 2 + 2 + 1 uses up the total, and the fourth round gets none.
    for (const size_t expected : {2, 2, 1, 0}) {
        EXPECT_EQ(Blocks(104).size(), expected);
        for (const Ref<Tile> tile : Blocks(104)) Board().DestroyTile(tile, Scoring::Unscored);
        Board().StartApplyGravityWaitAsync();
        Settle();
    }
}

TEST_F(SpawnersTest, ARandomSpawnerDealsItsBlocksIntoItsCellsEachOnItsOwnLayer) {
    Level level = WithoutRefill(LevelOf("rrrrrr"));
    auto& deal = AddSpawner<RandomLevelSpawner>(level, {0, 1, 2, 3, 4});
    deal.mainBlockID = 401;
    deal.mainBlockCount = 2;
    deal.subBlockIDs = {101, 411};
    Begin(std::move(level));
    // Two of the five cells get the main block, and the other three are shared by the sub blocks.
    // 411 lies on a layer of its own and leaves the red block in place, so the reds fall from six
    // by 2 + 1 to three.
    EXPECT_EQ(std::vector({Blocks(401).size(), Blocks(411).size(), Blocks(101).size(), Blocks(105).size()}),
              std::vector<size_t>({2, 2, 1, 3}));
}

TEST_F(SpawnersTest, AnAssignmentLaysOneCarpetInACellAndAPopOnItLiftsIt) {
    constexpr int kCarpet = 411;
    Level level = WithoutRefill(LevelOf("rrb"));
    // The same cell twice. The second carpet has to wait until the first is gone, since the cell
    // takes one at a time.
    auto& carpets = AddSpawner<AssignmentLevelSpawner>(level, {0, 0});
    carpets.blockID = kCarpet;
    carpets.maxSpawnCount = 2;
    Begin(std::move(level));
    ASSERT_EQ(Blocks(kCarpet).size(), 1);

    const Ref<Tile> first = Blocks(kCarpet).front();
    Tap({0, 0});
    Settle();
    // The Ref turns empty with its tile, which shows that the one carpet counted next is a new
    // one.
    EXPECT_FALSE(first);
    EXPECT_EQ(Blocks(kCarpet).size(), 1);
}

TEST_F(SpawnersTest, RandomSpawnersShareCellsButNotALayerOfOne) {
    Level level = WithoutRefill(LevelOf("rrrr"));
    for (const int block : {401, 411, 402}) {
        auto& deal = AddSpawner<RandomLevelSpawner>(level, {0, 1, 2, 3});
        deal.mainBlockID = block;
        deal.mainBlockCount = 3;
    }
    Begin(std::move(level));
    // 401 and 402 compete for the same four cells: the first takes three of its three, and the
    // other finds one left. The three of 411 lie on another layer and lose nothing to them.
    EXPECT_EQ(Shown(), "1112");
    EXPECT_EQ(Blocks(411).size(), 3);
}

TEST_F(SpawnersTest, AnOpenEventMarksBlocksOfItsColoursUntilTheStageIsOver) {
    AddContent("tables/e_block_collect.csv",
               "index,blockColors,eventSprite,placementCount,spawnRate\n3,{Red},sparkle,5,1\n");
    ReloadContent();
    // Names the row with index 3 in the table above. It is set before Begin, so that the level
    // starts with the event open.
    mRound.collectEvent = 3;
    Begin(WithoutRefill(LevelOf("rrbr")));
    EXPECT_EQ(CollectEventBlocks(Board()), Blocks(105));
    Tap({0, 0});
    // The tap pops the two reds on the left. The third stands beyond the blue block and keeps its
    // mark.
    EXPECT_EQ(mRound.eventMarks, 2);

    Begin("___\n___\n___");
    // Without a red block on the board the next comparison would pass with two empty lists.
    EXPECT_FALSE(Blocks(105).empty());
    EXPECT_EQ(CollectEventBlocks(Board()), Blocks(105));
    Board().OnEndGame(PuzzleBoard::Ending::StageIsOver);
    EXPECT_TRUE(CollectEventBlocks(Board()).empty());
}

} // namespace
} // namespace game
