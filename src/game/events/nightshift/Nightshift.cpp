/*
 * Keeps the progress of the lantern event: blocks popped in a won stage are added to the lanterns
 * of the day, a lit lantern is claimed once, and each claim counts toward the further rewards.
 * GetNightshiftQuest joins the day's table row with the saved numbers, and the news check, the
 * stage count and the claim all read through it, so they agree on the day and on what is ready.
 */
#include "game/events/nightshift/Nightshift.h"

#include "game/events/EventMilestones.h"
#include "game/events/nightshift/UIEventNightShiftPopup.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/save/quests/QuestManager.h"
#include "game/tables/rows/EventRows.h"

namespace game {

using namespace NightshiftProgress;

NightshiftQuest GetNightshiftQuest(const EventApiData& progress, size_t lantern) {
    const RowRef<EventNightShiftQuestTable> day = TableStore::GetNullableData<EventNightShiftQuestTable>(progress.last);
    // The row's lists run in parallel, so the shortest one sets the limit. If one of them has two
    // entries, lantern 2 comes back blank, and a blank quest is never ready because its need is 0.
    if (!day || lantern >= std::min({day->target.size(), day->require.size(), day->rewardId.size(),
                                     day->rewardCount.size(), kLanterns}))
        return {};
    // The saved list can be shorter than the day's lanterns; a count that isn't there yet reads as
    // 0.
    const std::span<const int64_t> popped = kPoppedToday.Of(progress);
    return {.target = day->target[lantern],
            .popped = lantern < popped.size() ? popped[lantern] : 0,
            .need = day->require[lantern],
            .rewardId = day->rewardId[lantern],
            .rewardCount = day->rewardCount[lantern],
            .isTaken = kQuestsTakenToday.Hold(progress, day->target[lantern])};
}

namespace {

bool HasNews(const EventApiData& progress) {
    for (size_t lantern = 0; lantern < kLanterns; ++lantern) {
        if (GetNightshiftQuest(progress, lantern).IsReady()) return true;
    }
    return kNightshiftRewards.IsAnyReady(progress);
}

void OnStageEnd(EventApiData& progress, StageSuccess success) {
    if (success == StageSuccess::No) return;
    for (size_t lantern = 0; lantern < kLanterns; ++lantern) {
        const int target = GetNightshiftQuest(progress, lantern).target;
        // The count sits at the lantern's own place in the list, which is where GetNightshiftQuest
        // reads it.
        const EventNumber popped{kPoppedToday.list, lantern};
        if (target != 0) popped.Add(progress, QuestManager::Instance()->GetBlockData(target));
    }
}

} // namespace

const EventKind kNightshift{.kind = LimitedEvent::NIGHTSHIFT,
                            .atlas = "event_nightshift",
                            .openPopup = UIEventBasePopup::Open<UIEventNightShiftPopup>,
                            .hasNews = HasNews,
                            .onStageEnd = OnStageEnd};

const EventMilestones<EventNightShiftTable> kNightshiftRewards{
    .kind = LimitedEvent::NIGHTSHIFT,
    .count = [](const EventApiData& progress) { return kQuestsDone.Of(progress); },
    .taken = kRewardsTaken,
    .takenBy = &EventNightShiftTable::index,
    .tell = TellAnalytics::No};

bool OnEventNightShiftQuestRewardMessage(const EventNightShiftQuestRewardMsg& message) {
    CachingManager& save = *CachingManager::Instance();
    EventApiData* progress = save.GetTodaysEventData(LimitedEvent::NIGHTSHIFT);
    // A row from another day no longer matches `last`, so a lantern number can't be applied to the
    // wrong day's quests. A negative index is refused here, before it is converted to the unsigned
    // lantern number.
    if (!progress || !message.table || message.table->index != progress->last || message.index < 0) return false;
    const NightshiftQuest quest = GetNightshiftQuest(*progress, message.index);
    if (!quest.IsReady()) return false;
    kQuestsDone.Add(*progress, 1);
    // From here on GetNightshiftQuest reports the lantern as taken, so the same message sent again
    // fails at IsReady.
    kQuestsTakenToday.Add(*progress, quest.target);
    save.SetEventData(*progress);
    GrantEventReward(progress->eventId, quest.rewardId, quest.rewardCount, TellAnalytics::No);
    return true;
}

bool OnEventNightShiftRewardMessage(const EventNightShiftRewardMsg& message) {
    return kNightshiftRewards.Take(message.table);
}

} // namespace game
