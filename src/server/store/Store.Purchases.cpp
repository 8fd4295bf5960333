#include "server/store/Store.h"
#include "game/frame/Encodings.h"

namespace server {
namespace {

std::string FingerprintOf(std::string_view orderId) {
    return GetHmacSHA256(orderId, "order");
}

} // namespace

bool Store::IsBooked(std::string_view orderId) {
    return mDatabase.Number("SELECT 1 FROM purchases WHERE orderId IN (?, ?)", {orderId, FingerprintOf(orderId)})
        .has_value();
}

void Store::AddPurchase(int64_t userKey, std::string_view orderId, BookedPurchase purchase) {
    mDatabase.Run("INSERT INTO purchases VALUES (?, ?, ?, ?)",
                  {orderId, userKey, int64_t{purchase.productId}, purchase.time});
}

std::vector<BookedPurchase> Store::PurchasesOf(int64_t userKey) {
    std::vector<BookedPurchase> purchases;
    mDatabase.Run(
        "SELECT productId, time FROM purchases WHERE userKey = ? ORDER BY time", {userKey},
        [&](const Database::Row& row) { purchases.push_back({static_cast<int>(row.Number(0)), row.Number(1)}); });
    return purchases;
}

/// The order numbers stay, or a receipt would count once more. Some name their buyer, so they are kept as hashes.
void Store::ForgetBuyer(int64_t userKey) {
    std::vector<std::string> orders;
    mDatabase.Run("SELECT orderId FROM purchases WHERE userKey = ?", {userKey},
                  [&](const Database::Row& row) { orders.emplace_back(row.Bytes(0)); });
    mDatabase.Run("DELETE FROM purchases WHERE userKey = ?", {userKey});
    for (const std::string& order : orders) {
        // After a backup the player may be removed once more.
        if (!IsBooked(order)) AddPurchase(kNobody, FingerprintOf(order), {});
    }
}

} // namespace server
