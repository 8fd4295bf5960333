/*
 * Shows the result of a won stage and decides which buttons lead on from it. SetInfo copies the
 * result, sets up the texts, rewards and buttons while the buttons are still hidden, and then
 * starts two routines side by side. Celebrate reveals rewards and stars in turn, and waits for
 * OnStarLanded to report the stars through mStarsShown. AppraiseShow holds taps back, lets the
 * rating question and the lesson go first, and brings the buttons. Derived windows change the
 * title and the ways on through the virtual methods.
 */
#include "game/stage/result/UIWindowGameResultNormal.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/render/ParticleSystem.h"
#include "engine/ui/Grid.h"
#include "engine/ui/OneOf.h"
#include "game/assets/SoundManager.h"
#include "game/assets/VibrationManager.h"
#include "game/events/battlepass/PassMeter.h"
#include "game/frame/UIEvent.h"
#include "game/save/CachingManager.h"
#include "game/save/ProgressGate.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/stage/ready/StageFacts.h"
#include "game/stage/result/RatingQuestion.h"
#include "game/stage/result/UIGameResultRewardItem.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/TownRows.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/util/ClickLock.h"
#include "game/ui/util/UIExtension.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowFade.h"

namespace game {
namespace {

constexpr int kResultSound = 10024;
constexpr int kStarSound = 10314;
/// The stars ring C, E and G.
constexpr float kStarPitches[] = {1, 1.26f, 1.498f};

// Seconds.
constexpr float kTapsLockedFor = 1;
constexpr float kFirstRewardAt = 0.65f;
constexpr float kFirstStarAt = 1.3f;
constexpr float kBetweenRewards = 0.22f;

constexpr int kHeart = static_cast<int>(GoodsType::Heart);
constexpr int kStar = static_cast<int>(GoodsType::Star);

std::vector<RewardItem> ListRewards(const UIGameReultData& result) {
    std::vector<RewardItem> rewards = result.mReceived;
    if (result.mHartCount > 0) rewards.push_back({.itemId = kHeart, .quantity = result.mHartCount});
    // Celebrate needs this order: it reveals the ids below the star's before the stars land, and
    // the others after.
    std::ranges::sort(rewards, {}, &RewardItem::itemId);
    return rewards;
}

/// Whether a stage chest waits in the lobby.
bool CanHomeGacha() {
    const int chestStage = GameTableManager::Instance()->GetStageRewardStage();
    // A chest stage of 0 means that there is none.
    return UIUtils::IsNoticeLobbyOpen() && chestStage != 0 &&
           CachingManager::Instance()->IsStageClearGachaReward(chestStage);
}

} // namespace

DESCRIBE(UIWindowGameResultNormal) {
    FIELD(mStageText);
    FIELD(mPraise);
    FIELD(mStar);
    FIELD(mStarSparks);
    FIELD(mRewardTable);
    FIELD(mRewardGroupArray);
    FIELD(mObjRewardReciveExplain);
    FIELD(mPassMeter);
    FIELD(mRewardPim);
    FIELD(mPimIcon);
    FIELD(mButtonPosTable);
    FIELD(mBtnGroup);
    FIELD(mNextSparks);
    FIELD(mCanHomeGachaBadge);
    OPERATION(OnStarLanded);
    OPERATION(OnNext);
    OPERATION(OnClickRetry);
    OPERATION(OnHome);
}

void UIWindowGameResultNormal::SetInfo(const IUIInfoData& data) {
    UIBaseWindow::SetInfo(data);
    const auto* result = data.As<UIGameReultData>();
    // Without a result of the right type there is nothing to show, and no routine may start.
    if (!result) return Close();
    mResultData = *result;
    mIsStartingNext = false;
    UIEvent::Invoke<EventSkillCancel>();

    SetText(mStageText, Title());
    ShowWaysOn();
    SetRewardItem();
    SetPimInfo();
    mPassMeter->Object().SetActive(mResultData.mMode == StageModeType::Normal && mResultData.mMedalCount > 0);
    mPassMeter->Refresh();
    // Neither routine waits for the other, so the buttons may come while rewards are still being
    // revealed.
    StartRoutine(Celebrate());
    StartRoutine(AppraiseShow());
}

std::string UIWindowGameResultNormal::Title() const {
    return StageTitle(StageModeType::Normal, mResultData.mStageId);
}

UIWindowGameResultNormal::Ways UIWindowGameResultNormal::WaysOn() const {
    const bool isLobbyOpen = UIUtils::IsNoticeLobbyOpen();
    const bool hasNext = mResultData.mStageId < CachingManager::Instance()->GetNormalMaxStage();
    // Home is offered even before the lobby is open if no stage follows, so that the player is
    // never left without a button.
    return {.home = isLobbyOpen || !hasNext,
            .retry = isLobbyOpen,
            .next = hasNext,
            .hasChestBadge = CanHomeGacha(),
            .praise = hasNext ? Praise::ForStage : Praise::ForAllStages};
}

void UIWindowGameResultNormal::ShowWaysOn() {
    const Ways ways = WaysOn();
    ShowOnly(mPraise, static_cast<int>(ways.praise));
    mBtnGroup[0]->SetActive(ways.home);
    mBtnGroup[1]->SetActive(ways.retry);
    mBtnGroup[2]->SetActive(ways.next);
    mCanHomeGachaBadge->SetActive(ways.hasChestBadge);
    // The wide button with a small one on its left only: the two stand in the middle together.
    constexpr float kLean = -79;
    SceneObject& buttons = mButtonPosTable->Object();
    // The base WaysOn never gives this mix: there, home without retry means that no next stage
    // exists. Only an override can bring it about.
    buttons.SetPosition({ways.home && ways.next && !ways.retry ? kLean : 0, buttons.Position().y});
    // They stay hidden until the end of AppraiseShow.
    buttons.SetActive(false);
}

void UIWindowGameResultNormal::SetRewardItem() {
    std::vector<RewardItem> rewards = ListRewards(mResultData);
    mObjRewardReciveExplain->SetActive(rewards.empty());
    // This gives each slot an entry, so that slots without a reward are set anew too, and the
    // index below stays in range. Rewards beyond the last slot are dropped, those with the highest
    // ids first.
    rewards.resize(mRewardGroupArray.size());
    for (size_t slot = 0; slot < rewards.size(); ++slot)
        mRewardGroupArray[slot]->SetItemInfo(rewards[slot].itemId, rewards[slot].quantity);
    mRewardTable->Reposition();
}

void UIWindowGameResultNormal::SetPimInfo() {
    const RowRef<ItemTable> look = GameTableManager::Instance()->GetItemTable(mResultData.mPimIndex);
    // The resident shows only if the index has a row in both tables.
    mRewardPim->SetActive(look && TableStore::GetNullableData<VeriRodTable>(mResultData.mPimIndex));
    if (look) SetSprite(mPimIcon, look->icon);
}

/// Hearts and diamonds come first, then the stars land, and then the rest follows, one reward at a time.
Routine UIWindowGameResultNormal::Celebrate() {
    SoundManager::PlaySound(kResultSound);
    mStarsShown = mResultData.mPrevGrade;
    mStar->SetInteger("preGrade", mResultData.mPrevGrade);
    // The moment is fixed before the first wait, so the early rewards use up part of it. After two
    // of them 0.65 + 2 * 0.22 = 1.09 seconds have passed, and the stars wait until 1.3; after four
    // it is 1.53, and they start at once.
    const Deadline firstStar = Clock::Get().After(kFirstStarAt, Time::Real);
    co_await Seconds(kFirstRewardAt, Time::Real);

    auto reward = mRewardGroupArray.begin();
    // SetItemInfo switches off a slot with a count below 1, so the first inactive slot ends the
    // row. Both loops move the same iterator: the second goes on where the first has stopped.
    const auto hasMore = [&] { return reward != mRewardGroupArray.end() && (*reward)->Object().IsActive(); };
    for (; hasMore() && (*reward)->ItemIndex() < kStar; ++reward) {
        (*reward)->Reveal();
        co_await Seconds(kBetweenRewards, Time::Real);
    }

    // A replay never takes stars away: with 3 before and 1 now, the grade stays 3 and the star
    // part is skipped. The upper limit keeps the index into kStarPitches valid.
    const int grade = std::min<int>(std::max(mResultData.mGrade, mResultData.mPrevGrade), std::ssize(kStarPitches));
    if (grade > mStarsShown) {
        co_await Until([firstStar] { return Clock::Get().Reached(firstStar); });
        mStar->SetInteger("grade", grade);
        // Only OnStarLanded moves mStarsShown on from here. It must be called for the last star,
        // or the remaining rewards would never be revealed.
        co_await Until([this, grade] { return mStarsShown >= grade; });
        co_await Seconds(kBetweenRewards, Time::Real);
    }

    for (; hasMore(); ++reward) {
        (*reward)->Reveal();
        co_await Seconds(kBetweenRewards, Time::Real);
    }
}

/// Stars count from 1.
void UIWindowGameResultNormal::OnStarLanded(int star) {
    mStarsShown = star;
    // The first star takes element 0. From a previous grade of 1 to a grade of 3, stars 2 and 3
    // land and use elements 1 and 2.
    const auto index = static_cast<size_t>(star - 1);
    mStarSparks[index]->Play();
    SoundManager::PlaySound(kStarSound, kStarPitches[index]);
    VibrationManager::TriggerLightImpact();
}

/// The buttons come when a tap on them counts: after the question and the lesson, if there are any, and not in the fade
/// of a lesson that leads home.
Routine UIWindowGameResultNormal::AppraiseShow() {
    {
        // The block ends the lock before the question opens, since its dialog needs the taps.
        const TouchLock lock;
        co_await Seconds(kTapsLockedFor, Time::Real);
    }
    AskForRatingIfDue(mResultData);
    if (mResultData.mFirstClear)
        TutorialManager::Instance()->StageEndTutorial(PuzzleStageManager::Instance()->StageWithLessons());
    const UIManager& windows = *UIManager::Instance();
    co_await While(
        [this, &windows] { return windows.GetTopUI() != this || windows.FindUIWindow<UIWindowFade>(Inactive::Skip); });
    mButtonPosTable->Object().SetActive(true);
}

} // namespace game
