/*
 * Gives the player a new name and stores the gold and diamonds that the request carries. The name
 * and both balances are checked before anything is changed, so a refusal there leaves the account
 * as it was.
 */
#include "game/protocol/UserBodies.h"
#include "server/Changes.h"
#include "server/Endpoint.h"
#include "server/Merge.h"
#include "server/Names.h"

namespace server {
namespace {

/// The game takes the price itself, and sends what is left.
Answer<RSUserNameChangePacketBody> ChangeName(Call& call, const RQBUserNameChangePacketBody& request) {
    if (!IsNameAvailable(call, request.name)) return ResponseError::UNAVAILABLE_NICKNAME;
    // Only a balance that was sent is checked, and exactly 0 left is enough.
    if (request.gold && request.gold->gold < 0) return ResponseError::GOLD_NOTENOUGH;
    if (request.diamond && request.diamond->diamond < 0) return ResponseError::DIAMOND_NOTENOUGH;

    Account& account = call.account;
    account.name = request.name;
    // The count stays at 32767, the most that a signed 16-bit number holds; the name can still be
    // changed then.
    if (account.nameCount < std::numeric_limits<int16_t>::max()) ++account.nameCount;
    call.store.ReserveName(account.userKey, account.name);
    const ResponseError refusal = StoreChange(call, [&](AllTabs& tabs) {
        Replace(tabs.gold, request.gold);
        Replace(tabs.diamond, request.diamond);
        return ResponseError::NONE;
    });
    if (refusal != ResponseError::NONE) return refusal;
    return RSUserNameChangePacketBody{account.nameCount, account.name};
}

const Endpoint kEndpoint(ChangeName, Access::Change);

} // namespace
} // namespace server
