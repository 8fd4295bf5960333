/*
 * Checks gifts and prizes: the ring of attendance gifts, the medals of each month's pass, the
 * ranks of the challenge and the costumes among the prizes. The first three go through their rows
 * by id, so the order of lines in the file doesn't matter to them. The last one follows the
 * references between tables instead, to find what a prize really is.
 */
#include "game/tables/rows/AttendanceRows.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/StageRows.h"
#include "inspect/ContentCheck.h"
#include "inspect/References.h"

#include <map>
#include <set>

namespace inspect {
namespace {

constexpr int kMonths = 12;

std::vector<Row> SortedRows(const Sheets& sheets, std::string_view type) {
    std::vector<Row> rows = sheets.RowsOfType(type);
    std::ranges::sort(rows, {}, &Row::Id);
    return rows;
}

/// From the first gift on, each leads to the next, and the last back to the first.
void CheckRing(const Sheets& sheets) {
    const std::vector<Row> gifts = SortedRows(sheets, "AttendanceTable");
    if (gifts.empty()) return;
    std::set<int> met;
    Row last = gifts.front();
    // Ends when a gift comes up for the second time, so a wrong ring can't keep it going for ever.
    while (met.insert(last.Id()).second) {
        const std::optional<Row> next = sheets.Find("AttendanceTable", last.As<AttendanceTable>().next);
        if (!next) return; // CheckReferences says so.
        // Coming back is right only at the first gift and with all of them met. With gifts 1, 2
        // and 3, the way 1, 2, 3, 1 passes. 1, 2, 1 leaves out gift 3 and is blamed on 2, while 1,
        // 2, 3, 2 closes at the wrong gift and is blamed on 3.
        if (met.contains(next->Id()) && (*next != gifts.front() || met.size() < gifts.size()))
            return last.Complain("next", "the gifts have to follow each other in one ring.");
        last = *next;
    }
}

void CheckPass(const Sheets& sheets) {
    std::map<int, int> totals;
    for (const Row& row : SortedRows(sheets, "PlayPassTable")) {
        const auto& level = row.As<PlayPassTable>();
        if (level.month < 1 || level.month > kMonths) row.Complain("month", "a year has the months 1 to 12.");
        // Each month has its own sum, which starts at 0 and grows by id. Levels of 10 and 20
        // medals have to show totals of 10 and 30.
        const int total = totals[level.month] += level.medal;
        if (level.medalTotal != total)
            row.Complain("medalTotal", fmt::format("with this level it takes {} medals in all.", total));
    }
    // Asks for the twelve real months only; a row with another number was reported above and fills
    // none of them.
    for (int month = 1; month <= kMonths; ++month) {
        if (!totals.contains(month))
            Report({FileOfType("PlayPassTable"), 0, fmt::format("month {} has no level, but sells its pass.", month)});
    }
}

void CheckRanks(const Sheets& sheets) {
    for (int rank = 0; const Row& row : SortedRows(sheets, "ChallengeRankingRward")) {
        // Stops at the first hole, since the rows behind it would be off as well. Ranks 1, 2, 4
        // give one complaint, at the 4, that rank 3 has no prize. A rank given twice ends up here,
        // too.
        if (row.Id() != ++rank) return row.Complain("index", fmt::format("rank {} has no prize.", rank));
    }
}

/// Only the mailbox and the wardrobe's draw swap a costume that the player has already.
void CheckCostumes(const Sheets& sheets) {
    constexpr std::array<std::string_view, 3> kPrizes{"tables/quest.csv", "tables/attendance.csv", "tables/gacha.csv"};
    for (const Reference& reference : AllReferences(sheets)) {
        const std::string& file = reference.from.sheet->path;
        // Event tables are known by how their path begins, the others by name. A new table of
        // prizes elsewhere has to be added to kPrizes to be checked.
        const bool isPrize = file.starts_with("tables/e_") || std::ranges::count(kPrizes, file) > 0;
        if (!isPrize || reference.meaning.place != "ItemTable") continue;
        // A reference that leads to no item is passed over here.
        const std::optional<Row> item = RowNamedBy(sheets, reference);
        if (item && static_cast<ItemType>(item->As<ItemTable>().invenType) == ItemType::COSTUME)
            reference.from.Complain(reference.field->name, "a costume is no prize: who has it already gets nothing.");
    }
}

} // namespace

void CheckGifts(const Sheets& sheets) {
    CheckRing(sheets);
    CheckPass(sheets);
    CheckRanks(sheets);
    CheckCostumes(sheets);
}

} // namespace inspect
