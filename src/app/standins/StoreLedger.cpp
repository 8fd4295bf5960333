/*
 * Keeps unconfirmed purchases in memory and in a JSON file, in step with each other. Add and
 * Strike change a copy of the pages and pass it to Write, which takes it over only after the file
 * was written. A failed write therefore leaves the old pages standing.
 */
#include "app/standins/StoreLedger.h"

#include "engine/core/Clock.h"
#include "engine/core/Describe.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"

namespace app {

using namespace engine;

DESCRIBE(LedgerEntry) {
    FIELD(transactionId);
    FIELD(productId);
    FIELD(owner);
}

DESCRIBE(LedgerPages) {
    FIELD(made);
    FIELD(unconfirmed);
}

// Without a readable file the ledger starts empty and silent; one that can't be parsed is logged,
// and the ledger starts empty too.
StoreLedger::StoreLedger(const Path& playerFolder) : mFile(playerFolder / "store.json") {
    const Result<std::string> text = ReadFile(mFile);
    if (!text) return;
    Result<LedgerPages> pages = FromJson<LedgerPages>(*text, mFile.string());
    if (pages) mPages = std::move(*pages);
    else LogWarning("{}", pages.Reason());
}

bool StoreLedger::Holds(std::string_view productId) const {
    return std::ranges::find(mPages.unconfirmed, productId, &LedgerEntry::productId) != mPages.unconfirmed.end();
}

Result<LedgerEntry> StoreLedger::Add(std::string productId, std::string owner) {
    LedgerPages pages = mPages;
    // Owner and time keep it apart from those of other devices, and of a ledger that was lost.
    std::string id = fmt::format("stand-in.{}.{}.{}", owner, Clock::Get().UtcMilliseconds(), ++pages.made);
    pages.unconfirmed.push_back({std::move(id), std::move(productId), std::move(owner)});
    if (const Result<> written = Write(std::move(pages)); !written) return written.Why();
    return mPages.unconfirmed.back();
}

Result<> StoreLedger::Strike(std::string_view transactionId) {
    LedgerPages pages = mPages;
    // An unknown id removes nothing, yet the file is written again and the call succeeds.
    std::erase_if(pages.unconfirmed, [&](const LedgerEntry& entry) { return entry.transactionId == transactionId; });
    return Write(std::move(pages));
}

Result<> StoreLedger::Write(LedgerPages pages) {
    const Result<> written = WriteFile(mFile, ToJson(pages));
    if (written) mPages = std::move(pages);
    return written;
}

} // namespace app
