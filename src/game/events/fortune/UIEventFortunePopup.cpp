/*
 * Shows the levels of the cookies, the state of the next one and the countdown to it, and lets an
 * advertisement crack it. OnAdView starts AskForAd; once the advertisement pays, a prize is drawn
 * and booked, and only then does Break play, open the reward and refresh. Between refreshes Update
 * keeps the countdown going and changes the state at its end, without touching the list.
 */
#include "game/events/fortune/UIEventFortunePopup.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Label.h"
#include "engine/ui/OneOf.h"
#include "game/ads/AdManager.h"
#include "game/events/fortune/UIEventFortuneRewardPopup.h"
#include "game/events/fortune/UIScrollItemReward_EventFortune.h"
#include "game/protocol/PlayerRecords.h"
#include "game/scenes/Messages.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/rows/EventRows.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/list/UIListView.h"
#include "game/ui/util/ClickLock.h"
#include "game/ui/util/TimeTexts.h"

namespace game {
namespace {

constexpr float kBeforeAdSeconds = 0.3f;
constexpr float kBreakSeconds = 0.6f;

} // namespace

DESCRIBE(UIEventFortunePopup) {
    FIELD(mListView);
    FIELD(mBreakAni);
    FIELD(mStateObjects);
    FIELD(mLevelLabel);
    FIELD(mCoolTimeLabel);
    OPERATION(OnAdView);
}

void UIEventFortunePopup::OnCreated() {
    UIEventBasePopup::OnCreated();
    const RowList<EventFortuneTable> levels = FortuneLevels();
    mListView->OnUpdateItem = [this, levels](int index, SceneObject& row) {
        // The number of opened levels is the place of the next: after two, the row in place 2 is
        // marked, which is the third.
        row.Get<UIScrollItemReward_EventFortune>().SetInfo(*levels[index], index == FortuneLevelsOpened(Progress()));
    };
    mListView->Init(static_cast<int>(levels.size()));
}

void UIEventFortunePopup::Refresh() {
    const int opened = FortuneLevelsOpened(Progress());
    const int levels = mListView->mGetItemCount;
    // With 2 of 5 opened it names level 3. With all 5 opened it stays at 5.
    mLevelLabel->SetText(FilledText(TextId::FortuneLevel, std::min(opened + 1, levels)));
    mListView->Refresh(KeepInBounds::Yes);
    mListView->SetFocusImmediate(opened, CountFrom::Start);
    ShowState(FortuneStateOf(Progress()));
}

void UIEventFortunePopup::ShowState(FortuneState state) {
    mState = state;
    // The state's value is the place in the list, so the linked objects must stand in the order of
    // the enum.
    ShowOnly(mStateObjects, static_cast<int>(state));
    mBreakAni->SetBool("cookie", state == FortuneState::Cookie);
    if (state == FortuneState::Delivery) ShowWait();
}

void UIEventFortunePopup::Update() {
    UIEventBasePopup::Update();
    if (mState == FortuneState::Delivery) ShowWait();
}

void UIEventFortunePopup::ShowWait() {
    const int64_t wait = SecondsToNextFortune(Progress());
    // With no wait left the state comes out as Cookie or SoldOut, so ShowState doesn't call back
    // into this method.
    if (wait == 0) ShowState(FortuneStateOf(Progress()));
    else if (std::exchange(mShownWait, wait) != wait)
        mCoolTimeLabel->SetText(UIUtils::GetTimeString(wait, TimeStringType::LongTimePattern2));
}

void UIEventFortunePopup::OnAdView() {
    if (!SayIfOver(AfterEnd::Stay) && !IsClose()) StartRoutine(AskForAd());
}

Routine UIEventFortunePopup::AskForAd() {
    const TouchLock lock;
    co_await Seconds(kBeforeAdSeconds);
    // It pays even if the popup has gone meanwhile.
    AdManager::Instance()->ShowRewardedAd(AdApiType::EVENT_FORTUNE, [popup = Ref(*this), eventId = EventId()] {
        // The draw waits until the advertisement has paid, and goes by the progress as it is then.
        const RowRef<GachaTable> prize = DrawFortune(eventId);
        const bool isPaid = prize && Send(EventFortuneMsg{eventId, prize});
        // The prize is booked by now; from here on only the popup's own display is at stake.
        if (!popup || popup->IsClose()) return;
        if (isPaid) popup->StartRoutine(popup->Break(prize));
        else popup->OnRefused();
    });
}

Routine UIEventFortunePopup::Break(RowRef<GachaTable> prize) {
    const TouchLock lock;
    // No entry has the place -1, so no state shows while the cookie breaks. The Refresh at the end
    // brings the right one back.
    ShowOnly(mStateObjects, -1);
    mBreakAni->Play("Breaking");
    co_await Seconds(kBreakSeconds);

    UIEventFortuneRewardPopup::Open(prize->itemId, prize->count);
    Refresh();
}

} // namespace game
