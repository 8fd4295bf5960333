/*
 * Tests reading packages from zip files and from plain folders: what is refused on opening, what
 * only on reading, and which of several folders answers. Open() writes the bytes to one file,
 * replacing the last, and hands back the result of opening it.
 */
#include "game/packages/Package.h"

#include "support/Zip.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using testing::HasSubstr;

class PackageTest : public testing::Test {
protected:
    Result<std::shared_ptr<Package>> Open(const std::string& bytes) {
        // ASSERT_TRUE would not compile here, since it returns without a value.
        EXPECT_TRUE(WriteFile(mFolder / "package", bytes));
        return Package::OpenFile(mFolder / "package");
    }

    TemporaryFolder mFolder;
};

TEST_F(PackageTest, RefusesWhatIsBrokenOrLeadsOutside) {
    // A zip keeps its listing at the end, so the copy that lacks the last 30 bytes can't be
    // opened.
    const std::string good = MakeZip({{"tables/a.csv", "index\n1\n"}});
    const std::pair<const char*, std::string> cases[] = {
        {"no bytes", ""},
        {"no zip", "index,text\n1,hello\n"},
        {"cut", good.substr(0, good.size() - 30)},
        {"lists nothing", MakeZip({})},
        {"only a folder", MakeZip({{"tables/", ""}})},
        {"from the root", MakeZip({{"tables/a.csv", "1"}, {"/etc/passwd", "x"}})},
        {"upwards", MakeZip({{"tables/a.csv", "1"}, {"../save", "x"}})},
        {"upwards later", MakeZip({{"tables/a.csv", "1"}, {"tables/../../save", "x"}})},
    };
    for (const auto& [what, bytes] : cases) EXPECT_FALSE(Open(bytes)) << what;
    EXPECT_TRUE(Open(good));
}

TEST_F(PackageTest, RefusesAHugeFileBeforeReadingIt) {
    // The third field is the size that the zip claims, here one byte over the limit for five real
    // bytes. Opening still works, and only this file is refused.
    const auto package =
        Open(MakeZip({{"images/bomb.png", "small", Archive::kLargestFile + 1}, {"images/a.png", "a"}}));
    ASSERT_TRUE(package);
    EXPECT_THAT((*package)->Read("images/bomb.png").Reason(), HasSubstr("larger than 64 MB"));
    EXPECT_EQ(*(*package)->Read("images/a.png"), "a");
}

TEST_F(PackageTest, FoldersShowOnlyTheirOwnFilesAndFollowEdits) {
    ASSERT_TRUE(WriteFile(mFolder / "made/tables/a.csv", "made"));
    ASSERT_TRUE(WriteFile(mFolder / "edited/levels/1.json", "{}"));
    const Path roots[] = {mFolder / "made", mFolder / "edited"};
    const std::shared_ptr<Package> tables = *Package::OpenFolders(roots, "tables/");
    EXPECT_EQ(*tables->Read("tables/a.csv"), "made");
    EXPECT_FALSE(tables->Has("levels/1.json"));
    EXPECT_FALSE(tables->Has("tables/../levels/1.json"));

    // Another package of the same folders comes and goes.
    EXPECT_TRUE((*Package::OpenFolders(roots, "levels/"))->Has("levels/1.json"));
    // The later root wins where both hold the path. Closing the levels package must not stop the
    // other one from noticing the new file.
    ASSERT_TRUE(WriteFile(mFolder / "edited/tables/a.csv", "edited"));
    EXPECT_EQ(*tables->Read("tables/a.csv"), "edited");
}

} // namespace
} // namespace game
