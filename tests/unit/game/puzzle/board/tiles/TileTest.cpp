/*
 * Plays small drawn levels and checks what happens to single pieces: how blows wear them down,
 * what a reused object forgets, which cell and layer a moved piece belongs to, and how groups
 * merge. A test draws a level, may change its records before Begin, then taps or damages pieces
 * and reads the board back as text. In that text a digit is a crate with the number of hits it
 * still needs. Tests hold pieces by Ref, which turns false once the piece has gone, even if its
 * object is in use again.
 */
#include "support/BoardTest.h"

#include "engine/physics/Collider.h"
#include "engine/physics/ContactListener.h"
#include "engine/scene/World.h"
#include "game/assets/pools/AutoKill.h"
#include "game/frame/Layers.h"
#include "game/frame/UIEvent.h"
#include "game/puzzle/board/tiles/ColorBlock.h"
#include "game/puzzle/board/tiles/TileTextRenderer.h"

namespace game {
namespace {

// Cells are counted along the rows from 0. Both lookups are dereferenced, so the cell must hold a
// piece, and changes count only if made before Begin.
LevelTile& RecordAt(Level& level, int index) {
    return *(*level.tileLayers.Find(TileLayer::Center))[index];
}

using TileTest = BoardTest;

// The two reds touch six crates, and each loses one: in the top row 2 and 3 become 1 and 2, and
// the 1 below the left red breaks. Only the carpets under the reds go, hence two, although others
// lie under crates.
TEST_F(TileTest, APopHitsTheCratesBesideItOnceAndTheCarpetsUnderIt) {
    Begin(WithoutRefill(LevelOf("1231  .ccc\n2rr3  cccc\n1131")));
    Tap({1, 1});
    EXPECT_EQ(Shown(), "1121/1..2/1.21");
    EXPECT_EQ(std::ranges::count(mRound.destroyed, 411), 2);
}

// GetHitCount tells how many more hits a piece survives: a '3' with shield 1 starts at 3, and a
// blow of 2 leaves 1. A blow of 0 still takes one. The text names what was taken, not the strength
// of the blow: 3 against a '2' gives "-2".
TEST_F(TileTest, ABlowUsesUpTheShieldAndThenTheSteps) {
    const struct {
        char piece;
        int shield;
        std::vector<int> blows;
        int hitsLeft; ///< -1: it has broken.
        std::string_view text;
    } cases[] = {
        {'r', 2, {1}, 1, ""},    {'r', 2, {1, 1, 1}, -1, ""}, {'r', 1, {3}, -1, ""},   {'r', 3, {0}, 2, ""},
        {'3', 0, {1, 1}, 0, ""}, {'3', 0, {1, 1, 1}, -1, ""}, {'2', 0, {3}, -1, "-2"}, {'3', 1, {2}, 1, "-2"},
    };
    struct Texts : Referable {
        void Hear(const StageTextData& data) { last = data.mTextType == StageTextType::Destory ? data.mText : last; }
        std::string last;
    };
    for (const auto& [piece, shield, blows, hitsLeft, text] : cases) {
        SCOPED_TRACE(testing::Message() << piece << " with shield " << shield << ", " << blows.size() << " blows");
        // The braces make a string of two characters, such as "rb". Parentheses would take the
        // first one as a length.
        Level level = WithoutRefill(LevelOf(std::string{piece, 'b'}));
        RecordAt(level, 0).shield = shield;
        Begin(std::move(level));
        Texts texts;
        UIEvent::AddEvent<EventStageText, &Texts::Hear>(texts);
        const Ref<Tile> tile = At({0, 0});
        for (const int blow : blows) {
            // This has to be asked before the blow, as the piece may be gone after it. For the
            // same reason a case may break its piece only with its last blow.
            const bool willBreak = tile->CheckExplodeDamage(blow) > 0;
            Board().DamageTiles({tile}, {.count = blow}, Compliment::Counts);
            EXPECT_EQ(!tile, willBreak);
        }
        EXPECT_EQ(tile ? tile->GetHitCount() : -1, hitsLeft);
        EXPECT_EQ(texts.last, text);
    }
}

TEST_F(TileTest, AShieldedBlockSurvivesItsGroupAndItsNextLifeKnowsNothingOfThat) {
    Level level = WithoutRefill(LevelOf("rrb"));
    RecordAt(level, 0).shield = 1;
    Begin(std::move(level));
    Tap({1, 0});
    const Ref<Tile> survivor = At({0, 0});
    ASSERT_TRUE(survivor);
    EXPECT_FALSE(survivor->HasFlag(TileFlags::Matching));

    // Its number is still pulsing when the object comes back as another block.
    const SceneObject* object = &survivor->Object();
    // Leaves the piece frozen, so that the checks on its successor show whether that state is
    // cleared.
    survivor->SetFreezen(true);
    Board().DestroyTile(survivor, Scoring::Unscored);
    Tile* next = Grid().CreateTileFromColor(Grid().GetTilePos({0, 0}), BlockColor::Red);
    // The checks below mean something only if the pool has handed out the very same object.
    ASSERT_EQ(&next->Object(), object);
    EXPECT_FALSE(survivor);
    EXPECT_TRUE(next->IsMoveable());
    EXPECT_FALSE(next->Object().FindBelow<TileTextRenderer>(Inactive::Skip));
    EXPECT_EQ(Board().GetTouchDragableTile(PuzzleCamera::Instance()->WorldToScreen(next->GetPosition())), next);
}

TEST_F(TileTest, AShieldsNumberHidesAtZeroUnlessItIsToStay) {
    using enum TileTextRenderer::AtZero;
    Level level = WithoutRefill(LevelOf("r"));
    RecordAt(level, 0).shield = 1;
    Begin(std::move(level));
    auto& number = *At({0, 0})->Object().FindBelow<TileTextRenderer>(Inactive::Skip);
    for (const auto atZero : {Stays, Hides}) {
        number.UpdateShield(0, atZero);
        TickFor(0.5f);
        EXPECT_EQ(number.IsRunning(), atZero == Stays);
    }
}

// Two reds and the crate beside them leave, which makes three. The listener calls Destroy again on
// a tile that is already being destroyed, and this must neither raise the event a second time nor
// count the tile twice.
TEST_F(TileTest, AListenerMayDestroyTheTileThatIsJustLeaving) {
    struct Eager : Referable {
        void Hear(Ref<Tile> tile) {
            ++heard;
            tile->Destroy(Exit::Explosion, Scoring::Scored);
        }
        int heard = 0;
    } eager;
    Begin(WithoutRefill(LevelOf("1rr")));
    Board().Events().Add<DestroyTileEvent, &Eager::Hear>(eager);
    Tap({1, 0});
    EXPECT_EQ(eager.heard, 3);
    EXPECT_EQ(mRound.destroyed.size(), 3);
}

// The first tap touches only the left crate, which waits although it has had its hit. The second
// touches the right one, and then both go.
TEST_F(TileTest, AGroupOfObstaclesBreaksAsOneWhenEachHasBeenHit) {
    Level level = WithoutRefill(LevelOf("rr11bb"));
    RecordAt(level, 2).group = RecordAt(level, 3).group = 7;
    Begin(std::move(level));
    Tap({0, 0});
    Settle();
    EXPECT_EQ(Shown(), "..11bb");
    Tap({5, 0});
    Settle();
    EXPECT_EQ(Shown(), "......");
    EXPECT_EQ(Board().CurrentTurnAccumulNumber(), 2);
}

// The blue block is drawn at row 3, below the board, while its slot at row 1 is given to the red
// one. It must still be in the layer exactly once, neither lost nor listed twice.
TEST_F(TileTest, APieceThatIsPushedOutOfItsSlotStaysInItsLayer) {
    Begin(WithoutRefill(LevelOf("r\nb")));
    const Ref<Tile> sunk = At({0, 1});
    sunk->SetPosition(Grid().GetTilePos({0, 3}), Tile::Coord::Keep);
    Grid().SetTile(*At({0, 0}), {0, 1}, Tile::Coord::Keep);
    EXPECT_EQ(std::ranges::count(Grid().CenterLayer(), sunk), 1);
}

TEST_F(TileTest, BlocksFlowRoundAFixedPieceAtThePlaceToWhichItHasMoved) {
    Begin(LevelOf("..1\n...\n..."));
    Board().DestroyTile(At({0, 0}), Scoring::Unscored);
    Tile& crate = *At({2, 0});
    // The board is three cells wide, so cell 2 is the crate's corner and cell 0 the one it moves
    // to.
    const auto isFixed = [this](int cell) { return Grid().GetFlow().Grid().cells[cell] == FlowCell::Fixed; };
    ASSERT_TRUE(isFixed(2));
    crate.SetPosition(Grid().GetTilePos({0, 0}), Tile::Coord::Update);
    EXPECT_TRUE(isFixed(0) && !isFixed(2));
}

TEST_F(TileTest, AnimationsPlayEffectsAndTheCheckedOnesOnlyWhileTheStageRuns) {
    // The effects differ in animEvent alone: OnPlayEffectEvent obeys it and so plays 1 but not 2,
    // while CreateEffect plays 2 regardless, as long as the stage runs.
    AddContent("tables/effect.csv", "index,fxResource,bundle,lifeTime,animEvent,poolCount\n"
                                    "1,twinkle,1,0.2,1,1\n2,twinkle,1,0.2,0,1\n");
    AddContent("templates/tiles/crate.prefab", R"(<ObstacleBlock><Animator name="picture" controller="tiles/crate">
        <also><TileAniEvent/><TileKeyEvent/></also></Animator></ObstacleBlock>)");
    AddContent("templates/tiles/crate.anim", R"xml(<Animation><State name="step1"/>
        <State name="Key" onEnter="OnPlayEffectEvent(1)"/> <Transition to="Key" trigger="Nudge"/>
        <State name="Unmarked" onEnter="OnPlayEffectEvent(2)"/> <Transition to="Unmarked" trigger="Blast"/>
        <State name="Checked" onEnter="CreateEffect(2)"/> <Transition to="Checked" trigger="Goal"/>
        </Animation>)xml");
    ReloadContent();
    Begin(WithoutRefill(LevelOf("rr_1", "goals: 2 red\n")));
    const auto showsEffect = [this](BlockAnimType type) {
        // A second outlasts the 0.2 that an effect lives, so one from an earlier call can't be
        // mistaken for a new one.
        TickFor(1);
        At({3, 0})->PlayAnimation(type);
        Tick(2);
        const auto* effect = World::Get().FindFirst<AutoKillPooled>(Inactive::Skip);
        return effect && Grid().NearestCell(effect->Object().WorldPosition()) == Cell{3, 0};
    };
    EXPECT_TRUE(showsEffect(BlockAnimType::Nudge));
    EXPECT_FALSE(showsEffect(BlockAnimType::Blast));
    EXPECT_TRUE(showsEffect(BlockAnimType::Goal));
    // Popping two reds meets the goal and ends the play. The crate is not next to them and stays.
    Tap({0, 0});
    EXPECT_FALSE(showsEffect(BlockAnimType::Goal));
    EXPECT_TRUE(showsEffect(BlockAnimType::Nudge));
}

// Once the reds are gone, b rises into the corner with the post, g into the cell beside it, and y
// only to row 1. So b alone may report a contact.
TEST_F(TileTest, AGoalPostIsTouchedOnlyByWhatRisesIntoItsCell) {
    struct Toucher final : Component, ContactListener {
        void OnContactBegan(Collider&, Collider& other) override { posts += other.Object().Tag() == kGoalPostTag; }
        int posts = 0;
    };
    Level level = WithoutRefill(LevelOf("rr\nbg\ny_"));
    level.existGoalCollectBlock = true;
    level.goalposts = {0};
    Begin(std::move(level));
    std::vector<const Toucher*> touchers;
    for (const Cell cell : {Cell{0, 1}, {1, 1}, {0, 2}}) touchers.push_back(&At(cell)->Object().Add<Toucher>());
    Tap({0, 0});
    Settle();
    EXPECT_EQ(touchers[0]->posts, 1);
    EXPECT_EQ(touchers[1]->posts + touchers[2]->posts, 0);
}

/// With blocks of its own: four reds merge into a purple, and 500 is a cover that floats.
class MergeTest : public BoardTest {
protected:
    // The purple block's recipe names 105, so reds can merge into it; no recipe names blue.
    MergeTest() {
        AddContent(
            "tables/block.csv",
            "index,baseID,type,sub,color,layer,resource,score,moveCheck,matchCheck,destructCheck,matching,recipe,"
            "nearExplodeMatch,overlapExplodeMatch,transitionStep,selectExplodeCheck\n"
            "101,101,Normal,Blue,Blue,Center,block_blue,10,1,1,1,0,,None,None,0,0\n"
            "105,105,Normal,Red,Red,Center,block_red,10,1,1,1,0,,None,None,0,0\n"
            "104,104,Special,Purple,Purple,Center,block_purple,50,1,1,1,1,{105},None,None,0,1\n"
            "402,401,Obstacle,None,None,Center,crate,0,0,0,1,0,,Random,None,2,0\n"
            "500,500,Obstacle,None,None,Upper,carpet,0,1,1,0,0,,None,None,1,0\n");
        ReloadContent();
    }
    void BeginWith(std::string_view rows) { Begin(WithoutRefill(LevelOf(rows, "colors: red blue\ngoals: 99 red\n"))); }
    // Goes by where the block is drawn, not by its slot; -1 means there is none.
    int PurpleColumn() const {
        const auto purple =
            std::ranges::find_if(Grid().CenterLayer(), [](auto tile) { return tile && tile->BlockID() == 104; });
        return purple == Grid().CenterLayer().end() ? -1 : Grid().NearestCell((*purple)->GetPosition()).x;
    }
};

// Four reds at 10 make 40, and setting off the purple adds its 50. The crate is hit once by the
// merge and once by the blues, which breaks it. Three taps take the limit from 100 to 97.
TEST_F(MergeTest, AGroupWithARecipeMergesUnderTheFingerIntoABlockThatATapSetsOff) {
    BeginWith("rrrr2bbbb");
    Tap({2, 0});
    Settle();
    EXPECT_EQ(PurpleColumn(), 2);
    EXPECT_EQ(At({4, 0})->GetHitCount(), 0);
    EXPECT_EQ(mRound.state.GetCollectBlockAmount(105, true), 4);
    EXPECT_EQ(mRound.state.score, 40);

    Tap({2, 0});
    Settle();
    EXPECT_EQ(PurpleColumn(), -1);
    EXPECT_EQ(mRound.state.score, 90);
    Tap({6, 0});
    Settle();
    EXPECT_EQ(Shown(), ".........") << "blue meets no recipe";
    EXPECT_EQ(mRound.limit, 97);
    EXPECT_EQ(Board().CurrentTurnAccumulNumber(), 3);
}

TEST_F(MergeTest, ItsBlockStandsBesideWhateverHasSteppedIntoItsCell) {
    BeginWith("rrrr2bbbb");
    Tap({3, 0});
    ASSERT_TRUE(TickUntil([this] { return Board().CurrentlyMatching(); }));
    Grid().MoveFirmPiece(*At({4, 0}), {3, 0}, 0);
    // The condition must hold in each frame until the block appears; if it lapses, the assertion
    // also ends the loop.
    while (PurpleColumn() == -1) {
        ASSERT_TRUE(Board().HasPBCondition(PBCondiType::MatchDetected)) << "a train would set off for the cell";
        Tick();
    }
    EXPECT_EQ(PurpleColumn(), 2);
}

// With one cover, on the last cell, the others still merge at column 0. With four nothing can
// merge, yet the move counts as a turn. In both cases the last piece must not keep its Matching
// flag, as it would then stay reserved for a match that is over.
TEST_F(MergeTest, CoveredBlocksStayOutOfItAndTheTurnStillEnds) {
    for (const int covered : {1, 4}) {
        SCOPED_TRACE(covered);
        BeginWith("rrrr");
        for (int x = 4 - covered; x < 4; ++x) Grid().CreateTileFromIndex(Cell{x, 0}, 500, 0, Fx::Hidden);
        ASSERT_TRUE(Board().MakeMove(Board().ListMoves().at(0)));
        Settle();
        EXPECT_EQ(Board().CurrentTurnAccumulNumber(), 1);
        EXPECT_EQ(PurpleColumn(), covered == 4 ? -1 : 0);
        const Tile* left = GetAvailableTile(Grid().GetTile(TileLayer::Center, {3, 0}));
        EXPECT_TRUE(left && !left->HasFlag(TileFlags::Matching));
    }
}

} // namespace
} // namespace game
