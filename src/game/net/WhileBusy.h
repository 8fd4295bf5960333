#pragma once

#include "game/net/RSCallBackData.h"
#include "game/ui/windows/UIIndicator.h"

namespace game {

/// For a request whose answer the player waits for: until then no tap counts, and a spinner shows if that takes long.
///
///     WhileBusy(RequestMailList, [](const auto& list) { ... });
template <class Request, class Callback> Sent WhileBusy(const Request& request, Callback callback) {
    const Sent sent = request([callback = std::move(callback)](const auto& answer) {
        UIIndicator::SetIndicator(false);
        callback(answer);
    });
    if (sent == Sent::Yes) UIIndicator::SetIndicator(true);
    return sent;
}

} // namespace game
