/*
 * Stands between the stage and the widgets around the board: calls from the stage are handed on to
 * the dial, the goals, the phase track and Lumi, and button presses go back to
 * `PuzzleStageManager`. `InitLevel` settles the mode first, since the held stars, the title and
 * the frame depend on it, and then resets what the last level left. The goal elements are made
 * anew for each level and found by what they collect. Activation sets the shared instance, and
 * `OnExitScene` clears it.
 */
#include "game/stage/screen/UIWindowStageScreen.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Anchor.h"
#include "engine/ui/OneOf.h"
#include "engine/ui/Tweeners.h"
#include "game/ads/AdManager.h"
#include "game/frame/Motion.h"
#include "game/frame/UIEvent.h"
#include "game/packages/ResourcesManager.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/state/GameState.h"
#include "game/puzzle/board/tiles/Tile.h"
#include "game/puzzle/board/view/PuzzleBoardScroller.h"
#include "game/puzzle/board/view/StageEvents.h"
#include "game/save/CachingManager.h"
#include "game/save/ProgressGate.h"
#include "game/save/quests/QuestManager.h"
#include "game/shop/purchase/InAppPurchaseManager.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/stage/ready/StageFacts.h"
#include "game/stage/ready/UIDifficultySign.h"
#include "game/stage/screen/Fireworks.h"
#include "game/stage/screen/StageDusk.h"
#include "game/stage/screen/UIExpressionAniEvent.h"
#include "game/stage/screen/UIGoalElement.h"
#include "game/stage/screen/UIGoalPanel.h"
#include "game/stage/screen/UIPuzzleCompliment.h"
#include "game/stage/screen/UIRemainTunAndScore.h"
#include "game/stage/screen/UIStageItem.h"
#include "game/stage/screen/UIStagePhase.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/BlockRows.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tutorial/TutorialManager.h"

