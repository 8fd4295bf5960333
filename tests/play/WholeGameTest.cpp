// The game from its splash on: it starts, remembers, and comes back from whatever happens to it.

#include "game/frame/LocalPrefs.h"
#include "game/save/CachingManager.h"
#include "game/save/files/SaveFolder.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowDialogCommon.h"
#include "support/PlayTest.h"
#include "support/Soak.h"

#include <malloc.h>

#include <numeric>

namespace game {
namespace {

namespace fs = std::filesystem;

// Gives the tests the save, the folder it lies in and the number of dialogs shown, so that they
// can damage the files between two runs and see what the player is told.
class WholeGame : public PlayTest {
protected:
    static CachingManager& Save() { return *CachingManager::Instance(); }
    // Takes the first entry in an order that isn't specified, so it counts on `local` holding just
    // the one folder.
    Path SaveFolderOnDisk() { return fs::directory_iterator(Device().Folder() / "local")->path(); }
    static int CountDialogs() {
        const auto isDialog = [](Ref<UIBaseWindow> window) {
            // Compares the types themselves, so windows of a class derived from the dialog aren't
            // counted.
            return &window->Type() == &UIWindowDialogCommon::StaticType();
        };
        return static_cast<int>(std::ranges::count_if(UIManager::Instance()->ShownWindows(), isDialog));
    }
};

TEST_F(WholeGame, ANewPlayerComesThroughTenStagesAndTheGoodsAddUp) {
    Begin();
    Play("enter");
    EXPECT_EQ(Scene(), GameSceneType::StageScene);
    EXPECT_EQ(play::Goods(), "hearts=5 gold=500 diamonds=30 stars=3 best=0");
    int64_t gold = 500;
    int stars = 3;
    // Wins the next stages and adds to `gold` and `stars` what each should bring, worked out from
    // the tables and the save. The sums are compared with the real goods at the end.
    const auto win = [&](int count) {
        for (; count > 0; --count) {
            // The lesson after stage 3 leads to the lobby, where the log of plays is sent away.
            ASSERT_TRUE(play::PlayStage(play::Aim::Win, play::EndLesson::LeaveOpen));
            const int stage = Save().GetBestClearStageNormal();
            const auto row = TableStore::GetData<NormalStageTable>(stage);
            const int grade = Save().GetStageClearGrade(StageModeType::Normal, stage);
            // The last entry in the log of plays is the stage just won.
            const int movesLeft = Save().LogsCache().newPlays.back().leftCnt;
            ASSERT_GT(grade, 0) << stage;
            // The stage's own gold plus that of each star reached. With 10 for the stage, 5 for
            // each star and a grade of 2, that makes 10 + 5 + 5 = 20.
            gold += std::accumulate(row->starGold.begin(), row->starGold.begin() + grade, row->gold);
            gold += int64_t{movesLeft} * GameTableManager::Instance()->SystemConf()->fomulaGold;
            stars += grade;
        }
    };
    win(3);
    Play("crash; enter");
    EXPECT_EQ(Scene(), GameSceneType::LobbyScene) << "it goes on where the lesson would have led";
    win(4);

    // Stage 8 is won with bought moves. Stage 9 costs a heart for its loss; each first win gives its own back.
    Play("lose; tap @continue; wait 1");
    win(1);
    Play("lose; tap @home; enter; tap @start; wait 1; tap @start; enter; tap @pause; wait 1; tap @resume; wait 1");
    win(2);

    gold += 100; // The day's first gift, met in the lobby.
    // Comes to 26 diamonds; the 9 were paid for the moves in stage 8. Of the hearts, only the one
    // lost in stage 9 is missing.
    const std::string goods = fmt::format("hearts=4 gold={} diamonds={} stars={} best=10010", gold, 30 - 9 + 5, stars);
    EXPECT_EQ(play::Goods(), goods);
    Play("crash; enter");
    EXPECT_EQ(Scene(), GameSceneType::LobbyScene);
    EXPECT_EQ(play::Goods(), goods);
}

TEST_F(WholeGame, AHeartIsSpentOnceItsStageHasAppeared) {
    Begin("--reached 12");
    Play("enter");
    // In the first round the crash comes before the stage has appeared, and the heart must be
    // back. In the second, `enter` waits for the stage first, and the heart is gone. The order
    // matters, as the second round needs the 5 hearts that the first one leaves.
    for (const auto& [steps, hearts] : {std::pair{"", "hearts=5 "}, {"; enter", "hearts=4 "}}) {
        Play("tap @start; wait 1; tap @start");
        // The count falls in both rounds, so only the state after the crash tells them apart.
        WaitUntil([] { return play::Goods().starts_with("hearts=4 "); });
        Play(fmt::format("wait 0.5{}; crash; enter", steps));
        EXPECT_TRUE(play::Goods().starts_with(hearts)) << play::Goods();
    }
}

TEST_F(WholeGame, AVersionThatIsNoLongerServedIsToldWithoutATap) {
    Begin("--device appVersion=9.9");
    WaitUntil([] { return Shows("A new version is ready!"); });
}

TEST_F(WholeGame, TheFirstRunOfANewPlayerTellsOfEachStepOfTheStart) {
    Begin();
    WaitUntil([] { return Scene() == GameSceneType::LoginScene; });
    // A step that was never noted reads as false and fails here by its name.
    for (const char* step : {"A20_AdCall", "A00_Start", "A14_csvLoad", "A38_LoginScene"})
        EXPECT_TRUE(LocalPrefs::GetBoolFromKey(step, false)) << step;
}

TEST_F(WholeGame, WithoutAServerItPlaysAndRemembers) {
    Begin("--offline --device country=KR"); // There the terms come first.
    Play("enter; win; restart; enter");
    EXPECT_TRUE(play::Goods().ends_with("best=10001"));
}

TEST_F(WholeGame, HeartsRefillWhileItIsClosedAndWhateverTheClockSays) {
    Begin("--reached 8 --date 2027-03-01T10:00");
    Play("enter; give heart -5; skip 45m; restart; enter");
    EXPECT_TRUE(play::Goods().starts_with("hearts=2 "));

    Play("skip 5000d; give heart -5");
    // The hearts were used up 5000 days ahead, and now the clock shows another date. The jump
    // mustn't bring any back, yet three days later there must be enough to play.
    Clock::Get().PretendUtc(play::kFixedDate * 1000);
    Play("restart; enter");
    EXPECT_TRUE(play::Goods().starts_with("hearts=0 "));
    Play("skip 3d; win");
}

TEST_F(WholeGame, AFolderIsForOneGameAndReachedNeverReplacesASave) {
    const TemporaryFolder folder;
    Begin(fmt::format("--reached 3 --player {}", folder.Where().string()));
    play::Options second;
    second.player = folder.Where();
    // The first game still holds the folder.
    EXPECT_EQ(play::Playthrough::Begin(second).Reason(),
              fmt::format("Another game is running in {}.", second.player.string()));
    End();
    // The folder is free now, so this refusal is due to `reached`, which would put other progress
    // over the save that lies there.
    second.reached = 5;
    EXPECT_FALSE(play::Playthrough::Begin(second));

    AllowErrors();
    // No folder can be made in `/proc`, whatever rights the user has, so the refusal doesn't
    // depend on who runs the test.
    second.player = "/proc/nowhere";
    EXPECT_FALSE(play::Playthrough::Begin(second));
}

TEST_F(WholeGame, ARuinedPlayFileGivesWayToWhatTheServerConfirmed) {
    AllowErrors();
    Begin("--reached 8");
    Play("enter");
    const std::string goods = play::Goods();
    // From an empty file to one of a million bytes: each has to be noticed as unreadable, without
    // a crash and without a loss of goods.
    for (const std::string& ruin : {std::string(), std::string(4096, '\0'), std::string(1'000'000, '\x91'),
                                    std::string("\xdd\xff\xff\xff\xff")}) {
        ASSERT_TRUE(WriteFile(SaveFolderOnDisk() / GAME_CACHE_FILE_NAME, ruin));
        // From here on the server stays away, so later rounds have only the disk to recover from.
        Play("crash; server stop; wait 2");
        EXPECT_TRUE(Shows("couldn't be read"));
        Play("enter");
        EXPECT_EQ(play::Goods(), goods);
    }
}

TEST_F(WholeGame, ARuinedTableFileCostsNoStageThatWasUnsent) {
    Begin("--reached 8");
    // The first win can still be sent, the second comes after the server stopped and is known to
    // this device alone.
    Play("enter; win; tap @home; enter; server stop; win");
    const std::string goods = play::Goods();
    ASSERT_TRUE(WriteFile(SaveFolderOnDisk() / GAME_TABLE_FILE_NAME, ""));
    Play("crash; enter");
    EXPECT_EQ(play::Goods(), goods);

    // The server has it all by now.
    for (const std::string_view file : {GAME_TABLE_FILE_NAME, GAME_CACHE_FILE_NAME})
        fs::remove(SaveFolderOnDisk() / file);
    // With both files gone the goods can't come from them, so they have to be fetched from the
    // server.
    Play("crash; enter");
    EXPECT_EQ(play::Goods(), goods);
}

TEST_F(WholeGame, AScriptCanGiveAndCountAtTheLoginWindow) {
    Begin("--reached 8");
    // All this happens at the login window, before any `enter`, and has to outlast the restart.
    Play("give heart -5; give 1011 2; skip 45m; restart");
    // The step prints its answer, so the test reads it from the standard output.
    testing::internal::CaptureStdout();
    Play("goods");
    EXPECT_TRUE(testing::internal::GetCapturedStdout().starts_with("hearts=2 "));
    Play("enter");
    EXPECT_EQ(Save().GetItemCount(1011), 5);
}

TEST_F(WholeGame, ASaveThatCannotBeWrittenIsTriedAgainAndToldOnce) {
    AllowErrors();
    // Little free space is told of even after half a second. With enough of it, a short failure
    // passes in silence, and only one that lasts 3 seconds brings a dialog.
    const struct {
        int freeMegabytes;
        float secondsShut;
        int dialogs;
    } kCases[] = {{3, 0.5f, 1}, {5000, 0.5f, 0}, {5000, 3, 1}};
    for (const auto& [freeMegabytes, secondsShut, dialogs] : kCases) {
        SCOPED_TRACE(fmt::format("{} MB, {} s", freeMegabytes, secondsShut));
        Begin(fmt::format("--reached 8 --offline --device freeDiskMegabytes={}", freeMegabytes));
        Play("enter");
        const Path folder = SaveFolderOnDisk();
        const Path aside = Device().Folder() / "aside";
        // With a file in the folder's place, any write below that path fails, even for a user whom
        // no file permission would stop.
        fs::rename(folder, aside);
        ASSERT_TRUE(WriteFile(folder, "a file where the folder was"));
        Play(fmt::format("give diamond 1; give diamond 1; wait {}", secondsShut));
        fs::remove(folder);
        fs::rename(aside, folder);
        Play("wait 1");
        ASSERT_EQ(CountDialogs(), dialogs);
        if (dialogs > 0) Tap("confirm");
        Play("crash; enter");
        // Both diamonds given while the folder was away are in this sum, so the repeated attempt
        // must have saved them before the crash.
        EXPECT_EQ(Save().GetDiamondCount(), 32);
    }
}

TEST_F(WholeGame, TheBackKeyHeldThroughEveryChangeOfSceneStrandsNobody) {
    Begin("--reached 8");
    // Presses back on each tick until the scene is there and no longer changing, then 180 times
    // more in the settled scene. The limit of 1200 turns a game that got stuck into a failed check
    // instead of an endless loop.
    const auto holdBackUntil = [this](GameSceneType scene) {
        for (int tick = 0; tick < 1200 && (Scene() != scene || GameSceneManager::Instance()->IsChangingScene()); ++tick)
            Play("back");
        for (int tick = 0; tick < 180; ++tick) Play("back");
        ASSERT_EQ(Scene(), scene);
        Play("wait 1");
        // The held key may have left a dialog open, which would catch the taps that follow.
        if (CountDialogs() > 0) Tap("cancel");
    };
    holdBackUntil(GameSceneType::LoginScene);
    Tap("play");
    holdBackUntil(GameSceneType::LobbyScene);
    Tap("start");
    Play("wait 1; tap @start");
    holdBackUntil(GameSceneType::StageScene);
    Play("win; tap @home");
    holdBackUntil(GameSceneType::LobbyScene);
    Play("enter");
    EXPECT_TRUE(play::Goods().starts_with("hearts=5 ") && play::Goods().ends_with("best=10008")) << play::Goods();
}

TEST_F(WholeGame, GoingToAndFroKeepsTheMemorySoak) {
    Begin("--reached 8");
    Play("enter");
    // Adds the bytes in use on the heap and those of large blocks that are mapped separately.
    // Freed memory that the allocator keeps isn't counted as growth.
    const auto heapBytes = [] { return static_cast<int64_t>(mallinfo2().uordblks + mallinfo2().hblkhd); };
    int64_t afterTheTenth = 0;
    for (int round = 1; round <= (IsSoak() ? 200 : 14); ++round) {
        // The heart given first makes up for the one that the start costs, so the rounds never run
        // out of them.
        Play("give heart 1; tap @start; wait 1; tap @start; enter; tap @pause; wait 1; tap @quit; wait 2; enter");
        ASSERT_EQ(Scene(), GameSceneType::LobbyScene);
        // What is loaded once and kept has had ten rounds to settle, so only growth after that
        // counts.
        if (round == 10) afterTheTenth = heapBytes();
    }
    // The short run allows 500,000 bytes over 4 rounds, 125,000 each. The soak allows 5,000,000
    // over 190, about 26,000 each, and so finds smaller leaks.
    EXPECT_LT(heapBytes() - afterTheTenth, IsSoak() ? 5'000'000 : 500'000);
}

} // namespace
} // namespace game
