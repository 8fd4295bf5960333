/*
 * Shows the day's quilt, explains its tasks and claims its rewards. Refresh fetches quests and
 * reward rows, fills patches and reward slots, and then lets ShowLines draw the yarn, starting a
 * routine for lines that still have a reward waiting. mSewn and mDay remember what this opening
 * has already shown, so later refreshes neither sew a line again nor explain a task unasked.
 */
#include "game/events/bingo/UIEventBingoPopup.h"

#include "engine/core/Describe.h"
#include "engine/device/Input.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/Label.h"
#include "engine/ui/OneOf.h"
#include "engine/ui/Picture.h"
#include "game/assets/SoundManager.h"
#include "game/events/bingo/Bingo.h"
#include "game/events/bingo/UIBingoSignItem.h"
#include "game/frame/Collections.h"
#include "game/frame/UIEvent.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/quests/QuestManager.h"
#include "game/tables/TextIds.h"
#include "game/tables/rows/EventRows.h"
#include "game/ui/rewards/RewardCell.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

constexpr int kSewingSound = 27300;
constexpr float kSecondsToSew = 0.5f;
constexpr float kExplainSeconds = 2;

// The order matters: a line that is done but not ready can only have been taken.
ClaimState StateOf(const EventBingoRewardTable& reward, const EventApiData& progress) {
    if (!IsBingoLineDone(reward, progress)) return ClaimState::NotYet;
    return IsBingoRewardReady(reward, progress) ? ClaimState::Ready : ClaimState::Taken;
}

} // namespace

DESCRIBE(UIEventBingoPopup) {
    FIELD(mQuestList);
    FIELD(mQuestCompleteLine);
    FIELD(mRewards);
    FIELD(mBingoBtnState);
    FIELD(mExplain);
    FIELD(mExplainTail);
    FIELD(mExplainLabel);
    OPERATION(OnClickQuestIndex);
    OPERATION(OnAllCompleteRewadClick);
}

void UIEventBingoPopup::OnCreated() {
    UIEventBasePopup::OnCreated();
    for (size_t line = 0; line < mRewards.size(); ++line) {
        mRewards[line]->OnClaim = [this, line] { TakeReward(line); };
        mRewards[line]->OnTooEarly = [] { UIWindowToast::Open(TextId::BingoLineOpen); };
    }
    // At midnight it is another quilt.
    UIEvent::AddEvent<EventLobbyAllBadge, &UIEventBingoPopup::OnDayChange>(*this);
}

void UIEventBingoPopup::OnActivated() {
    UIEventBasePopup::OnActivated();
    // Forgetting both makes the next Refresh sew the waiting lines again and explain a task.
    mSewn.clear();
    mDay = 0;
}

void UIEventBingoPopup::OnDayChange() {
    if (!IsClose()) Refresh();
}

void UIEventBingoPopup::Refresh() {
    mQuests = QuestManager::Instance()->GetBingoQuest();
    mRewardTable = BingoRewards(Progress());
    // Both lists must hold something from here on, as back() below needs a last reward.
    if (mQuests.empty() || mRewardTable.empty()) return Close();
    for (size_t cell = 0; cell < std::min(mQuestList.size(), mQuests.size()); ++cell) {
        mQuestList[cell]->SetInfo(static_cast<int>(cell), mQuests[cell]);
    }
    for (size_t line = 0; line < mRewards.size(); ++line) {
        mRewards[line]->Object().SetActive(line < mRewardTable.size());
        if (line >= mRewardTable.size()) continue;
        const EventBingoRewardTable& reward = *mRewardTable[line];
        mRewards[line]->Show(reward.rewardId, reward.rewardCount, StateOf(reward, Progress()));
    }
    // The value of ClaimState is the index of the object to show.
    ShowOnly(mBingoBtnState, static_cast<int>(StateOf(*mRewardTable.back(), Progress())));
    ShowLines();
    const int64_t day = BingoCard::kDay.Of(Progress());
    // The exchange stores the new day and returns the old one, so a refresh on the same quilt
    // leaves the bubble as it is.
    if (std::exchange(mDay, day) != day) ExplainFirstTask();
}

/// Whoever sees one task knows that the patches have some.
void UIEventBingoPopup::ExplainFirstTask() {
    const auto open = std::ranges::find_if_not(mQuests, &BingoQuest::IsDone);
    // A timer left from an earlier tap would hide the new bubble too soon.
    mExplainTime.Cancel();
    if (open == mQuests.end()) mExplain->SetActive(false);
    else Explain(static_cast<int>(open - mQuests.begin()));
}

void UIEventBingoPopup::Update() {
    UIEventBasePopup::Update();
    if (std::ranges::any_of(Input::Get().Touches(), &Touch::began)) mExplain->SetActive(false);
}

/// A line whose reward still waits is sewn before the player's eyes, once in each opening.
void UIEventBingoPopup::ShowLines() {
    std::vector<size_t> fresh;
    for (size_t line = 0; line < mQuestCompleteLine.size(); ++line) {
        const bool isDone = line < mRewardTable.size() && IsBingoLineDone(*mRewardTable[line], Progress());
        mQuestCompleteLine[line]->Object().SetActive(isDone);
        // A line seen before keeps its amount, so a Refresh during the sewing doesn't cut the yarn
        // short or start it again.
        if (!isDone || !AddIfNotContains(mSewn, mRewardTable[line]->index)) continue;
        const bool isWaiting = IsBingoRewardReady(*mRewardTable[line], Progress());
        // Waiting lines begin empty for Sew to fill; those already taken appear whole.
        mQuestCompleteLine[line]->SetAmount(isWaiting ? 0 : 1);
        if (isWaiting) fresh.push_back(line);
    }
    if (!fresh.empty()) StartRoutine(Sew(std::move(fresh)));
}

// Sews one line after another, so three take 1.5 seconds. The list is taken by value because the
// routine outlives the call that started it.
Routine UIEventBingoPopup::Sew(std::vector<size_t> lines) {
    for (const size_t line : lines) {
        SoundManager::PlaySound(kSewingSound);
        Picture& yarn = *mQuestCompleteLine[line];
        co_await TweenValue(yarn, 0.0f, 1.0f, kSecondsToSew, [&yarn](float sewn) { yarn.SetAmount(sewn); });
    }
}

void UIEventBingoPopup::TakeReward(size_t line) {
    Claim(EventBingoMsg{mRewardTable[line]});
}

void UIEventBingoPopup::OnAllCompleteRewadClick() {
    TakeReward(mRewardTable.size() - 1);
}

void UIEventBingoPopup::OnClickQuestIndex(int cell) {
    if (!IsInOfRange(mQuests, cell)) return;
    Explain(cell);
    // Each tap starts the two seconds anew: after taps at 0 and 1.5 seconds the bubble goes at
    // 3.5, not at 2.
    mExplainTime.Cancel();
    mExplainTime = CallLater(*this, kExplainSeconds, Time::Game, [this] { mExplain->SetActive(false); });
}

// The cell must be valid in both quests and patches. The bubble moves only in height and its tail
// only sideways, relative to the bubble: a patch at x 300 and a bubble at 200 put the tail at 100.
void UIEventBingoPopup::Explain(int cell) {
    mExplainLabel->SetText(mQuests[cell].GetDescription());
    const Vec2 patch = mQuestList[cell]->Object().Position();
    mExplain->SetPosition({mExplain->Position().x, patch.y});
    mExplainTail->SetPosition({patch.x - mExplain->Position().x, mExplainTail->Position().y});
    mExplain->SetActive(true);
}

} // namespace game
