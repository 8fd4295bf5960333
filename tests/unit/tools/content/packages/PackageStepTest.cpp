/*
 * Builds packages from written content and made files, and reads them back as the game does. The
 * tests check that equal files give equal bytes, which files count for the content hash in
 * version.txt, and which videos a manifest lists. Each works in temporary folders that stand for
 * the content, the made files and the zips.
 */
#include "content/packages/PackageStep.h"

#include "engine/core/Problem.h"
#include "game/packages/BundleManifest.h"
#include "game/packages/Package.h"

#include <gmock/gmock.h>

namespace content {
namespace {

using namespace engine;
namespace fs = std::filesystem;

TEST(PackageStep, TheSameFilesGiveTheSameBytesAndTheGameReadsThem) {
    const TemporaryFolder here;
    const TemporaryFolder there;
    const ProblemCollector problems;
    const std::string table(1000, 'x');
    for (const TemporaryFolder* folder : {&here, &there}) {
        ASSERT_TRUE(WriteFile(*folder / "content/tables/item.csv", table));
        ASSERT_TRUE(WriteFile(*folder / "content/sound/ui/coin.recipe", "source"));
        ASSERT_TRUE(WriteFile(*folder / "made/sound/ui/coin.ogg", "made"));
        // Only coin.ogg, which has a recipe in the content, is expected in the package of sounds
        // below. This file has none, and .made is no sound at all.
        ASSERT_TRUE(WriteFile(*folder / "made/sound/ui/click.ogg", "ships beside the packages"));
        ASSERT_TRUE(WriteFile(*folder / "made/sound/.made", "ledger"));
    }
    // One copy gets another time and other permissions, and the two folders have different paths.
    // If any of these went into a package, the bytes would differ.
    const Path older = there / "content/tables/item.csv";
    fs::last_write_time(older, fs::last_write_time(older) - std::chrono::hours(100));
    fs::permissions(older, fs::perms::owner_all);
    for (const TemporaryFolder* folder : {&here, &there})
        BuildPackages(*folder / "content", *folder / "made", *folder / "zips");

    ASSERT_EQ(problems.ToString(), "");
    EXPECT_EQ(*ReadFile(here / "zips/tables"), *ReadFile(there / "zips/tables"));
    EXPECT_EQ(*(*game::Package::OpenFile(here / "zips/tables"))->Read("tables/item.csv"), table);
    EXPECT_THAT((*game::Package::OpenFile(here / "zips/sounds"))->List(""), testing::ElementsAre("sound/ui/coin.ogg"));
    // There is no content for levels, so no empty package may appear.
    EXPECT_FALSE(fs::exists(here / "zips/levels"));
}

TEST(PackageStep, TheListNamesTheContentOfWhichAGameIsMade) {
    const TemporaryFolder folder;
    // Builds again in the same folders and answers the new hash, so the files of all cases so far
    // add up.
    const auto contentHash = [&] {
        BuildPackages(folder / "content", folder / "made", folder / "zips");
        return game::BundleManifest::FromText(*ReadFile(folder / "zips/version.txt"))->mContentHash;
    };
    ASSERT_TRUE(WriteFile(folder / "content/tables/item.csv", "rows"));
    std::string before = contentHash();
    // The first case changes a file that is there, from "rows" to "others"; the other cases add a
    // new one.
    for (const auto& [file, counts] : {std::pair{"tables/item.csv", true},
                                       {"builtin/game_conf.json", true},
                                       {"server/coupons.csv", false},
                                       {"site/news.html", false},
                                       {"tables/README.md", false},
                                       {"tables/.item.csv.swp", false}}) {
        ASSERT_TRUE(WriteFile(folder / "content" / file, "others"));
        EXPECT_EQ(contentHash() != before, counts) << file;
        // Each case is compared with the state right before it. Against the first hash, all cases
        // after the first would look like changes.
        before = contentHash();
    }
}

TEST(PackageStep, PagesAreToldOfNoVideoThatTheyCannotPlay) {
    const TemporaryFolder folder;
    for (const char* video : {"opening.mp4", "helpers.mp4"}) ASSERT_TRUE(WriteFile(folder / video, video));
    BuildVideoManifest(folder.Where());
    const auto manifest = game::BundleManifest::FromText(*ReadFile(folder / game::BundleManifest::kFileName));
    // Two videos are there but one may be listed. The count must be right before the first entry
    // is read, hence the ASSERT.
    ASSERT_EQ(manifest->mBuildHash.size(), 1u);
    EXPECT_EQ(manifest->mBuildHash[0].name, "helpers.mp4");
}

} // namespace
} // namespace content
