/*
 * Opens the window from which a stage is started, and checks what it shows and when hearts and
 * helpers are paid. Open selects the stage in the save, where the window finds it, and notes
 * entering and cancelling in the diary, so that a test reads with TakeDiary which way the window
 * was left. A test that needs the stage itself goes on to Begin. The second fixture treats the
 * list of collected stars in the same way, with the number of the picked stage going into the
 * diary.
 */
#include "game/stage/ready/UIWindowStageReady.h"

#include "engine/render/Sprite.h"
#include "engine/ui/Picture.h"
#include "game/frame/UIEvent.h"
#include "game/save/SaveFiles.h"
#include "game/save/Settings.h"
#include "game/stage/ready/StageFacts.h"
#include "game/stage/ready/UIWindowStarCollection.h"
#include "game/tables/lookups/BlockTables.h"
#include "game/ui/windows/UIFade.h"
#include "support/DrawnLevel.h"
#include "support/StageTest.h"

namespace game {
namespace {

class UIWindowStageReadyTest : public StageTest {
protected:
    UIWindowStageReady& Open(int stage) {
        Save().SetLastSelectStage(StageModeType::Normal, stage);
        UIWindowStageReady& window = *Windows().OpenModalWindow<UIWindowStageReady>();
        window.SetStageEnterEvent(Retry::No, [this] {
            Note("enter")();
            UIFade::FadeIn(kTickSeconds);
        });
        window.SetStageCancelEvent(Note("cancel"));
        Settle();
        return window;
    }
};

TEST_F(UIWindowStageReadyTest, ShowsEachStageAsItIs) {
    Save().SetFinalStage(10010);
    Save().AddStageClearData({.id = 10010, .grade = 2});
    // Brings the count to exactly 7 from whatever the save holds: with 3 there, it adds 4.
    Save().AddItem(1002, 7 - Save().GetItemCount(1002));
    for (const int stage : {10010, 10011}) {
        const UIWindowStageReady& window = Open(stage);
        // Stage 10 is cleared with two stars and hard, stage 11 is neither and brings a resident,
        // so one flag serves for title, signs and stars.
        const bool isCleared = stage == 10010;
        EXPECT_EQ(TextOf(window, "title"), isCleared ? "Stage 10" : "Stage 11");
        EXPECT_EQ(Shows("Hard"), isCleared);
        EXPECT_EQ(Shows("more to a new resident!"), !isCleared);
        EXPECT_EQ(PartOf(window, "star_2").IsActive(), isCleared);
        EXPECT_FALSE(PartOf(window, "star_3").IsActive());
        EXPECT_EQ(TextOf(window, "goal_1/count"),
                  std::to_string(LoadStageGoals(StageModeType::Normal, stage).at(0).count));
        EXPECT_EQ(TextOf(window, "helper_2/badge/count"), "x7");
    }
}

/// The purses above the window lead to the shop.
TEST_F(UIWindowStageReadyTest, HelpersThatAreBoughtMeanwhileAreThere) {
    PassTheGate();
    Save().AddItem(1002, -Save().GetItemCount(1002));
    const UIWindowStageReady& window = Open(10008);
    EXPECT_FALSE(PartOf(window, "helper_2/badge").IsActive());
    Save().AddItem(1002, 2);
    UIEvent::Invoke<EventGoodsChange>();
    EXPECT_TRUE(PartOf(window, "helper_2/badge").IsActive());
    EXPECT_EQ(TextOf(window, "helper_2/badge/count"), "x2");
}

TEST_F(UIWindowStageReadyTest, AnAdvertisementBringsTheBlockThatItsButtonShows) {
    const Picture& shown = PartOf(Open(10030), "ad_booster/bomb").Get<Picture>();
    // Every block in the settings must have the icon on the button, or the player could get
    // something other than what was shown.
    for (const int block : Settings().adBoostSpecialBlock)
        EXPECT_EQ(shown.GetSprite()->Name(), BlockTables::GetBlockData(block)->icon);
}

TEST_F(UIWindowStageReadyTest, OnlyTheHelpersThatAreTickedAtTheStartAreSpentAndOnlyOnceTheStageHasCome) {
    PassTheGate();
    for (const int helper : {1001, 1002, 1003}) Save().AddItem(helper, 2 - Save().GetItemCount(helper));
    // This tick is left behind with the window: helper 1001 still counts 2 at the end.
    Tap(Open(10008), "helper_1");
    PressBack();
    Settle();

    UIWindowStageReady& window = Open(10008);
    // The second tap on helper_2 takes its tick away, which leaves helper_3 as the one to be
    // spent.
    for (const std::string_view part : {"helper_2", "helper_3", "helper_2", "start"}) {
        Tap(window, part);
        Settle();
    }
    const auto helpers = [] {
        return std::array{Save().GetItemCount(1001), Save().GetItemCount(1002), Save().GetItemCount(1003)};
    };
    EXPECT_EQ(helpers(), (std::array<int64_t, 3>{2, 2, 2})) << "the game may still end before the stage is there";
    Begin(10008);
    EXPECT_EQ(helpers(), (std::array<int64_t, 3>{2, 2, 1}));
    // A restart is another try of the same stage, but must not spend the helper again.
    Stage().RestartGame();
    WaitForMove();
    EXPECT_EQ(helpers(), (std::array<int64_t, 3>{2, 2, 1}));
}

TEST_F(UIWindowStageReadyTest, NoTapOrKeyAfterStartPaysAgainOrCancels) {
    PassTheGate();
    UIWindowStageReady& window = Open(10008);
    Tap(window, "start");
    for (int moment = 0; moment < 9; ++moment) {
        Tap(window, "start");
        Tap(window, "close");
        PressBack();
        // Called directly as well, so that a guard on the button alone would not be enough.
        window.OnStageStart();
    }
    // Some time passes between the start and entering, and the nine rounds fall into that gap.
    EXPECT_EQ(TakeDiary(), "");
    TickFor(1);
    EXPECT_EQ(TakeDiary(), "enter");
    EXPECT_EQ(Save().GetTotalHeartCount(), 4);
    EXPECT_TRUE(window.IsClose());
}

TEST_F(UIWindowStageReadyTest, WithoutAHeartItLeadsToTheShopAndCanBeLeft) {
    PassTheGate();
    Save().AddHeartItem(-5);
    UIWindowStageReady& window = Open(10008);
    Tap(window, "start");
    Settle();
    EXPECT_TRUE(Shows("A full set"));
    PressBack();
    Settle();
    Tap(window, "close");
    // The tap before has already closed the window, so two ways out give one cancel.
    PressBack();
    EXPECT_EQ(TakeDiary(), "cancel");
    EXPECT_EQ(Save().GetTryCount(), 0);
}

TEST_F(UIWindowStageReadyTest, ALaterOpeningForgetsTheEventsOfTheLastOne) {
    Open(10001);
    // Opened without events on purpose: one kept from the first opening would write "cancel" into
    // the diary.
    Tap(*Windows().OpenModalWindow<UIWindowStageReady>(), "close");
    PressBack();
    EXPECT_FALSE(Shown<UIWindowStageReady>());
    EXPECT_EQ(TakeDiary(), "");
}

TEST_F(UIWindowStageReadyTest, AStageThatCannotBeBuiltShowsNoGoalsAndCostsNoHeart) {
    PassTheGate();
    // A stage with goals is shown first, so goal_1 would stay visible if the window did not clear
    // it.
    Open(10001);
    const UIWindowStageReady& window = Open(19999);
    EXPECT_FALSE(PartOf(window, "goal_1").IsActive());
    Tap(window, "start");
    Settle();
    EXPECT_TRUE(Shows("can't be opened"));
    EXPECT_EQ(Save().GetTotalHeartCount(), 5);
}

TEST_F(UIWindowStageReadyTest, NorDoesALevelThatCanBeReadAndThatNoBoardTakes) {
    PassTheGate();
    Level level = DrawnLevel(kOneMoveWins);
    // Without spawner groups the level can still be read, but the board refuses it, which is a
    // later failure than a missing stage.
    level.spawnerGroups.clear();
    Stage().ReplaceStage(Stage().FindStage(StageModeType::Normal, 10008), std::move(level));
    Tap(Open(10008), "start");
    Settle();
    EXPECT_TRUE(Shows("can't be opened"));
    EXPECT_EQ(Save().GetTotalHeartCount(), 5);
}

class UIWindowStarCollectionTest : public StageTest {
protected:
    UIWindowStarCollection& Open(StarCollectionTab tab) {
        UIWindowStarCollection& window = *Windows().OpenModalWindow<UIWindowStarCollection>();
        window.SetChangeStageSceneEvent([this](StageModeType, int stage) { Note(std::to_string(stage))(); }, tab);
        Settle();
        return window;
    }
};

TEST_F(UIWindowStarCollectionTest, TheSecondTabListsOnlyStagesWithStarsToWin) {
    Save().SetFinalStage(10005);
    Save().AddStageClearData({.id = 10004, .grade = 2});
    const UIWindowStarCollection& window = Open(StarCollectionTab::All);
    Tap(window, "all_stages/view/4");
    Tap(window, "incomplete");
    Settle();
    Tap(window, "incomplete_stages/view/0");
    // View 4 of the full list is the fifth stage, 10005, counting from 0; the incomplete list
    // begins with 10004, which lacks one star.
    EXPECT_EQ(TakeDiary(), "10005 10004");
    EXPECT_FALSE(Shows("Three stars everywhere"));

    Save().AddStageClearData({.id = 10004, .grade = 3});
    // Stage 10005 gets no clear data here, and yet does not count as incomplete.
    Open(StarCollectionTab::Incomplete);
    EXPECT_TRUE(Shows("Three stars everywhere"));
}

} // namespace
} // namespace game
