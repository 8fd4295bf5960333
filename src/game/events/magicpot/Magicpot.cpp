/*
 * Keeps the rules of the bubbling pot: what a prize costs, how far today's missions have come, and
 * when potions are earned or spent. Winning a stage adds its crashed blocks to the event's saved
 * numbers. GetPotMission turns those numbers into a state, which the popup, the news check and the
 * claim command all share. Both commands check everything first, then change the progress and save
 * it.
 */
#include "game/events/magicpot/Magicpot.h"

#include "game/events/EventRewards.h"
#include "game/events/magicpot/UIEventMagicpotPopup.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/save/Settings.h"
#include "game/save/quests/QuestManager.h"
#include "game/tables/rows/EventRows.h"
#include "game/tables/rows/ItemRows.h"

namespace game {

using namespace MagicpotProgress;

int MagicpotPrice(int pot) {
    // A pot without a row costs 9999 instead of failing, so callers can compare prices without a
    // null check.
    constexpr int kNotForSale = 9999;
    const RowRef<EventMagicpotTable> row = TableStore::GetNullableData<EventMagicpotTable>(pot);
    return row ? row->gachaPrice : kNotForSale;
}

PotMissionState GetPotMission(PotMission mission, const EventApiData& progress) {
    constexpr int kAdsADay = 3;
    if (mission == PotMission::Ads) {
        // The count is capped, so a fourth advertisement would still read 3 of 3 and leave none
        // below zero.
        const int64_t seen = std::min<int64_t>(kAdsToday.Of(progress), kAdsADay);
        return {.done = seen, .need = kAdsADay, .isReady = seen < kAdsADay, .isComplete = seen >= kAdsADay};
    }
    // The steps all count the same blocks, so they rise.
    const std::vector<int>& steps = Settings().eMagicpotRequire;
    // Without steps the mission counts as complete, at 0 of 0. This has to come first, because
    // steps.back() below needs at least one entry.
    if (steps.empty()) return {.isComplete = true};
    const int64_t taken = kStepsTakenToday.Of(progress);
    const bool isComplete = taken >= std::ssize(steps);
    // With steps {10, 25}, nothing taken asks for 10 blocks and one taken asks for 25, out of the
    // same daily count. With both taken, the last step stays on show as 25 of 25.
    const int need = isComplete ? steps.back() : steps[taken];
    const int64_t done = isComplete ? need : kBlocksToday.Of(progress);
    // An open step's done isn't capped: 40 blocks against 25 gives 40 of 25. The step number
    // starts at 1 and stops at the number of steps.
    return {.done = done,
            .need = need,
            .step = static_cast<int>(std::min<int64_t>(taken + 1, std::ssize(steps))),
            .isReady = !isComplete && done >= need,
            .isComplete = isComplete};
}

namespace {

bool HasNews(const EventApiData& progress) {
    const int64_t reagent = kReagent.Of(progress);
    // A pot priced at 0 would otherwise be news to a player without potions, hence the test for
    // more than 0.
    return GetPotMission(PotMission::Blocks, progress).isReady ||
           std::ranges::any_of(TableStore::Rows<EventMagicpotTable>(),
                               [&](const auto& pot) { return reagent > 0 && reagent >= pot->gachaPrice; });
}

void OnStageEnd(EventApiData& progress, StageSuccess success) {
    if (success == StageSuccess::No) return;
    constexpr int64_t kMostBlocks = 32767;
    const int64_t blocks = kBlocksToday.Of(progress) + QuestManager::Instance()->GetCrashBlockCount();
    // The sum is made in 64 bits and then capped, so 32760 and 20 more become 32767.
    kBlocksToday.Set(progress, std::min(blocks, kMostBlocks));
}

} // namespace

const EventKind kMagicpot{.kind = LimitedEvent::MAGICPOT,
                          .atlas = "event_magicpot",
                          .openPopup = UIEventBasePopup::Open<UIEventMagicpotPopup>,
                          .hasNews = HasNews,
                          .onStageEnd = OnStageEnd};

bool OnEventMagicPotMessage(const EventMagicPotMsg& message) {
    CachingManager& save = *CachingManager::Instance();
    EventApiData* progress = GetTodaysEventData(message.eventId);
    const int price = MagicpotPrice(message.type);
    if (!progress || !message.table || kReagent.Of(*progress) < price) return false;
    kReagent.Add(*progress, -price);
    save.SetEventData(*progress);
    GrantEventReward(progress->eventId, message.table->itemId, message.table->count);
    return true;
}

bool OnEventMagicPotAddMessage(const EventMagicPotAddMsg& message) {
    CachingManager& save = *CachingManager::Instance();
    if (message.type == PotMission::Blocks && !save.GetEventMasterData(message.eventId)) return false;
    EventApiData* progress = GetTodaysEventData(message.eventId);
    // Readiness is worked out again from the progress, whatever the popup showed. With steps {10,
    // 25} and 30 blocks, two claims in a row succeed and the third is refused.
    if (!progress || !GetPotMission(message.type, *progress).isReady) return false;
    (message.type == PotMission::Blocks ? kStepsTakenToday : kAdsToday).Add(*progress, 1);
    kReagent.Add(*progress, Settings().eMagicpotCount);
    save.SetEventData(*progress);
    return true;
}

} // namespace game
