#pragma once

// A change is a request that gives the save a new sync id. docs/server.md tells why the rules are as they are.

#include "server/Call.h"

namespace server {

/// What a device says of itself, to prove that the last change was its own.
struct Claim {
    std::string_view device;
    int64_t sentId = 0;
    const std::vector<int64_t>& changeMarks;
};

/// Whether the last change is this device's, and its answer never arrived.
bool MissedLastAnswer(const Account& account, const Claim& claim);

/// Whether the account has nothing that this device's own save lacks, so that the device may treat it as new.
bool IsNewTo(const Account& account, std::string_view device, const std::vector<int64_t>& changeMarks);

/// An id for the account's next state.
int64_t NewSyncId(Store& store, const Account& account);

/// Lets `edit` change the player's tabs, then stores them and `call.account` under a new sync id. Answers `NONE`, or
/// the code with which `edit` or the store refused.
[[nodiscard]] ResponseError StoreChange(Call& call, const std::function<ResponseError(AllTabs&)>& edit);

/// For a device that never hears that its upload was stored, and finds another's changes when it is back.
void RememberDeeds(Account& account, int64_t deeds);

/// Brings the mailbox in line with the mails that the uploaded save knows as opened. Answers those that are kept,
/// unless they are just these.
std::optional<std::vector<int64_t>> KeepOpenedMails(Call& call, const std::optional<std::vector<int64_t>>& opened);

} // namespace server
