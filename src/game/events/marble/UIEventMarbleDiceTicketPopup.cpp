/*
 * Supplies the shared ticket popup with the dice trail's rules and sends its claims as the trail's
 * own command.
 */
#include "game/events/marble/UIEventMarbleDiceTicketPopup.h"

#include "engine/core/Describe.h"
#include "game/events/marble/Marble.h"
#include "game/scenes/Messages.h"

namespace game {

DESCRIBE(UIEventMarbleDiceTicketPopup) {}

TicketRules UIEventMarbleDiceTicketPopup::Rules() const {
    return MarbleTickets();
}

bool UIEventMarbleDiceTicketPopup::Take(int number) {
    return Send(EventMarbleAddMsg{static_cast<int16_t>(number)});
}

} // namespace game
