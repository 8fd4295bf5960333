/*
 * Decides which bingo lines are done and which rewards can be taken, and pays them out. The badge,
 * the popup and the message handler share these same tests on the saved progress, so a reward that
 * is offered is judged by the rule that grants it.
 */
#include "game/events/bingo/Bingo.h"

#include "game/events/EventRewards.h"
#include "game/events/bingo/UIEventBingoPopup.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/EventRows.h"

namespace game {

RowList<EventBingoRewardTable> BingoRewards(const EventApiData& progress) {
    const auto* rewards =
        GameTableManager::Instance()->GetBingoRewardTable(static_cast<int>(BingoCard::kDay.Of(progress)));
    return rewards ? *rewards : RowList<EventBingoRewardTable>();
}

bool IsBingoLineDone(const EventBingoRewardTable& reward, const EventApiData& progress) {
    const auto isDone = [&](int quest) { return BingoCard::kDone.Hold(progress, quest); };
    // all_of is true for an empty list, so a reward without quests would count as done but for the
    // first test.
    return !reward.questList.empty() && std::ranges::all_of(reward.questList, isDone);
}

bool IsBingoRewardReady(const EventBingoRewardTable& reward, const EventApiData& progress) {
    return IsBingoLineDone(reward, progress) && !BingoCard::kRewards.Hold(progress, reward.index);
}

namespace {

bool HasNews(const EventApiData& progress) {
    return std::ranges::any_of(BingoRewards(progress),
                               [&](const auto& reward) { return IsBingoRewardReady(*reward, progress); });
}

} // namespace

const EventKind kBingo{.kind = LimitedEvent::BINGO,
                       .atlas = "event_bingo",
                       .openPopup = UIEventBasePopup::Open<UIEventBingoPopup>,
                       .hasNews = HasNews};

bool OnEventBingoMessage(const EventBingoMsg& message) {
    CachingManager& save = *CachingManager::Instance();
    EventApiData* progress = save.GetTodaysEventData(LimitedEvent::BINGO);
    // The row must belong to the day of the progress, so one picked before midnight is refused on
    // the next day's quilt.
    if (!progress || !message.table || message.table->group != BingoCard::kDay.Of(*progress)) return false;
    if (!IsBingoRewardReady(*message.table, *progress)) return false;
    // Marked and stored before the grant; a repeated message then fails the readiness test.
    BingoCard::kRewards.Add(*progress, message.table->index);
    save.SetEventData(*progress);
    GrantEventReward(progress->eventId, message.table->rewardId, message.table->rewardCount);
    return true;
}

} // namespace game
