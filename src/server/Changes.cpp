#include "server/Changes.h"

#include "server/Players.h"
#include "server/Ranking.h"

namespace server {

bool IsNewTo(const Account& account, std::string_view device) {
    return account.writer.empty() || MissedLastAnswer(account, device, 0);
}

bool MissedLastAnswer(const Account& account, std::string_view device, int64_t sentId) {
    return account.writer == device && account.previous == sentId;
}

ResponseError StoreChange(Call& call, const std::function<ResponseError(AllTabs&)>& edit) {
    Account& account = call.account;
    std::optional<AllTabs> tabs = call.store.ReadTabs(account.userKey);
    if (!tabs) return ResponseError::SYSTEM_ERROR;

    // Only the last change can be taken back, and from now on that is this one.
    call.store.DeleteOpenedMails(account.userKey);
    call.store.ForgetTakenHearts(account.userKey);
    if (const ResponseError refusal = edit(*tabs); refusal != ResponseError::NONE) return refusal;

    tabs->user.pid = account.pid;
    tabs->user.name = account.name;
    tabs->user.nameCnt = account.nameCount;
    if (!call.store.WriteTabs(account.userKey, *tabs)) return ResponseError::NOT_ALLOWED_ACCESS;

    RankTrophies(call, *tabs);

    account.syncId = call.store.NextSyncId();
    account.writer = call.session->device;
    account.previous = call.sentId;
    account.lastSeen = call.now;
    call.store.WriteAccount(account);
    ShowToOthers(call.store, account, *tabs);
    call.answeredId = account.syncId;
    return ResponseError::NONE;
}

} // namespace server
