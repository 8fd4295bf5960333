#include "game/events/wake/Wake.h"

#include "game/events/EventRewards.h"
#include "game/events/wake/UIEventWakePopup.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/tables/lookups/Indexing.h"
#include "game/tables/rows/EventRows.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/windows/UIManager.h"

namespace game {

using namespace WakeProgress;

namespace {

UIEventBasePopup* OpenPopup() {
    return UIManager::Instance()->OpenModalWindow<UIEventWakePopup>();
}

bool IsRewardReady(const EventWakeTable& reward, const EventApiData& progress) {
    return progress.last >= reward.requireCount && !kRewardsTaken.Hold(progress, reward.requireCount);
}

bool HasNews(const EventMasterData& /*master*/, const EventApiData& progress) {
    const auto isCharged = [&](const auto& mission) { return BatteryState(mission, progress) == ClaimState::Ready; };
    const auto isReady = [&](const auto& reward) { return IsRewardReady(*reward, progress); };
    return std::ranges::any_of(WakeMissions::Instance()->all, isCharged) ||
           std::ranges::any_of(TableStore::Rows<EventWakeTable>(), isReady);
}

} // namespace

const EventKind kWake{.kind = LimitedEvent::WAKE, .atlas = "event_wake", .openPopup = OpenPopup, .hasNews = HasNews};

ClaimState BatteryState(const SpecialMissionEventData& mission, const EventApiData& progress) {
    constexpr int kChargedFrom = 3;
    if (mission.isComplete || kBatteriesToday.Hold(progress, mission.id)) return ClaimState::Taken;
    return mission.grade >= kChargedFrom ? ClaimState::Ready : ClaimState::NotYet;
}

RowList<EventWakeTable> WakeRewards() {
    return SortedBy(&EventWakeTable::index);
}

bool IsAwake(const EventApiData& progress) {
    const RowList<EventWakeTable> rewards = WakeRewards();
    return !rewards.empty() && progress.last >= rewards.back()->requireCount;
}

bool OnEventWakeMessage(const EventWakeMsg& message) {
    CachingManager& save = *CachingManager::Instance();
    EventApiData* progress = save.GetTodaysEventData(LimitedEvent::WAKE);
    if (!progress || !message.table || message.table->type != kWakeGacha) return false;
    const auto& missions = WakeMissions::Instance()->all;
    const auto mission = std::ranges::find(missions, message.stageId, &SpecialMissionEventData::id);
    if (mission == missions.end() || BatteryState(*mission, *progress) != ClaimState::Ready) return false;
    kBatteriesToday.Add(*progress, message.stageId);
    save.SetEventData(*progress);
    GrantEventReward(progress->eventId, message.table->itemId, message.table->count, TellAnalytics::No);
    return true;
}

bool OnEventWakeRewardMessage(const EventWakeRewardMsg& message) {
    CachingManager& save = *CachingManager::Instance();
    EventApiData* progress = save.GetTodaysEventData(LimitedEvent::WAKE);
    if (!progress || !message.table || !IsRewardReady(*message.table, *progress)) return false;
    kRewardsTaken.Add(*progress, message.table->requireCount);
    save.SetEventData(*progress);
    GrantEventReward(progress->eventId, message.table->rewardId, message.table->rewardCount, TellAnalytics::No);
    return true;
}

} // namespace game
