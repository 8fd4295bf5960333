/*
 * Reads and writes the lists of numbers that make up an event's progress, with each access checked
 * against the sizes present. The readers and the setters of single values share
 * GetEventFirstArryValueList for that check, and only the last functions add numbers or lists.
 */
#include "game/save/events/EventProgress.h"

#include "game/protocol/PlayerRecords.h"

namespace game {
inline namespace EventDataExtensions {

// The span looks into the record itself, so it must not be used after that list has grown or been
// replaced.
std::span<const int64_t> GetEventFirstArryValueList(const EventApiData& eventData, size_t list) {
    return list < eventData.data.size() ? std::span<const int64_t>(eventData.data[list]) : std::span<const int64_t>();
}

int64_t GetEventValue(const EventApiData& eventData, size_t list, size_t place) {
    const std::span<const int64_t> values = GetEventFirstArryValueList(eventData, list);
    return place < values.size() ? values[place] : 0;
}

void SetEventDataValue(EventApiData& eventData, size_t list, size_t place, int64_t value) {
    if (place < GetEventFirstArryValueList(eventData, list).size()) eventData.data[list][place] = value;
}

void SetEventFirstArryValueList(EventApiData& eventData, size_t list, int64_t value) {
    if (list < eventData.data.size()) std::ranges::fill(eventData.data[list], value);
}

void ClearEventFirstArryValueList(EventApiData& eventData, size_t list) {
    if (list < eventData.data.size()) eventData.data[list].clear();
}

void AddEventDataValue(EventApiData& eventData, size_t list, int64_t value) {
    if (list < eventData.data.size()) eventData.data[list].push_back(value);
}

void SetEventFirstArryValueList(EventApiData& eventData, size_t list, std::vector<int64_t> values) {
    if (eventData.data.empty()) return;
    // Setting list 3 where there are two makes four, with list 2 empty.
    SetEventDetailedData(eventData, list + 1);
    eventData.data[list] = std::move(values);
}

void SetEventDetailedData(EventApiData& eventData, size_t count) {
    if (eventData.data.size() < count) eventData.data.resize(count);
}

} // namespace EventDataExtensions
} // namespace game