namespace game {
namespace {

/// From the screen's edge to under Lumi's cloud.
constexpr float kTopHeight = 520;
constexpr std::string_view kMissionTemplate = "ui/prefabs/stage/stage_mission_element.prefab";

Ref<UIWindowStageScreen> gInstance;

// The address decides, not the index alone: a stage is a challenge if it is the very row that the
// special table holds under its index. A copy of such a row would count as normal.
StageModeType ModeOf(const StageTableBase& stage) {
    const bool isChallenge = TableStore::GetNullableData<SpecialStageTable>(stage.index).Get() == &stage;
    return isChallenge ? StageModeType::Challenge : StageModeType::Normal;
}

// Without a scroller the board has one phase, for which `InitPhase` shows no track.
int CountPhases() {
    const PuzzleBoardScroller* scroller = PuzzleStageManager::Instance()->CurrentScroller();
    return scroller ? scroller->LastPhaseNum() : 1;
}

} // namespace

DESCRIBE(UIWindowStageScreen) {
    FIELD(mStageNum);
    FIELD(mHardSign);
    FIELD(mMissionGroup);
    FIELD(mRemainTunAndScore);
    FIELD(mPhase);
    FIELD(mPauseButton);
    FIELD(mAwardSpecialSkipBtnObj);
    FIELD(mStageFinishFrameObj);
    FIELD(mFrameObjs);
    FIELD(mCompliment);
    FIELD(mFireworks);
    FIELD(mWonAni);
    FIELD(mExpression);
    FIELD(mDusk);
    FIELD(mItems);
    FIELD(mGoalPanel);
    OPERATION(OnClickPauseEvent);
    OPERATION(OnClickAwardSpecialSkipEvent);
}

UIWindowStageScreen* UIWindowStageScreen::Instance() {
    return gInstance.Get();
}

void UIWindowStageScreen::OnExitScene() {
    gInstance = nullptr;
}

void UIWindowStageScreen::OnActivated() {
    UIBaseWindow::OnActivated();
    gInstance = this;
}

void UIWindowStageScreen::InitLevel(const StageTableBase& stage, const StageMapTable& map,
                                    const std::vector<CollectBlockGoal*>& goals) {
    mStageMod = ModeOf(stage);
    Object().SetActive(true);
    SetInfo({});
    PutTopInPlace();

    const int heldStars = CachingManager::Instance()->GetStageClearGrade(mStageMod, stage.index);
    mRemainTunAndScore->InitScoreProgressBar(stage, heldStars);
    mPhase->InitPhase(CountPhases());
    mPhase->SetCurrentPhase(1);
    ShowStageFinishFrame(false, {});
    ShowAwardSpecialSkipBtn(false);
    mStageNum->SetText(StageTitle(mStageMod, stage.index));
    mHardSign->Show(map.difficulty);
    InitMissions(goals);
    mGoalPanel->Initialize();
    UIEvent::Invoke<EventStageFrameMode>({FrameIndex()});
    InitSkillItems();
    mCompliment->StopAnimation();
    mDusk->Clear();
    mFireworks->Object().SetActive(false);
    mWonAni->SetBool("won", false);
    mExpression->SetLimitValue();
    mExpression->InitAni();
    // This needs `InitScoreProgressBar` to have run, which sets the type of limit and forgets the
    // old number. Otherwise the opening limit could be judged by the last stage's type and swell
    // as a change.
    SetLimit(stage.limitValue);
    AdManager::Instance()->ResetRewardedAdFlag();
}

/// Its anchor knows where that is.
SceneObject& UIWindowStageScreen::PutTopInPlace() {
    SceneObject& top = mRemainTunAndScore->Object();
    // A slide that still ran would carry the top off again after the anchor has placed it.
    KillTweens(top);
    top.Get<Anchor>().UpdateAnchors();
    return top;
}

// The lift is measured from the anchored place, so repeated calls don't add up: the top ends 520
// above it, not 1040.
void UIWindowStageScreen::LiftTop() {
    SceneObject& top = PutTopInPlace();
    top.SetPosition(top.Position() + Vec2{0, kTopHeight});
}

void UIWindowStageScreen::LowerTop() {
    SceneObject& top = PutTopInPlace();
    // The anchored place is read as the goal before the top is moved above it to start the slide.
    const Vec2 place = top.Position();
    top.SetPosition(place + Vec2{0, kTopHeight});
    // The anchor has the last word when the slide ends, rather than the place that was read before
    // it.
    TweenMove(top, place, motion::kWindowOpen.seconds).With(Ease::QuadOut).Then([this] { PutTopInPlace(); });
}

void UIWindowStageScreen::InitMissions(const std::vector<CollectBlockGoal*>& goals) {
    // The old elements go before the prefab is loaded, so a failed load leaves no goals instead of
    // those of the last level.
    mMissionGroup->Object().DestroyChildren();
    mGoalElements.clear();
    const Asset<Prefab> model = ResourcesManager::LoadBundle<Prefab>(kMissionTemplate);
    if (!model) return;
    for (const CollectBlockGoal* goal : goals) {
        UIGoalElement& element = Instantiate(*model, &mMissionGroup->Object()).Get<UIGoalElement>();
        element.Fill(*goal);
        mGoalElements.emplace_back(element);
    }
    mMissionGroup->Reposition();
}

void UIWindowStageScreen::InitSkillItems() {
    const bool isOpen = UIUtils::IsOpenShop();
    mPauseButton->SetActive(isOpen);
    const RowList<ItemTable> skills = GameTableManager::Instance()->GetIngameSkillItemInfos();
    // Slots and skills may differ in number. With 4 slots and 3 skills the last slot is hidden;
    // skills beyond the slots aren't shown. While the shop isn't open, all slots are hidden.
    for (size_t i = 0; i < mItems.size(); ++i) {
        const bool isShown = isOpen && i < skills.size();
        mItems[i]->Object().SetActive(isShown);
        if (isShown) mItems[i]->Set(*skills[i]);
    }
}

void UIWindowStageScreen::SetLimit(int amount) {
    mRemainTunAndScore->SetLimit(amount);
    mExpression->SetLimitCountAni();
}

void UIWindowStageScreen::SetPhase(int phaseNum) {
    mPhase->SetCurrentPhase(phaseNum);
}

void UIWindowStageScreen::SetScore(int total) {
    mRemainTunAndScore->UpdateScore(total);
}

void UIWindowStageScreen::SetBonusScore(int total, int remainTurn) {
    // The dial's count-up starts first, as its answer in seconds is an argument to `Begin`. The
    // fireworks thus get the length of the count along with the number of turns.
    mFireworks->Begin(remainTurn, mRemainTunAndScore->UpdateBonusScore(total, remainTurn));
    mWonAni->SetBool("won", true);
    UIEvent::SendExpression(ExpressionAni::PROGRESS);
}

bool UIWindowStageScreen::SetGoalElement(const Tile& tile) {
    // An icon sets off only if the score names a goal for this tile, an element shows that goal
    // and the panel hands out an icon. False tells the caller that none flies.
    const CollectBlockGoal* goal = tile.Board().CurrentPuzzleStage().CurrentScore().TryGoalCollectable(tile);
    UIGoalElement* element = goal ? FindGoalElement(goal->collect) : nullptr;
    return element && mGoalPanel->AttachGoalElement(tile, *element);
}

void UIWindowStageScreen::SetCompliment(int consecutiveCount) {
    const BlockTables& rules = *GameTableManager::Instance();
    const ComplimentType grade = rules.GetComplimentTypeByCount(consecutiveCount);
    // Too low a count returns before `PlayAnimation`, which would hide the banner, so praise from
    // an earlier move stays on the screen.
    if (grade == ComplimentType::None) return;
    QuestManager::Instance()->AddCeremonyData(static_cast<int>(grade));
    mCompliment->PlayAnimation(grade);
    mExpression->ExpressionCompliment(grade);
    // The points depend on the grade, so different counts within one grade earn the same.
    PuzzleStageManager::Instance()->UpdateScore(rules.GetComplimentTypeByScore(grade));
}

void UIWindowStageScreen::UpdateGoals(const GameState& state) {
    for (const Link<UIGoalElement>& element : mGoalElements) element->UpdateGoal(state);
}

IGoalElement* UIWindowStageScreen::GetGoalElement(int collect) {
    return FindGoalElement(collect);
}

UIGoalElement* UIWindowStageScreen::FindGoalElement(int collect) const {
    // If two elements collected the same thing, the first in the order of the goals would be the
    // one found.
    for (const Link<UIGoalElement>& element : mGoalElements) {
        if (element->IsGoalCollect(collect)) return element.Get();
    }
    return nullptr;
}

StageDusk& UIWindowStageScreen::Dusk() const {
    return *mDusk;
}

UIRemainTunAndScore& UIWindowStageScreen::Dial() const {
    return *mRemainTunAndScore;
}

bool UIWindowStageScreen::IsComplete() const {
    // This is also true when no goal is shown, since `all_of` holds for an empty list.
    return std::ranges::all_of(mGoalElements, [](const Link<UIGoalElement>& each) { return each->IsCompleted(); });
}

void UIWindowStageScreen::ShowAwardSpecialSkipBtn(bool isShow) {
    // Only showing the button sends the expression, so the reset in `InitLevel` doesn't set it
    // off.
    if (isShow) UIEvent::SendExpression(ExpressionAni::REWARD);
    mAwardSpecialSkipBtnObj->SetActive(isShow);
}

void UIWindowStageScreen::ShowStageFinishFrame(bool isShow, const std::function<void()>& whenShown) {
    AlphaTweener& cover = *mStageFinishFrameObj;
    // Handlers of an earlier showing are dropped even when the cover is being hidden, so an old
    // `whenShown` can't run at the end of a later fade.
    cover.onFinished.Clear();
    cover.Object().SetActive(isShow);
    if (!isShow) return;
    ShowOnly(mFrameObjs, FrameIndex());
    if (whenShown) cover.onFinished.Add(*this, whenShown);
    cover.Restart();
}

Vec2 UIWindowStageScreen::GetCharacterWorldPosition() const {
    return mExpression->GetWorldPosition();
}

// The answer is true even when `OnClickPauseEvent` ignores the key because the shop isn't open.
bool UIWindowStageScreen::OnKeyEscapeExcute() {
    OnClickPauseEvent();
    return true;
}

// A return to the game opens the pause, except during a tutorial, after an ad or while a purchase
// is running. After an ad the flag is reset as well.
void UIWindowStageScreen::OnApplicationResume() {
    if (TutorialManager::Instance()->IsTutorialPlay()) return;
    AdManager& ads = *AdManager::Instance();
    if (ads.IsApplicationPauseByAd()) return ads.ResetRewardedAdFlag();
    if (InAppPurchaseManager::Instance()->InAppPurchasing()) return;
    OnClickPauseEvent();
}

void UIWindowStageScreen::OnClickPauseEvent() {
    // `InitSkillItems` hides the button under the same condition, but the escape key and
    // `OnApplicationResume` come here without it, so the check is needed again.
    if (UIUtils::IsOpenShop()) PuzzleStageManager::Instance()->OnPauseButtonPressed();
}

void UIWindowStageScreen::OnClickAwardSpecialSkipEvent() {
    PuzzleStageManager::Instance()->OnAwardSkipButtonPressed();
}

} // namespace game
