/*
 * Fills the day's chests with popped blocks and pays out the full ones. The chests and their
 * counts are parallel lists joined by place, whereas the opened chests are listed by `index`. A
 * won stage adds to the counts, TreasureState derives each chest's state from them, and both the
 * news mark and the command handler go by that state. The prize arrives with the message; the
 * handler doesn't draw it.
 */
#include "game/events/treasure/Treasure.h"

#include "game/events/EventRewards.h"
#include "game/events/treasure/UIEventTreasurePopup.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/save/quests/QuestManager.h"
#include "game/tables/rows/EventRows.h"
#include "game/tables/rows/ItemRows.h"

namespace game {

using namespace TreasureProgress;

// Finds the chest's place and reads the count there. With chests 7, 3, 9 and counts 12, 0, 40,
// chest 9 gives 40; chest 5 isn't found, its place becomes 3, past the end, and the answer is 0.
int64_t TreasureCount(const EventTreasureTable& box, const EventApiData& progress) {
    const std::span<const int64_t> boxes = kBoxes.Of(progress);
    const size_t place = std::ranges::find(boxes, box.index) - boxes.begin();
    const std::span<const int64_t> popped = kPoppedToday.Of(progress);
    return place < popped.size() ? popped[place] : 0;
}

BoxState TreasureState(const EventTreasureTable& box, const EventApiData& progress) {
    // Must come before the count, which stays at or above `require` after the opening and would
    // make the chest look full again.
    if (kOpenedToday.Hold(progress, box.index)) return BoxState::REWARDED;
    return TreasureCount(box, progress) >= box.require ? BoxState::COMPLETE : BoxState::PROGRESS;
}

namespace {

bool HasNews(const EventApiData& progress) {
    return std::ranges::any_of(TableStore::Rows<EventTreasureTable>(),
                               [&](const auto& box) { return TreasureState(*box, progress) == BoxState::COMPLETE; });
}

// Changes just the record it is given and doesn't save it. A lost stage adds nothing.
void OnStageEnd(EventApiData& progress, StageSuccess success) {
    if (success == StageSuccess::No) return;
    const std::span<const int64_t> boxes = kBoxes.Of(progress);
    for (size_t place = 0; place < boxes.size(); ++place) {
        const EventNumber popped{kPoppedToday.list, place};
        // A 0 stands for a place without a chest.
        if (boxes[place] != 0)
            popped.Add(progress, QuestManager::Instance()->GetBlockData(static_cast<int>(boxes[place])));
    }
}

} // namespace

const EventKind kTreasure{.kind = LimitedEvent::TREASURE,
                          .atlas = "event_treasure",
                          .openPopup = UIEventBasePopup::Open<UIEventTreasurePopup>,
                          .hasNews = HasNews,
                          .onStageEnd = OnStageEnd};

bool OnEventTreasureMessage(const EventTreasureMsg& message) {
    CachingManager& save = *CachingManager::Instance();
    EventApiData* progress = save.GetTodaysEventData(LimitedEvent::TREASURE);
    const RowRef<EventTreasureTable> box = TableStore::GetNullableData<EventTreasureTable>(message.type);
    // The null tests stand before TreasureState, which needs both the chest and the progress.
    if (!progress || !message.table || !box || TreasureState(*box, *progress) != BoxState::COMPLETE) return false;
    // From here on the chest counts as REWARDED, so a repeated message is refused.
    kOpenedToday.Add(*progress, box->index);
    save.SetEventData(*progress);
    GrantEventReward(progress->eventId, message.table->itemId, message.table->count);
    return true;
}

} // namespace game
