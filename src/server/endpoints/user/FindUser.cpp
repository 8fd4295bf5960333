/*
 * Looks up a player by name and answers with their key, name, last visit and final stage. The name
 * leads to its bearer, the bearer to the account, and the account to the stored tabs.
 */
#include "game/protocol/AccountBodies.h"
#include "server/Endpoint.h"
#include "server/Identities.h"

namespace server {
namespace {

Answer<RSUserFindPacketBody> FindUser(Call& call, const RQUserFindPacketBody& request) {
    if (request.name.size() > kLongestWord) return ResponseError::USER_NOT_FOUND;
    const std::optional<int64_t> bearer = call.store.BearerOf(request.name);
    // A name that nobody bears and a bearer without an account end alike, as USER_NOT_FOUND. A
    // withdrawn account is told apart below.
    const std::optional<Account> account = bearer ? call.store.ReadAccount(*bearer) : std::nullopt;
    if (!account) return ResponseError::USER_NOT_FOUND;
    if (account->withdrawn != 0) return ResponseError::USER_WITHDRAW;

    const std::optional<AllTabs> tabs = call.store.ReadTabs(account->userKey);
    if (!tabs) return ResponseError::SYSTEM_ERROR;
    return RSUserFindPacketBody{.lastStage = tabs->star.finalStage,
                                .friendKey = account->userKey,
                                .lastTime = account->lastSeen,
                                .name = account->name};
}

const Endpoint kEndpoint(FindUser, Access::Player);

} // namespace
} // namespace server
