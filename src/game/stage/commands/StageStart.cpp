/*
 * Pays for a new try, counts it and reports it, both for a fresh start and for a restart. A
 * restart first closes the running try in the logs, so that its end stands before the start of the
 * next one.
 */
#include "game/stage/commands/StageStart.h"

#include "game/ads/AdManager.h"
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
    if (UIUtils::IsNoticeLobbyOpen() && !save.IsUseHeartPeriod()) save.PayHeartForStage();
    save.AddUserExp();
    if (adBoosterOn == 1) AdManager::Instance()->CountView(AdApiType::STAGE_BOOSTER);
    // Only tries at normal stages beyond the best clear are counted: if that is 11, stage 12
    // counts and a replay of 11 does not.
    if (mode == StageModeType::Normal && stageId > save.GetBestClearStageNormal()) save.AddStageTryCount();
    LogStage(LogSubType::STAGE_START, stageId, adBoosterOn);
    UIEvent::Invoke<EventGoodsChange>();
    ReportHeartUse(stageId);
    ReportFirstTries("A731_Exp1GameReady", "A831_Exp2GameReady");
}

} // namespace

bool OnStageStartMessage(const StageStartMsg& message) {
    PayForTry(message.mode, message.stageId, message.adBoosterOn);
    return true;
}

bool OnStageRestartMessage(const StageRestartMsg& message) {
    LogManager::Send("Stage", {{"Main", std::to_string(message.stageId)}, {"Lose", "1"}});
    // A given-up try is logged with a score of 0, whatever had been reached.
    LogPlay(message.stageId, kStageGivenUp, 0);
    LogStage(LogSubType::STAGE_END, message.stageId);
    PayForTry(message.mode, message.stageId, message.adBoosterOn);
    UpdateEventAndQuestData(StageSuccess::No);
    return true;
}

} // namespace game
