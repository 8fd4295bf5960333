#include "server/store/Store.h"

namespace server {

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

} // namespace server
