/*
 * Tests what the CSV reader reports about faulty files, and that such files do no harm once
 * loaded. The CsvMistakes tests parse small BlockData texts directly and look at the list of
 * problems. The fuzz test goes further: SpoiltFile writes a damaged file for each table, the
 * fixture serves these as content, Tables() loads them, and the lookups are then asked for ids
 * inside and outside the written range. Damage is drawn from a generator with a fixed seed.
 */
#include "engine/core/Random.h"
#include "game/tables/TableFiles.h"
#include "game/tables/csv/CSVReader.h"
#include "game/tables/rows/BlockRows.h"
#include "support/TablesTest.h"

namespace game {
namespace {

// The parsed table is dropped; only the problems matter here. The package source is used, whose
// rules for rows and headers differ from those of built-in files.
std::vector<Problem> MistakesIn(std::string text) {
    std::vector<Problem> mistakes;
    CSVReader::Parse(KindOf<BlockData>(), TableSource::Package, "block.csv", std::move(text), &mistakes);
    return mistakes;
}

TEST(CsvMistakes, EachIsNamedOnceWithLineAndColumn) {
    const std::pair<std::string, std::string_view> cases[] = {
        {"index,type\n1,Normal\n2,Nromal",
         R"(block.csv:3, column type: "Nromal" is no block type. Did you mean "Normal"?)"},
        {"index,layer\n1,Underground",
         R"(block.csv:2, column layer: "Underground" is no tile layer. Write one of Low)"},
        {"index,nearExplodeMatch\n1,", "block.csv:2, column nearExplodeMatch: an empty cell doesn't mean"},
        {"index,scroe\n1,5", R"(block.csv:1, column scroe: BlockData has no such field. Did you mean "score"?)"},
        {"index,Score\n1,5", R"(block.csv:1, column Score: write this name exactly as "score".)"},
        {"index,score,score\n1,5,6", "block.csv:1, column score: this column stands twice."},
        {"index,score,\n1,5,", "block.csv:1: column 3 has no name."},
        {"score,index\n5,1", "block.csv:1, column score: the first column must be"},
        {"index,score\n0,5", "block.csv:2, column index: a row needs an id other than 0."},
        {"index,score\nx,5", R"(block.csv:2, column index: "x" is no whole number.)"},
        {"index,score\r\n7,5\r\n\r\n7,6", "block.csv:4, column index: line 2 has the id 7 too."},
        {"index,moveCheck\n1,300", "block.csv:2, column moveCheck: 300 doesn't fit"},
        {"index,size\n1,{1,1}", "block.csv:2: this row has 3 cells, but the header has 2. A cell with a comma needs"},
        {"index,score,icon\n1,5", "block.csv:2: this row has 2 cells, but the header has 3."},
        {"index,icon,score\n1,\"open,5", "block.csv:2, column icon: this quote never closes."},
        {"index,icon,score\n1,say \"hi\",5", "block.csv:2, column icon: a straight quote"},
        {"index,icon\n1,\"say \"\"hi\"\"\"", "block.csv:2, column icon: a straight quote"},
        {"index,icon\n1,\"a|b\"", "block.csv:2, column icon: a vertical bar"},
        {"index,icon\n1,a\\b", "block.csv:2, column icon: a backslash"},
        {"index,icon\n1,a\n2,se\xF1or", "block.csv:3: this is not UTF-8."},
        {"", "block.csv: the file is empty."},
    };
    for (const auto& [text, start] : cases) {
        const std::vector<Problem> mistakes = MistakesIn(text);
        // Has to stop this test on a wrong count, because the next line reads the first element.
        ASSERT_EQ(mistakes.size(), 1) << text;
        // Compares only as much as the expectation gives, so most cases leave the end of the
        // message open.
        EXPECT_EQ(mistakes[0].ToString().substr(0, start.size()), start);
    }
}

// Sets the limits of the checks above: curly quotes, a comma inside straight quotes, a written \n,
// a blank line and a bar in an unquoted cell are all accepted. The same bar inside a quoted cell
// is a mistake.
TEST(CsvMistakes, WhatIsReadAsItWasMeantIsNone) {
    EXPECT_TRUE(MistakesIn("index,icon,sub,note\n1,\"“a”, b\\nc\",,any\n\n2,a|b,Red,\n").empty());
}

// The header and the row both have 1,000,001 cells, so the row isn't refused for its length. The
// repeated unknown column alone could give a million problems; the list has to stop below 200 and
// say so in its last entry.
TEST(CsvMistakes, AHopelessFileGivesAListThatEnds) {
    std::string text = "index";
    for (int i = 0; i < 1'000'000; ++i) text += ",x";
    const std::vector<Problem> mistakes = MistakesIn(text + "\n1" + std::string(1'000'000, ','));
    ASSERT_LT(mistakes.size(), 200);
    EXPECT_EQ(mistakes.back().message, "further mistakes of this file are not listed.");
}

// Writes a header with the real column names and eight rows with the ids 1 to 8, then fills the
// other cells with scraps. The order of kScraps matters: the first 16 leave a line whole, while
// those from the lone quote on can break cells, lines or the encoding.
std::string SpoiltFile(const TableFile& file, Random& random) {
    static constexpr std::string_view kScraps[] = {"",
                                                   "0",
                                                   "1",
                                                   "2",
                                                   "3",
                                                   "-1",
                                                   "2147483647",
                                                   "-2147483648",
                                                   "1e38",
                                                   "Normal",
                                                   "Count",
                                                   "Once",
                                                   "{}",
                                                   "{0}",
                                                   "\"{1,2,3,4}\"",
                                                   "\"{(1,2),(3\"",
                                                   "\"",
                                                   "|",
                                                   "\\",
                                                   "\\n",
                                                   "\r",
                                                   "\n",
                                                   ",",
                                                   "\xFF\xFE",
                                                   "\xED\x95",
                                                   "한"};
    // The result serves as an index, so it must stay below count, and count must not be 0.
    const auto below = [&](size_t count) { return random.Range(0, static_cast<int>(count)); };
    const std::vector<std::string_view> columns = file.kind.type->FieldNames();

    std::string text = fmt::format("{}\n", fmt::join(columns, ","));
    for (int row = 1; row <= 8; ++row) {
        text += std::to_string(row);
        for (size_t i = 1; i < columns.size(); ++i) {
            // Most cells leave the line whole, or hardly a row would get as far as the lookups.
            const size_t scraps = below(2 * columns.size()) == 0 ? std::size(kScraps) : 16;
            // Random keywords would hardly ever name a setting, so a real field name is drawn and
            // the spoilt value beside it gets to be converted.
            const bool isKeyword = file.record && columns[i] == "keyword";
            text += ',';
            text += isKeyword ? file.record->fields[below(file.record->fields.size())].name : kScraps[below(scraps)];
        }
        text += '\n';
    }
    // Every fourth file or so gets one more scrap. The factor below(2) puts about half of these at
    // the very start, in front of the header.
    if (below(4) == 0) text.insert(below(2) * below(text.size()), kScraps[below(std::size(kScraps))]);
    // Cuts about every fourth file at a random place, possibly down to nothing.
    if (below(4) == 0) text.resize(below(text.size()));
    return text;
}

using CsvFuzzTest = TablesTest;

TEST_F(CsvFuzzTest, SpoiltFilesOfEveryTableLoadToSoundTables) {
    // The address sanitizer reports bad memory accesses that might otherwise pass unnoticed, so
    // the longer run is kept for builds with it.
    constexpr int kRounds = __has_feature(address_sanitizer) ? 60 : 5;
    Random random(1);
    int rows = 0;
    for (int round = 0; round < kRounds; ++round) {
        for (const TableFile& file : AllTableFiles()) {
            AddContent(ContentPathOf(file.Source(), file.PathFor("en")), SpoiltFile(file, random));
        }
        Tables().Terminate();
        Load();
        // With this much damage in every round, a load without any problem would mean that the
        // files weren't checked.
        EXPECT_NE(TakeProblems(), "");
        for (const TableFile& file : AllTableFiles()) {
            for (const auto& entry : file.kind.table->Entries()) {
                // Searching for an entry's key must lead back to the same row, which fails if two
                // entries share a key or the search index is out of step.
                ASSERT_EQ(file.kind.table->FindRow(entry.key), entry.row.Get()) << file.name;
                ++rows;
            }
        }
        // The files use the ids 1 to 8, so -1 and 0 test the way past the rows. Most results are
        // ignored: these calls only have to return.
        for (int id = -1; id <= 8; ++id) {
            Tables().GetMatchData(BlockMatchType::Count, id);
            Tables().GetRandomGacha(id);
            Tables().GetBuildingRandomGacha(id);
            Tables().GetSellValue(id);
            Tables().GetContsDefeatsBonusProb(id);
            EXPECT_GE(Tables().RainbowSpecialBlocksSwapingCount(id), 0);
        }
    }
    // Guards against a loader that drops everything, which would leave the loops above with
    // nothing to check. An average of more than 100 rows per round has to survive.
    EXPECT_GT(rows, 100 * kRounds);
}

} // namespace
} // namespace game
