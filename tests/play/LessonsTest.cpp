/*
 * Plays the tutorial's lessons in the running game: to their end, skipped, or broken off by a
 * pause, a logout or a crash. A test begins at some stage, lets GoOn tap its way to a lesson or a
 * free stage, follows the hand, and then looks at what is left on the board, in the UI camera and
 * in the list of completed lessons. Lessons that follow a win are reached by WinUpToTheEndLesson,
 * which leaves them open. The game's state sits in singletons, so most helpers are static. The
 * soak class at the end repeats a lesson with a crash after each of its taps.
 */
#include "engine/audio/SilentSpeaker.h"
#include "engine/device/Application.h"
#include "engine/scene/World.h"
#include "engine/ui/UIRoot.h"
#include "engine/ui/Widget.h"
#include "game/account/SendLoginScene.h"
#include "game/frame/Layers.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/save/CachingManager.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/stage/screen/UIWindowStageScreen.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/BlockRows.h"
#include "game/tables/rows/StoryRows.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/windows/UIManager.h"
#include "support/PatientPlayer.h"
#include "support/PlayTest.h"
#include "support/Soak.h"

#include <gmock/gmock.h>

namespace game {
namespace {

class LessonsTest : public PlayTest {
protected:
    static TutorialManager& Lessons() { return *TutorialManager::Instance(); }
    static PuzzleStageManager& Stage() { return *PuzzleStageManager::Instance(); }
    // The UI camera does the turning, so the result fits player::Tap only for objects which that
    // camera draws.
    static Vec2 OnScreen(const SceneObject& object) {
        return UIRoot::Get().GetCamera().WorldToScreen(object.WorldPosition());
    }

    /// Taps the green buttons, and never "skip", until a lesson begins or a stage takes taps.
    static void GoOn() {
        const auto isThere = [] { return Lessons().IsTutorialPlay() || play::StageTakesTaps(); };
        constexpr std::array kButtons{"play", "confirm", "next", "start", "close"};
        // At 0.4 seconds a try, this gives up after some 80 seconds of play.
        for (int tries = 0; tries < 200 && !isThere(); ++tries) {
            // The first name in the list that can be tapped wins. The tap's result doesn't matter:
            // if the button has gone meanwhile, the next try looks again.
            if (const auto* button = std::ranges::find_if(kButtons, play::CanTap); button != kButtons.end())
                std::ignore = play::TapObject(*button);
            player::Wait(0.4f);
        }
        // An exception ends the whole test, while a failed ASSERT would only return from this
        // helper and let the test go on.
        if (!isThere()) throw std::runtime_error("Neither a lesson nor a stage begins.");
    }

    // Does nothing if no lesson plays, so it may be called wherever one might. The index is noted
    // once, before the first tap, and a lesson that still plays after 20 taps counts as stuck.
    void FollowToTheEnd() {
        if (Lessons().IsTutorialPlay()) mFollowed.push_back(Lessons().PlayingTutorialIndex());
        for (int taps = 0; taps < 20 && Lessons().IsTutorialPlay(); ++taps) PatientPlayer::FollowTheHand();
        ASSERT_FALSE(Lessons().IsTutorialPlay()) << Lessons().PlayingTutorialIndex() << " doesn't end";
    }

    static void WinUpToTheEndLesson() {
        const Result<> won = play::PlayStage(play::Aim::Win, play::EndLesson::LeaveOpen);
        if (!won) throw std::runtime_error(won.Reason());
    }

    /// How much of her the next picture shows in that window.
    static float LumiIn(std::string_view window) {
        // What is due before a draw runs now, so the colour read below is that of the coming
        // picture and not of the last one.
        World::Get().Run(Hook::BeforeDraw);
        const SceneObject* found = UIRoot::Get().Object().FindChild(window, Depth::Descendants);
        return found->FindChild("lumi", Depth::Descendants)->Get<Widget>().GetColor().a;
    }
    static float LumiOnCloud() { return LumiIn("stage_screen"); }

