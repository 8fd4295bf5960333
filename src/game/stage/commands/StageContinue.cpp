/*
 * Turns a payment, in diamonds or by a watched advertisement, into a continued stage. The offer is
 * checked before anything is taken, and the stage goes on only after payment, quest and logs are
 * done.
 */
#include "game/stage/commands/StageContinue.h"

#include "game/ads/AdManager.h"
#include "game/frame/UIEvent.h"
#include "game/save/CachingManager.h"
#include "game/save/quests/QuestManager.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/stage/commands/StageLogs.h"
#include "game/tables/rows/ItemRows.h"

namespace game {

bool OnStageContinueMessage(const StageContinueMsg& message) {
    PuzzleStageManager& stage = *PuzzleStageManager::Instance();
    if (!stage.IsOfferingContinue()) return false;

    CachingManager& save = *CachingManager::Instance();
    if (message.price > 0) {
        save.AddItem(GoodsType::Diamond, -message.price);
        UIEvent::Invoke<EventGoodsChange>();
    } else {
        AdManager::Instance()->CountView(AdApiType::STAGE_CONTINUE);
    }
    QuestManager::Instance()->UpdateQuest(QuestSubType::Continue);
    // This has to follow the payment, because it logs the diamonds that are left.
    LogContinue(message.stageId, message.price);
    stage.Continue();
    return true;
}

} // namespace game
