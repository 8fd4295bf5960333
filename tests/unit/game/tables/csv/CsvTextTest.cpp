/*
 * Tests the two lowest steps of reading CSV: cutting a text into lines and a line into cleaned
 * cells. GetColumn gives views, which CleanCell then turns into final text.
 */
#include "game/tables/csv/CsvText.h"

#include <gtest/gtest.h>

namespace game {
namespace {

using Texts = std::vector<std::string>;

// A bar matters only on a line that also has a quote: 1,a|b,c keeps it, but in 1,"x",ab|c,d the
// text before it is lost and the comma behind it no longer cuts.
TEST(CsvText, LinesAreCutIntoCellsAndCleaned) {
    const std::pair<std::string_view, Texts> cases[] = {
        {"", {""}},
        {"1,,", {"1", "", ""}},
        {R"(1,"a,b",c)", {"1", "a,b", "c"}},
        {R"(ab"c,d",e)", {"c,d", "e"}},
        {R"("a""b,c")", {R"(a""b)", "c"}},
        {R"(1,"x",ab|c,d)", {"1", "x", "c,d"}},
        {R"(a|b,"c")", {R"(b,"c)"}},
        {R"("a"b"c,d",e)", {R"(a"b"c)", R"(d",e)"}},
        {"1,a|b,c", {"1", "a|b", "c"}},
        {R"(x,"a|b",c)", {"x", R"(b",c)"}},
        {R"(1,"open,2)", {"1", "open,2"}},
        {R"(1,"x", "y")", {"1", "x", R"( "y)"}},
        {R"(a\nb,a\\nb,a\tb\)", {"a\nb", "a\nb", "atb"}},
    };
    std::vector<std::string_view> cells;
    std::string buffer;
    for (const auto& [line, expected] : cases) {
        CsvReadHelper::GetColumn(line, cells);
        Texts cleaned;
        // Copies each result at once, because all cells share one buffer.
        for (const std::string_view cell : cells) cleaned.emplace_back(CsvReadHelper::CleanCell(cell, buffer));
        EXPECT_EQ(cleaned, expected) << line;
    }
}

// "\n\r" is two breaks in a package file and one in a built-in file. A final break adds an empty
// last line only for built-in files.
TEST(CsvText, TheTwoSourcesDifferInTheirLineBreaks) {
    const auto linesOf = [](std::string_view text, TableSource source) {
        Texts lines;
        for (LineCutter cutter(text, source); !cutter.AtEnd();) lines.emplace_back(cutter.Next());
        return lines;
    };
    constexpr std::string_view kText = "a\r\nb\rc\n\rd\n\ne\n";
    EXPECT_EQ(linesOf(kText, TableSource::Package), (Texts{"a", "b", "c", "", "d", "", "e"}));
    EXPECT_EQ(linesOf(kText, TableSource::BuiltIn), (Texts{"a", "b", "c", "d", "", "e", ""}));
    EXPECT_EQ(linesOf("", TableSource::Package), Texts{});
}

} // namespace
} // namespace game
