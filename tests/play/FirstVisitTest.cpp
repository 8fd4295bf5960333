/*
 * Plays the first visit in a browser, where the first stages start before all packages have
 * arrived and the rest load meanwhile. Faults on the local web server slow or stall the downloads,
 * and the tests follow the player through lessons, stages and the way home. A source of files that
 * notes what it is asked for shows whether the first stages need anything that hasn't come yet.
 * The lobby counts as reached only when no package is lacking.
 */
#include "engine/audio/Audio.h"
#include "engine/core/Assets.h"
#include "engine/ui/ProgressBar.h"
#include "game/assets/SoundManager.h"
#include "game/packages/Folders.h"
#include "game/packages/PackageList.h"
#include "game/patch/PatchManager.h"
#include "game/patch/UIWindowLoading.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/TextTables.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/windows/UIManager.h"
#include "server/LocalServer.h"
#include "support/Patches.h"
#include "support/PatientPlayer.h"
#include "support/PlayTest.h"

#include <gmock/gmock.h>

#include <set>

namespace game {
namespace {

/// Notes which files of the packages the game has asked for. It has them all, and gives none but the lists of pictures.
class FileSpy final : public AssetSource {
public:
    // Paths outside the packages, or unknown to both folders, are refused without a note. A known
    // file is noted and still refused, so the game has to do without it. Only lists ending in
    // ".atlas" are granted.
    bool Has(std::string_view path) const override {
        if (!IsInPackages(path) || !(mMade.Has(path) || mWritten.Has(path))) return false;
        if (!IsList(path)) asked.emplace(path);
        return IsList(path);
    }
    Result<std::string> Read(std::string_view path) const override { return mMade.Read(path); }
    // Leaves out the same files that Has refuses, so both give the game the same answer.
    std::vector<std::string> List(std::string_view folder) const override {
        std::vector<std::string> files = mMade.List(folder);
        std::erase_if(files, std::not_fn(IsList));
        return files;
    }

    // Mutable because Has is const and yet has to take its notes here.
    mutable std::set<std::string> asked;

private:
    static bool IsList(std::string_view path) { return path.ends_with(".atlas"); }

    FolderSource mMade{ContentFolders().front()};
    FolderSource mWritten{ContentFolders().back()};
};

/// A new player in a browser.
class FirstVisitTest : public PlayTest {
protected:
    FirstVisitTest() { Begin("--as-page"); }

    server::Site& Web() { return Device().Server()->Web(); }
    /// From the title, with only the packages that the first stages need.
    void PlayWithoutTheRest() {
        // Stalls the music package so often that the rest can't finish while the test runs.
        Web().AddFault(server::WebFault::Stall, fmt::format("built-in/{}", kMusicPackage), 999);
        Tap("play");
        // The spy is mounted only once the game is past the title, so what the title asks for
        // isn't noted.
        WaitUntil([] { return Scene() == GameSceneType::PatchScene; });
        Assets::Get().Mount(mSpy);
    }
    static bool LacksPackages() { return PatchManager::Instance()->LacksPackages(); }

    /// Null while there is none on the screen.
    static const ProgressBar* LoadingBar() {
        // Looked up at each call, as the window comes and goes.
        const auto* window = UIManager::Instance()->FindUIWindow<UIWindowLoading>(Inactive::Skip);
        return window ? window->Object().FindBelow<ProgressBar>(Inactive::Skip) : nullptr;
    }

    static void FollowTheLesson() {
        // The limit of 20 taps keeps a lesson that never ends from hanging the test.
        for (int taps = 0; taps < 20 && TutorialManager::Instance()->IsTutorialPlay(); ++taps)
            PatientPlayer::FollowTheHand();
    }
    static void WaitForLobby() {
        WaitUntil([] { return Scene() == GameSceneType::LobbyScene; }, 60);
        EXPECT_FALSE(LacksPackages());
    }

