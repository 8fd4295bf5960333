/*
 * Stores the time zone first and tells the server afterwards; if the save refuses it, nothing is
 * sent and onEnd isn't called.
 */
#include "game/lobby/options/TimeZoneChange.h"

#include "game/net/WhileBusy.h"
#include "game/net/requests/UserRequests.h"
#include "game/save/CachingManager.h"

namespace game {

bool OnTimeZoneChange(const TimeZoneChangeMsg& message) {
    if (!CachingManager::Instance()->SetTimeZone(message.timeZone)) return false;
    const auto onAnswer = [onEnd = message.onEnd](const auto&) {
        CachingManager::Instance()->ExpireDataInitialize();
        onEnd();
    };
    const auto tell = std::bind_front(RequestUserTimeZone, message.timeZone);
    // The callback is run by hand for a dropped request, so that onEnd is still called.
    if (WhileBusy(tell, onAnswer) == Sent::Dropped) onAnswer(Sent::Dropped);
    return true;
}

} // namespace game
