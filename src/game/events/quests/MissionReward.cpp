/*
 * Pays out a batch of missions and presents the result as one set. TakeRewards claims each mission
 * and books its item; the handler then adds to the capsule event's count, refreshes the saved
 * data, and shows and logs what was gained. If nothing could be taken, a dialog says so and those
 * later steps are skipped.
 */
#include "game/events/quests/MissionReward.h"

#include "game/analytics/LogManager.h"
#include "game/events/capsule/Capsule.h"
#include "game/frame/UIEvent.h"
#include "game/protocol/RewardItem.h"
#include "game/save/CachingManager.h"
#include "game/save/quests/QuestManager.h"
#include "game/tables/TableStore.h"
#include "game/ui/rewards/Rewards.h"
#include "game/ui/windows/UIWindowDialogCommon.h"

namespace game {
namespace {

std::vector<RewardItem> TakeRewards(const std::vector<int>& missions) {
    CachingManager& save = *CachingManager::Instance();
    std::vector<RewardItem> rewards;
    for (const int mission : missions) {
        // The claim comes before the item is added, so a mission that is turned down gives nothing
        // and doesn't stop the others.
        if (!QuestManager::Instance()->QuestChageReward(mission)) continue;
        const auto quest = TableStore::GetData<QuestTable>(mission);
        save.AddItem(quest->rewardId, quest->rewardcount);
        save.AddCommonItemLogCache(LogSubType::QUEST_REWARD, quest->rewardId, quest->rewardcount, mission);
        // Equal items are merged for the window: 100 and then 50 of one item become a single entry
        // of 150. The item log above still gets a line for each mission.
        const auto same = std::ranges::find(rewards, quest->rewardId, &RewardItem::itemId);
        if (same != rewards.end()) same->quantity += quest->rewardcount;
        else rewards.push_back({.itemId = quest->rewardId, .quantity = quest->rewardcount});
    }
    return rewards;
}

void CountForCapsules(size_t missions) {
    CachingManager& save = *CachingManager::Instance();
    EventApiData* capsules = save.GetTodaysEventData(LimitedEvent::CAPSULE);
    if (!capsules) return;
    CapsuleProgress::kQuestsToday.Add(*capsules, static_cast<int64_t>(missions));
    save.SetEventData(*capsules);
}

} // namespace

bool OnMissionRewardMessage(const MissionRewardMsg& message) {
    if (message.indexArray.empty()) return false;
    const std::vector<RewardItem> rewards = TakeRewards(message.indexArray);
    // An accepted mission adds or enlarges an entry, so an empty list means that all were turned
    // down.
    if (rewards.empty()) {
        UIWindowDialogCommon::Open(DialogButtonOptionType::EdgeAndButtonOne, TextId::NoRewardsToClaim);
        return false;
    }
    CountForCapsules(message.indexArray.size());
    CachingManager::Instance()->ExpireDataRefresh(); // After a journey the next day's missions have waited for this.
    UIUtils::ShowRewards(rewards);
    UIEvent::Invoke<EventGoodsChange>();
    for (const RewardItem& reward : rewards) LogManager::RewardItemLogSend(reward, "Quest");
    return true;
}

} // namespace game
