#pragma once

// A change is a request that gives the save a new sync id. docs/server.md tells why the rules are as they are.

#include "server/Call.h"

namespace server {

/// Whether the account has nothing that this device's own save lacks, so that the device may treat it as new.
bool IsNewTo(const Account& account, std::string_view device);

/// Whether the last change is this device's, and its answer never arrived.
bool MissedLastAnswer(const Account& account, std::string_view device, int64_t sentId);

/// Lets `edit` change the player's tabs, then stores them and `call.account` under a new sync id. Answers `NONE`, or
/// the code with which `edit` or the store refused.
[[nodiscard]] ResponseError StoreChange(Call& call, const std::function<ResponseError(AllTabs&)>& edit);

} // namespace server
