/*
 * Plays stages on the whole screen and checks what stands around the board: goals, score, stars,
 * limit, helpers, words and the character. Hud gives the current screen, and Part finds its pieces
 * by name. A test acts by a tap, an event or a direct call, lets time run, and then compares
 * texts, active flags and the animation that plays. The moment of a check matters, since icons,
 * bonus and bought moves take time to arrive. Several tests also make sure that nothing of one try
 * is left in the next.
 */
#include "game/stage/screen/UIWindowStageScreen.h"

#include "engine/audio/SilentSpeaker.h"
#include "engine/motion/Animator.h"
#include "game/frame/UIEvent.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/state/GameState.h"
#include "game/puzzle/board/view/StageEvents.h"
#include "game/save/SaveRecords.h"
#include "game/stage/popups/UIMissionContinuePopup.h"
#include "game/stage/popups/UIStagePausePopup.h"
#include "game/stage/ready/UIWindowStageReady.h"
#include "game/stage/screen/FireworkPlan.h"
#include "game/stage/screen/UIExpressionAniEvent.h"
#include "game/stage/screen/UIGoalMovement.h"
#include "game/stage/screen/UIStageTextItem.h"
#include "game/stage/screen/UIWindowStageText.h"
#include "game/tables/rows/BlockRows.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "support/StageTest.h"

#include <set>

namespace game {
namespace {

using enum ExpressionAni;

class StageScreenTest : public StageTest {
protected:
    /// Until the goals' announcement has left, and lets taps and keys through.
    void Play(const DrawnStage& drawn) {
        Begin(drawn);
        Settle();
    }

    // Looked up at each call, so a test that enters a second stage does not keep the screen of the
    // first.
    static UIWindowStageScreen& Hud() { return *UIWindowStageScreen::Instance(); }
    static UIExpressionAniEvent& Lumi() { return Part("character").Get<UIExpressionAniEvent>(); }
    static std::string LumiPlays() { return Part("lumi").Get<Animator>().CurrentState()->name; }

