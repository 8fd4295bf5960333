#pragma once

#include "engine/core/MessagePack.h"
#include "game/protocol/PacketBody.h"
#include "server/Call.h"

namespace server {

/// Makes a function the server's answer to the event that its request is named after. One stands at the end of each
/// file in endpoints/: `const Endpoint kEndpoint(ListMails, Access::Player);`
class Endpoint {
public:
    template <PacketBody Request, PacketBody Body>
    Endpoint(Answer<Body> (*function)(Call&, const Request&), Access whoMayCall)
        : api(Request::kApi), answerName(GetPacketName<Body>()), access(whoMayCall) {
        // Without its mark a game couldn't prove that a change was its own.
        ASSERT(access != Access::Change || requires { Request::kIsChange; });
        serve = [function](Call& call, std::string_view packed) -> Result<Answer<std::string>> {
            const Result<Request> request = FromMessagePack<Request>(packed);
            if (!request) return request.Why();
            call.packed = packed;
            const Answer<Body> answer = function(call, *request);
            if (const auto* refusal = std::get_if<ResponseError>(&answer)) return *refusal;
            return ToMessagePack(std::get<Body>(answer));
        };
        Register(GetPacketName<Request>());
    }
    Endpoint(const Endpoint&) = delete;
    Endpoint& operator=(const Endpoint&) = delete;

    static const Endpoint* Find(std::string_view eventName);

    std::string_view api;
    std::string_view answerName;
    Access access;
    /// From the packed request to the packed answer. Fails for bytes that are no such request.
    std::function<Result<Answer<std::string>>(Call&, std::string_view packed)> serve;

private:
    void Register(std::string_view eventName) const;
};

} // namespace server
