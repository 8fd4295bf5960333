#pragma once

#include "game/net/RSCallBackData.h"
#include "game/ui/windows/UIIndicator.h"

#include <memory>

namespace game {

/// For what only shows something. On a connection that has died silently the player may rather do something else.
constexpr float kUntilItShows = 4;

/// For a request whose answer the player waits for: until then no tap counts, and a spinner shows if that takes long.
///
///     WhileBusy(RequestMailList, [](const auto& list) { ... });
template <class Request, class Callback>
Sent WhileBusy(const Request& request, Callback callback, float longest = UIIndicator::UsualSeconds()) {
    const auto moment = std::make_shared<Deadline>();
    const Sent sent = request([moment, callback = std::move(callback)](const auto& answer) {
        UIIndicator::EndMoment(*moment);
        callback(answer);
    });
    if (sent == Sent::Yes) *moment = UIIndicator::StartMoment(longest);
    return sent;
}

} // namespace game
