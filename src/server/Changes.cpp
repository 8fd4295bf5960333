/*
 * Carries a change of a player's save from the old sync id to the next one, and keeps enough of
 * the past to recognize a device that never heard of its own change. `StoreChange` leaves the
 * device, the id it started from and its mark in the account. `MissedLastAnswer` later holds a
 * claim against these three.
 */
#include "server/Changes.h"

#include "server/Players.h"
#include "server/Ranking.h"

namespace server {
namespace {

constexpr size_t kFormerStates = 100;

} // namespace

// Say a device sends its change from id 7, the account moves on to 9, and the answer is lost. The
// device still claims 7, which equals `previous`, and its mark is among those it sends, so the
// change was its own.
bool MissedLastAnswer(const Account& account, const Claim& claim) {
    // A copied device has the same name, but draws its own marks. The changes of older games have none.
    return account.writer == claim.device && account.previous == claim.sentId &&
           (account.changeMark == 0 || std::ranges::count(claim.changeMarks, account.changeMark) > 0);
}

bool IsNewTo(const Account& account, std::string_view device, const std::vector<int64_t>& changeMarks) {
    // The 0 stands for a device without a stored state: its last change must have started from 0,
    // too.
    return account.writer.empty() || MissedLastAnswer(account, {device, 0, changeMarks});
}

int64_t NewSyncId(Store& store, const Account& account) {
    for (;;) {
        const int64_t id = store.Draw(Account::kSyncIdLimit);
        if (id != account.syncId && std::ranges::count(account.formerIds, id) == 0) return id;
    }
}

ResponseError StoreChange(Call& call, const std::function<ResponseError(AllTabs&)>& edit) {
    Account& account = call.account;
    std::optional<AllTabs> tabs = call.store.ReadTabs(account.userKey);
    if (!tabs) return ResponseError::SYSTEM_ERROR;

    // Only the last change can be taken back, and from now on that is this one.
    call.store.BeginChange(account.userKey, call.now);
    call.store.ForgetTakenHearts(account.userKey);
    account.formerIds.push_back(account.syncId);
    // A refusal leaves before the tabs and the account are written.
    if (const ResponseError refusal = edit(*tabs); refusal != ResponseError::NONE) return refusal;

    // These come after `edit`, so the account's values win over what an uploaded save says.
    tabs->user.pid = account.pid;
    tabs->user.name = account.name;
    tabs->user.nameCnt = account.nameCount;
    if (!call.store.WriteTabs(account.userKey, *tabs)) return ResponseError::NOT_ALLOWED_ACCESS;

    RankTrophies(call, *tabs);

    while (account.formerIds.size() > kFormerStates) account.formerIds.erase(account.formerIds.begin());
    account.syncId = NewSyncId(call.store, account);
    account.writer = call.session->device;
    account.previous = call.sentId;
    account.changeMark = call.changeMark;
    account.lastSeen = call.now;
    call.store.WriteAccount(account);
    ShowToOthers(call.store, account, *tabs);
    call.answeredId = account.syncId;
    return ResponseError::NONE;
}

void RememberDeeds(Account& account, int64_t deeds) {
    // At most one is added here, so taking away one is enough to keep the limit.
    if (deeds != 0) account.formerDeeds.push_back(deeds);
    if (account.formerDeeds.size() > kFormerStates) account.formerDeeds.erase(account.formerDeeds.begin());
}

std::optional<std::vector<int64_t>> KeepOpenedMails(Call& call, const std::optional<std::vector<int64_t>>& opened) {
    const int64_t userKey = call.account.userKey;
    std::vector<int64_t> kept =
        opened ? call.store.SetOpenedMails(userKey, *opened, call.now) : call.store.OpenedMails(userKey);
    // Without an uploaded list the two are never equal, so the stored one is answered even if it
    // is empty.
    return kept == opened ? std::nullopt : std::optional(std::move(kept));
}

} // namespace server
