/*
 * Tells a logged-in game which of the identities it asks about lead to an account, and what that
 * account holds. FindAccounts turns each entry into an identity, counts names as tries, and has
 * Find look up the account and its card. Each entry gets one answer, in the order asked.
 */
#include "game/protocol/AccountBodies.h"
#include "server/Endpoint.h"
#include "server/Identities.h"
#include "server/Players.h"
#include "server/StageNumber.h"

namespace server {
namespace {

constexpr size_t kMostIdentities = 10;

/// Reads the save only for a card that still lacks the goods, and mends that.
PlayerCard CardWithGoods(Store& store, const Account& account) {
    // Negative diamonds mark a card without goods. It is then made anew from the save, or from
    // default tabs if that can't be read, and read once more.
    const std::optional<PlayerCard> card = store.ReadCard(account.userKey);
    if (card && card->diamonds >= 0) return *card;
    ShowToOthers(store, account, store.ReadTabs(account.userKey).value_or(AllTabs()));
    return store.ReadCard(account.userKey).value_or(PlayerCard());
}

/// Empty for what nobody can have.
std::optional<Identity> IdentityIn(const AccountFindReqData& wanted) {
    const auto type = static_cast<LoginType>(wanted.loginType);
    if (type == LoginType::DeviceID) return DeviceIdentity(wanted.uid);
    return wanted.uid.size() <= kLongestWord ? std::optional(Identity{type, wanted.uid}) : std::nullopt;
}

AccountFindResData Find(Store& store, const AccountFindReqData& wanted, const std::optional<Identity>& identity) {
    AccountFindResData found{.loginType = wanted.loginType, .uid = wanted.uid};
    const std::optional<int64_t> holder = identity ? store.HolderOf(*identity) : std::nullopt;
    const std::optional<Account> account = holder ? store.ReadAccount(*holder) : std::nullopt;
    // An entry without a valid identity, a holder or an account goes back with just its type and
    // uid filled in.
    if (!account) return found;

    found.result = 1;
    found.withdraw = account->withdrawn != 0;
    found.userKey = account->userKey;
    found.withdrawDate = account->withdrawn;
    found.name = account->name;
    // Leaves before CardWithGoods, which may show the player to others again.
    if (account->withdrawn != 0) return found;
    const PlayerCard card = CardWithGoods(store, *account);
    found.lv = StageNumber(card.lastStage);
    found.gold = card.gold;
    found.diamonds = card.diamonds;
    return found;
}

/// The game asks without an envelope, but only while it is logged in.
Answer<RSFindLoginPacketBody> FindAccounts(Call& call, const RQFindLoginPacket& request) {
    if (!call.session) return ResponseError::SESSION_WRONG;
    if (request.finds.size() > kMostIdentities) return ResponseError::NOT_ALLOWED_ACCESS;
    RSFindLoginPacketBody answer;
    for (const AccountFindReqData& wanted : request.finds) {
        const std::optional<Identity> identity = IdentityIn(wanted);
        const bool isName = identity && identity->type != LoginType::DeviceID; // Nobody guesses a device's id.
        // One name too many refuses the whole request, along with the entries already looked up.
        if (isName && !MayTryName(call, *identity, call.session->device)) return ResponseError::NOT_ALLOWED_ACCESS;
        answer.accounts.push_back(Find(call.store, wanted, identity));
    }
    return answer;
}

const Endpoint kEndpoint(FindAccounts, Access::Bare);

} // namespace
} // namespace server