    void BeginLessonAtStartOf(int stage) {
        Begin(fmt::format("--reached {} --lessons", stage));
        GoOn();
        ASSERT_TRUE(Lessons().IsTutorialPlay());
    }

    // No tick passes between the two calls. The second afterwards gives the game time to show what
    // the pause has led to.
    static void LeaveThePhoneAndComeBack() {
        World::Get().Tell(&Component::OnApplicationPause);
        World::Get().Tell(&Component::OnApplicationResume);
        player::Wait(1);
    }

    // Asks for every lesson in the table and not just the expected ones, so that one marked by
    // mistake shows up too.
    static std::vector<int> Seen() {
        std::vector<int> seen;
        for (const RowRef<TutorialTable>& lesson : TableStore::Rows<TutorialTable>()) {
            if (TutorialManager::IsCompleteStep(lesson->index)) seen.push_back(lesson->index);
        }
        return seen;
    }

    // For a lit lesson the UI camera also draws the blocks' layer. Both that layer and any shift
    // of the UI's root must be undone, or the blocks and windows stay out of place afterwards.
    static void ExpectNothingIsLit() {
        EXPECT_FALSE(UIRoot::Get().GetCamera().Layers().Has(kPuzzleBlockLayer));
        EXPECT_EQ(UIRoot::Get().Object().WorldPosition(), Vec2());
    }

    // The wait comes first, because the board is let go only once the lesson has closed.
    static void ExpectFreeBoard() {
        WaitUntil(play::StageTakesTaps);
        EXPECT_FALSE(Stage().CurrentPhaseBoard()->IsHoldingTiles());
        ExpectNothingIsLit();
    }