    static SceneObject& Part(std::string_view name) { return PartOf(Hud(), name); }
    // Looks inside one part, since names such as "count" or "gold" occur in more than one.
    static SceneObject& Part(std::string_view outer, std::string_view name) {
        return PartOf(*Part(outer).Find<Component>(), name);
    }
    static bool IsShown(std::string_view name) { return Part(name).IsActive(); }
    static std::string GoalCount() { return Part("goals", "count").Get<Label>().Text(); }
    static int LitStars() {
        return Part("star_1", "gold").IsActive() + Part("star_2", "gold").IsActive() +
               Part("star_3", "gold").IsActive();
    }
    template <class T> static int CountBelow(const Component& window, Inactive inactive) {
        int count = 0;
        window.Object().ForEachBelow<T>(inactive, [&count](T&) { ++count; });
        return count;
    }
    static int IconsInTheAir() { return CountBelow<UIGoalMovement>(Hud(), Inactive::Skip); }
};

TEST_F(StageScreenTest, AGoalCountsDownAsItsIconsLandAndWantsNoMoreThanItAsksFor) {
    Play({"goals: 3 red, 99 blue\n rrrr\n gygy\n ygyg"});
    TapCell({0, 0});
    TickFor(0.5f);
    // Four red blocks go, but the goal asks for three, so three icons fly. The count still says 3,
    // as it falls when an icon lands, not when a block goes.
    EXPECT_EQ(IconsInTheAir(), 3);
    EXPECT_EQ(GoalCount(), "3");
    EXPECT_FALSE(IsShown("check"));

    ASSERT_TRUE(TickUntil([] { return GoalCount() == "2"; }, 1));
    EXPECT_FALSE(IsShown("check"));
    TickFor(1);
    EXPECT_TRUE(IsShown("check"));
    EXPECT_FALSE(Part("goals", "count").IsActive());
    EXPECT_EQ(IconsInTheAir(), 0);
    // The 99 blue ones keep the stage open, so the end of the red goal can be seen alone.
    EXPECT_FALSE(Hud().IsComplete());
}

TEST_F(StageScreenTest, LandingIconsClimbTheScaleAndTheLastGoalLeavesTheWordToTheFanfare) {
    // The blue pair stands in the column beside the red row, so the first tap leaves it whole for
    // the second.
    Play({"goals: 3 red, 2 blue\n rrrb\n gygb\n ygyg"});
    SilentSpeaker& speaker = SilentSpeaker::Get();
    TapCell({0, 0});
    ASSERT_TRUE(TickUntil([] { return IsShown("check"); }, 3));
    std::vector<float> pitches;
    for (const auto& start : speaker.Starts()) {
        if (start.clip->Name().ends_with("play/goal")) pitches.push_back(start.playback.pitch);
    }
    EXPECT_EQ(pitches.size(), 3);
    // Looks for a pitch that is not higher than the one before; finding none means that they rise
    // strictly.
    EXPECT_EQ(std::ranges::adjacent_find(pitches, std::greater_equal()), pitches.end());
    EXPECT_EQ(speaker.Count("play/phase"), 1);

    TapCell({3, 0});
    ASSERT_TRUE(TickUntil([&] { return speaker.Count("play/win") == 1; }));
    TickFor(2);
    // Still one: the last goal is met to the sound of the win instead.
    EXPECT_EQ(speaker.Count("play/phase"), 1);
}

TEST_F(StageScreenTest, ARestartLeavesNothingOfTheLastTry) {
    // One move takes the limit from 6 to 5, which is where the alarm begins.
    Play({.drawing = kNoMoveWins, .limit = 6});
    TapCell({0, 0});
    Stage().UpdateScore(99999);
    TickFor(0.5f);
    // The assertions make sure that the marks of the first try are there, or their absence after
    // the restart would prove nothing.
    ASSERT_EQ(IconsInTheAir(), 2);
    ASSERT_TRUE(IsShown("alarm"));
    UIEvent::SendExpression(WIN);
    Hud().SetBonusScore(123456, 9);
    Board().LetNightFall();
    ASSERT_TRUE(IsShown("won"));
    ASSERT_TRUE(PartOf(Board(), "night").IsActive());

    Windows().InActiveWindowSubTopLayer();
    Stage().RestartGame();
    WaitForMove();
    EXPECT_EQ(IconsInTheAir(), 0);
    EXPECT_EQ(GoalCount(), "999");
    EXPECT_EQ(TextOf(Hud(), "points"), "0");
    EXPECT_EQ(TextOf(Hud(), "limit_count"), "6");
    EXPECT_EQ(LitStars(), 0);
    EXPECT_FALSE(IsShown("alarm"));
    EXPECT_EQ(LumiPlays(), "idle");
    EXPECT_FALSE(IsShown("won"));
    EXPECT_FALSE(PartOf(Board(), "night").IsActive());
}

TEST_F(StageScreenTest, TheDialWarnsOfTheLastFiveMovesOrTenSeconds) {
    using Cases = std::vector<std::pair<int, bool>>;
    const auto check = [this](const Cases& cases) {
        for (const auto& [left, warns] : cases) {
            Hud().SetLimit(left);
            Tick(2);
            EXPECT_EQ(TextOf(Hud(), "limit_count"), std::to_string(left));
            EXPECT_EQ(IsShown("alarm"), warns) << left;
        }
    };
    Play({kNoMoveWins});
    EXPECT_TRUE(Shows("Moves"));
    // Goes to both sides of the edge at 5. At 0 the alarm ends, as nothing is left to warn of, and
    // it comes back when 5 are given again.
    check({{6, false}, {5, true}, {1, true}, {0, false}, {5, true}});
    EnterStage({kNoMoveWins, 120, LimitType::Time});
    EXPECT_EQ(TextOf(Hud(), "limit_word"), "Time");
    check({{120, false}, {11, false}, {10, true}, {0, false}});
}

TEST_F(StageScreenTest, StarsThatAreHeldAreLitAtOnceAndTheBonusRunsTheDialDown) {
    Save().AddStageClearData({.id = kFirstNormalStage, .grade = 1});
    Play({kNoMoveWins});
    EXPECT_EQ(LitStars(), 1);
    const std::vector<int> steps = Stage().GetStarScore();
    // One point below the second star: the first is lit already from the save, so the number must
    // stay at 1.
    Hud().SetScore(steps[1] - 1);
    TickFor(2);
    EXPECT_EQ(LitStars(), 1);

    Hud().SetBonusScore(123456, 9);
    TickFor(0.5f);
    EXPECT_EQ(LitStars(), 2);
    // The nine spare moves run down while the score climbs: 6 are left after 0.5 s, none after 1.5
    // s.
    EXPECT_EQ(TextOf(Hud(), "limit_count"), "6");
    TickFor(1);
    EXPECT_EQ(LitStars(), 3);
    EXPECT_EQ(TextOf(Hud(), "limit_count"), "0");
    EXPECT_EQ(TextOf(Hud(), "points"), "123,456");
}

TEST_F(StageScreenTest, EachGreatFireworkIsHeard) {
    Play({kNoMoveWins});
    Hud().SetBonusScore(123456, 9);
    TickFor(kWinFadeSeconds);
    const auto isGreat = [](const Firework& each) { return each.size != FireworkSize::Small; };
    // The plan itself gives the expected number, for the 9 moves that the screen got and a count
    // of 1 s, which has to match the length the screen uses.
    EXPECT_EQ(SilentSpeaker::Get().Count("ui/firework"), std::ranges::count_if(PlanFireworks(9, 1), isGreat));
}

TEST_F(StageScreenTest, ABigMoveEarnsAWordAndPoints) {
    Play({kNoMoveWins});
    const SystemConfiguration& rules = *Tables().SystemConf();
    Hud().SetCompliment(rules.complimentComboCounts[0] - 1);
    EXPECT_EQ(Stage().CurrentScore().score, 0);
    EXPECT_EQ(LumiPlays(), "idle");

    // The second round shows that the word comes again after it has left, and that the points add
    // up.
    for (const int times : {1, 2}) {
        Hud().SetCompliment(rules.complimentComboCounts[1]);
        TickFor(0.3f);
        EXPECT_TRUE(Shows("Great!"));
        EXPECT_EQ(LumiPlays(), "great");
        EXPECT_EQ(Stage().CurrentScore().score, times * rules.complimentComboScores[1]);
        TickFor(1);
        EXPECT_FALSE(Shows("Great!"));
    }
}

TEST_F(StageScreenTest, PauseAndHelpersComeWithTheGate) {
    constexpr int kHammer = 1011;
    Play({kNoMoveWins});
    EXPECT_FALSE(IsShown("pause"));
    EXPECT_FALSE(IsShown("helper_1"));
    // The back key must not open what the hidden button would.
    PressBack();
    Settle();
    EXPECT_FALSE(Shown<UIStagePausePopup>());

    PassTheGate();
    Save().AddItem(kHammer, -Save().GetItemCount(kHammer));
    Play({kNoMoveWins});
    EXPECT_TRUE(Part("helper_1", "buy").IsActive());
    Save().AddItem(kHammer, 4);
    UIEvent::Invoke<EventGoodsChange>(); // As from the shop, in which diamonds are bought for more moves.
    EXPECT_FALSE(Part("helper_1", "buy").IsActive());
    EXPECT_EQ(TextOf(Hud(), "helper_1/owned/count"), "x4");
    Tap(Hud(), "pause");
    WaitFor<UIStagePausePopup>();
}

TEST_F(StageScreenTest, OnlyAHardStageHasTheSignAndOnlyALongLevelTheTrack) {
    EnterStage(10010);
    EXPECT_EQ(TextOf(Hud(), "title"), "Stage 10");
    EXPECT_TRUE(IsShown("hard"));
    EXPECT_FALSE(IsShown("phase_1"));

    // The two rows of = part the level into three phases.
    EnterStage({"goals: 99 red\n ...\n ...\n ...\n ===\n 111\n ...\n ...\n ===\n 111\n ...\n ..."});
    EXPECT_FALSE(IsShown("hard"));
    Hud().SetPhase(2);
    // There is no fourth phase, so this call must change nothing: phase 2 stays the current one.
    Hud().SetPhase(4);
    EXPECT_TRUE(Part("phase_1", "done").IsActive());
    EXPECT_TRUE(Part("phase_2", "current").IsActive());
    EXPECT_TRUE(Part("phase_3", "stop").IsActive());
    EXPECT_FALSE(Part("phase_3", "done").IsActive() || Part("phase_3", "way").IsActive() || IsShown("phase_4"));
}

TEST_F(StageScreenTest, TheCoverOfASkippedAwardTellsOnceWhenItIsUp) {
    Play({kNoMoveWins});
    Hud().ShowStageFinishFrame(true, Note("forgotten"));
    // The second call replaces the callback of the first, which is then not called at all.
    Hud().ShowStageFinishFrame(true, Note("shown"));
    EXPECT_EQ(TakeDiary(), "");
    TickFor(1);
    EXPECT_EQ(TakeDiary(), "shown");
}

TEST_F(StageScreenTest, LumiHasAStateForEachExpression) {
    Play({kNoMoveWins});
    std::set<std::string> played;
    // An expression may have more than one state, such as good1 and good2, so a single round could
    // miss some.
    for (int round = 0; round < 16; ++round) {
        for (int expression = 0; expression <= static_cast<int>(STUN); ++expression) {
            Lumi().SetExpressionState(static_cast<ExpressionAni>(expression));
            played.insert(LumiPlays());
        }
    }
    EXPECT_EQ(played, (std::set<std::string>{"idle", "idle_bad1", "idle_bad2", "good1", "good2", "great", "excellent",
                                             "awesome", "progress", "reward", "win", "defeat", "stun"}));
}

TEST_F(StageScreenTest, LumiOnlyRisesAndThenComesBackToHowTheStageStands) {
    Play({.drawing = kNoMoveWins, .limit = 6});
    Lumi().ExpressionCompliment(ComplimentType::Awesome);
    UIEvent::SendExpression(PROGRESS);
    // Progress ranks above a compliment, so neither this one nor the suggestion replaces it, and
    // the look for a limit of 5 waits until it is over.
    Lumi().ExpressionCompliment(ComplimentType::Awesome);
    UIEvent::SendExpression(SUGGEST);
    Stage().SetLimit(5);
    EXPECT_EQ(LumiPlays(), "progress");
    TickFor(1);
    EXPECT_EQ(LumiPlays(), "idle_bad1");

    UIEvent::SendHideExpression(true);
    EXPECT_FALSE(IsShown("lumi"));
    UIEvent::SendHideExpression(false);
    EXPECT_EQ(LumiPlays(), "idle_bad1");
    // One more turn makes 6, above the edge of 5, and the plain idle returns.
    Stage().SkillAddTurn(1);
    EXPECT_EQ(LumiPlays(), "idle");

    UIEvent::SendExpression(WIN);
    // A win outlasts the second within which progress ended, but a failure still replaces it.
    TickFor(3);
    EXPECT_EQ(LumiPlays(), "win");
    UIEvent::Invoke<EventStageFailAction>();
    EXPECT_EQ(LumiPlays(), "stun");
}

TEST_F(StageScreenTest, LumiCheersABigMoveThatCollectsForAGoal) {
    // The tap on 14 joined red blocks both collects for the goal and earns a word; the cheer has
    // to follow the progress, not be lost to it.
    Play({"goals: 99 red\n rrrrrrr\n rrrrrrr\n gygygyg\n ygygygy"});
    TapCell({0, 0});
    ASSERT_TRUE(TickUntil([] { return LumiPlays() == "progress"; }, 1));
    EXPECT_TRUE(TickUntil([] { return LumiPlays() == "great"; }, 1));
}

TEST_F(StageScreenTest, AWinHasItsWordUntilTheNextTry) {
    Play({kOneMoveWins});
    TapCell({0, 0});
    EXPECT_TRUE(TickUntil([] { return Shows("You did it!"); }, 3));
    Stage().RestartGame();
    WaitForMove();
    EXPECT_FALSE(Shows("You did it!"));
}

TEST_F(StageScreenTest, DuskAndGriefEndWithAContinueAndWithANewTry) {
    PassTheGate();
    Save().AddDiamondCount(100);
    Play({.drawing = kNoMoveWins, .limit = 1});
    // Taken before the grief, to show that the character is back in its place after either way
    // out.
    const Vec2 home = Part("character").WorldPosition();
    for (const std::string_view wayOut : {"continue", "retry"}) {
        PlayToTheEnd();
        ASSERT_TRUE(TickUntil([] { return LumiPlays() == "defeat"; }, kPatienceSeconds));
        EXPECT_TRUE(Part("dusk", "shade").IsActive());
        Tap(WaitFor<UIMissionContinuePopup>(), wayOut);
        if (wayOut == "retry") Tap(WaitFor<UIWindowStageReady>(), "start");
        WaitForMove();
        TickFor(2);
        EXPECT_FALSE(Part("dusk", "shade").IsActive());
        // At most 5 moves are left either way, 5 after the continue and 1 after the retry, hence
        // the idle of a short limit.
        EXPECT_EQ(LumiPlays(), "idle_bad1");
        EXPECT_EQ(Part("character").WorldPosition(), home);
        EXPECT_TRUE(IsShown("pause"));
    }
}

TEST_F(StageScreenTest, AMoveShowsAtOnceThoughTheBoughtOnesAreStillOnTheirWay) {
    PassTheGate();
    Save().AddDiamondCount(100);
    Play({.drawing = kNoMoveWins, .limit = 1});
    PlayToTheEnd();
    Tap(WaitFor<UIMissionContinuePopup>(), "continue");
    WaitForMove();
    EXPECT_EQ(TextOf(Hud(), "limit_count"), "0");
    Board().MakeMove(Board().ListMoves().front());
    // Five moves were bought and one is used, so the dial shows 4 at once; the bought ones landing
    // later must not bring it back to 5.
    EXPECT_EQ(TextOf(Hud(), "limit_count"), "4");
    TickFor(2);
    EXPECT_EQ(TextOf(Hud(), "limit_count"), "4");
}

TEST_F(StageScreenTest, FloatingTextsAreUsedAgainFromTryToTry) {
    Play({kNoMoveWins});
    const auto count = [](Inactive inactive) {
        return CountBelow<UIStageTextItem>(*Shown<UIWindowStageText>(), inactive);
    };
    const int atFirst = count(Inactive::Include);
    for (int attempt = 0; attempt < 3; ++attempt) {
        for (int text = 0; text < 6; ++text) UIEvent::SendStageScore(300, {}, "#ffffff");
        EXPECT_EQ(count(Inactive::Skip), 6);
        // The texts run out by themselves in the first round, and are cleared by the reopened
        // window in the others.
        if (attempt == 0) TickFor(1);
        else Windows().OpenModalWindow<UIWindowStageText>();
        EXPECT_EQ(count(Inactive::Skip), 0);
    }
    // Eighteen texts needed one new item, since those that had left were used again.
    EXPECT_EQ(count(Inactive::Include), atFirst + 1);
}

} // namespace
} // namespace game
