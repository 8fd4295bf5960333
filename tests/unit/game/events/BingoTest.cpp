/*
 * Plays the bingo card, a quilt of nine patches whose finished lines pay rewards. The first test
 * fills it through the quest manager; the others mark patches directly with Finish and claim by
 * tap or message. `data[1]` holds the nine counters and `data[2]` the finished patches as day *
 * 1000 + patch, so a finished patch belongs to one day's card.
 */
#include "game/events/bingo/Bingo.h"
#include "game/events/bingo/UIEventBingoPopup.h"
#include "game/save/quests/QuestManager.h"
#include "game/scenes/Messages.h"
#include "game/tables/TextIds.h"
#include "game/tables/rows/EventRows.h"
#include "game/tables/rows/ItemRows.h"
#include "support/EventTest.h"

namespace game {
namespace {

class BingoTest : public EventTest {
protected:
    EventApiData& mProgress = StartEvent(LimitedEvent::BINGO);

    /// By its number on the quilt.
    void Finish(std::initializer_list<int> patches) {
        // The day is read at the call, so after a skipped day this fills the new card.
        const int64_t day = BingoCard::kDay.Of(mProgress);
        for (const int patch : patches) BingoCard::kDone.Add(mProgress, BingoCard::QuestIndex(day, patch - 1));
    }
    bool HasBadge() const { return IsShowEventAlarm(*Save().GetEventMasterData(LimitedEvent::BINGO)); }
};

TEST_F(BingoTest, PlayingFillsThePatches) {
    QuestManager& quests = *QuestManager::Instance();
    for (int win = 0; win < 3; ++win) quests.UpdateQuest(QuestSubType::StageClearSuccess);
    Save().AddItem(GoodsType::Gold, 120);
    const int64_t day = BingoCard::kDay.Of(mProgress);
    // Three wins pass the goals of the first and fifth patches, whose counters stop at 2 and 1.
    // The ninth stands at 3 and is still open, as is the fourth with its 120 gold.
    EXPECT_EQ(mProgress.data[1], (std::vector<int64_t>{2, 0, 0, 120, 1, 0, 0, 0, 3}));
    // The order is that of completion: the first win finishes patch 5, the second win patch 1.
    EXPECT_EQ(mProgress.data[2], (std::vector<int64_t>{day * 1000 + 5, day * 1000 + 1}));
}

TEST_F(BingoTest, ItOpensWithTheFirstOpenTaskUntilATap) {
    Finish({1, 3});
    // With patches 1 and 3 done, the first open one is patch 2, at index 1.
    const std::string task = QuestManager::Instance()->GetBingoQuest()[1].GetDescription();
    auto* popup = &OpenPopup<UIEventBingoPopup>(LimitedEvent::BINGO);
    TickFor(5);
    EXPECT_TRUE(Shows(task));
    Tap(*popup, "title");
    EXPECT_FALSE(Shows(task));
    Tap(*popup, "patch_2");
    EXPECT_TRUE(Shows(task));

    popup->Close();
    Settle();
    Finish({2, 4, 5, 6, 7, 8, 9});
    popup = &OpenPopup<UIEventBingoPopup>(LimitedEvent::BINGO);
    EXPECT_FALSE(PartOf(*popup, "explain").IsActive());
}

TEST_F(BingoTest, ALineIsTakenOnceByATapAndTheWholeQuiltPaysToo) {
    Finish({1, 2, 3});
    const int64_t gold = Save().GetGoldCount();
    EXPECT_TRUE(HasBadge());
    auto& popup = OpenPopup<UIEventBingoPopup>(LimitedEvent::BINGO);
    Tap(popup, "row_reward_2/take");
    TickFor(0.5f);
    EXPECT_TRUE(Shows(TextTables::GetText(TextId::BingoLineOpen)));
    // The second tap finds the line already taken, so the gold below grows by 50 and not by 100.
    for (int tap = 0; tap < 2; ++tap) {
        Tap(popup, "row_reward_1/take");
        TickFor(3);
    }
    EXPECT_EQ(Save().GetGoldCount(), gold + 50);
    EXPECT_FALSE(HasBadge());

    Finish({4, 5, 6, 7, 8, 9});
    popup.Close();
    TickFor(1);
    const int64_t diamonds = Save().GetDiamondCount();
    Tap(OpenPopup<UIEventBingoPopup>(LimitedEvent::BINGO), "take_all");
    EXPECT_EQ(Save().GetDiamondCount(), diamonds + 2);
}

TEST_F(BingoTest, AfterMidnightOrTheEndAnOpenQuiltPaysNothingMore) {
    Finish({1, 2, 3, 4, 5, 6});
    const RowRef<EventBingoRewardTable> yesterdays = BingoRewards(mProgress)[1];
    auto& popup = OpenPopup<UIEventBingoPopup>(LimitedEvent::BINGO);
    const int64_t gold = Save().GetGoldCount();
    Skip(kDay);
    EXPECT_FALSE(Send(EventBingoMsg{yesterdays}));
    // Parentheses make nine zeros here; braces would make a list holding the single number 9.
    EXPECT_EQ(mProgress.data[1], std::vector<int64_t>(9)) << "a new quilt";
    Tap(popup, "row_reward_1/take");
    TickFor(0.5f);
    EXPECT_TRUE(popup.IsClose() || !PartOf(popup, "row_1").IsActive());

    // This line is finished on the new day's card, so the refusal below comes from the end of the
    // event and not from an open line.
    Finish({1, 2, 3});
    Skip(6 * kDay);
    EXPECT_FALSE(Send(EventBingoMsg{BingoRewards(mProgress)[0]}));
    EXPECT_EQ(Save().GetGoldCount(), gold);
}

} // namespace
} // namespace game
