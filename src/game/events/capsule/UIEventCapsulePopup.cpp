/*
 * Draws the day's capsules, the quest gauge and the turns for advertisements from the event's
 * progress, and plays the drop of a capsule. Both ways to pay end in Turn, which picks a capsule,
 * has the message handler book it and then starts Drop if the popup is still open. The animation
 * so follows a turn that is already booked, and the Refresh at its end brings the widgets back in
 * line with the progress.
 */
#include "game/events/capsule/UIEventCapsulePopup.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/ui/OneOf.h"
#include "game/ads/AdManager.h"
#include "game/events/capsule/UIEventCapsuleRewardPopup.h"
#include "game/frame/Ratio.h"
#include "game/protocol/PlayerRecords.h"
#include "game/scenes/Messages.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/rows/EventRows.h"
#include "game/ui/rewards/UIEventRewardPopup.h"
#include "game/ui/util/ClickLock.h"
#include "game/ui/util/UIExtension.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

using namespace CapsuleProgress;

// The `index` of the toy in place 0, so 1004 belongs to place 3. The indices must have no gaps, as
// ShowToys and Drop turn places and indices into each other by this number alone.
constexpr int kFirstCapsule = 1001;
constexpr float kDropSeconds = 2;

} // namespace

DESCRIBE(CapsuleToy) {
    FIELD(mLid);
    FIELD(mCup);
    FIELD(mColour);
}

void CapsuleToy::SetColour(std::string_view colour) {
    mColour = colour;
    SetSprite(mLid, fmt::format("capsule_lid_{}", colour));
    SetSprite(mCup, fmt::format("capsule_cup_{}", colour));
}

DESCRIBE(UIEventCapsulePopup) {
    FIELD(mCapsuleAni);
    FIELD(mCapsuleObj);
    FIELD(mDropped);
    FIELD(mPrize);
    FIELD(mSkillGroup);
    FIELD(mAdGroup);
    FIELD(mSkillGauge);
    FIELD(mSkillGaugeLabel);
    FIELD(mStepLabel);
    FIELD(mAdLabel);
    FIELD(mSoldOut);
    OPERATION(OnGachaButton);
    OPERATION(OnAdView);
    OPERATION(OnOpenRewardInfoPopup);
}

void UIEventCapsulePopup::Refresh() {
    ShowToys();
    ShowQuests();
    ShowAds();
}

void UIEventCapsulePopup::ShowToys() {
    for (size_t toy = 0; toy < mCapsuleObj.size(); ++toy)
        mCapsuleObj[toy]->Object().SetActive(!kDrawn.Hold(Progress(), kFirstCapsule + static_cast<int>(toy)));
    mSoldOut->SetActive(kDrawn.Of(Progress()).size() >= mCapsuleObj.size());
}

void UIEventCapsulePopup::ShowQuests() {
    const CapsuleStep step = NextCapsuleStep(Progress());
    const int64_t done = kQuestsToday.Of(Progress());
    // At the last step the count stops at the need: 12 quests for a need of 10 read 10/10. Earlier
    // steps show the plain count, even above the need.
    const int64_t shown = step.number == kCapsuleSteps ? std::min<int64_t>(done, step.need) : done;
    mStepLabel->SetText(FilledText(TextId::CapsuleStep, step.number));
    mSkillGaugeLabel->SetText(fmt::format("{}/{}", shown, step.need));
    mSkillGauge->SetValue(Ratio(shown, step.need));
    const bool isDone = CapsuleTurnsLeft(Progress(), CapsuleTurn::Quests) == 0;
    // Entry 2 is for a day without quest turns to come, 0 for a turn that can be taken now, 1 for
    // one still to be earned.
    ShowOnly(mSkillGroup, isDone ? 2 : CanTurnCapsules(Progress(), CapsuleTurn::Quests) ? 0 : 1);
}

void UIEventCapsulePopup::ShowAds() {
    const int left = CapsuleTurnsLeft(Progress(), CapsuleTurn::Ad);
    mAdLabel->SetText(FilledText(TextId::CapsuleAdsLeft, left));
    ShowOnly(mAdGroup, left > 0 ? 0 : 1);
}

void UIEventCapsulePopup::OnGachaButton() {
    if (!SayIfOver(AfterEnd::Close)) Turn(CapsuleTurn::Quests, EventId(), Ref(*this));
}

void UIEventCapsulePopup::OnAdView() {
    if (SayIfOver(AfterEnd::Close)) return;
    // The callback holds a Ref and a copy of the event's id instead of `this`, as the popup may be
    // gone when it runs.
    AdManager::Instance()->ShowRewardedAd(
        AdApiType::EVENT_CAPSULE, [popup = Ref(*this), eventId = EventId()] { Turn(CapsuleTurn::Ad, eventId, popup); });
}

void UIEventCapsulePopup::Turn(CapsuleTurn turn, int64_t eventId, const Ref<UIEventCapsulePopup>& popup) {
    const RowRef<EventCapsuleTable> capsule = PickCapsule(eventId);
    // Without a capsule nothing is sent, so an empty machine and a refusal by the handler both end
    // as not paid.
    const bool isPaid = capsule && Send(EventCapsuleMsg{eventId, turn, capsule});
    if (!popup || popup->IsClose()) return;
    if (isPaid) popup->StartRoutine(popup->Drop(capsule));
    else popup->OnRefused();
}

Routine UIEventCapsulePopup::Drop(RowRef<EventCapsuleTable> capsule) {
    // It lives in the routine's frame and so holds through the wait, up to the end of Refresh.
    const TouchLock lock;
    // An index below 1001 wraps round to a huge place and fails this test like one that is too
    // high. The prize is still shown then, only without a toy to take away.
    if (const size_t place = capsule->index - kFirstCapsule; place < mCapsuleObj.size()) {
        mDropped->SetColour(mCapsuleObj[place]->Colour());
        mCapsuleObj[place]->Object().SetActive(false);
    }
    mPrize->Show(capsule->rewardId, capsule->rewardCount);
    mCapsuleAni->Play("Dropping");
    co_await Seconds(kDropSeconds);

    UIEventRewardPopup::Open(capsule->rewardId, capsule->rewardCount, UIEventRewardPopup::kUntilTapped);
    Refresh();
}

void UIEventCapsulePopup::OnOpenRewardInfoPopup() {
    if (auto* contents = UIManager::Instance()->OpenModalWindow<UIEventCapsuleRewardPopup>())
        contents->SetItemInfo(Progress());
}

} // namespace game
