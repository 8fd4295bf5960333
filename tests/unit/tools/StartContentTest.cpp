/*
 * Checks the content with which the game starts, once from the packages as zips and once with
 * edited tables that are reloaded. The first test goes through the real start and then reads a
 * table and two texts. The second uses the GameTest fixture to replace tables.
 */
#include "play/StartContent.h"

#include "engine/core/Assets.h"
#include "game/tables/TextIds.h"
#include "game/tables/rows/BlockRows.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "support/GameTest.h"
#include "support/ShippedContent.h"

namespace game {
namespace {

TEST(StartContent, ThePackagesHoldAllThatTheGameStartsWith) {
    const ShippedContent shipped;
    // If the loose table could be found already, the reads below would not prove that the packages
    // hold it.
    ASSERT_FALSE(Assets::Get().Has("tables/block.csv"));
    const ProblemCollector problems;
    AssetBundleManager::Instance()->Initialize(PackageForm::Zips);
    play::StartContent::Instance()->Start();

    EXPECT_EQ(problems.ToString(), "");
    EXPECT_EQ(TableStore::GetData<BlockData>(105)->color, BlockColor::Red);
    EXPECT_EQ(TextTables::GetText(TextId::JustNow), "Just now");
    EXPECT_EQ(TextTables::GetText(TextId::Ok), "OK");
}

using StartContentTest = GameTest;

TEST_F(StartContentTest, AReloadShowsWhatWasEdited) {
    AddContent("builtin/tables/text_system_en.csv", "index,text\n100000079,Okey-doke\n");
    AddContent("tables/config_FE.csv", "index,keyword,value\n1,heartMax,77\n2,heartRegen,soon\n");
    ReloadContent();
    EXPECT_EQ(TextTables::GetText(TextId::Ok), "Okey-doke");
    EXPECT_EQ(Tables().ContentsConf()->heartMax, 77);
    EXPECT_TRUE(TakeProblems().starts_with("tables/config_FE.csv:3, column value:"));
}

} // namespace
} // namespace game
