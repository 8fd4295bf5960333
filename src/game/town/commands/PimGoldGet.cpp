/*
 * Moves gold from residents to the player. Both handlers go through `Collect`, one with a list of
 * a single id, and call back only if somebody gave; the one for several also announces a change of
 * the residents.
 */
#include "game/town/commands/PimGoldGet.h"

#include "game/frame/UIEvent.h"
#include "game/save/CachingManager.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/model/Payment.h"
#include "game/town/model/WorldManager.h"

namespace game {
namespace {

/// Takes it from those who have some, and gives it to the player. Answers who they were.
std::vector<int64_t> Collect(const std::vector<int64_t>& pimIds, std::vector<RewardItem>& received) {
    constexpr int kGold = static_cast<int>(GoodsType::Gold);
    CachingManager& save = *CachingManager::Instance();
    std::vector<int64_t> givers;
    int sum = 0;
    for (const int64_t id : pimIds) {
        PimWrappingData* resident = WorldManager::Instance()->GetPim(id);
        // Unknown, empty-handed and ailing residents are passed over without failing the rest.
        if (!resident || !resident->hasGold() || resident->IsAiling()) continue;
        // With 10 and 20 from two residents and a third one ailing, the sum is 30, booked and
        // logged once.
        sum += resident->mainTable()->resultGold;
        resident->UpdatePimGoldGet();
        givers.push_back(id);
    }
    // Without givers there is no log entry and no event, and `received` stays as it was.
    if (givers.empty()) return givers;
    save.AddGoldCount(sum);
    save.AddCommonItemLogCache(LogSubType::CHARACTER_COLLECT, kGold, sum);
    received = {{.itemId = kGold, .quantity = sum, .total = save.GetGoldCount()}};
    UIEvent::Invoke<EventGoodsChange>();
    return givers;
}

} // namespace

bool OnPimGoldGet(const PimGoldGetMsg& message) {
    std::vector<RewardItem> received;
    if (Collect({message.pimId}, received).empty()) return false;
    if (message.callback) message.callback(message.pimId, received);
    return true;
}

bool OnPimGoldGetAll(const PimGoldGetAllMsg& message) {
    std::vector<RewardItem> received;
    const std::vector<int64_t> givers = Collect(message.pimIds, received);
    if (givers.empty()) return false;
    UIEvent::Invoke<EventPimChange>();
    if (message.callback) message.callback(givers, received);
    return true;
}

} // namespace game
