#include "server/ChangedGoods.h"

#include "server/CodeWord.h"

namespace server {
namespace {

// All but looks, prices and limits. A purchase must name the store's product, too.
auto GoodsOf(const ItemTable& item) {
    return std::tuple(item.invenType, item.baseId, item.limitType, item.limitTime, item.package);
}
auto GoodsOf(const PackageTable& package) {
    return std::tuple(package.content, package.count);
}
auto GoodsOf(const ShopTable& offer) {
    return std::tuple(offer.itemId, offer.itemCount, offer.bonus, offer.moneyType, offer.productId_g);
}

template <class Row>
void Compare(std::string_view file, const std::vector<Row>& before, const std::vector<Row>& after,
             std::vector<std::string>& changes) {
    for (const Row& row : before) {
        const Row* next = FindRow(after, row.index);
        if (!next) changes.push_back(fmt::format("{}: row {} is gone.", file, row.index));
        else if (GoodsOf(*next) != GoodsOf(row))
            changes.push_back(fmt::format("{}: row {} gives something else.", file, row.index));
    }
}

} // namespace

std::vector<std::string> ChangedGoods(const Catalogue& before, const Catalogue& after) {
    std::vector<std::string> changes;
    Compare("item.csv", before.items, after.items, changes);
    Compare("package.csv", before.packages, after.packages, changes);
    Compare("shop.csv", before.shop, after.shop, changes);
    return changes;
}

std::vector<std::string> RenamedCoupons(const Catalogue& before, const Catalogue& after) {
    std::vector<std::string> renamed;
    for (const Coupon& coupon : before.coupons) {
        const Coupon* next = FindRow(after.coupons, coupon.index);
        if (next && CodeWord(next->code) != CodeWord(coupon.code))
            renamed.push_back(fmt::format("{}: {} was {}", coupon.index, next->code, coupon.code));
    }
    return renamed;
}

} // namespace server
