#pragma once

#include "game/frame/Game.h"

namespace game {

struct EventApiData;
struct EventMasterData;

/// How a player begins this event. What each number means stands in the event's folder, in game/events/.
EventApiData NewEventRecord(const EventMasterData& master);
/// Gives what each day brings and takes back what was the old day's, if the record is of an earlier day.
/// `now` becomes the time of its last change. `formerQuilt` keeps the last day of a `BINGO`.
void RenewEventRecord(EventApiData& record, EventApiData& formerQuilt, const EventMasterData& master, int64_t now);
/// The player changes the time zone: see `DayEndThere`.
void MoveEventDay(EventApiData& record, int64_t today, int64_t later);

} // namespace game
