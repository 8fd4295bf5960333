#pragma once

#include "game/events/EventKinds.h"
#include "game/save/events/EventProgress.h"
#include "game/tables/RowRef.h"

namespace game {

struct EventFortuneTable;
struct GachaTable;

// Fortune cookies. Each advertisement cracks one, and each cookie of a day holds better prizes than the one before. The
// next comes after a wait of so many seconds, which is the event's first parameter.

extern const EventKind kFortune;

namespace FortuneProgress {

constexpr EventNumber kNextComesAt{1, 0};

} // namespace FortuneProgress

/// In order.
RowList<EventFortuneTable> FortuneLevels();
/// From 1 on.
int FortuneLevelNumber(const EventFortuneTable& level);
int FortuneLevelsOpened(const EventApiData& progress);

enum class FortuneState { Cookie, Delivery, SoldOut };
FortuneState FortuneStateOf(const EventApiData& progress);
int64_t SecondsToNextFortune(const EventApiData& progress);

/// What today's next cookie holds. Null if there is none to crack.
RowRef<GachaTable> DrawFortune(int64_t eventId);

bool OnEventFortuneMessage(const struct EventFortuneMsg& message);
/// For an advertisement that was watched, and which may have outlasted the event: cracks the cookie. It refuses, and
/// changes nothing, if the next cookie can't hold this.
struct EventFortuneMsg {
    int64_t eventId = 0;
    RowRef<GachaTable> table;

    static constexpr auto kHandler = OnEventFortuneMessage;
};

} // namespace game
