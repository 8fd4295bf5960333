/*
 * Merges the changes a player uploads into the stored tabs, within StoreChange.
 */
#include "server/Changes.h"
#include "server/Merge.h"
#include "server/Endpoint.h"

namespace server {
namespace {

Answer<RSCacheChangeUploadPacket> UploadChanges(Call& call, const RQCacheChangeUploadPacket& request) {
    const ResponseError refusal = StoreChange(call, [&](AllTabs& tabs) {
        // Merging refuses nothing itself; a refusal that reaches the answer comes from
        // StoreChange.
        Merge(tabs, request);
        return ResponseError::NONE;
    });
    if (refusal != ResponseError::NONE) return refusal;
    return RSCacheChangeUploadPacket();
}

const Endpoint kEndpoint(UploadChanges, Access::Change);

} // namespace
} // namespace server
