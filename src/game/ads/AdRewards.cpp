#include "game/ads/AdRewards.h"

#include "game/ads/AdManager.h"
#include "game/frame/UIEvent.h"
#include "game/protocol/RewardItem.h"
#include "game/save/CachingManager.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/rewards/Rewards.h"

namespace game {
namespace {

void Pay(AdApiType type, GoodsType goods, int quantity) {
    const int item = static_cast<int>(goods);
    CachingManager& save = *CachingManager::Instance();
    AdManager::Instance()->CountView(type);
    save.AddItem(item, quantity);
    save.AddCommonItemLogCache(LogSubType::AD_REWARD, item, quantity, item);
    save.DirtyCaching();
    save.WriteDirtyCaching();
    UIUtils::ShowRewardPopup(std::array{RewardItem{.itemId = item, .quantity = quantity}});
    UIEvent::Invoke<EventGoodsChange>();
}

} // namespace

bool OnAdGoldDoneMessage(const AdGoldDoneMsg& message) {
    Pay(AdApiType::STAGE_GOLD, GoodsType::Gold, message.gold);
    return true;
}

bool OnAdStageHeartMessage(const AdStageHeartMsg&) {
    Pay(AdApiType::STAGE_HEART, GoodsType::Heart, 1);
    return true;
}

} // namespace game
