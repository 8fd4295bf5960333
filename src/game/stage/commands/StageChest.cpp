/*
 * Pays out a stage's chest once: it is marked as opened before the item is added and logged, and a
 * refused message changes nothing.
 */
#include "game/stage/commands/StageChest.h"

#include "game/save/CachingManager.h"

namespace game {

bool OnStageClearGachaRewardMessage(const StageClearGachaRewardMsg& message) {
    CachingManager& save = *CachingManager::Instance();
    if (!save.IsStageClearGachaReward(message.stageIndex)) return false;

    save.SetClearGachaStage(message.stageIndex);
    save.AddItem(message.itemIndex, message.ItemCount);
    save.AddCommonItemLogCache(LogSubType::STAGE_CLEAR_GACHA, message.itemIndex, message.ItemCount);
    return true;
}

} // namespace game
