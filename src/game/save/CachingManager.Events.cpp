/*
 * Finds the limited events that are open and keeps a progress record for each one played. Master
 * data gives an event's kind, period and widget; records are stored under the master's id.
 * CheckEventData creates or completes the records, and CheckDailyEventExpire brings them up to the
 * present day. The lookups return pointers into the cache, so they hold only as long as its
 * entries stay in place.
 */
#include "game/save/CachingManager.h"
#include "game/frame/EnumUtil.h"
#include "game/frame/TimeManager.h"
#include "game/protocol/LimitedEvent.h"
#include "game/save/SaveFiles.h"
#include "game/save/events/EventRecords.h"

namespace game {
namespace {

/// Each kind notes in its lists what it has paid, so none may be missing.
void RestoreLists(EventApiData& record, const EventMasterData& master) {
    EventApiData fresh = NewEventRecord(master);
    // Must come before the loop, which fills data and would make this test fail.
    if (record.data.empty() && fresh.last != 0) record.last = fresh.last;
    // Only the missing lists are added at the end: a record with one list of three gets the second
    // and third, and the first keeps its entries.
    for (size_t list = record.data.size(); list < fresh.data.size(); ++list)
        record.data.push_back(std::move(fresh.data[list]));
}

/// But for the last, which goes on if only a wrong clock has ended it.
void EraseEarlierRounds(OrderedMap<int64_t, EventApiData>& records, std::string_view kind) {
    const EventApiData* last = nullptr;
    for (const auto& [id, record] : records) {
        // On equal times the record that comes later in the map is kept.
        if (record.name == kind && (!last || record.time >= last->time)) last = &record;
    }
    records.EraseIf([&](const auto& entry) { return entry.second.name == kind && &entry.second != last; });
}

bool IsOpen(const EventMasterData& master) {
    const int64_t now = TimeManager::ServerTimeWithoutLogin();
    // Both ends are excluded: an event from 100 to 200 is open from 101 to 199.
    return master.begin < now && now < master.end;
}

} // namespace

// If several of a kind are open, the first in the list wins. CheckEventData relies on this to tell
// which one is played.
const EventMasterData* CachingManager::GetEventMasterData(LimitedEvent kind) const {
    const auto isMeant = [kind](const EventMasterData& master) {
        return ToEnum<LimitedEvent>(master.name) == kind && IsOpen(master);
    };
    const auto& masters = mGameCache->eventCache.eventMasterDatas;
    const auto found = std::ranges::find_if(masters, isMeant);
    return found == masters.end() ? nullptr : &*found;
}

const EventMasterData* CachingManager::GetEventMasterData(int64_t eventId) const {
    const auto isMeant = [eventId](const EventMasterData& master) { return master.id == eventId && IsOpen(master); };
    const auto& masters = mGameCache->eventCache.eventMasterDatas;
    const auto found = std::ranges::find_if(masters, isMeant);
    return found == masters.end() ? nullptr : &*found;
}

int64_t CachingManager::IsOpenedEvent(LimitedEvent kind) const {
    const EventMasterData* master = GetEventMasterData(kind);
    // 0 stands for no open event, and GetTodaysEventData looks it up like any other id.
    return master ? master->id : 0;
}

int CachingManager::GetEventFirstParam(LimitedEvent kind) const {
    const EventMasterData* master = GetEventMasterData(kind);
    return master ? master->param1 : 0;
}

std::vector<EventMasterData> CachingManager::GetSortEventMasterData(int widget) const {
    std::vector<EventMasterData> open;
    for (const EventMasterData& master : mGameCache->eventCache.eventMasterDatas) {
        if (master.widget == widget && IsOpen(master)) open.push_back(master);
    }
    return open;
}

int64_t CachingManager::NextEventChange() const {
    const int64_t now = TimeManager::ServerTimeWithoutLogin();
    int64_t next = std::numeric_limits<int64_t>::max();
    for (const EventMasterData& master : mGameCache->eventCache.eventMasterDatas) {
        // An event opens one second after begin, as IsOpen excludes begin itself. For 100 to 200
        // this gives 101 at time 50 and 200 at time 101; with no change ahead, the largest int64_t
        // is returned.
        for (const int64_t change : {master.begin + 1, master.end}) {
            if (change > now) next = std::min(next, change);
        }
    }
    return next;
}

EventApiData* CachingManager::GetEventData(int64_t eventId) {
    return mGameCache->eventCache.events.Find(eventId);
}

EventApiData* CachingManager::GetTodaysEventData(LimitedEvent kind) {
    EventApiData* progress = GetEventData(IsOpenedEvent(kind));
    if (progress) CheckDailyEventExpire(*progress);
    return progress;
}

void CachingManager::SetEventData(EventApiData& changed) {
    // EraseEarlierRounds goes by this time when it picks the record to keep.
    changed.time = TimeManager::ServerTimeWithoutLogin();
    DirtyCaching();
}

void CachingManager::CheckEventData() {
    auto& records = mGameCache->eventCache.events;
    for (const EventMasterData& master : mGameCache->eventCache.eventMasterDatas) {
        // Of several of a kind only the first is played. There is one record, so the others would take it away.
        if (master.widget == 0 || &master != GetEventMasterData(ToEnum<LimitedEvent>(master.name))) continue;
        EventApiData* record = GetEventData(master.id);
        if (!record) {
            // Runs before the new record is added, so the newest earlier round is the one kept,
            // beside the new one.
            EraseEarlierRounds(records, master.name);
            record = &(records[master.id] = NewEventRecord(master));
        } else {
            RestoreLists(*record, master);
        }
        CheckDailyEventExpire(*record);
    }
}

void CachingManager::CheckDailyEventExpire(EventApiData& record) {
    const EventMasterData* master = GetEventMasterData(record.eventId);
    // A record whose event is closed or has no widget is left as it was.
    if (!master || master->widget == 0) return;
    RenewEventRecord(record, mGameCache->formerPeriods.quilt, *master, TimeManager::ServerTimeWithoutLogin());
}

} // namespace game
