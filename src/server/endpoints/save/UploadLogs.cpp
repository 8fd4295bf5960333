#include "engine/core/MessagePack.h"
#include "server/Endpoint.h"

namespace server {
namespace {

/// All are answered as taken: the game would send a refused one again with each upload.
Answer<RSLogsUploadPacket> UploadLogs(Call& call, const RQLogsUploadPacket& request) {
    RQLogsUploadPacket withoutSecret = request;
    withoutSecret.udid.clear();
    const std::string logs = ToMessagePack(withoutSecret);
    // What is too much by itself would only push out all others.
    const int64_t mostBytes = call.catalogue.settings.reportBytes;
    if (std::ssize(logs) <= mostBytes)
        call.store.AddReport(call.Reporter(), ReportKind::Logs, call.now, logs, mostBytes);
    return RSLogsUploadPacket();
}

const Endpoint kEndpoint(UploadLogs, Access::Guest);

} // namespace
} // namespace server
