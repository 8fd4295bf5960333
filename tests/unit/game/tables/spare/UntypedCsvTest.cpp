#include "game/tables/spare/UntypedCsv.h"

#include "support/TablesTest.h"

namespace game {
namespace {

using UntypedCsvTest = TablesTest;

TEST_F(UntypedCsvTest, EachCellTakesTheFirstTypeThatFits) {
    AddBuiltInTable("t.csv", "a,b,c,d,e\n7,TRUE,0.5,1e60,\"x,\\ny\",more\n,skipped\nshort\n");
    const std::vector<CSVReader::UntypedRow> expected = {
        {{"a", 7}, {"b", true}, {"c", 0.5f}, {"d", 1e60}, {"e", "x,ny"}}, {{"a", "short"}}};
    EXPECT_EQ(CSVReader::Read("tables/t"), expected);
    EXPECT_TRUE(CSVReader::Read("tables/missing").empty());
}

TEST_F(UntypedCsvTest, ItsSplitterKnowsNoBarAndForgetsAQuoteAtTheStart) {
    using Cells = std::vector<std::string_view>;
    EXPECT_EQ(CSVReader::GetColumn(R"(1,x"a,b",c|d)"), (Cells{"1", R"("a,b")", "c|d"}));
    EXPECT_EQ(CSVReader::GetColumn(R"("a",b",c)"), (Cells{R"(",b")", "c"}));
}

TEST_F(UntypedCsvTest, AnyFileCanBeCutIntoLines) {
    const TemporaryFolder folder;
    ASSERT_TRUE(WriteFile(folder / "t.csv", "a\r\nb\n"));
    EXPECT_EQ(CSVReader::ReadCSV(folder / "t.csv"), (std::vector<std::string>{"a", "b", ""}));
    EXPECT_FALSE(CSVReader::ReadCSV(folder / "missing.csv"));
}

} // namespace
} // namespace game
