#include "engine/core/Assets.h"
#include "support/PlayTest.h"

#include <gmock/gmock.h>

namespace game {
namespace {

/// Has no files, and notes the pictures that it is asked for.
struct PictureSpy final : AssetSource {
    bool Has(std::string_view path) const override {
        if (path.ends_with(".png")) asked.emplace_back(path);
        return false;
    }
    Result<std::string> Read(std::string_view path) const override { return Fail("there is no file {}.", path); }
    std::vector<std::string> List(std::string_view /*folder*/) const override { return {}; }

    mutable std::vector<std::string> asked;
};

using PreloadTest = PlayTest;

TEST_F(PreloadTest, NoPictureIsLoadedWhileLobbyOrStageAreSeen) {
    const auto spy = std::make_shared<PictureSpy>();
    Begin("--reached 8");
    Play("enter");
    Assets::Get().Mount(spy);
    Play("tap @start; wait 2; back; wait 1");
    EXPECT_THAT(spy->asked, testing::IsEmpty());

    Tap("start");
    Play("wait 1");
    Tap("start");
    WaitUntil([] { return Scene() == GameSceneType::StageScene; });
    Play("enter");
    EXPECT_THAT(spy->asked, testing::Contains("art/stage.png"));
    spy->asked.clear();
    Play("win; wait 3");
    EXPECT_THAT(spy->asked, testing::IsEmpty());
}

} // namespace
} // namespace game