    // Shared with the assets while it is mounted. The test keeps its own share, so it can read the
    // notes after unmounting.
    std::shared_ptr<FileSpy> mSpy = std::make_shared<FileSpy>();
};

TEST_F(FirstVisitTest, TheFirstStagesLackNothing) {
    PlayWithoutTheRest();
    Play("enter; lose; crash");
    // A crash leads back to the title, so the stall and the spy are set up again. It is the same
    // spy, and its notes add up over the whole test.
    PlayWithoutTheRest();
    for (int stage = 1; stage <= 3; ++stage) {
        WaitUntil([] { return TutorialManager::Instance()->IsTutorialPlay() || play::StageTakesTaps(); });
        FollowTheLesson();
        // Each stage is lost once before it is won, so the files for losing and trying again are
        // asked for as well.
        Play("lose; wait 2; tap @retry");
        ASSERT_TRUE(play::PlayStage(play::Aim::Win, play::EndLesson::LeaveOpen));
        FollowTheLesson();
        // The three stages go on in different ways: a crash after the first, the next button after
        // the second, and nothing after the third.
        if (stage == 1) {
            Play("crash");
            PlayWithoutTheRest();
        }
        if (stage == 2) Tap("next");
    }
    // Proves that the rest was really missing all the time. Otherwise the empty list below would
    // mean little.
    EXPECT_TRUE(LacksPackages());
    // The spy must go first, so that the line below asks only the real sources. What they have is
    // struck out, and what remains is what the stages lacked.
    Assets::Get().Unmount(*mSpy);
    std::erase_if(mSpy->asked, [](const std::string& file) { return Assets::Get().Has(file); });
    EXPECT_THAT(mSpy->asked, testing::IsEmpty());
}

TEST_F(FirstVisitTest, TheLoadingBarIsFullWhenTheFirstStageAppears) {
    Tap("play");
    WaitUntil([] { return Shows("Checking files"); });
    float shown = 0;
    bool beginsAnew = false;
    WaitUntil([&] {
        beginsAnew |= Shows("Downloading");
        // Keeps the last value seen, because the bar is already gone when the loading ends.
        if (const ProgressBar* bar = LoadingBar()) shown = bar->Value();
        return UIWindowLoading::IsEnded();
    });
    EXPECT_FALSE(beginsAnew);
    EXPECT_EQ(shown, 1);
}

TEST_F(FirstVisitTest, TheRestComesUnseenAndTheMusicWithIt) {
    Web().AddFault(server::WebFault::Slow, fmt::format("built-in/{}", kMusicPackage));
    Tap("play");
    // Both must hold at once: the stage is on the screen while its music is still on the way.
    WaitUntil([] { return Scene() == GameSceneType::StageScene && SoundManager::Instance()->LacksMusic(); });
    WaitUntil([] { return !LacksPackages(); });
    // The stage's music must have begun by itself, without a change of scene.
    EXPECT_EQ(Audio::Get().Music().Clip()->Name(), "bgm/stage");
    Play("lose; tap @home");
    WaitUntil([] {
        // Tested at each step of the way home, since even a short stop at the patch scene would be
        // wrong when nothing is lacking.
        EXPECT_NE(Scene(), GameSceneType::PatchScene);
        return play::LobbyTakesTaps();
    });
}

TEST_F(FirstVisitTest, WhoGoesHomeSoonerWaitsForTheRest) {
    Web().AddFault(server::WebFault::Slow, "", 999);
    Play("enter; lose; tap @home");
    WaitUntil([] { return LoadingBar() != nullptr; });
    EXPECT_TRUE(Shows("Downloading"));
    WaitForLobby();
}

TEST_F(FirstVisitTest, WhoLosesTheLineKeepsTheWonStageAndGoesHomeOnceItIsBack) {
    Web().AddFault(server::WebFault::Slow, "", 999);
    // The server stops before the stage is won, so the win has to be kept without it.
    Play("enter; server stop; win; tap @next; lose; tap @home");
    WaitUntil([] { return Shows(TextTables::GetText(TextId::DownloadFailedTitle)); }, 60);
    Play("server start; tap \"Try again\"");
    WaitForLobby();
    // The end of the goods shows that the win outlived the failed download.
    EXPECT_TRUE(play::Goods().ends_with("best=10001"));
}

TEST_F(FirstVisitTest, APatchThatIsPublishedMeanwhileIsInForceInTheLobby) {
    PublishHeartSeconds(Web(), 777, "images");
    Web().AddFault(server::WebFault::Slow, "", 999);
    Play("enter");
    EXPECT_EQ(GameTableManager::Instance()->ContentsConf()->heartRegen, 777);
    // The second patch appears while the player is in a stage that runs with 777. The value may
    // change to 888 only by the time the lobby is reached.
    PublishHeartSeconds(Web(), 888);
    Play("lose; tap @home");
    WaitForLobby();
    EXPECT_EQ(GameTableManager::Instance()->ContentsConf()->heartRegen, 888);
}

TEST_F(FirstVisitTest, WhatCouldNotBeStoredIsFetchedOnTheWayHome) {
    Web().AddFault(server::WebFault::Slow, "", 999);
    Play("enter");
    // Takes the first entry of the caches folder, so there must be one by now.
    const Path downloads = std::filesystem::directory_iterator(Device().Folder() / "caches")->path();
    // A file in the download's folder stands in the way of storing it. The lobby must still be
    // reached with nothing lacking.
    ASSERT_TRUE(WriteFile(downloads / ".art_town" / "x", "in the file's way"));
    Play("lose; tap @home");
    WaitForLobby();
}

} // namespace
} // namespace game
