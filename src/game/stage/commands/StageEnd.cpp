/*
 * Settles a finished try in the save and collects what it earned in one `UIGameReultData`, which
 * the windows then show. A win passes through `SettleWin`: rewards are worked out against the old
 * progress, then the new progress is recorded, then logs and quests follow. A loss skips all that
 * and keeps an empty list of rewards. Both end with the log rows and the write of the save, and
 * only then does the handler open a window.
 */
#include "game/stage/commands/StageEnd.h"

#include "game/analytics/LogManager.h"
#include "game/events/EventKinds.h"
#include "game/frame/LocalPrefs.h"
#include "game/frame/TimeManager.h"
#include "game/save/BeginnerPackage.h"
#include "game/save/CachingManager.h"
#include "game/save/ProgressGate.h"
#include "game/save/SaveFiles.h"
#include "game/save/quests/QuestManager.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/stage/StageEndWindows.h"
#include "game/stage/StageRewards.h"
#include "game/stage/commands/StageLogs.h"
#include "game/stage/ready/StageFacts.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/lookups/Indexing.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/rewards/Rewards.h"

namespace game {
namespace {

constexpr int kStar = static_cast<int>(GoodsType::Star);
constexpr int kGold = static_cast<int>(GoodsType::Gold);

void Give(int itemId, int quantity, UIGameReultData& result) {
    // Table rows without a reward and a win without new stars end here, so callers need not check.
    // Whatever passes goes into the save and the result alike, which keeps the two in step.
    if (itemId < 1 || quantity < 1) return;
    CachingManager::Instance()->AddItem(itemId, quantity);
    UIUtils::AddRewardItemItem(result.mReceived, {.itemId = itemId, .quantity = quantity});
}

void WelcomeResident(const NormalStageTable& stage, UIGameReultData& result) {
    CachingManager& save = *CachingManager::Instance();
    if (stage.verirodId < 1) return;
    // A resident who already lives here is still named in the result, but not logged again. If
    // `AddPim` refuses, the index stays 0.
    if (save.IsHavePim(stage.verirodId)) {
        result.mPimIndex = stage.verirodId;
    } else if (save.AddPim(stage.verirodId)) {
        result.mPimIndex = stage.verirodId;
        // Logged after `AddPim`, so the total includes the newcomer.
        save.AddCommonLogCache({.date = TimeManager::GetLogDate(),
                                .type = static_cast<int16_t>(LogType::CHARACTER),
                                .subType = static_cast<int16_t>(LogSubType::VERIROD_GET),
                                .idx = stage.verirodId,
                                .quantity = 1,
                                .total = static_cast<int64_t>(save.GameCache().worldCache.pims.size()),
                                .val1 = stage.stage});
    }
}

void GiveMedals(UIGameReultData& result) {
    if (!EarnsMedals()) return;
    CachingManager& save = *CachingManager::Instance();
    result.mMedalCount = GetMedalCount(result.mMode, save.GetTryCount());
    save.AddPlayPassTicketItem(result.mMedalCount);
}

/// Answers for how many there was room: a try that cost none leaves the purse full.
int16_t GiveHearts(int hearts) {
    CachingManager& save = *CachingManager::Instance();
    // The count is compared before and after, so the result tells what really arrived: with 4
    // hearts before and 5 after, the answer is 1, even if the stage gives 3.
    const int64_t before = save.GetItemCount(GoodsType::Heart);
    save.AddItem(GoodsType::Heart, std::max(hearts, 0));
    return static_cast<int16_t>(save.GetItemCount(GoodsType::Heart) - before);
}

void GiveForFirstClear(const StageTableBase& stage, UIGameReultData& result) {
    result.mHartCount = GiveHearts(stage.heart);
    Give(stage.rewardId, stage.rewardCnt, result);
    if (result.mMode == StageModeType::Normal)
        WelcomeResident(*TableStore::GetData<NormalStageTable>(result.mStageId), result);
    GiveMedals(result);
}

// Needs `mGrade`, so it can run only after the grade has been set. Only normal stages add gold for
// each star.
int GoldFor(const StageTableBase& stage, const UIGameReultData& result) {
    GoldRates rates{stage.gold, OrBlank(GameTableManager::Instance()->SystemConf()).fomulaGold};
    if (result.mMode == StageModeType::Normal) {
        rates.forEachStar = TableStore::GetData<NormalStageTable>(result.mStageId)->starGold;
    }
    return GetGoldReward(rates, LogManager::GetLogValue().GetLeftCount(), result.mGrade);
}

void SetRewardItems(const StageTableBase& stage, UIGameReultData& result) {
    const CachingManager& save = *CachingManager::Instance();
    // Every challenge win counts as a first clear. For a normal stage the best clear decides: if
    // that is 11, stage 12 is a first clear and 11 is not. This and the previous grade must be
    // read before `AddStageClearInfo` records the win.
    result.mFirstClear = result.mMode == StageModeType::Challenge || result.mStageId > save.GetBestClearStageNormal();
    result.mPrevGrade = static_cast<int16_t>(save.GetStageClearGrade(result.mMode, result.mStageId));
    // The event's share counts towards the stars: a score of 900 with 90 from events is graded as
    // 990.
    result.mGrade = GetResultGrade(stage.starScore, result.mScore + result.mEvnetScore);

    if (result.mFirstClear) GiveForFirstClear(stage, result);
    // Both grades are passed so that a replay is paid only for stars that the stage did not have
    // yet.
    Give(kStar, GetNewStars(result.mMode, result.mPrevGrade, result.mGrade), result);
    Give(kGold, GoldFor(stage, result), result);
}

void AddStageClearInfo(const UIGameReultData& result) {
    CachingManager& save = *CachingManager::Instance();
    if (result.mMode == StageModeType::Challenge) {
        // A challenge win moves the step and adds the grade as trophies. It must not reach the
        // lines below, which record normal stages.
        save.SetChallengeStep();
        save.AddTrophyCount(result.mGrade);
        return;
    }
    save.SetFinalStage(result.mStageId);
    save.AddStageClearData({.id = result.mStageId, .grade = result.mGrade});
}

/// After the last stage the lobby's guide to the weekly challenge is due. It is set aside:
/// lobby/spare/ChallengeGuide.h.
void NoteForChallengeGuide(const UIGameReultData& result) {
    if (result.mMode != StageModeType::Normal) return;
    if (result.mStageId != CachingManager::Instance()->GetNormalMaxStage()) return;
    // The flag is set only while it is still 0, so winning the last stage again does not change
    // it.
    if (LocalPrefs::GetIntFromKey(LocalPrefs::PREFS_CHALLENGEMODE_START, 0) == 0) {
        LocalPrefs::SetIntFromKey(LocalPrefs::PREFS_CHALLENGEMODE_START, 1);
    }
}

void SettleWin(UIGameReultData& result) {
    const RowRef<StageTableBase> stage = PuzzleStageManager::Instance()->FindStage(result.mMode, result.mStageId);
    // Without a table row nothing is paid and the grade stays 0, but the win is still recorded
    // below.
    if (stage) SetRewardItems(*stage, result);
    AddStageClearInfo(result);
    TutorialManager::Instance()->StageStartTutorialEnd(stage.Get());
    LogWin(result);
    if (UIUtils::IsNoticeLobbyOpen()) CachingManager::Instance()->ExpireDataRefresh();
    SettingBeginnerPackage();
    NoteForChallengeGuide(result);
    QuestManager::Instance()->UpdateQuest(QuestSubType::StageClearSuccess);
}

int64_t StarsIn(const UIGameReultData& result) {
    // A loss and a replay without new stars have no such entry and give 0.
    const auto stars = std::ranges::find(result.mReceived, kStar, &RewardItem::itemId);
    return stars == result.mReceived.end() ? 0 : stars->quantity;
}

} // namespace

UIGameReultData SettleStageEnd(const StageEndMsg& message) {
    UIGameReultData result{.mMode = message.mode,
                           .mResult = message.result,
                           .mStageId = message.stageId,
                           .mEventRate = static_cast<int16_t>(PuzzleStageManager::Instance()->ScoreAdd()),
                           .mScore = message.score,
                           .mEvnetScore = message.eventScore};
    const bool isWon = message.result == kStageWon;
    // Runs before `SettleWin`, so it still meets the progress from before this win.
    UpdateEventAndQuestData(isWon ? StageSuccess::Yes : StageSuccess::No);
    if (isWon) SettleWin(result);

    const int starScore = message.score + message.eventScore;
    // Has to follow `SettleWin`, which fills the list that `StarsIn` searches.
    LogStage(LogSubType::STAGE_END, message.stageId, message.result, starScore, StarsIn(result));
    LogPlay(message.stageId, message.result, starScore);
    // Comes last, so that the rewards and both log rows are in the save when it is written.
    CachingManager::Instance()->WriteBeforeShowing();
    return result;
}

bool OnStageEndMessage(const StageEndMsg& message) {
    // The argument is settled before the call begins, so no window can show a reward that the save
    // lacks.
    StageEndUIShow(message.IsHome ? AfterLoss::Home : AfterLoss::Retry, SettleStageEnd(message));
    return true;
}

} // namespace game
