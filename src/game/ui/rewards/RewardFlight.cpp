#include "game/ui/rewards/RewardFlight.h"

#include "game/frame/UIEvent.h"

#include <map>

namespace game {
namespace {

std::map<int, int64_t> sWaiting; // By item.

} // namespace

WaitingReward::WaitingReward(int itemId, int64_t quantity) : mItemId(itemId), mQuantity(quantity) {
    sWaiting[mItemId] += mQuantity;
}

WaitingReward::~WaitingReward() {
    sWaiting[mItemId] -= mQuantity;
}

int64_t WaitingReward::CountOf(int itemId) {
    const auto waiting = sWaiting.find(itemId);
    return waiting == sWaiting.end() ? 0 : waiting->second;
}

void WaitingReward::FlyFrom(Vec2 worldPosition) {
    if (mQuantity == 0) return;
    // They wait until the purse has heard of them, since it may come only now, with its number from before.
    UIEvent::Invoke<EventRewardFlies>({mItemId, mQuantity, worldPosition});
    sWaiting[mItemId] -= std::exchange(mQuantity, 0);
}

} // namespace game
