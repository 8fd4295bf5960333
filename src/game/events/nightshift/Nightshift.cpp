#include "game/events/nightshift/Nightshift.h"

#include "game/events/EventRewards.h"
#include "game/events/nightshift/UIEventNightShiftPopup.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/save/quests/QuestManager.h"
#include "game/tables/lookups/Indexing.h"
#include "game/tables/rows/EventRows.h"
#include "game/ui/windows/UIManager.h"

namespace game {

using namespace NightshiftProgress;

NightshiftQuest GetNightshiftQuest(const EventApiData& progress, size_t lantern) {
    const RowRef<EventNightShiftQuestTable> day = TableStore::GetNullableData<EventNightShiftQuestTable>(progress.last);
    if (!day || lantern >= std::min({day->target.size(), day->require.size(), day->rewardId.size(),
                                     day->rewardCount.size(), kLanterns}))
        return {};
    const std::span<const int64_t> popped = kPoppedToday.Of(progress);
    return {.target = day->target[lantern],
            .popped = lantern < popped.size() ? popped[lantern] : 0,
            .need = day->require[lantern],
            .rewardId = day->rewardId[lantern],
            .rewardCount = day->rewardCount[lantern],
            .isTaken = kQuestsTakenToday.Hold(progress, day->target[lantern])};
}

RowList<EventNightShiftTable> NightshiftRewards() {
    return SortedBy(&EventNightShiftTable::index);
}

bool IsNightshiftRewardReady(const EventNightShiftTable& reward, const EventApiData& progress) {
    return kQuestsDone.Of(progress) >= reward.requireCount && !kRewardsTaken.Hold(progress, reward.index);
}

namespace {

UIEventBasePopup* OpenPopup() {
    return UIManager::Instance()->OpenModalWindow<UIEventNightShiftPopup>();
}

bool HasNews(const EventMasterData& /*master*/, const EventApiData& progress) {
    for (size_t lantern = 0; lantern < kLanterns; ++lantern) {
        if (GetNightshiftQuest(progress, lantern).IsReady()) return true;
    }
    return std::ranges::any_of(TableStore::Rows<EventNightShiftTable>(),
                               [&](const auto& reward) { return IsNightshiftRewardReady(*reward, progress); });
}

void OnStageEnd(EventApiData& progress, StageSuccess success) {
    if (success == StageSuccess::No) return;
    for (size_t lantern = 0; lantern < kLanterns; ++lantern) {
        const int target = GetNightshiftQuest(progress, lantern).target;
        const EventNumber popped{kPoppedToday.list, lantern};
        if (target != 0) popped.Add(progress, QuestManager::Instance()->GetBlockData(target));
    }
}

} // namespace

const EventKind kNightshift{.kind = LimitedEvent::NIGHTSHIFT,
                            .atlas = "event_nightshift",
                            .openPopup = OpenPopup,
                            .hasNews = HasNews,
                            .onStageEnd = OnStageEnd};

bool OnEventNightShiftQuestRewardMessage(const EventNightShiftQuestRewardMsg& message) {
    CachingManager& save = *CachingManager::Instance();
    EventApiData* progress = save.GetTodaysEventData(LimitedEvent::NIGHTSHIFT);
    if (!progress || !message.table || message.table->index != progress->last || message.index < 0) return false;
    const NightshiftQuest quest = GetNightshiftQuest(*progress, message.index);
    if (!quest.IsReady()) return false;
    kQuestsDone.Add(*progress, 1);
    kQuestsTakenToday.Add(*progress, quest.target);
    save.SetEventData(*progress);
    GrantEventReward(progress->eventId, quest.rewardId, quest.rewardCount, TellAnalytics::No);
    return true;
}

bool OnEventNightShiftRewardMessage(const EventNightShiftRewardMsg& message) {
    CachingManager& save = *CachingManager::Instance();
    EventApiData* progress = save.GetTodaysEventData(LimitedEvent::NIGHTSHIFT);
    if (!progress || !message.table || !IsNightshiftRewardReady(*message.table, *progress)) return false;
    kRewardsTaken.Add(*progress, message.table->index);
    save.SetEventData(*progress);
    GrantEventReward(progress->eventId, message.table->rewardId, message.table->rewardCount, TellAnalytics::No);
    return true;
}

} // namespace game
