/*
 * Checks the tables of the events for what their windows and rules take for granted: rewards that
 * rise, ids without gaps, a marble board that can be walked, full capsules and draws with equal
 * odds. CheckEvents runs these checks one after another, and they share nothing but the sheets.
 * Each reads the rows in the order in which the sheets give them, so for rising numbers and
 * counted ids the order of the lines matters, too.
 */
#include "game/events/marble/MarbleWalk.h"
#include "game/events/roulette/Roulette.h"
#include "game/tables/rows/EventRows.h"
#include "game/tables/rows/ItemRows.h"
#include "inspect/ContentCheck.h"

#include <map>
#include <set>

namespace inspect {
namespace {

/// Their bars divide by the way from one row to the next.
template <class T> void CheckRewardsRise(const Sheets& sheets, std::string_view rowType) {
    // Starting from 0 means that the first row has to ask for at least 1.
    int before = 0;
    for (const Row& row : sheets.RowsOfType(rowType)) {
        const int need = row.As<T>().requireCount;
        if (need <= before) row.Complain("requireCount", fmt::format("this must be more than {}.", before));
        // Taken over even after a complaint, so each row is held against its neighbour: 10, 50,
        // 20, 30 gives one complaint, about the 20.
        before = need;
    }
}

/// What a day's tickets, turns and portions need: all steps count the same thing.
void CheckStepsRise(const Row& setting) {
    constexpr std::array<std::string_view, 4> kSteps{"eRouletteRequire", "eMarbleRequire", "eCapsuleRequire",
                                                     "eMagicpotRequire"};
    for (const Cell& cell : setting.Cells()) {
        // One configuration row may hold any setting; only those named above are steps.
        if (std::ranges::count(kSteps, cell.field->name) == 0) continue;
        std::vector<int> needs;
        // Text that is no number counts as 0 and so breaks the rise, unless it comes first.
        for (const std::string& need : cell.values) needs.push_back(ParseNumber<int>(need).value_or(0));
        // With less_equal, two equal neighbours also count as unsorted: {1, 3, 5} passes and {1,
        // 3, 3} doesn't.
        if (!std::ranges::is_sorted(needs, std::less_equal()))
            setting.Complain("value", "these must rise from step to step.");
    }
}

/// A ticket gives one spin or die, whatever number its slot shows.
void CheckTicketsShowOne(const Row& setting) {
    for (const Cell& cell : setting.Cells()) {
        const bool isShown = cell.field->name == "eRouletteProvision" || cell.field->name == "eMarbleProvision";
        // Compared as text, so "01" gets a complaint as well.
        if (isShown && std::ranges::any_of(cell.values, [](std::string_view shown) { return shown != "1"; }))
            setting.Complain("value", "each ticket gives one, so it must show 1.");
    }
}

/// Its rows are numbered from 1001 on, without a gap.
void CheckNumbers(const std::vector<Row>& rows) {
    // The id expected depends on the place alone, so one gap is felt by all rows behind it: 1001,
    // 1003, 1004 gives two complaints, which ask for 1002 and 1003.
    for (int place = 0; place < std::ssize(rows); ++place) {
        if (const int expected = 1001 + place; rows[place].Id() != expected)
            rows[place].Complain("index", fmt::format("the game looks for {} here.", expected));
    }
}

void CheckMarbleBoard(const Sheets& sheets) {
    constexpr int kPlacesOnBoard = 16;
    const std::vector<Row> rows = sheets.RowsOfType("EventMarbleBoard");
    RowList<EventMarbleBoard> board;
    // WalkFrom wants a list of typed rows. The copies keep the order, so that one position means
    // the same cell in board and in rows.
    for (const Row& row : rows) board.push_back(MakeRow<EventMarbleBoard>(row.As<EventMarbleBoard>()));
    const int cells = static_cast<int>(board.size());
    for (int position = 0; position < cells; ++position) {
        const bool isStart = board[position]->cellType == MarbleBoardCellType::START;
        // Catches both mistakes at once: a first cell that isn't START, and a START further on.
        if (isStart != (position == 0)) rows[position].Complain("cellType", "the first cell is START, and no other.");
        if (position >= kPlacesOnBoard)
            rows[position].Complain("index", fmt::format("the board has only {} places.", kPlacesOnBoard));
        // Once around, and on by the arrows.
        if (std::ssize(WalkFrom(board, position, cells).legs) > cells)
            rows[position].Complain("parameter", "from here the arrows lead around and around.");
    }
}

void CheckNightShiftQuests(const Sheets& sheets) {
    constexpr size_t kLanterns = 3;
    int next = 10001;
    for (const Row& row : sheets.RowsOfType("EventNightShiftQuestTable")) {
        const auto& day = row.As<EventNightShiftQuestTable>();
        if (row.Id() != next) row.Complain("index", fmt::format("the days count from 10001, so this is {}.", next));
        // Counts on from the id that was found, not from the one expected. After 10001, the ids
        // 10003 and 10004 give a single complaint, about 10003.
        next = row.Id() + 1;
        // Both sizes are needed: {7, 7, 8} is three long but has only two different blocks, and
        // {7, 8, 9, 9} has three different ones but is four long.
        if (std::set(day.target.begin(), day.target.end()).size() != kLanterns || day.target.size() != kLanterns)
            row.Complain("target", "a day has three different blocks.");
        if (day.require.size() != kLanterns || day.rewardId.size() != kLanterns || day.rewardCount.size() != kLanterns)
            row.Complain("require", "this, rewardId and rewardCount need a number for each of the three blocks.");
        for (const int block : day.target) CheckIconForLobby(sheets, block);
    }
}

void CheckTreasures(const Sheets& sheets) {
    constexpr size_t kMostChests = 5;
    const std::vector<Row> rows = sheets.RowsOfType("EventTreasureTable");
    // Complains once, at the sixth row, however many follow it.
    if (rows.size() > kMostChests) rows[kMostChests].Complain("index", "the isle has only five chests.");
    for (const Row& row : rows) CheckIconForLobby(sheets, row.Id());
}

void CheckCapsules(const Sheets& sheets) {
    constexpr int kCapsules = 6;
    const std::vector<Row> capsules = sheets.RowsOfType("EventCapsuleTable");
    CheckNumbers(capsules);
    // An empty table passes, which also keeps back() from being called without a row.
    if (!capsules.empty() && capsules.size() != kCapsules)
        capsules.back().Complain("index", fmt::format("the machine holds {} capsules.", kCapsules));
    for (const Row& capsule : capsules) {
        const auto& row = capsule.As<EventCapsuleTable>();
        if (row.rewardId == 0 || row.rewardCount <= 0) capsule.Complain("rewardCount", "this capsule is empty.");
    }
}

/// The windows of these draws promise it. That of the treasure isle lists its odds instead.
void CheckDrawsAreFair(const Sheets& sheets) {
    const std::vector<Row> prizes = sheets.RowsOfType("GachaTable");
    std::map<int, int> weights; // Of the first prize of each group.
    // try_emplace leaves an entry alone that is there already, so the first row of a group sets
    // its weight.
    for (const Row& row : prizes) weights.try_emplace(row.As<GachaTable>().type, row.As<GachaTable>().probability);

    // For pots and plates the row's own id is the number of the group, while a cookie names its
    // group in gachaType. Groups that don't get in here may have uneven odds.
    std::set<int> fairGroups{kRouletteGacha};
    for (const Row& pot : sheets.RowsOfType("EventMagicpotTable")) fairGroups.insert(pot.Id());
    for (const Row& plate : sheets.RowsOfType("EventWaffleGachaTable")) fairGroups.insert(plate.Id());
    for (const Row& cookie : sheets.RowsOfType("EventFortuneTable"))
        fairGroups.insert(cookie.As<EventFortuneTable>().gachaType);

    for (const Row& row : prizes) {
        const auto& prize = row.As<GachaTable>();
        // Each type has an entry, as the map was made from the same rows. A first prize of 0 is
        // raised to 1 and so gets a complaint itself. In a group of 5, 5 and 7, only the 7 is told
        // to be 5.
        const int weight = std::max(1, weights[prize.type]);
        if (fairGroups.contains(prize.type) && prize.probability != weight)
            row.Complain("probability",
                         fmt::format("all prizes of this group are equally likely, so this is {}.", weight));
    }
}

} // namespace

void CheckEvents(const Sheets& sheets) {
    CheckRewardsRise<EventMarble>(sheets, "EventMarble");
    CheckRewardsRise<EventRouletteTable>(sheets, "EventRouletteTable");
    CheckRewardsRise<EventNightShiftTable>(sheets, "EventNightShiftTable");
    CheckRewardsRise<EventWakeTable>(sheets, "EventWakeTable");
    CheckRewardsRise<EventWaffleTable>(sheets, "EventWaffleTable");
    for (const Row& setting : sheets.RowsOfType("ContentsConfiguration")) {
        CheckStepsRise(setting);
        CheckTicketsShowOne(setting);
    }
    // Fortune cookies are numbered like the capsules, so both go through CheckNumbers.
    CheckNumbers(sheets.RowsOfType("EventFortuneTable"));
    CheckCapsules(sheets);
    CheckMarbleBoard(sheets);
    CheckNightShiftQuests(sheets);
    CheckTreasures(sheets);
    CheckDrawsAreFair(sheets);
}

} // namespace inspect
