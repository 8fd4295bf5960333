/*
 * Opens the windows that come before, during and after a stage, with a save made to fit each one.
 * Most samples follow the same path: empty the purses, clear a number of stages, start an event
 * where one is wanted, and only then open the window, which may read that state. Goals, rewards
 * and results are made up here, since no stage is played. The changes go into the one shared
 * CachingManager, so each function sets up what it depends on. Some rows of kSamples end with a
 * wait that gives the window time to show its content.
 */
#include "gallery/RunningEvent.h"
#include "gallery/WindowSamples.h"
#include "game/puzzle/board/state/GameState.h"
#include "game/save/CachingManager.h"
#include "game/stage/EventWarnings.h"
#include "game/stage/StageRewards.h"
#include "game/stage/popups/UIMissionAlarmPopup.h"
#include "game/stage/popups/UIMissionContinuePopup.h"
#include "game/stage/popups/UIMissionFailedPopup.h"
#include "game/stage/popups/UIRegenLevelPopup.h"
#include "game/stage/popups/UIStagePausePopup.h"
#include "game/stage/popups/UIWindowDialogStageEventCacel.h"
#include "game/stage/ready/UIWindowStageReady.h"
#include "game/stage/ready/UIWindowStarCollection.h"
#include "game/stage/result/UIWindowGameResultNormal.h"
#include "game/stage/spare/UIWindowGameResult.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/StageRows.h"
#include "game/ui/windows/UIFade.h"

