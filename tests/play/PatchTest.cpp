/*
 * Plays the game against a local web server that offers patched packages, and reads one number,
 * the heart regeneration seconds, to tell which packages are in force. A test publishes a value
 * such as 777, makes the server fail or puts something in the way on the device's disk, goes
 * through the title, and then reads the table. The published value means that the patch was
 * applied, and 1200 that the built-in packages serve. The fixture begins a game before each test
 * body, so a body that needs other options calls Begin again, and must publish after that.
 */
#include "engine/audio/Audio.h"
#include "engine/core/Assets.h"
#include "game/packages/Folders.h"
#include "game/patch/DownloadCache.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/TextIds.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "server/LocalServer.h"
#include "support/Patches.h"
#include "support/PlayTest.h"

namespace game {
namespace {

namespace fs = std::filesystem;
using server::WebFault;

class PatchTest : public PlayTest {
protected:
    PatchTest() { Begin("--zips --reached 8"); }

    void PublishHeartSeconds(int seconds) { game::PublishHeartSeconds(Web(), seconds); }
    server::Site& Web() { return Device().Server()->Web(); }
    static int HeartSeconds() { return GameTableManager::Instance()->ContentsConf()->heartRegen; }
    static void WaitForWords(std::string_view words) {
        WaitUntil([words] { return Shows(words); }, 70);
    }
    /// Without any tap.
    static void WaitForLobby() {
        WaitUntil([] { return Scene() == GameSceneType::LobbyScene; }, 40);
    }
    // The error code makes a missing folder, or a plain file in its place, an empty list instead
    // of an exception. Callers that use at(0) therefore throw if nothing was downloaded.
    std::vector<Path> Downloads() {
        std::vector<Path> files;
        std::error_code missing;
        for (const auto& entry : fs::recursive_directory_iterator(Device().Folder() / "caches", missing)) {
            if (entry.is_regular_file()) files.push_back(entry);
        }
        return files;
    }
};

TEST_F(PatchTest, APublishedTableIsDownloadedOnceAndHoldsOffline) {
    PublishHeartSeconds(777);
    Play("until \"Play\"; tap @play; until \"Downloading(1/1)\"; enter");
    EXPECT_EQ(HeartSeconds(), 777);

    Play("restart");
    // With the tables out of reach, 777 can come from nowhere but the copy that the first run
    // kept.
    Web().AddFault(WebFault::Missing, "aos/tables", 99);
    Play("enter");
    EXPECT_EQ(HeartSeconds(), 777);
    Play("restart; server stop; enter");
    EXPECT_EQ(HeartSeconds(), 777);

    Play("restart");
    // The new table is published between the restart and the entering, so the running game has to
    // notice it on its way through the title.
    PublishHeartSeconds(888);
    Play("enter");
    EXPECT_EQ(HeartSeconds(), 888);
    // One file, not two: the download with 777 must be gone once the one with 888 has taken over.
    EXPECT_EQ(Downloads().size(), 1u);
}

TEST_F(PatchTest, WhenTheServerHasANewerGameTheLastPatchStaysIfItIsWhole) {
    // The folder outlives each Begin below, so the games started one after another find the same
    // downloads and the same save. It must be declared before them and last until the end of the
    // test.
    const TemporaryFolder phone;
    const std::string options = fmt::format("--zips --player {}", phone.Where().string());
    // Starts the game on the same phone as version 0.1.0, older than what the server offers, and
    // expects it to reach the lobby without a question.
    const auto playFormerVersion = [&] {
        Begin(options + " --device appVersion=0.1.0");
        Tap("play");
        WaitForLobby();
    };
    Begin(options + " --reached 8");
    PublishHeartSeconds(777);
    Play("enter");
    playFormerVersion();
    EXPECT_EQ(HeartSeconds(), 777);

    // Without its file the last patch is no longer whole, so the built-in 1200 has to come back
    // rather than a half-patched game.
    fs::remove(Downloads().at(0));
    playFormerVersion();
    EXPECT_EQ(HeartSeconds(), 1200);
}

TEST_F(PatchTest, TheTitleHasItsMusicBeforeAnyPackageIsOpen) {
    Begin("--zips");
    // Waits for the button as well as for the scene, so that the title is ready before its music
    // is looked at.
    WaitUntil([] { return Scene() == GameSceneType::LoginScene && play::CanTap("play"); });
    const Asset<AudioClip> music = Audio::Get().Music().Clip();
    ASSERT_TRUE(music);
    EXPECT_EQ(music->Name(), "bgm/calm");
}

TEST_F(PatchTest, APatchThatIsPublishedDuringADownloadTakesItsPlaceUnseen) {
    PublishHeartSeconds(777);
    // The slow version file holds the game in the patch scene long enough for 888 to be published
    // while the patch for 777 is still on its way. The wait for the lobby taps nothing, so a
    // message that needed an answer would fail the test.
    Web().AddFault(WebFault::Slow, "aos/version.txt");
    Tap("play");
    WaitUntil([] { return Scene() == GameSceneType::PatchScene; });
    player::Wait(1);
    PublishHeartSeconds(888);
    WaitForLobby();
    EXPECT_EQ(HeartSeconds(), 888);
}

TEST_F(PatchTest, WhatCannotBeHadIsToldAndThenAllBuiltInPackagesServe) {
    struct Case {
        WebFault fault;
        std::string_view file;
        std::string_view words;
    };
    constexpr std::string_view kBadConnection = "The download was interrupted";
    constexpr std::string_view kBadContent = "The game data couldn't be loaded";
    // How often the fault strikes. It has to outlast the attempts that lead to the message, yet be
    // used up by the restart below, or the last expectation of 777 could not hold.
    constexpr int kRounds = 3;
    for (const auto& [fault, file, words] :
         {Case{WebFault::Cut, "aos/themes", kBadConnection}, Case{WebFault::Stall, "aos/themes", kBadConnection},
          Case{WebFault::Corrupt, "aos/themes", kBadContent}, Case{WebFault::Missing, "aos/themes", kBadContent},
          Case{WebFault::Cut, "aos/version.txt", kBadConnection}}) {
        SCOPED_TRACE(fmt::format("{} {}", EnumName(fault), file));
        Begin("--zips --reached 8");
        // Publishes with a change to the themes too, so that there is a second package to fail
        // after the tables.
        game::PublishHeartSeconds(Web(), 777, "themes");
        Web().AddFault(fault, std::string(file), kRounds);
        Tap("play");
        WaitForWords(words);
        // The tables may already be stored when the themes fail. Even so, the next lines expect
        // 1200: a patch of which one part is there must not be applied in part.
        EXPECT_LE(Downloads().size(), 1u) << "Only the tables have arrived.";
        Play("enter");
        EXPECT_EQ(HeartSeconds(), 1200);
        Play("restart; enter");
        EXPECT_EQ(HeartSeconds(), 777);
    }
}

TEST_F(PatchTest, AFullDiskIsToldAndKeepsNobodyFromPlaying) {
    PublishHeartSeconds(777);
    // A plain file called caches keeps the folder of that name from being made, so storing fails
    // without a disk that is really full.
    ASSERT_TRUE(WriteFile(Device().Folder() / "caches", "in the folder's way"));
    Tap("play");
    WaitForWords("Your device is almost full");
    Play("enter");
    EXPECT_EQ(HeartSeconds(), 1200);
}

TEST_F(PatchTest, WhatNoPatchNeedsAnyMoreMakesRoom) {
    PublishHeartSeconds(777);
    // The version names the folder inside caches that this patch will want. It is read from the
    // server after publishing, because the test cannot know it beforehand.
    const std::string version = Web().OfferedPackages().Present()->manifest.mBundleVersion;
    // Here the obstacle lies inside caches, where the game may clear up. So 777 is expected,
    // whereas a file in place of caches itself leads to 1200.
    ASSERT_TRUE(WriteFile(Device().Folder() / "caches" / version, "in the folder's way"));
    Tap("play");
    WaitForLobby();
    EXPECT_EQ(HeartSeconds(), 777);
}

TEST_F(PatchTest, WithoutTheServerTheBuiltInPackagesServe) {
    PublishHeartSeconds(777);
    Web().AddFault(WebFault::Cut, "aos/tables");
    Tap("play");
    WaitForWords(TextTables::GetText(TextId::DownloadFailedTitle));
    // The server goes away while the message is open, so trying again cannot succeed and entering
    // has to fall back on 1200.
    Play("server stop; enter");
    EXPECT_EQ(HeartSeconds(), 1200);
}

TEST_F(PatchTest, ADamagedDownloadIsFetchedAnew) {
    PublishHeartSeconds(777);
    Play("enter; restart");
    const Path file = Downloads().at(0);
    std::string bytes = *ReadFile(file);
    // Flips one bit in the middle and leaves the length as it was, so a comparison of sizes would
    // not notice the damage.
    bytes[bytes.size() / 2] ^= 1;
    ASSERT_TRUE(WriteFile(file, bytes));
    Tap("play");
    WaitForLobby();
    EXPECT_EQ(HeartSeconds(), 777);
}

TEST_F(PatchTest, AVideoThatCannotBeStoredKeepsNobodyFromPlaying) {
    // The server has no video yet, so its list of them stands in for one.
    BundleManifest videos{.mBundleVersion = "9.0.0"};
    videos.Add("version.txt", *ReadFile(ContentFolders().front() / "videoclips/version.txt"));
    ASSERT_TRUE(WriteFile(Device().Folder() / DownloadCache::kVideoManifest, videos.ToText()));
    // A plain file where the video folder should be makes storing fail, and the script still has
    // to get into the lobby.
    ASSERT_TRUE(WriteFile(Device().Folder() / "video", "in the folder's way"));
    Play("until \"Play\"; tap @play; until \"Downloading(1/1)\"; enter");
}

TEST_F(PatchTest, AKeptManifestCannotLeadOutOfItsFolder) {
    // Joined to the caches folder, a version of two dots would mean the device's own folder, where
    // the save could be cleared away as if it were an old patch.
    ASSERT_TRUE(WriteFile(Device().Folder() / DownloadCache::kAssetManifest, R"({"mBundleVersion":".."})"));
    // The folder has to exist, or the path through it and up again would lead nowhere.
    fs::create_directories(Device().Folder() / "caches");
    Play("server stop; enter; restart; enter");
    // The progress is still there after two visits, so nothing outside caches was removed.
    EXPECT_TRUE(play::Goods().ends_with("best=10007"));
}

} // namespace
} // namespace game
