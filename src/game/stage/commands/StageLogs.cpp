/*
 * Records what happens to a try in two places: rows added to the save's log caches, and events
 * sent to the analytics services. The functions change no goods and mostly read the current state,
 * such as the diamond count or the try's `LogValue`. They therefore have to be called after the
 * change they report and while those values still belong to that try.
 */
#include "game/stage/commands/StageLogs.h"

#include "game/analytics/AttributionManager.h"
#include "game/analytics/LogManager.h"
#include "game/frame/TimeManager.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/stage/commands/UIGameReultData.h"
#include "game/tables/rows/ItemRows.h"

namespace game {
namespace {

// Fills only what the rows here have in common; the callers add quantity, total and values, and
// the rest keeps its defaults.
CommonLogData Row(LogType type, LogSubType subType, int index) {
    return {.date = TimeManager::GetLogDate(),
            .type = static_cast<int16_t>(type),
            .subType = static_cast<int16_t>(subType),
            .idx = index};
}

void ReportReward(const RewardItem& reward, const std::string& stage) {
    if (reward.quantity < 1) return;
    // Only hearts, stars and gold have an event of their own. Other rewards are left to the item
    // log that `LogWin` writes.
    switch (static_cast<GoodsType>(reward.itemId)) {
    case GoodsType::Heart: return LogManager::Send("HeartGet", {{"Stage", reward.quantity}, {"StageID", stage}});
    case GoodsType::Star: return LogManager::Send("StarGet", {{"Stage", reward.quantity}, {"StageID", stage}});
    case GoodsType::Gold: return LogManager::Send("GoldGet", {{"Main", reward.quantity}, {"StageID", stage}});
    default: return;
    }
}

} // namespace

void LogStage(LogSubType subType, int stageId, int64_t val1, int64_t val2, int64_t val3) {
    CommonLogData row = Row(LogType::STAGE, subType, stageId);
    row.val1 = val1;
    row.val2 = val2;
    row.val3 = val3;
    CachingManager::Instance()->AddCommonLogCache(row);
}

void LogPlay(int16_t stageId, StageResult result, int starScore) {
    const LogValue& used = LogManager::GetLogValue();
    // This row carries the device's time, unlike those from `Row`, which carry the log date.
    CachingManager::Instance()->AddPlayLogCache({.stageId = stageId,
                                                 .result = result,
                                                 .leftCnt = used.GetLeftCount(),
                                                 .contCnt = static_cast<int16_t>(used.ContCnt),
                                                 .starScore = starScore,
                                                 .date = TimeManager::DeviceTime(),
                                                 .itemUsedCnt = used.GetSkillItemUseCntConvertString()});
}

void LogWin(const UIGameReultData& result) {
    const std::string stage = std::to_string(result.mStageId);
    // Hearts for a first clear are kept in `mHartCount`, outside this list, so they are not
    // reported here.
    for (const RewardItem& reward : result.mReceived) {
        ReportReward(reward, stage);
        CachingManager::Instance()->AddCommonItemLogCache(LogSubType::STAGE_REWARD, reward.itemId, reward.quantity,
                                                          result.mStageId);
    }
    LogManager::Send("Stage", {{"Main", stage}, {"Win", "1"}});
    constexpr int kLastMilestone = 30;
    const int number = CachingManager::ConvertStageNum(result.mStageId);
    // A first clear of stage number 30 still sends the event; number 31 or a repeated win does
    // not.
    if (result.mFirstClear && number <= kLastMilestone) AttributionManager::SendEvent("Stage_", number);
    LogManager::Send("TurnRemain", {{"Turn_Remain", LogManager::GetLogValue().GetLeftCount()}});
}

void LogContinue(int stageId, int price) {
    CachingManager& save = *CachingManager::Instance();
    // The total is read at the call, when the price is already gone: 100 diamonds and a price of
    // 30 give a quantity of -30 and a total of 70.
    const auto payment = [&](LogType type, int index) {
        CommonLogData row = Row(type, LogSubType::STAGE_CONTINUE, index);
        row.quantity = -price;
        row.total = save.GetDiamondCount();
        return row;
    };
    const std::string stage = std::to_string(stageId);
    LogManager::Send("Stage", {{"Continue", stage}, {"ContinueCount", 1}});
    save.AddCommonLogCache(payment(LogType::STAGE, stageId));
    // A continue without a price leaves only the stage row, with a quantity of 0, since no
    // diamonds moved.
    if (price < 1) return;

    LogManager::Send("DiaUse", {{"Continue", price}, {"StageID", stage}});
    CommonLogData diamonds = payment(LogType::DIAMOND, static_cast<int>(GoodsType::Diamond));
    // The index of this row names the diamonds, so the stage goes into `val1`.
    diamonds.val1 = stageId;
    save.AddCommonLogCache(diamonds);
}

void ReportHeartUse(int stageId) {
    LogManager::Send("HeartUse", {{"Main", 1}, {"StageID", std::to_string(stageId)}});
}

void ReportFirstTries(std::string_view inFirst, std::string_view inSecond) {
    // The counter is compared with exactly 1 and 2, so it must already include the try that is
    // being reported. Later tries send nothing.
    const auto tries = CachingManager::Instance()->GameCache().inventoryCache.heart.exp;
    if (tries == 1) LogManager::SendOnce(inFirst);
    if (tries == 2) LogManager::SendOnce(inSecond);
}

} // namespace game
