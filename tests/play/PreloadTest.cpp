/*
 * Checks that pictures are loaded while a scene is still covered, and not when the player can
 * already see it. A spy is mounted among the asset sources and notes each atlas page or large boss
 * that is looked up, without ever supplying one. The tests clear its notes when loading is over,
 * play on through windows and scenes, and expect the notes to stay empty. One test asks the
 * graphics side instead, whether the held textures still have anything to upload.
 */
#include "engine/core/Assets.h"
#include "engine/render/Graphics.h"
#include "engine/render/HeldTextures.h"
#include "game/stage/PuzzleStageManager.h"
#include "support/PlayTest.h"

#include <gmock/gmock.h>

namespace game {
namespace {

/// Has no files, and notes the atlas pages and large bosses that it is asked for.
struct PageSpy final : AssetSource {
    // Notes the path and still answers false, so the spy never claims a file and the real sources
    // remain the ones to supply it.
    bool Has(std::string_view path) const override {
        const bool isWatched = path.starts_with("art/") || path.starts_with("images/bosses/");
        if (isWatched && path.ends_with(".webp")) asked.emplace_back(path);
        return false;
    }
    Result<std::string> Read(std::string_view path) const override { return Fail("there is no file {}.", path); }
    std::vector<std::string> List(std::string_view /*folder*/) const override { return {}; }

    // Mutable because Has is const and yet has to take notes. A path that is asked for twice
    // stands here twice.
    mutable std::vector<std::string> asked;
};

class PreloadTest : public PlayTest {
protected:
    /// Waits for the moment at which the scene has loaded and is still covered, and begins to take notes.
    void WatchFromTheLoadingOf(GameSceneType scene) {
        // What was asked for up to this moment belongs to the loading and is allowed, so it is
        // forgotten. Clearing any earlier would blame the scene for its own loading.
        WaitUntil([scene] { return Scene() == scene && !GameSceneManager::Instance()->GetCurScene()->IsLoading(); });
        mSpy->asked.clear();
    }

    // Shared with the asset sources after mounting, so the test can still read and clear the
    // notes.
    std::shared_ptr<PageSpy> mSpy = std::make_shared<PageSpy>();
};

TEST_F(PreloadTest, NoAtlasOrBossIsLoadedOnceLobbyOrStageCanBeSeen) {
    Begin("--reached 81");
    Play("enter");
    Assets::Get().Mount(mSpy);
    Play("tap @start; wait 1; tap @start");
    WatchFromTheLoadingOf(GameSceneType::StageScene);
    Play("enter; tap @pause; wait 1; tap @help; wait 1; back; wait 1; tap @resume; win; wait 3");
    EXPECT_THAT(mSpy->asked, testing::IsEmpty());

    // The same check on the way back: the lobby gets its own loading phase and a fresh set of
    // notes.
    Tap("home");
    WatchFromTheLoadingOf(GameSceneType::LobbyScene);
    Play("enter; tap @start; wait 2");
    EXPECT_THAT(mSpy->asked, testing::IsEmpty());
}

TEST_F(PreloadTest, ABossIsUploadedBeforeHisStageCanBeSeen) {
    // Two ways to the same boss: straight from the lobby, and by winning the stage before his,
    // where one stage follows the other.
    constexpr std::pair<std::string_view, std::string_view> kWaysIn[] = {
        {"--reached 97", "enter; tap @start; wait 1; tap @start"},
        {"--reached 96", "enter; win; tap @next; wait 1; tap @start"},
    };
    const auto hasBoard = [] { return PuzzleStageManager::Instance()->CurrentPhaseBoard() != nullptr; };
    for (const auto& [options, way] : kWaysIn) {
        SCOPED_TRACE(way);
        Begin(options);
        ASSERT_TRUE(Graphics::Get().StartDriverEarly());
        Play(way);
        // On the second way the board of the stage just won may still be there. Without first
        // waiting for it to go, the next wait would end at once on the old board.
        WaitUntil(std::not_fn(hasBoard));
        WaitUntil(hasBoard);
        // False means that there was nothing left to upload, so no texture has to wait for the
        // first frame that shows it.
        for (const Asset<Texture>& picture : HeldTextures()) EXPECT_FALSE(picture->UploadEarly()) << picture->Name();
    }
}

TEST_F(PreloadTest, TheFirstLobbyHasWhatItsWindowsShow) {
    Begin("--reached 8");
    Play("enter");
    // Mounted after entering, so what the lobby itself loaded is not noted and the windows opened
    // below are.
    Assets::Get().Mount(mSpy);
    Play("tap @start; wait 1; back; wait 1; tap @shop; wait 1; back; wait 1; tap @mail; wait 1; back; wait 1; tap "
         "@menu; wait 1; back; wait 1; tap @link; wait 1");
    EXPECT_THAT(mSpy->asked, testing::IsEmpty());
}

} // namespace
} // namespace game
