#include "game/protocol/AccountBodies.h"
#include "server/Endpoint.h"
#include "server/Identities.h"
#include "server/StageNumber.h"

namespace server {
namespace {

constexpr size_t kMostIdentities = 10;

AccountFindResData Find(Store& store, const AccountFindReqData& wanted) {
    AccountFindResData found{.loginType = wanted.loginType, .uid = wanted.uid};
    const auto type = static_cast<LoginType>(wanted.loginType);
    const auto identity = type == LoginType::DeviceID ? DeviceIdentity(wanted.uid) : Identity{type, wanted.uid};
    const std::optional<int64_t> holder = identity ? store.HolderOf(*identity) : std::nullopt;
    const std::optional<Account> account = holder ? store.ReadAccount(*holder) : std::nullopt;
    if (!account) return found;

    const AllTabs tabs = store.ReadTabs(account->userKey).value_or(AllTabs());
    found.result = 1;
    found.lv = StageNumber(tabs);
    found.withdraw = account->withdrawn != 0;
    found.userKey = account->userKey;
    found.gold = tabs.gold.gold;
    found.withdrawDate = account->withdrawn;
    found.name = account->name;
    return found;
}

Answer<RSFindLoginPacketBody> FindAccounts(Call& call, const RQFindLoginPacket& request) {
    if (request.finds.size() > kMostIdentities) return ResponseError::NOT_ALLOWED_ACCESS;
    RSFindLoginPacketBody answer;
    for (const AccountFindReqData& wanted : request.finds) answer.accounts.push_back(Find(call.store, wanted));
    return answer;
}

const Endpoint kEndpoint(FindAccounts, Access::Bare);

} // namespace
} // namespace server
