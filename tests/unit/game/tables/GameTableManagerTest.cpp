/*
 * Writes small table files, runs the loads and checks what the tables then give. Built-in files
 * are loaded by one sequence and the bundle by another; both are routines that can be run step by
 * step or finished in one go. The tests look at the states before, between and after these loads:
 * missing rows, rows held across a reload, lists built from rows, and the reports about mistakes.
 * Several use texts too long for a string's own buffer, so that a lost or copied string would
 * show.
 */
#include "game/tables/TableFiles.h"
#include "game/tables/rows/BlockRows.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "game/tables/rows/EffectRows.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/QuestRows.h"
#include "game/tables/rows/ShopRows.h"
#include "game/tables/rows/TextRows.h"
#include "support/Allocations.h"
#include "support/TablesTest.h"

namespace game {
namespace {

using GameTableManagerTest = TablesTest;

TEST_F(GameTableManagerTest, ReadingFindsNothingAndMakesNoManagerBeforeTheLoad) {
    EXPECT_FALSE(TableStore::FindTable<ItemTable>());
    EXPECT_FALSE(TableStore::GetNullableData<ItemTable>(5));
    // GetData gives a blank row with index 0 where GetNullableData gives nothing, so callers can
    // read its fields without a check.
    EXPECT_EQ(TableStore::GetData<ItemTable>(5)->index, 0);
    EXPECT_EQ(TextTables::GetText(5), "");
    // Asked last, since it is the reads above that must not create the manager.
    EXPECT_FALSE(GameTableManager::IsInstance());
}

TEST_F(GameTableManagerTest, EachSequenceLoadsItsOwnFilesAndNoOthers) {
    for (const TableFile& file : AllTableFiles()) {
        // One row in each file makes the count a plain sign: 1 for loaded, 0 for not.
        AddContent(ContentPathOf(file.Source(), file.PathFor("en")), "index,note\n1,\n");
    }
    const auto expectLoaded = [](auto shallBeLoaded) {
        for (const TableFile& file : AllTableFiles()) {
            // Files with a record and the block matches don't end up as rows in the store, so
            // their count stays 0 even after they were read.
            const bool isKeptInStore = !file.record && file.group != TableGroup::BlockMatches;
            EXPECT_EQ(file.kind.table->Count(), isKeptInStore && shallBeLoaded(file) ? 1 : 0) << file.name;
        }
    };
    const auto isBuiltIn = [](const TableFile& file) { return file.Source() == TableSource::BuiltIn; };

    Tables().LoadResourcesTables().Finish();
    expectLoaded(isBuiltIn);
    EXPECT_TRUE(Tables().AccountConf());
    EXPECT_FALSE(Tables().SystemConf());

    Tables().LoadBundleTables().Finish();
    expectLoaded([](const TableFile& file) { return file.group != TableGroup::Films; });
    EXPECT_TRUE(Tables().SystemConf() && Tables().ContentsConf());

    Tables().ClearPatchData();
    expectLoaded(isBuiltIn);
    // Clearing takes the bundle's rows out of the store, but the configuration read from it stays.
    EXPECT_TRUE(Tables().SystemConf());
    TakeProblems(); // A configuration row without a keyword.
}

TEST_F(GameTableManagerTest, AMissingFileGivesNoTableAndAHeaderAloneAnEmptyOne) {
    AddTable("item.csv", "index,name\n");
    Load();
    ASSERT_TRUE(TableStore::FindTable<ItemTable>());
    EXPECT_EQ(TableStore::GetTableCount<ItemTable>(), 0);
    EXPECT_FALSE(TableStore::FindTable<ShopTable>());
}

TEST_F(GameTableManagerTest, ARowOutlivesAReloadWithItsOldValues) {
    AddTable("item.csv", "index,icon\n5,a name that is too long to lie in the string itself\n6,gone\n");
    Load();
    const RowRef<ItemTable> old = TableStore::GetNullableData<ItemTable>(5);
    const Table<ItemTable>* table = TableStore::FindTable<ItemTable>();

    AddTable("item.csv", "index,icon\n5,new\n");
    Routine reload = Tables().LoadBundleTables();
    // The first step already empties the old table. Until the load is finished a lookup finds
    // nothing, so who needs a row across a reload must hold a RowRef as `old` does.
    reload.Step();
    EXPECT_EQ(table->Count(), 0);
    reload.Finish();

    EXPECT_EQ(old->icon, "a name that is too long to lie in the string itself");
    EXPECT_EQ(TableStore::GetData<ItemTable>(5)->icon, "new");
    EXPECT_FALSE(TableStore::ContainsKey<ItemTable>(6));
}

TEST_F(GameTableManagerTest, LoadingTwiceFilesNoRowTwice) {
    AddTable("block_match.csv", "index,type\n1,Swap\n");
    AddTable("gacha.csv", "index,type,probability\n1,7,1\n");
    AddTable("randomshop_table.csv", "index,shopGroup,rating\n1,7,1\n");
    AddTable("shop.csv", "index,tab,onSale,moneyType,productId_i,productId_g\n1,2,1,9,a,b\n");
    AddTable("quest.csv", "index,group\n1,7\n");
    AddTable("effect.csv", "index,be\n1,1\n");
    Load();
    // Rows are also filed in lists beside the tables, by match type, group or shop tab. A load
    // that added to these lists without emptying them would give 2 instead of 1.
    Load();
    EXPECT_EQ(Tables().GetBlockMatchDatas(BlockMatchType::Swap)->size(), 1);
    EXPECT_EQ(Tables().GetGachaGroup(7)->size(), 1);
    EXPECT_EQ(Tables().GetBuildingGachaGroup(7)->size(), 1);
    EXPECT_EQ(Tables().InAppPurchaseList().size(), 1);
    EXPECT_EQ(Tables().GetShopTableCount(ShopTabTalbeType::Gold), 1);
    EXPECT_EQ(Tables().CreateDataQuestList().size(), 1);
    EXPECT_EQ(Tables().PreStageLoading().size(), 1);
}

TEST_F(GameTableManagerTest, ALargeTableTakesMoreStepsAndAppearsAllAtOnce) {
    // Looks at the table after each step: readers may find no blocks or all 253, but never a part.
    const auto countSteps = [] {
        int steps = 0;
        for (Routine load = Tables().LoadBundleTables(); load.Step(); ++steps) {
            const int blocks = TableStore::GetTableCount<BlockData>();
            EXPECT_TRUE(blocks == 0 || blocks == 253) << blocks;
        }
        return steps;
    };
    const int withoutFiles = countSteps();
    std::string blocks = "index\n";
    for (int i = 1; i <= 253; ++i) blocks += fmt::format("{}\n", i);
    AddTable("block.csv", blocks);
    // Whole-number division: 253 / 52 is 4, and one more makes 5 steps beyond those of a load
    // without files.
    EXPECT_EQ(countSteps() - withoutFiles, 253 / 52 + 1); // Reading, and one more for the index.
}

TEST_F(GameTableManagerTest, MistakesAreReportedUnlessThePlayerIsToBeSpared) {
    AddTable("block.csv", "index,score\n0,5\n");
    AddBuiltInTable("sound.csv", "index,volume\n1,loud\n");
    Load();
    EXPECT_EQ(TakeProblems(), "builtin/tables/sound.csv:2, column volume: \"loud\" is no number. Write it like 1.5.\n"
                              "tables/block.csv:2, column index: a row needs an id other than 0.\n");
    Tables().SetManner(TableStore::Manner::Silent);
    Load();
    EXPECT_EQ(TakeProblems(), "");
    // With Silent the row with id 0 is what GetData gives for 0, though it doesn't count as a key.
    EXPECT_EQ(TableStore::GetData<BlockData>(0)->score, 5);
    EXPECT_FALSE(TableStore::ContainsKey<BlockData>(0));
}

TEST_F(GameTableManagerTest, LookingUpRowsAndTextsAllocatesNothing) {
    AddTable("item.csv", "index,icon\n5,a name that is too long to lie in the string itself\n");
    AddTable("text_en.csv", "index,text\n5,a text that is too long to lie in the string itself\n");
    AddTable("block_match.csv", "index,type,count\n1,Count,\"{4,9}\"\n");
    Load();
    const size_t before = AllocationCount();
    // All lookups go into one bool, and the checks come after the count is compared, so the test's
    // own macros can't add allocations. The 5 matches since it lies within {4,9}.
    const bool found = TableStore::GetNullableData<ItemTable>(5) && Tables().GetItemTable(5) &&
                       !TableStore::GetNullableData<ItemTable>(6) && !TextTables::GetText(5).empty() &&
                       Tables().GetMatchData(BlockMatchType::Count, 5);
    EXPECT_EQ(AllocationCount(), before);
    EXPECT_TRUE(found);
}

} // namespace
} // namespace game
