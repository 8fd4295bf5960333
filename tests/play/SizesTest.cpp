// What players download, and what the pictures of a scene take of a phone's memory. These figures are the same on each
// machine. Whoever has good reason to need more raises the limit, in the same commit.

#include "engine/render/HeldTextures.h"
#include "game/packages/Folders.h"
#include "support/PlayTest.h"

namespace game {
namespace {

struct Part {
    std::string name;
    double megabytes = 0;
};

/// Fails above the limit, and names the largest parts.
void ExpectAtMost(double limit, std::vector<Part> parts, std::string_view advice) {
    constexpr size_t kTold = 12;
    std::ranges::sort(parts, std::ranges::greater(), &Part::megabytes);
    double sum = 0;
    std::string largest;
    for (size_t place = 0; place < parts.size(); ++place) {
        sum += parts[place].megabytes;
        if (place < kTold) largest += fmt::format("\n  {:5.1f} {}", parts[place].megabytes, parts[place].name);
    }
    EXPECT_GT(sum, limit / 2) << "the limit is far too high, or nothing was measured";
    EXPECT_LE(sum, limit) << "MB. " << advice << " The largest:" << largest;
}

/// As the graphics chip holds them, without their smaller copies.
std::vector<Part> HeldPictures() {
    std::vector<Part> pictures;
    for (const Asset<Texture>& texture : HeldTextures()) {
        const double bytes = 4.0 * texture->Width() * texture->Height();
        pictures.push_back({std::string(texture->Name()), bytes / 1e6});
    }
    return pictures;
}

TEST(SizesTest, ThePackagesAreAShortDownload) {
    std::vector<Part> packages;
    for (const auto& package : std::filesystem::directory_iterator(ProjectFolder() / "build/content/assetbundles"))
        packages.push_back({package.path().filename(), static_cast<double>(package.file_size()) / 1e6});
    ExpectAtMost(20, std::move(packages), "Players wait for each of them.");
}

using SceneSizesTest = PlayTest;

TEST_F(SceneSizesTest, StageAndLobbyHoldOnlyTheirOwnPictures) {
    Begin("--reached 62");
    Play("enter; tap @start; wait 1; tap @start; enter; wait 1");
    ExpectAtMost(70, HeldPictures(), "AtlasesToPreload in StageScene.cpp says what a stage loads.");
    Play("win; wait 3; tap @home; enter; wait 1");
    ExpectAtMost(
        135, HeldPictures(),
        "AtlasesToPreload in LobbyScene.cpp says what the lobby loads. If it holds blocks, blasts or obstacles, "
        "an icon isn't in content/art/goals/, or an effect of the board lacks its `be` in effect.csv.");
}

} // namespace
} // namespace game
