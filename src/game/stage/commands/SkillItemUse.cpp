/*
 * Takes used helpers out of the save, one of each index in the message, and logs each use with its
 * stage. An index that is listed twice is spent twice.
 */
#include "game/stage/commands/SkillItemUse.h"

#include "game/analytics/LogManager.h"
#include "game/save/CachingManager.h"
#include "game/scenes/GameSceneManager.h"

namespace game {
namespace {

void Spend(int itemIndex, int stageId) {
    CachingManager& save = *CachingManager::Instance();
    save.AddItem(itemIndex, -1);
    save.AddCommonItemLogCache(LogSubType::GAME_USE, itemIndex, -1, stageId);
}

} // namespace

bool OnSkillItemUseMessage(const SkillItemUseMsg& message) {
    for (const int itemIndex : message.itemIndexList) Spend(itemIndex, message.stageId);
    return true;
}

bool OnUsingSkillItemMessage(const UsingSkillItemMsg& message) {
    const GameScene* scene = GameSceneManager::Instance()->GetCurScene();
    // A helper used as the stage ends costs nothing, yet the message counts as handled. Without a
    // current scene it is still spent.
    if (scene && scene->PlayState() == PlayStateType::End) return true;
    Spend(message.itemIndex, message.stageId);
    LogManager::Send("SkillUse", {{"SkillItem_Index", message.itemIndex}});
    return true;
}

} // namespace game
