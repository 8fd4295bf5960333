#include "server/Changes.h"
#include "server/Endpoint.h"
#include "server/Merge.h"

namespace server {
namespace {

Answer<RSCacheChangeUploadPacket> UploadChanges(Call& call, const RQCacheChangeUploadPacket& request) {
    const ResponseError refusal = StoreChange(call, [&](AllTabs& tabs) {
        Merge(tabs, request);
        return ResponseError::NONE;
    });
    if (refusal != ResponseError::NONE) return refusal;
    return RSCacheChangeUploadPacket();
}

const Endpoint kEndpoint(UploadChanges, Access::Change);

} // namespace
} // namespace server
