/*
 * Checks a CSV reader that guesses a type for each cell, along with its column splitter and its
 * ways of reading from the file system. A missing table or file gives an empty result instead of
 * an error.
 */
#include "game/tables/spare/UntypedCsv.h"

#include "game/tables/rows/WindowRows.h"
#include "game/tables/spare/FileTables.h"
#include "support/TablesTest.h"

namespace game {
namespace {

using UntypedCsvTest = TablesTest;

TEST_F(UntypedCsvTest, EachCellTakesTheFirstTypeThatFits) {
    AddBuiltInTable("t.csv", "a,b,c,d,e\n7,TRUE,0.5,1e60,\"x,\\ny\",more\n,skipped\nshort\n");
    // 1e60 is too large for a float and becomes a double, and the backslash is dropped from the
    // quoted text. The sixth cell has no header and is lost, a line with an empty first cell is
    // skipped, and a short line keeps the cells it has.
    const std::vector<CSVReader::UntypedRow> expected = {
        {{"a", 7}, {"b", true}, {"c", 0.5f}, {"d", 1e60}, {"e", "x,ny"}}, {{"a", "short"}}};
    EXPECT_EQ(CSVReader::Read("tables/t"), expected);
    EXPECT_TRUE(CSVReader::Read("tables/missing").empty());
}

TEST_F(UntypedCsvTest, ItsSplitterKnowsNoBarAndForgetsAQuoteAtTheStart) {
    using Cells = std::vector<std::string_view>;
    EXPECT_EQ(CSVReader::GetColumn(R"(1,x"a,b",c|d)"), (Cells{"1", R"("a,b")", "c|d"}));
    // The quote at the very start does not open a quoted part; the second one does, so the comma
    // after it does not split.
    EXPECT_EQ(CSVReader::GetColumn(R"("a",b",c)"), (Cells{R"(",b")", "c"}));
}

TEST_F(UntypedCsvTest, AnyFileCanBeCutIntoLines) {
    const TemporaryFolder folder;
    ASSERT_TRUE(WriteFile(folder / "t.csv", "a\r\nb\n"));
    // The carriage return is removed, and the line break at the end leaves an empty last line.
    EXPECT_EQ(CSVReader::ReadCSV(folder / "t.csv"), (std::vector<std::string>{"a", "b", ""}));
    EXPECT_FALSE(CSVReader::ReadCSV(folder / "missing.csv"));
}

TEST_F(UntypedCsvTest, ATableCanComeFromTheFileSystem) {
    const TemporaryFolder folder;
    const Path file = folder / "windows.csv";
    EXPECT_FALSE(CSVReader::ReadFromFileSystem(KindOf<UIPrefabTable>(), file));
    ASSERT_TRUE(WriteFile(file, "index,path\n7,a\n8,b\n"));
    const std::optional<AnyTable> table = CSVReader::ReadFromFileSystem(KindOf<UIPrefabTable>(), file);
    ASSERT_TRUE(table);
    EXPECT_EQ(table->Count(), 2);
}

} // namespace
} // namespace game
