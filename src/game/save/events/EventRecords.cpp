#include "game/save/events/EventRecords.h"

#include "game/frame/EnumUtil.h"
#include "game/frame/TimeManager.h"
#include "game/protocol/LimitedEvent.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/DayRecords.h"
#include "game/save/events/EventProgress.h"
#include "game/save/quests/BingoCard.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/EventRows.h"

namespace game {
namespace {

using enum LimitedEvent;

/// In most kinds the progress begins with the end of the day that it is of.
constexpr EventNumber kDayEnd{0, 0};
/// Each day begins with a free spin of the wheel, and a free die on the trail.
constexpr int kFreeTurns = 1;
constexpr size_t kMostTreasures = 5;
constexpr int64_t kDaySeconds = 24 * 60 * 60;

std::vector<int64_t> FirstTreasures() {
    std::vector<int64_t> rows;
    for (const RowRef<EventTreasureTable>& treasure : TableStore::Rows<EventTreasureTable>()) {
        if (rows.size() < kMostTreasures) rows.push_back(treasure->index);
    }
    rows.resize(kMostTreasures);
    return rows;
}

std::vector<std::vector<int64_t>> ProgressAtStart(const EventMasterData& master) {
    const int64_t day = TimeManager::Instance()->DayExprieLong();
    switch (ToEnum<LimitedEvent>(master.name)) {
    case RUN:
    case BOMB: return {{0}, {0}};
    case BINGO: return {{}, {}, {}, {}};
    case WAKE: return {{day}, {}, {}};
    case ROULETTE: return {{day}, {0, 0, kFreeTurns, 0}, {}};
    case MARBLE: return {{day}, {0, 0, 0, kFreeTurns, 0}, {}};
    case FORTUNE: return {{day}, {0}};
    case CAPSULE: return {{day}, {0, 0, 0}, {}};
    case FLORIST: return {{day}, {0}, {}, {}};
    case MAGICPOT: return {{day}, {0}, {0, 0, 0}};
    case TREASURE: return {{day}, FirstTreasures(), std::vector<int64_t>(kMostTreasures), {}};
    case WAFFLE: return {{master.end}, {0}, {0}, {}};
    case NIGHTSHIFT: return {{day, 0}, {}, {0, 0, 0}, {}};
    default: return {};
    }
}

/// The row of the quests that the night shift has today.
int TodaysNightShift(const EventMasterData& master) {
    constexpr int kFirstRow = 10001;
    const int rows = TableStore::Rows<EventNightShiftQuestTable>().Count();
    const int64_t day = (TimeManager::Instance()->DayExprieLong() - master.begin) / kDaySeconds;
    return kFirstRow + static_cast<int>(rows > 0 ? day % rows : 0);
}

/// What the florist sold today can be bought again; what is limited to a week or to the whole event can't.
void RestockFlorist(EventApiData& record) {
    std::vector<int64_t> bought;
    for (const int64_t offer : GetEventFirstArryValueList(record, 2)) {
        const auto row = TableStore::GetNullableData<EventFloristTable>(static_cast<int>(offer));
        const bool isDaily = row && row->limitType == LimitDayType::Day;
        bought.push_back(isDaily ? 0 : GetEventValue(record, 3, bought.size()));
    }
    SetEventFirstArryValueList(record, 3, std::move(bought));
}

/// False for a kind that knows no days.
bool BeginDay(EventApiData& record, const EventMasterData& master) {
    switch (ToEnum<LimitedEvent>(record.name)) {
    case WAKE: ClearEventFirstArryValueList(record, 1); return true;
    case ROULETTE:
        for (const auto& [place, value] : {std::pair{0, 0}, {1, 0}, {2, kFreeTurns}})
            SetEventDataValue(record, 1, place, value);
        return true;
    case MARBLE:
        for (const auto& [place, value] : {std::pair{1, 0}, {2, 0}, {3, kFreeTurns}})
            SetEventDataValue(record, 1, place, value);
        return true;
    case FORTUNE:
        record.last = 0;
        SetEventDataValue(record, 1, 0, 0);
        return true;
    case CAPSULE:
        SetEventFirstArryValueList(record, 1, 0);
        ClearEventFirstArryValueList(record, 2);
        return true;
    case FLORIST: RestockFlorist(record); return true;
    case MAGICPOT: SetEventFirstArryValueList(record, 2, 0); return true;
    case NIGHTSHIFT: record.last = TodaysNightShift(master); [[fallthrough]];
    case TREASURE:
        SetEventFirstArryValueList(record, 2, 0);
        ClearEventFirstArryValueList(record, 3);
        return true;
    default: return false;
    }
}

/// Each day has a quilt of its own. False while it is still the same. Back from a wrong date the former one goes on.
bool BeginBingoDay(EventApiData& record, EventApiData& former, int day, int64_t now) {
    if (!record.data.empty() && BingoCard::kDay.Of(record) == day) return false;
    // After a week the same quilt comes anew. A journey west makes a day last for two.
    const bool goesOn = former.eventId == record.eventId && BingoCard::kDay.Of(former) == day &&
                        std::abs(now - former.time) < 3 * kDaySeconds;
    EventApiData begun = goesOn ? former : record;
    if (!goesOn) begun.data = {{day}, std::vector<int64_t>(BingoCard::kQuests), {}, {}};
    former = std::exchange(record, std::move(begun));
    return true;
}

/// What was done on a date too far ahead counts for today: else its turns would come twice.
bool BeginOtherDay(EventApiData& record, const EventMasterData& master) {
    const TimeManager& time = *TimeManager::Instance();
    const int64_t end = kDayEnd.Of(record);
    if (!time.IsDayExpireOver(end)) return false;
    EventApiData begun = record;
    if (!BeginDay(begun, master)) return false;
    if (end < time.DayExprieLong()) record = std::move(begun);
    kDayEnd.Set(record, time.DayExprieLong());
    return true;
}

} // namespace

EventApiData NewEventRecord(const EventMasterData& master) {
    EventApiData record{.name = master.name, .eventId = master.id, .data = ProgressAtStart(master)};
    if (ToEnum<LimitedEvent>(master.name) == NIGHTSHIFT) record.last = TodaysNightShift(master);
    return record;
}

void RenewEventRecord(EventApiData& record, EventApiData& formerQuilt, const EventMasterData& master, int64_t now) {
    const bool isBingo = ToEnum<LimitedEvent>(record.name) == BINGO;
    const bool isNewDay =
        isBingo ? BeginBingoDay(record, formerQuilt, BingoCard::Today(master), now) : BeginOtherDay(record, master);
    if (isNewDay) record.time = now;
}

void MoveEventDay(EventApiData& record, int64_t today, int64_t later) {
    kDayEnd.Set(record, DayEndThere(kDayEnd.Of(record), today, later));
}

} // namespace game
