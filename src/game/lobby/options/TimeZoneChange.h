#pragma once

#include <functional>
#include <string>

namespace game {

bool OnTimeZoneChange(const struct TimeZoneChangeMsg&);
/// The player's days begin by this zone from now on. False while it may not be changed.
struct TimeZoneChangeMsg {
    std::string timeZone;
    /// Once the server has answered, or can't. The zone holds either way: the lobby tells the server again until it
    /// knows.
    std::function<void()> onEnd;

    static constexpr auto kHandler = OnTimeZoneChange;
};

} // namespace game
