/*
 * Checks the tables of blocks, of the matches that pop them and of items, mostly row by row.
 * CheckBlocks first sets aside match rows whose count isn't a pair, because the checks of sizes
 * and priorities read both numbers without asking; they also get only the rows of type Count. The
 * check of columns reads the header of the file itself, since a parsed row no longer shows whether
 * a column was written. The lobby's check of icons also serves other checks, which reach it by the
 * id of a block.
 */
#include "engine/core/Assets.h"
#include "engine/core/HtmlColor.h"
#include "engine/render/Sprite.h"
#include "engine/text/Decode.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"
#include "game/tables/csv/CsvText.h"
#include "game/tables/rows/BlockRows.h"
#include "inspect/ContentCheck.h"

#include <algorithm>

namespace inspect {
namespace {

constexpr int kSmallestSpecialGroup = 4;
// Larger sizes are cut down to this one, so a row of {9, 99999} counts as reaching the end.
constexpr int kLargestGroup = 9999;

// Takes a copy, because it sorts the rows by their smallest size. After that one pass is enough:
// uncovered is the smallest size that no row so far reaches. Rows {4,5} and {7,9} move it from 4
// to 6 and leave it there, as 7 lies beyond it, so 6 is reported. With {6,9} instead it would move
// on to 10. Without any row, 4 is reported.
void CheckSizesAreCovered(std::vector<Row> matches) {
    std::ranges::stable_sort(matches, {}, [](const Row& row) { return row.As<BlockMatchData>().count[0]; });
    int uncovered = kSmallestSpecialGroup;
    for (const Row& row : matches) {
        const std::vector<int>& count = row.As<BlockMatchData>().count;
        // The max keeps a row inside an earlier one from moving the mark back: after {4,9} it is
        // 10, and {5,6} leaves it there. The min comes before the + 1, so that a huge upper end
        // can't overflow.
        if (count[0] <= uncovered) uncovered = std::max(uncovered, std::min(count[1], kLargestGroup) + 1);
    }
    if (uncovered > kLargestGroup) return;
    Report({"tables/block_match.csv", 0,
            fmt::format("no Count row covers a group of {}, which could never be popped. Cover {} to {} without a gap.",
                        uncovered, kSmallestSpecialGroup, kLargestGroup)});
}

void CheckPriorities(const std::vector<Row>& matches) {
    for (const Row& row : matches) {
        const auto& match = row.As<BlockMatchData>();
        // The search finds the row itself at the latest, so the result can be used without a test
        // for the end. Each row is held against the first of its priority: two rows of {5,5} may
        // share one, but {6,6} after {5,5} gets a complaint.
        const auto first = std::ranges::find(matches, match.priority,
                                             [](const Row& other) { return other.As<BlockMatchData>().priority; });
        if (first->As<BlockMatchData>().count == match.count) continue;
        row.Complain("priority",
                     fmt::format("line {} has this priority for other sizes; the game would draw among them by chance.",
                                 first->entry->line));
    }
}

void CheckHintPictures(const Sheets& sheets, const Row& match) {
    const std::string& icon = match.As<BlockMatchData>().icon;
    for (const Row& row : sheets.RowsOfType("BlockData")) {
        const auto& block = row.As<BlockData>();
        // A row without an icon needs no pictures. Otherwise there has to be one for each colour
        // of a normal block that comes before Random in the enum.
        if (icon.empty() || block.type != BlockType::Normal || block.color >= BlockColor::Random) continue;
        // An icon "hint" and a colour named Red make "hint_red". The first picture that is missing
        // ends the check, so a row gets one complaint at most.
        const auto sprite =
            Assets::Get().TryLoad<Sprite>(fmt::format("{}_{}", icon, ToLowerAscii(EnumName(block.color))));
        if (!sprite) return match.Complain("icon", sprite.Reason());
    }
}

void CheckScoreColour(const Row& block) {
    const std::string& text = block.As<BlockData>().scoreColor;
    if (!text.empty() && !ParseHtmlColor(text))
        block.Complain("scoreColor", fmt::format("\"{}\" is no colour like #3f8efc.", text));
}

void CheckBoss(const Row& row) {
    const auto& boss = row.As<BlockData>();
    if (!IsBossBlock(boss)) return;
    if (boss.intervalTurn < 1) row.Complain("intervalTurn", "a boss needs at least 1.");
    // The file's name is made from the block's index, so a boss with a new index needs a prefab of
    // its own: 12 asks for boss_12.prefab.
    const std::string entrance = fmt::format("templates/ui/characters/boss_warning/boss_{}.prefab", boss.index);
    if (!Assets::Get().Read(entrance)) row.Complain("index", "a boss needs an entrance: " + entrance);
}

/// The first colour is what a missing column means, and nobody wants a block that only blue matches hit.
void CheckColourIsWritten(const Sheet& blocks, std::string_view column) {
    // The file is read again here and has to exist; CheckBlocks passes over sheets that don't.
    const std::string text = DecodeText(*Assets::Get().Read(blocks.path)).utf8;
    std::vector<std::string_view> header;
    // Only the first line is cut off and split, as it holds the names of the columns. They are
    // compared without regard to case.
    CsvReadHelper::GetColumn(LineCutter(text, TableSource::Package).Next(), header);
    if (std::ranges::any_of(header, [&](auto name) { return EqualIgnoringCase(name, column); })) return;
    Report({blocks.path, 1,
            fmt::format("this column is missing, which would mean {}. Write None if no match hits the block.",
                        EnumName(BlockColor{})),
            std::string(column)});
}

// Tells by the name of its texture whether a picture comes from an atlas meant for boards.
void CheckIconForLobby(const Row& row) {
    constexpr std::array kOnlyOnBoards{"art/blasts", "art/blocks", "art/bosses", "art/obstacles"};
    const std::string icon = row.ValueOf("icon");
    const auto sprite = Assets::Get().TryLoad<Sprite>(icon);
    const auto holdsIt = [&](const char* atlas) { return (*sprite)->texture->Name().starts_with(atlas); };
    // The test of sprite has to come first, since holdsIt uses it. An icon that doesn't load isn't
    // reported here.
    if (!sprite || std::ranges::none_of(kOnlyOnBoards, holdsIt)) return;
    row.Complain("icon", fmt::format("the lobby shows {}, so it must lie in content/art/goals/. If it is larger than a "
                                     "cell, draw a small copy there: content/art/goals/fox_goal.svg shows how.",
                                     icon));
}

} // namespace

// An id that BlockData doesn't have gets no complaint from this check.
void CheckIconForLobby(const Sheets& sheets, int block) {
    if (const std::optional<Row> row = sheets.Find("BlockData", block)) CheckIconForLobby(*row);
}

void CheckBlocks(const Sheets& sheets) {
    std::vector<Row> bySize;
    for (const Row& row : sheets.RowsOfType("BlockMatchData")) {
        const auto& match = row.As<BlockMatchData>();
        // A row with a broken count stays out of bySize, but its pictures are still checked below.
        if (match.count.size() != 2) row.Complain("count", "this needs two numbers: {fewest,most}.");
        else if (match.type == BlockMatchType::Count) bySize.push_back(row);
        CheckHintPictures(sheets, row);
    }
    CheckPriorities(bySize);
    CheckSizesAreCovered(bySize);
    std::ranges::for_each(sheets.RowsOfType("BlockData"), CheckScoreColour);
    std::ranges::for_each(sheets.RowsOfType("BlockData"), CheckBoss);
    for (const Row& item : sheets.RowsOfType("ItemTable")) CheckIconForLobby(item);
    for (const Sheet& sheet : sheets.All()) {
        if (!sheet.exists || sheet.Type().name != "BlockData") continue;
        CheckColourIsWritten(sheet, "nearExplodeMatch");
        CheckColourIsWritten(sheet, "overlapExplodeMatch");
    }
}

} // namespace inspect
