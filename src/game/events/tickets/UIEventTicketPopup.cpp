/*
 * Shows the day's tickets of an event and lets the player claim them in turn. The derived window
 * supplies the rules and the command, while this class draws the slots, answers a claim and tells
 * the opener through its callback. Refresh reads the rules and the saved progress anew each time,
 * after a claim as well as when the day changes. The way to a stage is only noted on the click and
 * announced once the window has become inactive.
 */
#include "game/events/tickets/UIEventTicketPopup.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "game/frame/Ratio.h"
#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {

DESCRIBE(TicketSlot) {
    FIELD(mTicket);
    FIELD(mWay);
    FIELD(mGathered);
}

void TicketSlot::Show(const TicketRules& rules, const EventApiData& progress, int index) {
    const int64_t taken = rules.taken.Of(progress);
    const int64_t gathered = std::min<int64_t>(rules.gathered.Of(progress), rules.needed[index]);
    // One slot at most can be claimed at a time. With needs of 10, 20 and 30, one ticket taken and
    // 35 gathered, the second slot is ready, while the third still waits although it reads 30/30.
    const bool isNext = index == taken && IsTicketReady(rules, progress);
    mTicket->ShowCount(rules.shown[index]);
    mTicket->ShowState(index < taken ? ClaimState::Taken : isNext ? ClaimState::Ready : ClaimState::NotYet);
    mWay->SetValue(Ratio(gathered, rules.needed[index]));
    mGathered->SetText(fmt::format("{}/{}", gathered, rules.needed[index]));
}

DESCRIBE(UIEventTicketPopup) {
    FIELD(mTickets);
    FIELD(mHint);
    FIELD(mGoGameButton);
    FIELD(mTomorrow);
    OPERATION(OnGameGoClick);
}

void UIEventTicketPopup::OnCreated() {
    UIBasePopup::OnCreated();
    for (int index = 0; index < std::ssize(mTickets); ++index)
        mTickets[index]->mTicket->OnClaim = [this, index] { Receive(index); };
}

void UIEventTicketPopup::SetTicketCallBack(Callback onTaken) {
    mOnTaken = std::move(onTaken);
    mIsOpenStageReady = false;
    Refresh();
}

void UIEventTicketPopup::Update() {
    UIBasePopup::Update();
    // The counts are per day, so a window left open past the change of day has to be drawn again.
    if (mShownDay != TimeManager::Instance()->DayExpire()) Refresh();
}

void UIEventTicketPopup::Refresh() {
    // A blank record stands in when there is no data for today, so that the code below needs no
    // null checks.
    static const EventApiData kNone;
    mShownDay = TimeManager::Instance()->DayExpire();
    const TicketRules rules = Rules();
    const EventApiData* current = CachingManager::Instance()->GetTodaysEventData(rules.kind);
    const EventApiData& progress = current ? *current : kNone;
    // A ticket needs a slot, a threshold and a shown number; the shortest of the three lists sets
    // how many appear.
    const auto count = std::min({mTickets.size(), rules.needed.size(), rules.shown.size()});
    for (size_t index = 0; index < mTickets.size(); ++index) {
        mTickets[index]->Object().SetActive(index < count);
        if (index < count) mTickets[index]->Show(rules, progress, static_cast<int>(index));
    }
    const bool canEarnMore = rules.taken.Of(progress) < static_cast<int64_t>(count);
    mHint->SetActive(canEarnMore);
    mGoGameButton->SetActive(canEarnMore);
    mTomorrow->SetActive(!canEarnMore);
}

void UIEventTicketPopup::Receive(int index) {
    if (IsClose()) return;
    const bool isTaken = Take(index + 1);
    // Drawn again even after a refusal, since the progress may no longer match what the slots
    // show.
    Refresh();
    if (!isTaken) {
        // A refusal while the event still runs brings no message, just the fresh slots.
        SayIfOver();
        return;
    }
    UIWindowToast::Open(TextId::TicketReceived);
    if (mOnTaken) mOnTaken();
}

bool UIEventTicketPopup::SayIfOver() const {
    if (CachingManager::Instance()->IsOpenedEvent(Rules().kind) != 0) return false;
    UIWindowToast::Open(TextId::EventOver);
    return true;
}

void UIEventTicketPopup::OnGameGoClick() {
    if (SayIfOver()) return;
    mIsOpenStageReady = true;
    Close();
}

void UIEventTicketPopup::InActive() {
    UIBasePopup::InActive();
    // The exchange resets the flag, so one click leads to one announcement and a later plain
    // closing to none.
    if (std::exchange(mIsOpenStageReady, false)) UIEvent::Invoke<EventStageReady>();
}

} // namespace game
