#include "engine/core/MessagePack.h"
#include "server/Endpoint.h"

namespace server {
namespace {

constexpr size_t kLargestLogs = size_t{700} << 10;

Answer<RSLogsUploadPacket> UploadLogs(Call& call, const RQLogsUploadPacket& request) {
    RQLogsUploadPacket withoutSecret = request;
    withoutSecret.udid.clear();
    const std::string logs = ToMessagePack(withoutSecret);
    if (logs.size() > kLargestLogs) return ResponseError::NOT_ALLOWED_ACCESS;
    call.store.AddReport(call.account.userKey, ReportKind::Logs, call.now, logs);
    return RSLogsUploadPacket();
}

const Endpoint kEndpoint(UploadLogs, Access::Guest);

} // namespace
} // namespace server
