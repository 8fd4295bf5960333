/*
 * Checks the tables of the toy events: ids without gaps, rising steps, capsules that hold
 * something, and draws with equal chances. CheckToyEvents fetches the rows and hands them to small
 * checks, which complain at the row at fault. The order of rows matters to CheckNumbers and
 * CheckSteps, which go by place in the list.
 */
#include "game/tables/rows/EventRows.h"
#include "game/tables/rows/ItemRows.h"
#include "inspect/ContentCheck.h"

namespace inspect {
namespace {

/// Its rows are numbered from 1001 on, without a gap.
void CheckNumbers(const std::vector<Row>& rows) {
    for (int place = 0; place < std::ssize(rows); ++place) {
        // The third row must be 1003. After a gap, the rows behind it are reported too.
        if (const int expected = 1001 + place; rows[place].Id() != expected)
            rows[place].Complain("index", fmt::format("the game looks for {} here.", expected));
    }
}

/// A bar leads from each row to the next.
template <class Table> void CheckSteps(const std::vector<Row>& rows) {
    // Starting from 0 makes the first step need at least 1.
    int64_t before = 0;
    for (const Row& row : rows) {
        const int64_t need = row.As<Table>().requireCount;
        if (need <= before) row.Complain("requireCount", fmt::format("must be above {}.", before));
        // Moves on even after a complaint: with 5, 3, 4 just the 3 is reported, as 4 is above 3.
        before = need;
    }
}

/// The window says that all prizes are equally likely.
void CheckDraw(const Sheets& sheets, const Row& row, std::string_view column, int group) {
    int prizes = 0;
    int weight = 0;
    for (const Row& prize : sheets.RowsOfType("GachaTable")) {
        const auto& [index, type, probability, itemId, count] = prize.As<GachaTable>();
        if (type != group) continue;
        // The first prize of the group sets the measure. With 10, 10, 20 the third is reported;
        // with 0 everywhere, each one is.
        if (prizes++ == 0) weight = probability;
        if (probability != weight || probability <= 0)
            prize.Complain("probability", "all prizes of this draw must be equally likely.");
    }
    if (prizes == 0) row.Complain(column, fmt::format("gacha.csv has no prizes of type {}.", group));
}

void CheckCapsules(const Sheets& sheets) {
    constexpr int kCapsules = 6;
    const std::vector<Row> capsules = sheets.RowsOfType("EventCapsuleTable");
    CheckNumbers(capsules);
    // An empty table passes. A wrong number is told at the last row, where rows are added or taken
    // away.
    if (!capsules.empty() && capsules.size() != kCapsules)
        capsules.back().Complain("index", fmt::format("the machine holds {} capsules.", kCapsules));
    for (const Row& capsule : capsules) {
        const auto& row = capsule.As<EventCapsuleTable>();
        if (row.rewardId == 0 || row.rewardCount <= 0) capsule.Complain("rewardCount", "this capsule is empty.");
    }
}

} // namespace

void CheckToyEvents(const Sheets& sheets) {
    CheckCapsules(sheets);
    CheckSteps<EventWakeTable>(sheets.RowsOfType("EventWakeTable"));
    CheckSteps<EventWaffleTable>(sheets.RowsOfType("EventWaffleTable"));
    const std::vector<Row> cookies = sheets.RowsOfType("EventFortuneTable");
    CheckNumbers(cookies);
    for (const Row& cookie : cookies) CheckDraw(sheets, cookie, "gachaType", cookie.As<EventFortuneTable>().gachaType);
    // Here a row's own id is the type of its prizes.
    for (const Row& plate : sheets.RowsOfType("EventWaffleGachaTable")) CheckDraw(sheets, plate, "index", plate.Id());
}

} // namespace inspect
