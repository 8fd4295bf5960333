#include "server/Changes.h"
#include "server/Endpoint.h"
#include "server/Greetings.h"

namespace server {
namespace {

/// The one change that needs no current id: it replaces all, so it also mends a change whose answer was lost.
Answer<RSCacheAllUploadPacket> UploadAll(Call& call, const RQCacheUploadAllPacket& request) {
    const Account& account = call.account;
    if (!account.writer.empty() && call.sentId != account.syncId) {
        if (!MissedLastAnswer(account, call.session->device, call.sentId)) return ResponseError::ASYNC_CACHE_ID;
        // The device never got the goods of those mails, nor a friend's heart.
        call.store.ReturnOpenedMails(account.userKey, call.now + kDaySeconds);
        call.store.ReturnTakenHearts(account.userKey);
    }

    const ResponseError refusal = StoreChange(call, [&](AllTabs& tabs) {
        tabs = request;
        return ResponseError::NONE;
    });
    if (refusal != ResponseError::NONE) return refusal;
    return RSCacheAllUploadPacket();
}

const Endpoint kEndpoint(UploadAll, Access::Player);

} // namespace
} // namespace server
