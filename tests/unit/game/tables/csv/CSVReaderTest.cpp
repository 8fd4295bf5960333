/*
 * Feeds short CSV texts to CSVReader and compares what ends up in the rows. Single cells go
 * through ReadCell, which wraps them in a file of one row and prints the resulting field; whole
 * files are registered with the fixture first and then read from the package, the built-in
 * resources or both. ShowTexts and StepsOf turn tables and routines into values that are easy to
 * compare. The expected results record where the two sources differ, so a change for one source
 * must leave the other column of expectations intact.
 */
#include "game/tables/csv/CSVReader.h"

#include "engine/core/Describe.h"
#include "game/tables/rows/BlockRows.h"
#include "game/tables/rows/TextRows.h"
#include "game/tables/spare/CSVBuilder.h"
#include "support/LogLines.h"
#include "support/TablesTest.h"

namespace game {
namespace {

/// Its defaults differ from 0, so that "becomes 0" and "stays as it is" can be told apart.
struct CellSample {
    int index = 0;
    int number = 9;
    uint8_t small = 9;
    int16_t medium = 9;
    int64_t large = 9;
    float real = 9;
    double precise = 9;
    bool flag = true;
    std::string text = "old";
    BlockColor color = BlockColor::White;
    Vec3 place{9, 9, 9};
    Color tint;
    std::vector<int> numbers{9};
    std::vector<uint16_t> shorts;
    std::vector<std::string> texts;
    std::vector<BlockColor> colors;
    std::vector<Vec2> points{{9, 9}};
    Rect area;

