#pragma once

#include "game/events/tickets/UIEventTicketPopup.h"

namespace game {

/// Dice for the trail, for so many missiles that flew today.
class UIEventMarbleDiceTicketPopup : public UIEventTicketPopup {
    COMPONENT(UIEventMarbleDiceTicketPopup, UIEventTicketPopup);

protected:
    TicketRules Rules() const override;
    bool Take(int number) override;
};

} // namespace game
