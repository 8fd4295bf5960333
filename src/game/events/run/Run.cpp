/*
 * Decides which goals of the run are reached, taken or next, and pays out their rewards. A goal is
 * reached by the best cleared normal stage, while the taken goals are kept by `index` in the
 * event's saved progress. The popup and the news mark read these same answers, and the command
 * handler checks them again before it grants anything.
 */
#include "game/events/run/Run.h"

#include "game/events/EventRewards.h"
#include "game/events/run/UIEventRunPopup.h"
#include "game/frame/UIEvent.h"
#include "game/protocol/PlayerRecords.h"
#include "game/protocol/RewardItem.h"
#include "game/save/CachingManager.h"
#include "game/tables/lookups/Indexing.h"
#include "game/tables/rows/EventRows.h"

namespace game {

using namespace RunProgress;

RowList<EventRunTable> RunGoals() {
    return SortedBy(&EventRunTable::step);
}

// Walks back from the end to the last taken goal, so an untaken goal before it is passed over.
// With four goals, of which the first and third are taken, it stops at 3, the fourth goal.
size_t NextRunGoal(const EventApiData& progress) {
    const RowList<EventRunTable> goals = RunGoals();
    size_t next = goals.size();
    while (next > 0 && !kGoalsTaken.Hold(progress, goals[next - 1]->index)) --next;
    return next;
}

bool IsRunGoalReached(const EventRunTable& goal) {
    return CachingManager::ConvertStageNum(CachingManager::Instance()->GetBestClearStageNormal()) >= goal.stage;
}

std::vector<RewardItem> RunRewards(const EventRunTable& goal) {
    std::vector<RewardItem> rewards;
    // Ids and counts are parallel lists; an entry without its partner in the other list is
    // dropped.
    for (size_t place = 0; place < std::min(goal.rewardId.size(), goal.rewardCount.size()); ++place)
        rewards.push_back({.itemId = goal.rewardId[place], .quantity = goal.rewardCount[place]});
    return rewards;
}

namespace {

bool HasNews(const EventApiData& progress) {
    return std::ranges::any_of(TableStore::Rows<EventRunTable>(), [&](const auto& goal) {
        return IsRunGoalReached(*goal) && !kGoalsTaken.Hold(progress, goal->index);
    });
}

} // namespace

const EventKind kRun{.kind = LimitedEvent::RUN,
                     .atlas = "event_run",
                     .openPopup = UIEventBasePopup::Open<UIEventRunPopup>,
                     .hasNews = HasNews,
                     .onStageEnd = nullptr};

bool OnEventRunMessage(const EventRunMsg& message) {
    CachingManager& save = *CachingManager::Instance();
    EventApiData* progress = save.GetTodaysEventData(LimitedEvent::RUN);
    if (!progress || !message.table || !IsRunGoalReached(*message.table)) return false;
    const EventRunTable& goal = *message.table;
    if (kGoalsTaken.Hold(*progress, goal.index)) return false;

    // Marked and saved before the rewards are granted, so that the check above refuses a second
    // message for the same goal.
    kGoalsTaken.Add(*progress, goal.index);
    save.SetEventData(*progress);
    for (const RewardItem& reward : RunRewards(goal))
        GrantEventReward(progress->eventId, reward.itemId, reward.quantity);
    UIEvent::Invoke<EventGoodsChange>();
    return true;
}

} // namespace game
