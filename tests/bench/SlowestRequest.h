#pragma once

#include "bench/Bench.h"
#include "support/WirePlayer.h"

#include <iostream>

namespace bench {

/// Asks a server in this process one request after the other, and keeps the processor time of the slowest answer, which
/// doesn't depend on what else the machine does. A refusal counts as endless.
class SlowestRequest {
public:
    explicit SlowestRequest(game::WirePlayer& player) : mPlayer(player) {}

    template <class Body, class Request> Body Ask(const Request& request) {
        game::WirePlayer::Reply<Body> answer;
        const double seconds = Time([&] { answer = mPlayer.Ask<Body>(request); });
        const bool isServed = answer.code == game::ResponseError::NONE;
        if (!isServed) std::cout << Request::kApi << " is refused: " << static_cast<int>(answer.code) << "\n";
        milliseconds = std::max(milliseconds, isServed ? seconds * 1000 : std::numeric_limits<double>::infinity());
        return answer.body;
    }

    double milliseconds = 0;

private:
    game::WirePlayer& mPlayer;
};

} // namespace bench
