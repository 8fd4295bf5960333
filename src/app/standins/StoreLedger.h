#pragma once

#include "engine/core/Files.h"
#include "engine/core/TypeInfo.h"

namespace app {

struct LedgerEntry {
    std::string transactionId;
    std::string productId;
    std::string owner;

    DESCRIBED(LedgerEntry);
};

struct LedgerPages {
    int64_t made = 0; ///< Purchases ever.
    std::vector<LedgerEntry> unconfirmed;

    DESCRIBED(LedgerPages);
};

/// The purchases of the store's stand-in that the game has not confirmed yet: store.json in the player's folder.
/// A change is on the disk when its call returns, or has not happened.
class StoreLedger {
public:
    explicit StoreLedger(const engine::Path& playerFolder);

    const std::vector<LedgerEntry>& Unconfirmed() const { return mPages.unconfirmed; }
    bool Holds(std::string_view productId) const;

    engine::Result<LedgerEntry> Add(std::string productId, std::string owner);
    engine::Result<> Strike(std::string_view transactionId);

private:
    engine::Result<> Write(LedgerPages pages);

    engine::Path mFile;
    LedgerPages mPages;
};

} // namespace app
