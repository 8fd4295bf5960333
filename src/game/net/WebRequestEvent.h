#pragma once

#include "engine/core/MessagePack.h"
#include "game/net/RSCallBackData.h"
#include "game/net/RequestOptions.h"
#include "game/protocol/PacketBody.h"

namespace game {

/// The outcome of a request, before its body has a type. It is a view into the answer, or else empty.
struct PackedOutcome {
    ResponseError code = ResponseError::NO_ANSWER;
    int64_t syncId = 0;
    std::string_view body;
};

/// A request as the link keeps it, without its types.
struct WebRequestEvent {
    struct PackedBody {
        std::string bytes;
        std::string sig;
    };

    std::string_view url; ///< The endpoint's `kApi`.
    std::string_view name;
    std::string_view answerName;
    RequestOptions options;
    int64_t userKey = 0; ///< Of the player who asked.
    bool isChange = false;

    // When its turn has come:
    int64_t changeMark = 0;
    std::optional<PackedBody> body;

    std::function<std::optional<PackedBody>()> pack;
    /// Reads the body, and gives the call of the caller's callback.
    std::function<Result<std::function<void()>>(const PackedOutcome&)> unpack;
};

template <PacketBody Rq, PacketBody Rs>
WebRequestEvent MakeWebRequestEvent(std::function<std::optional<Rq>()> makeBody, Response<Rs> callback,
                                    RequestOptions options) {
    WebRequestEvent request{Rq::kApi, GetPacketName<Rq>(), GetPacketName<Rs>(), options};
    request.isChange = requires { Rq::kIsChange; };
    request.pack = [makeBody = std::move(makeBody)]() -> std::optional<WebRequestEvent::PackedBody> {
        const std::optional<Rq> body = makeBody();
        if (!body) return std::nullopt;
        WebRequestEvent::PackedBody packed{ToMessagePack(*body)};
        if constexpr (requires { body->GetSig(); }) packed.sig = body->GetSig();
        return packed;
    };
    request.unpack = [callback = std::move(callback)](const PackedOutcome& packed) -> Result<std::function<void()>> {
        RSCallBackData<Rs> outcome{.code = packed.code, .syncId = packed.syncId};
        if (!packed.body.empty()) {
            Result<Rs> body = FromMessagePack<Rs>(packed.body);
            if (!body) return body.Why();
            outcome.body = std::move(*body);
            outcome.success = packed.code == ResponseError::NONE;
        }
        return [callback, outcome = std::move(outcome)] {
            if (callback) callback(outcome);
        };
    };
    return request;
}

} // namespace game