    // In the order they were met. A lesson that comes twice stands here twice, which the
    // comparison with kUpToStage12 would show.
    std::vector<int> mFollowed;
};

// In the order of play and not of their numbers: 601901 comes before 600900, and 603701 before
// 601100. One test compares this order, while the checks on Seen() take the list as a set.
const std::vector kUpToStage12{600100, 600101, 600300, 600301, 600302, 600500, 600600, 600701,
                               600800, 601901, 600900, 601000, 603701, 601100, 601201, 601202};

// A stage can have a lesson at its start and another after its win, hence two calls of
// FollowToTheEnd in a round.
TEST_F(LessonsTest, ANewPlayerWhoFollowsTheHandMeetsEachLessonOnce) {
    Begin();
    for (int stage = 1; stage <= 12; ++stage) {
        GoOn();
        FollowToTheEnd();
        WinUpToTheEndLesson();
        // A lesson that plays while "Next" is still shown would talk over the result's window.
        EXPECT_FALSE(Lessons().IsTutorialPlay() && Shows("Next")) << "in vain, after stage " << stage;
        FollowToTheEnd();
        // After these stages the game goes to the lobby by itself. GoOn must not start before it
        // is there, or it would look for buttons in a scene that is about to go.
        if (stage == 3 || stage == 7 || stage == 12) WaitUntil([] { return Scene() == GameSceneType::LobbyScene; });
    }
    // One more lesson opens in the lobby after stage 12, and it is the last in the list.
    WaitUntil([] { return Lessons().IsTutorialPlay(); });
    FollowToTheEnd();
    EXPECT_EQ(mFollowed, kUpToStage12);
    EXPECT_THAT(Seen(), testing::UnorderedElementsAreArray(kUpToStage12));
    EXPECT_EQ(CachingManager::Instance()->GetBestClearStageNormal(), 10012);
}

TEST_F(LessonsTest, ANewPlayerWhoSkipsHasSeenTheSame) {
    Begin();
    for (int stage = 1; stage <= 12; ++stage) {
        Play("win");
        // Among the twelve wins, only the third ends in the lobby. After the others the player is
        // elsewhere.
        EXPECT_EQ(Scene() == GameSceneType::LobbyScene, stage == 3) << stage;
    }
    // After a restart the lessons and the best stage are read from what was stored, and not from
    // what the game still had in memory.
    Play("restart; enter");
    EXPECT_THAT(Seen(), testing::UnorderedElementsAreArray(kUpToStage12));
    EXPECT_EQ(CachingManager::Instance()->GetBestClearStageNormal(), 10012);
}

TEST_F(LessonsTest, TheFirstLessonWaitsForItsPairWhichCostsNoMoveAndTheTapAfterThePraisePops) {
    BeginLessonAtStartOf(1);
    const int moves = Stage().CurrentLimit();
    const PuzzleTileGrid& grid = Stage().CurrentPhaseBoard()->Grid();
    // These refs turn false when their tile is destroyed, which is how the checks below tell a
    // popped block from one that still lies there.
    const Ref<Tile> lit = grid.FindLyingIn(TileLayer::Center, {4, 4});
    const Ref<Tile> otherRed = grid.FindLyingIn(TileLayer::Center, {2, 0});
    // The other red pair matches too, but it isn't the one that the lesson asks for, so three taps
    // on it must change nothing.
    for (int tap = 0; tap < 3; ++tap) {
        player::Tap(OnScreen(otherRed->Object()));
        player::Wait(1);
    }
    LeaveThePhoneAndComeBack();
    EXPECT_TRUE(Shows("Tap two that match."));

    // Cleared right before the tap, so the sounds and the rumble found afterwards come from this
    // pop alone.
    SilentSpeaker::Get().Forget();
    Application::Get().rumble.reset();
    player::Tap(OnScreen(lit->Object()));
    player::Wait(1);
    // One sound for each of the pair's two blocks.
    EXPECT_EQ(SilentSpeaker::Get().Count("play/pop"), 2);
    EXPECT_TRUE(Application::Get().rumble);
    EXPECT_FALSE(lit);
    EXPECT_TRUE(otherRed);
    WaitUntil([] { return Shows("Wasn't that nice?"); });
    EXPECT_EQ(Stage().CurrentLimit(), moves);

    // The praise is still open. This one tap has to close it and pop the pair that was refused
    // before, and now it costs a move.
    player::Tap(OnScreen(otherRed->Object()));
    player::Wait(1);
    EXPECT_FALSE(otherRed);
    ExpectFreeBoard();
    EXPECT_EQ(Stage().CurrentLimit(), moves - 1);
}

// Here the tap lands on the words and not on a block, and the board must come free all the same.
TEST_F(LessonsTest, ATapOnTheFirstPraiseEndsItToo) {
    BeginLessonAtStartOf(1);
    Play(R"(tap @hand; until "Wasn't that nice?"; wait 1.5; tap "Wasn't that nice?"; wait 1)");
    ExpectFreeBoard();
}

TEST_F(LessonsTest, LumiLeavesHerCloudToSpeakAndComesBackSoftly) {
    BeginLessonAtStartOf(1);
    EXPECT_EQ(LumiOnCloud(), 0);
    Play(R"(tap @hand; wait 1)");
    EXPECT_EQ(LumiOnCloud(), 1);
    Play(R"(until "Wasn't that nice?"; wait 1)");
    EXPECT_EQ(LumiOnCloud(), 0);
    Play(R"(tap "Wasn't that nice?")");
    float before = LumiOnCloud();
    // She has only begun to come back, so less than half of her may be seen in the first picture.
    EXPECT_LT(before, 0.5f);
    for (int ticks = 0; ticks < 60; ++ticks) {
        player::Wait(kTickSeconds);
        const float now = LumiOnCloud();
        // The exchange hands over the last value and stores the new one, so each tick is compared
        // with the one before. A jump from 0 to 1 fails, while steps of up to 0.1 pass, and after
        // 60 ticks she must be there in full.
        EXPECT_NEAR(now, std::exchange(before, now), 0.1f);
    }
    EXPECT_EQ(before, 1);
}

TEST_F(LessonsTest, LumiIsBackOnHerCloudBeforeTheWindowIsGoneThatSheCameForwardIn) {
    Begin("--reached 20");
    Play("enter; tap @start; wait 1; tap @start; enter; tap @pause; wait 1");
    EXPECT_EQ(LumiOnCloud(), 0);
    Play("back");
    float share = 0;
    // Once "Paused" is gone, the condition stops before it assigns, so share keeps the last value
    // seen while the window was still there. A full 1 ends the wait early.
    WaitUntil([&share] { return !Shows("Paused") || (share = LumiOnCloud()) == 1; });
    EXPECT_GT(share, 0.7f);
}

// She is seen in full in the result's window after the win and gone from it once the scene has
// begun to speak.
TEST_F(LessonsTest, LumiCheersUntilTheSceneAfterAWinIsSeen) {
    Begin("--reached 14 --lessons");
    WinUpToTheEndLesson();
    EXPECT_EQ(LumiIn("game_result_normal"), 1);
    Play(R"(until "made a list"; wait 1)");
    EXPECT_EQ(LumiIn("game_result_normal"), 0);
}

TEST_F(LessonsTest, ThePhonesPauseOpensNoMenuAndTheBackKeySkips) {
    BeginLessonAtStartOf(9);
    // Without this the test would prove nothing, since a free board would pass the checks below
    // even if no lesson had begun.
    EXPECT_TRUE(Stage().CurrentPhaseBoard()->IsHoldingTiles());
    LeaveThePhoneAndComeBack();
    EXPECT_FALSE(Shows("Paused"));
    Play("back");
    EXPECT_TRUE(TutorialManager::IsCompleteStep(600900));
    ExpectFreeBoard();
}

TEST_F(LessonsTest, WhoClosesTheGameRightAfterAFirstWinSeesItsSceneAtTheNextStart) {
    // A stage, with the lessons that must have been seen once the player stands in the next one.
    const std::pair<int, std::vector<int>> cases[] = {{1, {600101}}, {3, {600301, 600302}}, {12, {601201}}};
    for (const auto& [stage, lessons] : cases) {
        SCOPED_TRACE(stage);
        Begin(fmt::format("--reached {} --lessons", stage));
        PatientPlayer player;
        ASSERT_EQ(player.TryStage(), PatientPlayer::Outcome::Won);
        Play("crash");
        EXPECT_TRUE(player.GoToStage());
        // The stage after the one won: a win in stage 3 leads to 10004.
        EXPECT_EQ(Stage().LastSelectedStage, 10001 + stage);
        EXPECT_THAT(Seen(), testing::IsSupersetOf(lessons));
    }
}

TEST_F(LessonsTest, WhoIsLoggedOutDuringTheSceneAfterAFirstWinSeesItNextTime) {
    // Unlike a crash, a logout leaves the process running, so the lesson must be taken down here
    // without being marked as seen. Entering again then brings it to its end.
    for (const auto& [stage, lesson] : {std::pair(3, 600301), {12, 601201}}) {
        SCOPED_TRACE(stage);
        Begin(fmt::format("--reached {} --lessons", stage));
        WinUpToTheEndLesson();
        EXPECT_EQ(Lessons().PlayingTutorialIndex(), lesson);
        SendLoginScene();
        WaitUntil([] { return Scene() == GameSceneType::LoginScene && play::CanTap("play"); });
        EXPECT_FALSE(Lessons().IsTutorialPlay());
        EXPECT_FALSE(TutorialManager::IsCompleteStep(lesson));
        Play("enter");
        EXPECT_TRUE(TutorialManager::IsCompleteStep(lesson));
    }
}

TEST_F(LessonsTest, TheFirstCottagesLessonComesAgainUntilItStands) {
    constexpr int kFirstCottage = 600302;
    Begin("--reached 3 --lessons");
    WinUpToTheEndLesson();
    FollowToTheEnd();
    enum class By { Crash, Logout };
    // The step of the lesson's window at which the player leaves, and how. The card's step is left
    // both ways. Only the last row gets as far as the tick, so its crash is the one after which
    // the lesson must not return.
    constexpr std::pair<std::string_view, By> kTimesLeft[] = {{"offer", By::Logout},
                                                              {"tap_field", By::Crash},
                                                              {"tap_card", By::Logout},
                                                              {"tap_card", By::Crash},
                                                              {"tap_tick", By::Crash}};
    for (const auto& [leftAt, by] : kTimesLeft) {
        SCOPED_TRACE(leftAt);
        WaitUntil([] { return Lessons().IsTutorialPlay(); });
        EXPECT_EQ(Lessons().PlayingTutorialIndex(), kFirstCottage);
        // Looked up anew in each round, because a logout or a crash takes the old window away.
        const SceneObject& place = *UIManager::Instance()->GetTopUI()->Object().FindChild(leftAt, Depth::Children);
        // The lesson starts from the beginning each time, so the hand is followed until the wanted
        // step is active.
        for (int taps = 0; taps < 9 && !place.IsActive(); ++taps) {
            PatientPlayer::FollowTheHand();
            player::Wait(1); // The town comes nearer.
        }
        ASSERT_TRUE(place.IsActive());
        // The tick settles the cottage. A tenth of a second later the crash comes, which must not
        // lose it.
        if (leftAt == "tap_tick") Play("tap @tick; wait 0.1");
        if (by == By::Logout) {
            SendLoginScene();
            WaitUntil([] { return Scene() == GameSceneType::LoginScene && play::CanTap("play"); });
            EXPECT_FALSE(Lessons().IsTutorialPlay());
        } else {
            Play("crash");
        }
        // For the first four rows this ends at the same lesson again. After the last it ends at a
        // stage, with no lesson playing.
        GoOn();
    }
    EXPECT_FALSE(Lessons().IsTutorialPlay());
    EXPECT_TRUE(TutorialManager::IsCompleteStep(kFirstCottage));
}

TEST_F(LessonsTest, TheLobbyLeavesTheTownToTheFirstCottageUntilLessonAndSheetAreGone) {
    Begin("--reached 8");
    Play("enter; lesson 600302; wait 2.5");
    EXPECT_FALSE(Shows("Stars"));
    // The first "back" closes the lesson but leaves the sheet with the homes open, so the lobby's
    // own "Stars" must stay away. The second one, further down, closes the sheet and brings them
    // back.
    Play("tap 540 960; wait 0.5; tap 540 960; wait 0.5; tap @field; wait 2; back; wait 0.5");
    EXPECT_TRUE(Shows("Homes"));
    EXPECT_FALSE(Shows("Stars"));
    Play("back; wait 1");
    EXPECT_TRUE(Shows("Stars") && play::CanTap("start"));
}

TEST_F(LessonsTest, HelpersLandOnAHeldBoardAndTheLessonFollows) {
    Begin("--reached 11 --lessons");
    Play("enter; give 1001 1; give 1003 1; tap @start; wait 1; tap @helper_1; wait 1; tap @helper_3; wait 1; tap "
         "@start");
    WaitUntil([] { return Lessons().IsTutorialPlay(); }, 30);
    const auto isRainbow = [](Ref<Tile> tile) { return tile && tile->TileData().type == BlockType::Rainbow; };
    // The helper's rainbow block must be on the board already while the lesson still plays. Cells
    // without a block give a null ref, which the lambda passes over.
    EXPECT_EQ(std::ranges::count_if(Stage().CurrentPhaseBoard()->Grid().CenterLayer(), isRainbow), 1);
    FollowToTheEnd();
    ExpectFreeBoard();
}

// After the logout the camera and the UI's root must be as before although the lesson was cut off,
// and then the same lesson has to begin once more.
TEST_F(LessonsTest, AReturnToTheLoginLeavesNothingBehindAndTheLessonComesAgain) {
    BeginLessonAtStartOf(9);
    SendLoginScene();
    WaitUntil([] { return Scene() == GameSceneType::LoginScene; });
    ExpectNothingIsLit();
    EXPECT_FALSE(Lessons().IsTutorialPlay());
    GoOn();
    EXPECT_EQ(Lessons().PlayingTutorialIndex(), 600900);
    FollowToTheEnd();
    ExpectFreeBoard();
}

TEST_F(LessonsTest, ALessonWhoseWindowIsMissingLetsTheBoardGoAndIsNotSeen) {
    AllowErrors();
    Begin("--reached 9 --lessons");
    Play("enter");
    // Changes the loaded row in place, so it has to come after the game has its tables and before
    // GoOn brings the lesson up.
    const_cast<TutorialTable&>(*TableStore::GetData<TutorialTable>(600900)).className = "Nobody";
    GoOn();
    ExpectFreeBoard();
    // A lesson that couldn't be shown stays unmarked, so the player can still meet it later.
    EXPECT_FALSE(TutorialManager::IsCompleteStep(600900));
}

class LessonCrashSoak : public LessonsTest {
protected:
    /// Crashes after none of its taps, after one, and so on to its end.
    void CrashAtEachStep(int lesson, int stage) {
        bool hasEnded = false;
        // Each round starts over and goes one tap further. A lesson of two taps takes three
        // rounds, with 0, 1 and 2 taps, and the third finds it ended. A failure has to stop the
        // loop too, since hasEnded might then stay false for good.
        for (int taps = 0; !hasEnded && !HasFailure(); ++taps) {
            SCOPED_TRACE(fmt::format("lesson {} after {} taps", lesson, taps));
            Begin(fmt::format("--reached {} --lessons", stage));
            GoOn();
            // An index that ends in 01 belongs to the time after a win, as 600301 does, and one in
            // 00 to a stage's start, as 600800 does.
            const bool isAtEnd = lesson % 100 == 1;
            if (isAtEnd) WinUpToTheEndLesson();
            ASSERT_EQ(Lessons().PlayingTutorialIndex(), lesson);
            for (int tap = 0; tap < taps; ++tap) PatientPlayer::FollowTheHand();
            hasEnded = !Lessons().IsTutorialPlay();

            Play("crash");
            EXPECT_TRUE(PatientPlayer().GoToStage());
            ExpectFreeBoard();
            EXPECT_TRUE(TutorialManager::IsCompleteStep(lesson));
            // After a lesson at the start the same stage is played again, and after a win it is a
            // later one, so only the lower bound holds for both.
            EXPECT_GE(Stage().LastSelectedStage, 10000 + stage);
            // Only a lesson after a win finds the stage cleared. For 600301 the best is then
            // 10003, while a crash at a stage's start must not count as a clear.
            EXPECT_EQ(CachingManager::Instance()->GetBestClearStageNormal() == 10000 + stage, isAtEnd);
        }
    }
};

TEST_F(LessonCrashSoak, TheNextStartPlaysOn) {
    std::map<int, int> lessons{{600100, 1}, {600301, 3}, {600800, 8}}; // With their stages.
    if (IsSoak()) {
        Begin("--reached 8");
        Play("enter");
        // The soak takes its lessons from the table alone, which is read once the game has begun.
        lessons.clear();
        for (const RowRef<TutorialTable>& lesson : TableStore::Rows<TutorialTable>()) {
            // Leaves out lessons such as 600302, which follow another or open elsewhere. The
            // stage's number comes from its key: 10008 gives 8.
            const bool opensInAStage = lesson->index % 100 <= 1 && lesson->condition > 2;
            if (opensInAStage && TableStore::ContainsKey<NormalStageTable>(lesson->conditionValue))
                lessons[lesson->index] = lesson->conditionValue - 10000;
        }
    }
    for (const auto& [lesson, stage] : lessons) CrashAtEachStep(lesson, stage);
}

} // namespace
} // namespace game
