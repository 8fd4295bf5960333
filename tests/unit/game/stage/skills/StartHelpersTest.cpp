/*
 * Starts stages with helpers chosen beforehand and counts the special blocks they leave on the
 * board. BeginWith enters the stage, sets the stock and the list, and looks in while the popup is
 * still flying them in. The list has to be set after EnterStage and before the stage begins to
 * run. The other tests reach the same count through table rows, an advertisement or a streak.
 */
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/search/TileSearches.h"
#include "game/stage/skills/UIStageEventBoosterPopup.h"
#include "game/stage/skills/UIStageSkillItemBoosterPopup.h"
#include "support/StageTest.h"

namespace game {
namespace {

constexpr int kLine = 1001;
constexpr int kBigBomb = 1002;
constexpr int kRainbow = 1003;

enum class Patience { Waits, PressesBack };

class StartHelpersTest : public StageTest {
protected:
    static size_t Specials() {
        return CollectTilesByType(Board(), BlockType::Special).size() +
               CollectTilesByType(Board(), BlockType::Rainbow).size();
    }

    void BeginWith(std::vector<int> items, const DrawnStage& stage, Patience patience = Patience::Waits) {
        EnterStage(stage);
        // Brings the stock to exactly one, up or down, so a helper can be used at one start only.
        for (const int item : items) Save().AddItem(item, 1 - Save().GetItemCount(item));
        Stage().StageStartUseItemList = std::move(items);
        ASSERT_TRUE(TickUntil([] { return Shown<UIStageSkillItemBoosterPopup>() != nullptr; }));
        TickFor(0.4f);
        EXPECT_EQ(Specials(), 0) << "they are still in the air";
        EXPECT_FALSE(Stage().TakesTaps());
        if (patience == Patience::PressesBack) PressBack();
        WaitForMove();
    }
};

TEST_F(StartHelpersTest, EachTakesABlockOfItsOwnAlsoIfTheFlightIsCutShort) {
    for (const Patience patience : {Patience::Waits, Patience::PressesBack}) {
        // Three helpers meet exactly three plain blocks. Two on the same block would leave fewer
        // than three specials.
        BeginWith({kLine, kBigBomb, kRainbow}, {"goals: crates\n 111\n rrb"}, patience);
        EXPECT_EQ(Specials(), 3);
    }
    Stage().RestartGame();
    WaitForMove();
    EXPECT_EQ(Specials(), 0) << "they were paid for once";
}

TEST_F(StartHelpersTest, OneThatWasSpentElsewhereSinceTheStartStaysAway) {
    Save().AddItem(kLine, 1 - Save().GetItemCount(kLine));
    Save().AddItem(kBigBomb, -Save().GetItemCount(kBigBomb));
    // In the first round the line is in stock and the big bomb is not, which gives one special.
    // That round spends the line, so the same list gives none in the second.
    for (const size_t specials : {1, 0}) {
        EnterStage({kNoMoveWins});
        Stage().StageStartUseItemList = {kLine, kBigBomb};
        WaitForMove();
        EXPECT_EQ(Specials(), specials);
        EXPECT_EQ(Save().GetItemCount(kLine), 0);
        EXPECT_EQ(Save().GetItemCount(kBigBomb), 0);
    }
}

TEST_F(StartHelpersTest, AChainOfSkillsAppliesEachOnceAndNeedsNoMoreBlocksThanThereAre) {
    // The two rows point at each other, so the chain has to stop by itself. AddTurn applied once
    // makes 9 + 5 = 14 moves, and Replace asks for 7 blocks but finds only the two r.
    AddContent("tables/skill.csv", "index,action,actionValue,actionId,nextskill\n"
                                   "1001,AddTurn,5,,1002\n"
                                   "1002,Replace,7,{203},1001\n");
    ReloadContent();
    BeginWith({kLine}, {"goals: crates\n 11\n rr", 9});
    EXPECT_EQ(Stage().CurrentLimit(), 14);
    EXPECT_EQ(Specials(), 2);
}

TEST_F(StartHelpersTest, AnAdvertisementBringsOneSpecial) {
    Begin({kNoMoveWins});
    Stage().SetAdViewBooster();
    WaitForMove();
    EXPECT_EQ(Specials(), 1);
}

TEST_F(StartHelpersTest, AStreakBringsTheBombsOfItsStepAndClosesOnce) {
    const struct {
        int step;
        Patience patience;
        size_t bombs;
    } kCases[] = {{3, Patience::Waits, 3}, {2, Patience::PressesBack, 2}, {9, Patience::Waits, 0}};
    for (const auto& [step, patience, bombs] : kCases) {
        SCOPED_TRACE(step);
        Begin({kNoMoveWins});
        UIStageEventBoosterPopup::OpenPopup(step, Note("closed"));
        if (patience == Patience::PressesBack) PressBack();
        TickFor(3);
        // The whole diary is compared, so a second report would show, also after the back key cut
        // the popup short.
        EXPECT_EQ(TakeDiary(), "closed");
        EXPECT_EQ(Specials(), bombs);
    }
}

} // namespace
} // namespace game
