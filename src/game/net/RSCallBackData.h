#pragma once

#include "game/frame/Game.h"
#include "game/protocol/ResponseError.h"

#include <functional>
#include <optional>

namespace game {

/// What has become of a request.
template <class Body> struct RSCallBackData {
    /// The server has answered with code 0, and `body` is there.
    bool success = false;
    /// `NO_ANSWER` leaves open whether the server has done it.
    ResponseError code = ResponseError::NO_ANSWER;
    /// The save's id on the server; 0 where the answer names none.
    int64_t syncId = 0;
    std::optional<Body> body;

    bool IsNetError() const { return code == ResponseError::NO_ANSWER || !body; }
    /// When its turn came, there was nothing to send.
    bool IsSkipped() const { return !success && code == ResponseError::NONE; }
};

/// Called once, after the request function has returned; never for one that was `Dropped`. It may be empty.
template <class Body> using Response = std::function<void(const RSCallBackData<Body>&)>;

/// A request is dropped when it needs a session and there is none, or when it repeats the one before within half a
/// second, as a double tap does. A routine that waits for the answer must take that for a failure.
enum class Sent { Yes, Dropped };

} // namespace game
