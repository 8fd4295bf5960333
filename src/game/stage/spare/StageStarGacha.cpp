/*
 * Books a draw in the save: the prize is added and logged, and the star pieces that it costs are
 * taken.
 */
#include "game/stage/spare/StageStarGacha.h"

#include "game/save/CachingManager.h"
#include "game/save/Settings.h"

namespace game {

bool OnStageStarGachaRewardMessage(const StageStarGhacaRewardMsg& message) {
    constexpr int kStarPiece = 950702;
    CachingManager& save = *CachingManager::Instance();
    save.AddItem(message.itemIndex, message.ItemCount);
    // The price is a negative addition: a `starRewardCount` of 20 adds -20 pieces.
    save.AddItem(kStarPiece, -Settings().starRewardCount);
    save.AddCommonItemLogCache(LogSubType::STAR_GACHA, message.itemIndex, message.ItemCount);
    return true;
}

} // namespace game
