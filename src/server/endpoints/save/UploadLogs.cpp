#include "engine/core/MessagePack.h"
#include "server/Endpoint.h"

namespace server {
namespace {

/// More than play makes.
constexpr size_t kLargestLogs = size_t{700} << 10;

/// All are answered as taken: the game would send a refused one again with each upload.
Answer<RSLogsUploadPacket> UploadLogs(Call& call, const RQLogsUploadPacket& request) {
    RQLogsUploadPacket withoutSecret = request;
    withoutSecret.udid.clear();
    const std::string logs = ToMessagePack(withoutSecret);
    if (logs.size() <= kLargestLogs)
        call.store.AddReport(call.Reporter(), ReportKind::Logs, call.now, logs, call.catalogue.settings.reportBytes);
    return RSLogsUploadPacket();
}

const Endpoint kEndpoint(UploadLogs, Access::Guest);

} // namespace
} // namespace server