namespace gallery {
namespace {

using namespace game;

constexpr int16_t kHardStage = 10010;
constexpr float kUntilAllRewardsShow = 3.2f;
constexpr float kUntilTheBossSpeaks = 1.2f;

/// A player who has cleared so many stages, with one, two and three stars in turn.
void ClearStages(int count) {
    CachingManager& save = *CachingManager::Instance();
    // Numbers count from 1 and are turned into stage indices before they are saved. The grade is
    // number % 3 + 1, so stages 1, 2 and 3 get two, three and one stars. Ten stages make 3 * 6 + 2
    // = 20 stars. The final stage moves along with the loop and ends at the last one; a count of 0
    // changes nothing.
    for (int number = 1; number <= count; ++number) {
        const auto index = static_cast<int16_t>(CachingManager::ConvertStageIndex(number));
        save.SetFinalStage(index);
        save.AddStageClearData({.id = index, .grade = static_cast<int16_t>(number % 3 + 1)});
    }
}

/// Red and yellow blocks, and crates.
std::vector<CollectBlockGoal*> SomeGoals() {
    // Static because the result holds pointers into this array, which must outlive the call. Every
    // call writes the same three goals again, so all callers share them.
    static std::array<CollectBlockGoal, 3> goals;
    const auto ask = [](CollectBlockGoal& goal, int blockId, int amount) {
        goal.collect = blockId;
        // Both amounts are written on every call, which also resets anything a window changed in
        // the shared goals.
        goal.amount = goal.totalCount = amount;
        return &goal;
    };
    return {ask(goals[0], 105, 24), ask(goals[1], 401, 10), ask(goals[2], 106, 118)};
}

/// No stage stands behind these windows, so the player must not be able to begin another try.
void EmptyPurses() {
    CachingManager& save = *CachingManager::Instance();
    // Adding the negated count takes away exactly what is there: 5 hearts get -5 and leave 0.
    save.AddItem(GoodsType::Heart, -save.GetTotalHeartCount());
    // The cast comes before the minus, so the negation is done on an int whatever type the count
    // has.
    save.AddItem(GoodsType::Diamond, -static_cast<int>(save.GetDiamondCount()));
}

void Ready(int stage) {
    // The window gets no stage as an argument, so the selection has to be saved before it opens.
    CachingManager::Instance()->SetLastSelectStage(StageModeType::Normal, stage);
    // Entering the stage does no more than fade the picture in.
    Open<UIWindowStageReady>()->SetStageEnterEvent(Retry::No, [] { UIFade::FadeIn(0.3f); });
}

void ReadyToReplay() {
    ClearStages(10);
    Ready(kHardStage);
}

/// A hard stage in the week of the winning streak: medals to win, no heart left, and advertisements for both.
void ReadyWithEverything() {
    // With 29 stages cleared, the window is opened for number 30, the next one in order.
    constexpr int kClearedBefore = 29;
    EmptyPurses();
    ClearStages(kClearedBefore);
    // StartEvent returns the progress of the event by reference, so the step is set in place,
    // before the window opens.
    StartEvent(LimitedEvent::BOOSTER).last = 3;
    Ready(CachingManager::ConvertStageIndex(kClearedBefore + 1));
}

void StarCollection() {
    // 26 stages make eight full rounds of six stars and then two and three more, 53 in all, with
    // each grade present among them.
    ClearStages(26);
    Open<UIWindowStarCollection>()->SetChangeStageSceneEvent({}, StarCollectionTab::All);
}

void NoStarsToWin() {
    auto* window = Open<UIWindowStarCollection>();
    CachingManager& save = *CachingManager::Instance();
    // Raises every normal stage up to the best one cleared, that one included, to the most stars.
    // The loop takes its end from the save and clears no further stages, so it covers whatever
    // progress is already there.
    for (int16_t index = kFirstNormalStage; index <= save.GetBestClearStageNormal(); ++index)
        save.AddStageClearData({.id = index, .grade = kMostStars});
    window->SetChangeStageSceneEvent({}, StarCollectionTab::Incomplete);
}

// The difficulty goes straight to the popup: the table uses 0 and 1, while a boss stage goes
// through BossAlarm with kBoss.
void Alarm(int16_t difficulty) {
    Open<UIMissionAlarmPopup>()->OpenPopup(difficulty, SomeGoals(), {});
}

void BossAlarm(const std::vector<BossOnStage>& bosses) {
    Open<UIMissionAlarmPopup>()->OpenPopup(StageMapTable::kBoss, SomeGoals(), {}, bosses);
}

// A template so that the table can name OfferMoves<0> and OfferMoves<1> as functions without
// parameters.
template <int kContinueCount> void OfferMoves() {
    Open<UIMissionContinuePopup>()->OpenPopup(kContinueCount, SomeGoals(), {});
}

// The block id goes to the popup as the cause of the loss; the plain sample passes 0 instead.
template <int kBlock> void LoseTo() {
    Open<UIMissionFailedPopup>()->OpenPopup(kBlock);
}

void WarnOfLoss() {
    UIWindowDialogStageEventCacel::Open(TextId::BombEventName, TextId::BombEventLoss, "special_bomb", 7, {});
}

void WarnOfStreaksEnd() {
    // The same step fills the name and picks the sprite, so the text and the picture agree.
    constexpr int kStep = 3;
    UIWindowDialogStageEventCacel::Open(FilledText(TextId::StreakName, kStep), TextId::StreakLoss,
                                        UIUtils::GetBoosterSpriteName(kStep), {});
}

RewardItem Some(GoodsType goods, int quantity) {
    // The number of a kind of goods is used directly as the item id.
    return {.itemId = static_cast<int>(goods), .quantity = quantity};
}

void Pause() {
    EmptyPurses();
    Open<UIStagePausePopup>();
}

// Works for both result windows because the data they open with has all these fields, in this
// order, as designated initializers need. The window is returned so that a caller can still change
// it.
template <class Window> Window* FirstClear() {
    EmptyPurses();
    ClearStages(10);
    return Open<Window>({
        .mFirstClear = true,
        .mResult = kStageWon,
        .mGrade = 3,
        .mStageId = kHardStage,
        .mHartCount = 1,
        .mReceived = {Some(GoodsType::Diamond, 5), Some(GoodsType::Star, 3), Some(GoodsType::Gold, 145)},
    });
}

void FirstClearWithOffer() {
    // The child called "ad" is used without a check, so the window must have one among its
    // descendants.
    auto& window = *FirstClear<UIWindowGameResult>();
    window.Object().FindChild("ad", Depth::Descendants)->SetActive(true); // The gallery counts no advertisements.
}

/// A hard stage that has brought a resident, a chest in the lobby and a present, in the month of the pass.
void FirstClearWithEverything() {
    constexpr int kWaddles = 4001;
    EmptyPurses();
    CachingManager::Instance()->AddPlayPassTicketItem(36);
    ClearStages(30);
    Open<UIWindowGameResultNormal>({
        .mFirstClear = true,
        .mResult = kStageWon,
        .mGrade = 3,
        .mStageId = 10030,
        .mHartCount = 1,
        .mPimIndex = kWaddles,
        .mReceived = {Some(GoodsType::Diamond, 5), Some(GoodsType::Star, 3), Some(GoodsType::Gold, 1145)},
        .mMedalCount = 3,
    });
}

void ContinueOnSale() {
    constexpr int kPercentOff = 50;
    constexpr int kPrice = 5;
    // The event has to run before the popup opens. The popup gets the same arguments as in
    // OfferMoves<0>, so the sale is all that sets the two samples apart.
    StartEvent(LimitedEvent::CONTINUE, kPercentOff, kPrice);
    Open<UIMissionContinuePopup>()->OpenPopup(0, SomeGoals(), {});
}

int LastStage() {
    return GameTableManager::Instance()->GetNormalMaxStage();
}

void Replay(int stage) {
    EmptyPurses();
    // LastStage gives an index while ClearStages counts by number, hence the conversion. Clearing
    // every stage up to the last means that any stage passed in has been won before.
    ClearStages(CachingManager::ConvertStageNum(LastStage()));
    // mFirstClear is left out, and the new grade of 1 lies below the earlier 2, so this is a
    // replay that went worse than before.
    Open<UIWindowGameResultNormal>({
        .mResult = kStageWon,
        .mPrevGrade = 2,
        .mGrade = 1,
        .mStageId = static_cast<int16_t>(stage),
        .mReceived = {Some(GoodsType::Gold, 60)},
    });
}

// clang-format off
const WindowSamples kSamples("StageWindows", {
    {"UIWindowStageReady", "the first stage", BackKey::Closes, [] { Ready(kFirstNormalStage); }},
    {"UIWindowStageReady", "a hard stage again", BackKey::Closes, ReadyToReplay},
    {"UIWindowStageReady", "everything at once", BackKey::Closes, ReadyWithEverything},
    {"UIMissionAlarmPopup", "", BackKey::Closes, [] { Alarm(0); }},
    {"UIMissionAlarmPopup", "hard", BackKey::Closes, [] { Alarm(1); }},
    {"UIMissionAlarmPopup", "a boss", BackKey::Closes, [] { BossAlarm({{.blockID = 701, .hits = 10}}); }, kUntilTheBossSpeaks},
    {"UIMissionAlarmPopup", "two bosses", BackKey::Closes, [] { BossAlarm({{.blockID = 706, .hits = 8}, {.blockID = 707}}); }, kUntilTheBossSpeaks},
    {"UIStagePausePopup", "", BackKey::Closes, Pause},
    {"UIRegenLevelPopup", "", BackKey::Closes, [] { Open<UIRegenLevelPopup>()->OpenPopup({}, {}); }},
    {"UIMissionContinuePopup", "", BackKey::Stays, OfferMoves<0>},
    {"UIMissionContinuePopup", "once more", BackKey::Stays, OfferMoves<1>},
    {"UIMissionContinuePopup", "on sale", BackKey::Stays, ContinueOnSale},
    {"UIMissionFailedPopup", "", BackKey::Stays, [] { Open<UIMissionFailedPopup>()->OpenPopup(0); }},
    {"UIMissionFailedPopup", "lost to the muncher", BackKey::Stays, LoseTo<707>},
    {"UIMissionFailedPopup", "lost to the jelly", BackKey::Stays, LoseTo<709>},
    {"UIWindowDialogStageEventCacel", "", BackKey::Closes, WarnOfLoss},
    {"UIWindowDialogStageEventCacel", "a winning streak", BackKey::Closes, WarnOfStreaksEnd},
    {"UIWindowGameResultNormal", "a first clear", BackKey::Stays, FirstClear<UIWindowGameResultNormal>, kUntilAllRewardsShow},
    {"UIWindowGameResultNormal", "everything at once", BackKey::Stays, FirstClearWithEverything, kUntilAllRewardsShow},
    {"UIWindowGameResultNormal", "a replay", BackKey::Stays, [] { Replay(kFirstNormalStage); }, kUntilAllRewardsShow},
    {"UIWindowGameResultNormal", "the last stage", BackKey::Stays, [] { Replay(LastStage()); }, kUntilAllRewardsShow},
    {"UIWindowGameResult", "a first clear", BackKey::Stays, FirstClearWithOffer, kUntilAllRewardsShow},
    {"UIWindowStarCollection", "", BackKey::Closes, StarCollection},
    {"UIWindowStarCollection", "no stars to win", BackKey::Closes, NoStarsToWin},
});
// clang-format on

} // namespace
} // namespace gallery
