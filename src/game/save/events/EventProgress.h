#pragma once

#include "game/frame/Game.h"

#include <span>

namespace game {

struct EventApiData;

// The player's progress in a timed event is a list of lists of numbers, and each kind of event decides what they mean.

inline namespace EventDataExtensions {

// What is missing reads as 0 or as an empty list, and is not written.

std::span<const int64_t> GetEventFirstArryValueList(const EventApiData& eventData, size_t list);
int64_t GetEventValue(const EventApiData& eventData, size_t list, size_t place);
void SetEventDataValue(EventApiData& eventData, size_t list, size_t place, int64_t value);
/// Gives every number of the list this value.
void SetEventFirstArryValueList(EventApiData& eventData, size_t list, int64_t value);
void ClearEventFirstArryValueList(EventApiData& eventData, size_t list);

// These let it grow.

/// Nothing happens beyond the last list.
void AddEventDataValue(EventApiData& eventData, size_t list, int64_t value);
/// Takes the list's place, with empty lists before it where there are none. Nothing happens if there is no list at all.
void SetEventFirstArryValueList(EventApiData& eventData, size_t list, std::vector<int64_t> values);
/// From now on there are at least so many lists.
void SetEventDetailedData(EventApiData& eventData, size_t count);

} // namespace EventDataExtensions

/// Gives a number of the progress its name: `constexpr EventNumber kTickets{1, 2};` `kTickets.Add(progress, -1);`
struct EventNumber {
    size_t list;
    size_t place;

    int64_t Of(const EventApiData& progress) const { return GetEventValue(progress, list, place); }
    void Set(EventApiData& progress, int64_t value) const { SetEventDataValue(progress, list, place, value); }
    void Add(EventApiData& progress, int64_t value) const { Set(progress, Of(progress) + value); }
};

/// The same for a list that grows, such as that of the prizes taken.
struct EventNumbers {
    size_t list;

    std::span<const int64_t> Of(const EventApiData& progress) const {
        return GetEventFirstArryValueList(progress, list);
    }
    bool Hold(const EventApiData& progress, int64_t value) const {
        return std::ranges::find(Of(progress), value) != Of(progress).end();
    }
    void Add(EventApiData& progress, int64_t value) const { AddEventDataValue(progress, list, value); }
};

} // namespace game
