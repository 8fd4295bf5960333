#pragma once

#include "server/store/Store.h"

namespace server {

/// Brings the players back to where they were at the backup, but for what has come since and is nobody's to choose.
/// Answers what the server's owner should know. After a failure all is as before.
Result<std::string> RestoreBackup(const Path& backup, const Path& folder);

} // namespace server
