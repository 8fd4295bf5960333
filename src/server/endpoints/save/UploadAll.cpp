#include "game/protocol/MailBodies.h"
#include "server/Changes.h"
#include "server/Endpoint.h"
#include "server/Names.h"

namespace server {
namespace {

/// For a player whom the server has lost: the name that others knew, and what was bought and not yet opened.
void Restore(Call& call, const RQCacheUploadAllPacket& request) {
    Account& account = call.account;
    if (IsNameAvailable(call, request.user.name)) {
        account.name = request.user.name;
        account.nameCount = request.user.nameCnt;
        call.store.ReserveName(account.userKey, account.name);
    }
    // Elsewhere a game could write itself any mail.
    if (!call.surroundings.isBundled) return;
    for (const Mail& mail : request.boughtMails) {
        if (mail.id != 0 && mail.expire == kMailNeverExpires) call.store.AddMail(account.userKey, mail);
    }
}

/// The one change that needs no current id: it replaces all, so it also mends a change whose answer was lost.
Answer<RSCacheAllUploadPacket> UploadAll(Call& call, const RQCacheUploadAllPacket& request) {
    const Account& account = call.account;
    if (account.writer.empty()) {
        Restore(call, request);
    } else if (call.sentId != account.syncId) {
        if (!MissedLastAnswer(account, {call.session->device, call.sentId, call.changeMark}))
            return ResponseError::ASYNC_CACHE_ID;
        // The device never got a friend's heart, nor the goods of the mails that it doesn't know as opened.
        call.store.ReturnTakenHearts(account.userKey);
        if (!request.openedMails) call.store.ReturnLastOpened(account.userKey, call.now);
    }

    RSCacheAllUploadPacket answer;
    const ResponseError refusal = StoreChange(call, [&](AllTabs& tabs) {
        tabs = request;
        answer.openedMails = KeepOpenedMails(call, request.openedMails);
        return ResponseError::NONE;
    });
    if (refusal != ResponseError::NONE) return refusal;
    if (account.name != request.user.name) answer.name = account.name;
    return answer;
}

const Endpoint kEndpoint(UploadAll, Access::Player);

} // namespace
} // namespace server
