/*
 * Holds the rules of the wake event: when a battery can be claimed, when the clock is awake, and
 * what each command accepts. BatteryState decides for the news check and the battery command
 * alike, so the two agree on what is ready. The gauge in `last` serves both the milestone rewards
 * and IsAwake.
 */
#include "game/events/wake/Wake.h"

#include "game/events/EventMilestones.h"
#include "game/events/wake/UIEventWakePopup.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/tables/rows/EventRows.h"
#include "game/tables/rows/ItemRows.h"

namespace game {

using namespace WakeProgress;

namespace {

bool HasNews(const EventApiData& progress) {
    const auto isCharged = [&](const auto& mission) { return BatteryState(mission, progress) == ClaimState::Ready; };
    return std::ranges::any_of(WakeMissions::Instance()->all, isCharged) || kWakeRewards.IsAnyReady(progress);
}

} // namespace

const EventKind kWake{.kind = LimitedEvent::WAKE,
                      .atlas = "event_wake",
                      .openPopup = UIEventBasePopup::Open<UIEventWakePopup>,
                      .hasNews = HasNews};

// Taken rewards are marked by requireCount, so two rows with the same count would share one mark.
const EventMilestones<EventWakeTable> kWakeRewards{
    .kind = LimitedEvent::WAKE,
    .count = [](const EventApiData& progress) -> int64_t { return progress.last; },
    .taken = kRewardsTaken,
    .takenBy = &EventWakeTable::requireCount,
    .tell = TellAnalytics::No};

// Taken outranks the grade: grade 2 is NotYet and grade 3 is Ready, but either is Taken once the
// mission is complete or its id is held.
ClaimState BatteryState(const SpecialMissionEventData& mission, const EventApiData& progress) {
    constexpr int kChargedFrom = 3;
    if (mission.isComplete || kBatteriesToday.Hold(progress, mission.id)) return ClaimState::Taken;
    return mission.grade >= kChargedFrom ? ClaimState::Ready : ClaimState::NotYet;
}

bool IsAwake(const EventApiData& progress) {
    const RowList<EventWakeTable> rewards = kWakeRewards.Rewards();
    // Relies on the last row having the highest count: with rewards at 10, 20 and 30, the clock is
    // awake from 30. An empty table leaves it asleep.
    return !rewards.empty() && progress.last >= rewards.back()->requireCount;
}

bool OnEventWakeMessage(const EventWakeMsg& message) {
    CachingManager& save = *CachingManager::Instance();
    EventApiData* progress = save.GetTodaysEventData(LimitedEvent::WAKE);
    if (!progress || !message.table || message.table->type != kWakeGacha) return false;
    const auto& missions = WakeMissions::Instance()->all;
    const auto mission = std::ranges::find(missions, message.stageId, &SpecialMissionEventData::id);
    // An unknown id has to be ruled out first, since the end of the list can't be read as a
    // mission.
    if (mission == missions.end() || BatteryState(*mission, *progress) != ClaimState::Ready) return false;
    // Marked before the prize is granted, so a repeated command finds the battery Taken.
    kBatteriesToday.Add(*progress, message.stageId);
    save.SetEventData(*progress);
    GrantEventReward(progress->eventId, message.table->itemId, message.table->count, TellAnalytics::No);
    return true;
}

bool OnEventWakeRewardMessage(const EventWakeRewardMsg& message) {
    return kWakeRewards.Take(message.table);
}

} // namespace game
