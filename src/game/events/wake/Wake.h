#pragma once

#include "game/events/EventKinds.h"
#include "game/frame/Singleton.h"
#include "game/save/events/EventProgress.h"
#include "game/tables/RowRef.h"
#include "game/ui/rewards/RewardCell.h"

namespace game {

template <class Row> struct EventMilestones;
struct EventWakeTable;
struct GachaTable;

// Wake the clock. Its gauge rises to rewards that wait there for the whole event. Beside it lie batteries: each is
// charged by a special mission, and pays one prize a day.

extern const EventKind kWake;
/// What the batteries draw from.
constexpr int kWakeGacha = 1001;

namespace WakeProgress {

// The gauge is `last`.
constexpr EventNumbers kBatteriesToday{1}; ///< By their missions' ids.
constexpr EventNumbers kRewardsTaken{2};   ///< By `requireCount`.

} // namespace WakeProgress

struct SpecialMissionEventData {
    int16_t id = 0;
    int16_t grade = 0; ///< Above 2 the battery is charged.
    bool isComplete = false;
};

/// The missions that charge the batteries, in order. Nothing in the game sets any yet, nor does anything raise the
/// gauge.
class WakeMissions : public Singleton<WakeMissions> {
public:
    std::vector<SpecialMissionEventData> all;
};

ClaimState BatteryState(const SpecialMissionEventData& mission, const EventApiData& progress);

/// On the gauge, in order.
extern const EventMilestones<EventWakeTable> kWakeRewards;
/// Whether the gauge has come to its end.
bool IsAwake(const EventApiData& progress);

// Each command refuses, and changes nothing, if the event is over or what it asks for isn't earned.

bool OnEventWakeMessage(const struct EventWakeMsg& message);
/// Takes the prize of a battery.
struct EventWakeMsg {
    int16_t stageId = 0; ///< The mission's id.
    RowRef<GachaTable> table;

    static constexpr auto kHandler = OnEventWakeMessage;
};

bool OnEventWakeRewardMessage(const struct EventWakeRewardMsg& message);
struct EventWakeRewardMsg {
    RowRef<EventWakeTable> table;

    static constexpr auto kHandler = OnEventWakeRewardMessage;
};

} // namespace game
