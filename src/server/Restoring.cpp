/*
 * Puts a backup in place of the store in a folder. A successor is made from the backup, takes over
 * what the former store has gained since, and is flushed before it replaces the former one. Each
 * step that fails returns at once, so the swap is reached only with a flushed successor.
 */
#include "server/Restoring.h"

#include <fmt/ranges.h>

namespace server {
namespace {

/// Empty if there are none.
std::string DoAgain(std::string_view deed, std::vector<int64_t> players) {
    constexpr size_t kMostNamed = 20;
    if (players.empty()) return "";
    // Taken before the list is cut: 23 players give 20 names and " and 3 others".
    const size_t count = players.size();
    players.resize(std::min(count, kMostNamed));
    return fmt::format("\nIf you have {} these players since, do so again: {}{}", deed, fmt::join(players, " "),
                       count > kMostNamed ? fmt::format(" and {} others", count - kMostNamed) : "");
}

} // namespace

Result<std::string> RestoreBackup(const Path& backup, const Path& folder) {
    Result<Store> former = Store::OpenFormer(folder);
    if (!former) return former.Why();
    Result<Store> next = Store::MakeSuccessor(folder, backup);
    if (!next) return next.Why();
    const TakenSince taken = next->TakeSince(*former);
    if (const Result<> written = next->Flush(); !written) return written.Why();
    // Both stores are moved from here, so nothing below may use them.
    const Result<Path> old = Store::Replace(folder, std::move(*former), std::move(*next));
    if (!old) return old.Why();

    std::string told = fmt::format("The backup is back. What came since stays: {} players and {} purchases.\n"
                                   "The former data are in {}.",
                                   taken.players, taken.purchases, old->string());
    if (!taken.unread.empty()) told += fmt::format("\nNot all of them could be read: {}.", taken.unread);
    return told + DoAgain("removed", taken.missing) + DoAgain("mended", taken.mended);
}

} // namespace server