    DESCRIBED(CellSample);
};

DESCRIBE(CellSample) {
    FIELD(index);
    FIELD(number);
    FIELD(small);
    FIELD(medium);
    FIELD(large);
    FIELD(real);
    FIELD(precise);
    FIELD(flag);
    FIELD(text);
    FIELD(color);
    FIELD(place);
    FIELD(tint);
    FIELD(numbers);
    FIELD(shorts);
    FIELD(texts);
    FIELD(colors);
    FIELD(points);
    FIELD(area);
}

/// Lists in square brackets, all else as templates write it.
std::string Show(const ValueType& type, const void* value) {
    if (type.kind != ValueKind::List) return type.print(value);
    std::string shown;
    for (size_t i = 0; i < type.count(value); ++i) {
        // The cast only satisfies the signature of at; the element is just printed. Nested lists
        // would recurse into nested brackets.
        shown += '[' + Show(*type.element, type.at(const_cast<void*>(value), i)) + ']';
    }
    return shown;
}

// Puts the cell into the text as it is, so a cell with a comma must come already quoted. The row
// has the id 1, by which it is found again. Without a list for mistakes the caller gets only the
// value.
std::string ReadCell(std::string_view column, std::string_view cell, Mistakes mistakes = nullptr) {
    const auto table = CSVReader::Parse(KindOf<CellSample>(), TableSource::Package, "t.csv",
                                        fmt::format("index,{}\n1,{}\n", column, cell), mistakes);
    const Field& field = *CellSample::StaticType().FindField(column);
    return Show(*field.type, field.In(table->FindRow(1)));
}

/// "key:index:text " for each row.
std::string ShowTexts(const std::optional<AnyTable>& table) {
    if (!table) return "no table";
    std::string shown;
    for (const auto& [key, line, row] : table->Entries()) {
        const auto text = RowRef<TextTable>::Sharing(row.Get());
        // Key and index are shown side by side because they can differ: the key comes from the
        // first column, index from the column of that name.
        shown += fmt::format("{}:{}:{} ", key, text->index, text->text);
    }
    return shown;
}

// Each row is followed by a line with one cell, too short for the header of two. Such lines are
// not stored, so count is the number of rows in the table and not of lines in the text.
std::string RowsOfText(int count) {
    std::string text = "index,text\n";
    for (int i = 1; i <= count; ++i) text += fmt::format("{},a\nskipped\n", i);
    return text;
}

int StepsOf(Routine routine) {
    // Starts at 1 because the call that returns false has done work too; the result is the number
    // of Step calls.
    int steps = 1;
    while (routine.Step()) ++steps;
    return steps;
}

using CSVReaderTest = TablesTest;

// A faulty number becomes 0 instead of keeping its 9. Compound values are treated part by part:
// "(1,x,3,4)" gives 1,0,3, with the bad part as 0 and the surplus one dropped, while "(1)" has too
// few parts and leaves 9,9,9. The list "{}" keeps the old [9], but "{ }" holds one blank element
// and gives [0].
TEST_F(CSVReaderTest, CellsAreConvertedByTheirFieldsTypeAndFaultyOnesAreNamed) {
    enum Verdict { Good, Faulty };
    const struct {
        std::string_view column, cell, value;
        Verdict verdict;
    } cases[] = {
        {"number", " +12 ", "12", Good},
        {"number", "", "0", Good},
        {"number", "7.5", "0", Faulty},
        {"number", "2147483648", "0", Faulty},
        {"small", "300", "0", Faulty},
        {"small", "-1", "0", Faulty},
        {"medium", "40000", "0", Faulty},
        {"large", "-9223372036854775808", "-9223372036854775808", Good},
        {"large", "99999999999999999999", "0", Faulty},
        {"real", "-1.5e1", "-15", Good},
        {"real", "1,5", "0", Faulty},
        {"real", "1e60", "0", Faulty},
        {"precise", "1e60", "1e+60", Good},
        {"flag", " TRUE", "true", Good},
        {"flag", "1", "false", Faulty},
        {"text", "", "", Good},
        {"text", " a, b ", " a, b ", Good},
        {"color", " Red ", "Red", Good},
        {"color", "red", "White", Faulty},
        {"color", "4", "White", Faulty},
        {"place", "(1,2)", "1,2,0", Good},
        {"place", "(1,x,3,4)", "1,0,3", Faulty},
        {"place", "(1)", "9,9,9", Faulty},
        {"tint", "<1,0,0,1>", "#ff0000ff", Good},
        {"tint", "<x,0,0,1>", "#ffffffff", Faulty},
        {"numbers", "{1,,3}", "[1][0][3]", Good},
        {"numbers", "{{4, x}}", "[4][0]", Faulty},
        {"numbers", "{}", "[9]", Good},
        {"numbers", "{ }", "[0]", Good},
        {"shorts", "{65535,65536}", "[65535][0]", Faulty},
        {"texts", "{a, b,}", "[a][ b][]", Good},
        {"colors", "{Red, Green,Pink}", "[Red][Green][Blue]", Faulty},
        {"points", "{(1,2),(3,4)}", "[1,2][3,4]", Good},
        {"points", "(1,2,3)", "[1,2]", Faulty},
        {"points", "", "", Good},
    };
    for (const auto& [column, cell, value, verdict] : cases) {
        std::vector<Problem> mistakes;
        // GetString keeps a cell such as {1,,3} in one piece despite its commas.
        EXPECT_EQ(ReadCell(column, CSVBuilder::GetString(cell), &mistakes), value) << column << ' ' << cell;
        // One cell gives at most one mistake here, also when it is a list or a vector.
        EXPECT_EQ(mistakes.size(), verdict == Faulty ? 1 : 0) << column << ' ' << cell;
    }
}

TEST_F(CSVReaderTest, AColumnOfATypeThatCellsCannotHoldIsLoggedAndLeftAlone) {
    LogLines log;
    // The field keeps its default, and the complaint goes to the log, as no list for mistakes was
    // passed.
    EXPECT_EQ(ReadCell("area", R"("1,2,3,4")"), "0,0,0,0");
    EXPECT_EQ(log.Take(), std::vector<std::string>{"정의되지 않은 타입입니다."});
}

TEST_F(CSVReaderTest, WhatTheBuilderWritesIsReadBack) {
    EXPECT_EQ(ReadCell("place", CSVBuilder::GetVector3({0.5f, -2, 3})), "0.5,-2,3");
    // The missing third part becomes 0 and doesn't keep the default 9.
    EXPECT_EQ(ReadCell("place", CSVBuilder::GetVector2({1, 2})), "1,2,0");
    EXPECT_EQ(ReadCell("tint", CSVBuilder::GetColor({0, 1, 0, 1})), "#00ff00ff");
    EXPECT_EQ(ReadCell("points", CSVBuilder::GetVector2List(std::vector<Vec2>{{1, 2}, {3, 4}})), "[1,2][3,4]");
    EXPECT_EQ(CSVBuilder::GetCsvLine(1, "", 0.5f), "1,,0.5");
}

// A repeated key replaces the earlier row but keeps its place: 5,6,5 gives 5 with text c, then 6.
// A row with too many cells is dropped from a package file and kept from a built-in one. An id of
// 0 ends a built-in file, so the row 2 behind it is lost, while a package file keeps both. Package
// headers match despite case and blanks; built-in ones must match exactly. With an unknown first
// column all rows get the key 0, and the last one wins.
TEST_F(CSVReaderTest, WhichRowsAreKeptDependsOnTheSource) {
    const struct {
        std::string_view text, fromPackage, builtIn;
    } cases[] = {
        {"index,text\n5,a\n6,b\n5,c\n", "5:5:c 6:6:b ", "5:5:c 6:6:b "},
        {"index,text\n1,a,more\n2\n\n3,c", "3:3:c ", "1:1:a 3:3:c "},
        {"index,text\n1,a\n0,b\n2,c\n", "1:1:a 0:0:b 2:2:c ", "1:1:a "},
        {"Index, text\n1,a\n2,b\n", "1:1:a 2:2:b ", "1:0: 2:0: "},
        {"id,text\n1,a\n2,b\n", "0:0:b ", "0:0:b "},
        {"text,index\n7,1\n", "7:1:7 ", "7:1:7 "},
        {"index,text,TEXT\n1,a,b\n", "1:1:b ", "1:1:a "},
        {"index,\"text\"\n1,a\n", "1:1: ", "1:1: "},
        {"index,text\n", "", ""},
        {"index,text", "", "no table"},
        {"", "", "no table"},
    };
    for (const auto& [text, fromPackage, builtIn] : cases) {
        AddTable("t.csv", text);
        AddBuiltInTable("t.csv", text);
        EXPECT_EQ(ShowTexts(CSVReader::Read(KindOf<TextTable>(), "tables/t.csv")), fromPackage) << text;
        // The built-in path is given without its extension here and with it in other tests; both
        // lead to the same file.
        EXPECT_EQ(ShowTexts(CSVReader::ReadFromResource(KindOf<TextTable>(), "tables/t")), builtIn) << text;
    }
    EXPECT_FALSE(CSVReader::Read(KindOf<TextTable>(), "tables/missing.csv"));
}

// The second row of id 0 adds no line to the log, since reading ends at the first.
TEST_F(CSVReaderTest, KeyZeroInABuiltInFileIsLoggedOnce) {
    AddBuiltInTable("t.csv", "index,text\n0,a\n0,b\n");
    LogLines log;
    CSVReader::ReadFromResource(KindOf<TextTable>(), "tables/t.csv");
    EXPECT_EQ(log.Take(), std::vector<std::string>{"Invalid TableIndex(0)!!! : tables/t"});
}

// Unlike a table, the list has no keys to collide, so both rows of id 1 and the one of id 0 count.
// A missing file gives an empty list, not a missing value.
TEST_F(CSVReaderTest, AListKeepsRowsWithEqualIds) {
    AddTable("t.csv", "index,text\n1,a\n1,b\n0,c\n");
    EXPECT_EQ(CSVReader::ReadList(KindOf<TextTable>(), "tables/t.csv").size(), 3);
    EXPECT_EQ(CSVReader::ReadList(KindOf<TextTable>(), "tables/missing.csv").size(), 0);
}

// The step counts fit a pause after every 52 stored rows: 103 rows pause once and take 2 steps,
// 104 pause twice and take 3. The skipped lines between them don't count.
TEST_F(CSVReaderTest, ReadingInStepsCountsOnlyStoredRowsAndHandsOverAtTheEnd) {
    std::string handed;
    const auto note = [&](std::string_view file, AnyTable table) {
        handed = fmt::format("{} {}", file, table.Count());
    };
    for (const auto [rows, steps] : {std::pair{51, 1}, {52, 2}, {103, 2}, {104, 3}}) {
        AddTable("t.csv", RowsOfText(rows));
        EXPECT_EQ(StepsOf(CSVReader::ReadSync(KindOf<TextTable>(), "tables/t.csv", note)), steps) << rows;
        EXPECT_EQ(handed, fmt::format("tables/t.csv {}", rows));
    }
    AddBuiltInTable("t.csv", RowsOfText(12));
    // For the 12 rows the pauses fit a distance of maxCount + 2: 0 pauses after every second row
    // and takes 7 steps, 10 pauses once, and 11 not at all. A negative limit such as -5 pauses
    // after each row, which makes 13 steps.
    for (const auto [maxCount, steps] : {std::pair{0, 7}, {10, 2}, {11, 1}, {-5, 13}}) {
        EXPECT_EQ(StepsOf(CSVReader::ReadFromResourceSync(KindOf<TextTable>(), "tables/t.csv", note, maxCount)), steps);
        EXPECT_EQ(handed, "tables/t 12");
    }
    // Overwrites the earlier result, so that a callback for the missing file would show. The
    // routine still takes its one step.
    handed = "nothing";
    EXPECT_EQ(StepsOf(CSVReader::ReadSync(KindOf<TextTable>(), "tables/missing.csv", note)), 1);
    EXPECT_EQ(handed, "nothing");
}

} // namespace
} // namespace game
