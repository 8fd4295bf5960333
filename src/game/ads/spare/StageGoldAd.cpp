/*
 * Pays the amount of gold that the message carries through RewardView, which also counts the view.
 */
#include "game/ads/spare/StageGoldAd.h"

#include "game/ads/AdRewards.h"
#include "game/ads/AdTypes.h"
#include "game/tables/rows/ItemRows.h"

namespace game {

bool OnAdGoldDoneMessage(const AdGoldDoneMsg& message) {
    RewardView(AdApiType::STAGE_GOLD, GoodsType::Gold, message.gold);
    return true;
}

} // namespace game
