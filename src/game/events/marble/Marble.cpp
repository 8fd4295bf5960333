/*
 * Holds the rules of the dice trail and settles each throw against the saved progress. Stages add
 * missiles, missiles earn tickets, tickets give dice, and a throw turns a die into a move, perhaps
 * a lap, and whatever lies on the last cell. MarbleBoard fixes the order of the cells, and
 * positions are places in that order. The popup works out its walk from the same board and
 * position, so what it plays matches what is saved here.
 */
#include "game/events/marble/Marble.h"

#include "game/events/EventMilestones.h"
#include "game/events/marble/MarbleWalk.h"
#include "game/events/marble/UIEventMarblePopup.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/save/Settings.h"
#include "game/save/quests/QuestManager.h"
#include "game/tables/lookups/Indexing.h"
#include "game/tables/rows/EventRows.h"

namespace game {

using namespace MarbleProgress;

TicketRules MarbleTickets() {
    return {.kind = LimitedEvent::MARBLE,
            .gathered = kMissilesToday,
            .taken = kTicketsTakenToday,
            .inHand = kDiceLeft,
            .needed = Settings().eMarbleRequire,
            .shown = Settings().eMarbleProvision};
}

RowList<EventMarbleBoard> MarbleBoard() {
    return SortedBy(&EventMarbleBoard::index);
}

int MarblePosition(const RowList<EventMarbleBoard>& board, const EventApiData& progress) {
    // The save keeps a cell's index, while the walk needs its place in the sorted list. With
    // indices 1, 2 and 3, a saved 3 gives position 2. An index that isn't on the board, such as 0
    // before the first throw, gives the start.
    const auto cell = std::ranges::find(board, kCell.Of(progress), [](const auto& row) { return row->index; });
    return cell == board.end() ? 0 : static_cast<int>(cell - board.begin());
}

namespace {

bool HasNews(const EventApiData& progress) {
    return kDiceLeft.Of(progress) > 0 || kMarbleRewards.IsAnyReady(progress) ||
           IsTicketReady(MarbleTickets(), progress);
}

// The result of the stage doesn't matter here: missiles from a lost stage count too.
void OnStageEnd(EventApiData& progress, StageSuccess /*success*/) {
    constexpr int kCountedMissile = 5120;
    kMissilesToday.Add(progress, QuestManager::Instance()->GetBlockData(kCountedMissile));
}

} // namespace

const EventKind kMarble{.kind = LimitedEvent::MARBLE,
                        .atlas = "event_marble",
                        .openPopup = UIEventBasePopup::Open<UIEventMarblePopup>,
                        .hasNews = HasNews,
                        .onStageEnd = OnStageEnd};

const EventMilestones<EventMarble> kMarbleRewards{
    .kind = LimitedEvent::MARBLE,
    .count = [](const EventApiData& progress) -> int64_t { return progress.last; },
    .taken = kRewardsTaken,
    .takenBy = &EventMarble::requireCount};

bool OnEventMarbleMessage(const EventMarbleMsg& message) {
    CachingManager& save = *CachingManager::Instance();
    EventApiData* progress = save.GetTodaysEventData(LimitedEvent::MARBLE);
    const RowList<EventMarbleBoard> board = MarbleBoard();
    if (!progress || board.empty() || kDiceLeft.Of(*progress) < 1) return false;
    // The way is worked out again from the saved cell, so the message needs to carry only the
    // number thrown.
    const MarbleWalk walk = WalkFrom(board, MarblePosition(board, *progress), message.move);
    const EventMarbleBoard& cell = *board[walk.position];
    const int diceFound = cell.cellType == MarbleBoardCellType::DICE ? cell.parameter : 0;
    kCell.Set(*progress, cell.index);
    // The die paid and the dice found are booked together: a cell that gives 2 leaves the player
    // with 1 more than before.
    kDiceLeft.Add(*progress, diceFound - 1);
    kThrows.Add(*progress, 1);
    progress->last += walk.laps;
    save.SetEventData(*progress);
    // Only the cell where the piece comes to rest pays out; those it passed, and arrows that sent
    // it on, give nothing.
    GrantEventReward(progress->eventId, cell.itemId, cell.count, TellAnalytics::No);
    return true;
}

bool OnEventMarbleRewardMessage(const EventMarbleRewardMsg& message) {
    return kMarbleRewards.Take(message.table);
}

bool OnEventMarbleAddMessage(const EventMarbleAddMsg& /*message*/) {
    return TakeTicket(MarbleTickets());
}

} // namespace game
