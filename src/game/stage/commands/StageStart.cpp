#include "game/stage/commands/StageStart.h"

#include "game/analytics/LogManager.h"
#include "game/events/EventKinds.h"
#include "game/frame/UIEvent.h"
#include "game/save/CachingManager.h"
#include "game/save/ProgressGate.h"
#include "game/stage/commands/StageLogs.h"
#include "game/stage/commands/UIGameReultData.h"
#include "game/tables/rows/ItemRows.h"

namespace game {
namespace {

void PayForTry(StageModeType mode, int stageId, int16_t adBoosterOn) {
    CachingManager& save = *CachingManager::Instance();
    if (UIUtils::IsNoticeLobbyOpen() && !save.IsUseHeartPeriod()) save.AddItem(GoodsType::Heart, -1);
    save.AddUserExp();
    // LATER ads: with adBoosterOn, one view of STAGE_BOOSTER is used up.
    if (mode == StageModeType::Normal && stageId > save.GetBestClearStageNormal()) save.AddStageTryCount();
    LogStage(LogSubType::STAGE_START, stageId, adBoosterOn);
    save.DirtyCaching();

    UIEvent::Invoke<EventGoodsChange>();
    ReportHeartUse(stageId);
    ReportFirstTries("A731_Exp1GameReady", "A831_Exp2GameReady");
}

} // namespace

bool OnStageStartMessage(const StageStartMsg& message) {
    // LATER push: LastLoginAt is now.
    PayForTry(message.mode, message.stageId, message.adBoosterOn);
    return true;
}

bool OnStageRestartMessage(const StageRestartMsg& message) {
    LogManager::Send("Stage", {{"Main", std::to_string(message.stageId)}, {"Lose", "1"}});
    LogPlay(message.stageId, kStageGivenUp, 0);
    LogStage(LogSubType::STAGE_END, message.stageId);
    PayForTry(message.mode, message.stageId, message.adBoosterOn);
    UpdateEventAndQuestData(StageSuccess::No);
    return true;
}

} // namespace game
