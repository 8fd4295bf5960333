/*
 * Fits the shared ticket window to the lucky wheel by supplying its ticket rules and sending its
 * command with the ticket's number.
 */
#include "game/events/roulette/UIEventRouletteTicketPopup.h"

#include "engine/core/Describe.h"
#include "game/events/roulette/Roulette.h"
#include "game/scenes/Messages.h"

namespace game {

DESCRIBE(UIEventRouletteTicketPopup) {}

TicketRules UIEventRouletteTicketPopup::Rules() const {
    return RouletteTickets();
}

bool UIEventRouletteTicketPopup::Take(int number) {
    return Send(EventRouletteAddMsg{static_cast<int16_t>(number)});
}

} // namespace game
