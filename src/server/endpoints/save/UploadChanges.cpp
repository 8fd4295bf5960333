/*
 * Merges an upload of changes into the stored save, inside StoreChange, and answers with the
 * opened mails that KeepOpenedMails returns.
 */
#include "server/Changes.h"
#include "server/Endpoint.h"
#include "server/Merge.h"

namespace server {
namespace {

Answer<RSCacheChangeUploadPacket> UploadChanges(Call& call, const RQCacheChangeUploadPacket& request) {
    RSCacheChangeUploadPacket answer;
    const ResponseError refusal = StoreChange(call, [&](AllTabs& tabs) {
        // The packed bytes are read into a separate change, prepared from the stored tabs. Merge
        // touches the tabs themselves only once the reading has succeeded.
        RQCacheChangeUploadPacket change = TabsThatComeWhole(tabs);
        if (!ReadMessagePack(RQCacheChangeUploadPacket::StaticType(), &change, call.packed))
            return ResponseError::SYSTEM_ERROR;
        Merge(tabs, change);
        RememberDeeds(call.account, request.deeds);
        answer.openedMails = KeepOpenedMails(call, request.openedMails);
        return ResponseError::NONE;
    });
    if (refusal != ResponseError::NONE) return refusal;
    return answer;
}

const Endpoint kEndpoint(UploadChanges, Access::Change);

} // namespace
} // namespace server
