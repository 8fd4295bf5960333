#pragma once

#include "game/events/tickets/Tickets.h"
#include "game/ui/rewards/RewardCell.h"
#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class ProgressBar;
}

namespace game {

/// A ticket, and how much is still missing for it.
class TicketSlot : public Component {
    COMPONENT(TicketSlot, Component);

private:
    friend class UIEventTicketPopup;

    void Show(const TicketRules& rules, const EventApiData& progress, int index);

    Link<ClaimSlot> mTicket;
    Link<ProgressBar> mWay;
    Link<Label> mGathered;
};

/// Where the tickets of an event are taken. Each event that has some derives its own window.
class UIEventTicketPopup : public UIBasePopup {
    COMPONENT(UIEventTicketPopup, UIBasePopup);

public:
    /// Right after the opening. The callback runs after each ticket that was taken.
    void SetTicketCallBack(Callback onTaken);

    void InActive() override;
    void OnCreated() override;

protected:
    virtual TicketRules Rules() const { return {}; }
    /// Sends the event's command for the ticket with that number, from 1.
    virtual bool Take(int /*number*/) { return false; }

private:
    void Update() override;
    void Refresh();
    void Receive(int index);
    /// Answers whether the event is over.
    bool SayIfOver() const;
    void OnGameGoClick();

    std::vector<Link<TicketSlot>> mTickets;
    Link<SceneObject> mHint;
    Link<SceneObject> mGoGameButton;
    Link<SceneObject> mTomorrow;

    Callback mOnTaken;
    int mShownDay = 0; ///< As its `DayExpire`.
    bool mIsOpenStageReady = false;
};

} // namespace game
