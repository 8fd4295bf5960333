#pragma once

#include "game/events/tickets/UIEventTicketPopup.h"

namespace game {

/// Tickets for the lucky wheel, for so many stages played today.
class UIEventRouletteTicketPopup : public UIEventTicketPopup {
    COMPONENT(UIEventRouletteTicketPopup, UIEventTicketPopup);

protected:
    TicketRules Rules() const override;
    bool Take(int number) override;
};

} // namespace game
