/*
 * Follows the weekly challenge through its windows: from the challenge window to the ready window,
 * from a result to the next stage or home, and through the ranking. Both fixtures first renew the
 * challenge week in the save, because the tests let a week run out by moving the date to its
 * stored end. The second fixture also logs in, so that trophies can be uploaded and ranked on a
 * test server.
 */
#include "game/stage/challenge/UIWindowStageChallenge.h"

#include "game/account/SaveSync.h"
#include "game/frame/UIEvent.h"
#include "game/protocol/ChallengeSeason.h"
#include "game/save/SaveFiles.h"
#include "game/stage/challenge/UIWindowGameResultChallenge.h"
#include "game/stage/ready/UIWindowStageReady.h"
#include "game/ui/windows/UIWindowDialogCommon.h"
#include "support/AccountTest.h"
#include "support/StageTest.h"

namespace game {
namespace {

class UIWindowStageChallengeTest : public StageTest {
protected:
    UIWindowStageChallengeTest() {
        PassTheGate();
        Save().ChallengeInfoExpireRefrsh();
    }

    // A reference into the save's cache, so that a test sets the progress of the week directly
    // instead of playing its stages.
    ChallengeTapData& Challenge() { return Save().GameCache().stageCache.challenge; }
    UIWindowStageChallenge& Open() {
        auto& window = *Windows().OpenModalWindow<UIWindowStageChallenge>();
        Settle();
        return window;
    }
};

TEST_F(UIWindowStageChallengeTest, ItLeadsToTheNextStageOfThisWeeksTenAndToNoneAfterThose) {
    Challenge().finalStage = 4;
    Tap(Open(), "start");
    Settle();
    ASSERT_TRUE(Shown<UIWindowStageReady>());
    EXPECT_EQ(TextOf(*Shown<UIWindowStageReady>(), "title"), "Step 5");
    // Week 330 of the challenge takes row 30 of the schedule.
    EXPECT_EQ(Save().GetLastSelectStage().index, 20015);
    // The ready window lies over the challenge window, so it takes two presses to be rid of both
    // before the next part opens its own.
    PressBack();
    Settle();
    PressBack();
    Settle();

    Challenge().finalStage = 10;
    UIWindowStageChallenge& window = Open();
    // With all ten done the window stays at the last step instead of counting on to 11, and its
    // start button opens nothing.
    EXPECT_TRUE(Shows("Step 10"));
    Tap(window, "start");
    Settle();
    EXPECT_FALSE(Shown<UIWindowStageReady>());
}

TEST_F(UIWindowStageChallengeTest, AWeekThatEndsWhileItIsOpenIsToldAndTheNextBeginsAtItsClosing) {
    Challenge().finalStage = 4;
    UIWindowStageChallenge& window = Open();
    Tap(window, "start");
    Settle();
    // The end time itself already counts as over, so the date is set to exactly that moment.
    SetDate(Save().GetChallengeEndTime());
    Tap(*Shown<UIWindowStageReady>(), "start");
    Settle();
    // The tap has only found out that the week is over. The old progress of 4 stays until the
    // dialog is closed, and only then drops to 0.
    EXPECT_EQ(Save().GetStageGrade(), 4);
    PressBack(); // The dialog says that the week is over, and takes both windows along.
    Settle();
    EXPECT_FALSE(Shown<UIWindowStageReady>());
    EXPECT_TRUE(window.IsClose());
    EXPECT_EQ(Save().GetStageGrade(), 0);
    EXPECT_EQ(Save().GetChallengeEndTime(), ChallengeSeasonAt(Now()));
}

TEST_F(UIWindowStageChallengeTest, AStageThatOutlastsItsWeekLeadsHomeAndToNoNextOne) {
    // The running week has to come first, since the date is not set back between the passes.
    for (const bool isOver : {false, true}) {
        if (isOver) SetDate(Save().GetChallengeEndTime());
        const UIGameReultData won{.mMode = StageModeType::Challenge, .mGrade = 1};
        const auto& window = *Windows().OpenModalWindow<UIWindowGameResultChallenge>(won);
        TickFor(4); // Until its stars have come.
        EXPECT_TRUE(PartOf(window, "home").IsActive());
        EXPECT_EQ(PartOf(window, "next").IsActive(), !isOver);
        EXPECT_EQ(Shows("Well done!"), !isOver);
        EXPECT_EQ(Shows("has ended"), isOver) << "so it earns no trophies";
    }
}

TEST_F(UIWindowStageChallengeTest, NextLeadsHomeIfTheWeekHasEndedSinceTheResultCame) {
    // The result window needs a stage beneath it here, because the test follows the way from that
    // stage to the lobby.
    Begin({.drawing = kOneMoveWins});
    const UIGameReultData won{.mMode = StageModeType::Challenge, .mGrade = 1};
    const auto& window = *Windows().OpenModalWindow<UIWindowGameResultChallenge>(won);
    TickFor(4); // Until its stars have come.
    Save().AddHeartItem(-5);
    // The week ends only after the window has opened, so the next button is still there to be
    // tapped and the end has to be noticed at the tap, ahead of the missing hearts.
    SetDate(Save().GetChallengeEndTime());
    Tap(window, "next");
    Settle();
    EXPECT_TRUE(Shows("has ended")) << "before anybody buys a heart for it";
    PressBack();
    EXPECT_TRUE(TickUntil(IsInLobby, kPatienceSeconds));
}

class ChallengeRankingTest : public AccountTest {
protected:
    ChallengeRankingTest() {
        EXPECT_EQ(LogIn(), AuthErrorCode::SUCCESS);
        Save().ChallengeInfoExpireRefrsh();
    }
    // Trophies add up over several calls. The last second of ticks lets the upload arrive before a
    // test asks for the rank.
    void Earn(int trophies) {
        Save().SetChallengeStep();
        Save().AddTrophyCount(trophies);
        SaveSync::RequestUploadChangedCache();
        TickFor(1);
    }
};

TEST_F(ChallengeRankingTest, ThePlayersRankIsThatOfTheirTrophiesAndOfTheMoment) {
    // Puts a rival straight into the server's store, under the end time of the current week, which
    // tells the weeks apart there.
    const auto rival = [this](int64_t key, int trophies) {
        const RankData row{.trophy = trophies, .name = fmt::format("Rival {}", key)};
        Server().Stored().RankPlayer(Save().GetChallengeEndTime(), key, row, Now());
    };
    const auto open = [this]() -> UIWindowStageChallenge& {
        auto& window = *Windows().OpenModalWindow<UIWindowStageChallenge>();
        TickFor(1);
        return window;
    };
    rival(1, 6);
    rival(2, 3);
    Earn(2);
    // Two trophies stand behind the rivals' 6 and 3.
    EXPECT_EQ(TextOf(open(), "rank"), "3");
    PressBack();
    Settle();
    Earn(3);
    const UIWindowStageChallenge& window = open();
    // Now 2 + 3 = 5 trophies, between 6 and 3.
    EXPECT_EQ(TextOf(window, "rank"), "2");

    rival(2, 9);
    Tap(window, "my_place");
    TickFor(1);
    // The player still has 5, but the second rival has risen to 9, so both are ahead. The window
    // had to ask the server again to know it.
    EXPECT_EQ(TextOf(window, "rank"), "3");
    for (const bool isBack : {false, true}) {
        Tap(window, "refresh");
        Settle();
        EXPECT_EQ(Shows("is being updated"), isBack) << "the first tap only leads back to the best";
    }
}

TEST_F(ChallengeRankingTest, AfterTheWeeksEndARefreshOrANewSessionShowsTheFirstStepOfTheNext) {
    for (const bool isRefreshed : {true, false}) {
        // Moves the progress on by one, to step 2. The second pass can do the same, because the
        // first has ended in a new week at step 1.
        Save().SetChallengeStep();
        const auto& window = *Windows().OpenModalWindow<UIWindowStageChallenge>();
        Settle();
        EXPECT_TRUE(Shows("Step 2"));
        SetDate(Save().GetChallengeEndTime());
        // The time manager keeps a server time that has to be moved along with the date.
        TimeManager::Instance()->SetRealServerTime(Now());
        if (isRefreshed) Tap(window, "refresh");
        else UIEvent::Invoke<EventLocalMode>();
        TickFor(1);
        EXPECT_TRUE(Shows("Step 1"));
        PressBack();
        Settle();
    }
}

} // namespace
} // namespace game
