/*
 * Reports a purchase in two ways: as a record queued in the save's cache, and as analytics events
 * sent through LogManager. The two helpers at the top choose the event's wording from the offer's
 * tab or goods, and act as filters too, since an empty text means that no event is sent.
 */
#include "game/shop/ShopLogs.h"

#include "game/analytics/LogManager.h"
#include "game/frame/TimeManager.h"
#include "game/protocol/LogRecords.h"
#include "game/save/CachingManager.h"
#include "game/shop/items/Offers.h"
#include "game/ui/util/CountTexts.h"

namespace game {
namespace {

/// The name under which the price is told; empty for a tab of which nothing is told.
std::string_view PriceParameter(ShopTabTalbeType tab) {
    switch (tab) {
    case ShopTabTalbeType::Gold: return "Gold";
    case ShopTabTalbeType::Heart: return "Heart";
    case ShopTabTalbeType::Package: return "Package";
    case ShopTabTalbeType::AdRemove: return "AdRemove";
    // This compares enum values, so the order of the tabs matters: StartSkill1 and whatever
    // follows it share one name.
    default: return tab >= ShopTabTalbeType::StartSkill1 ? "BoosterItem" : "";
    }
}

std::string_view GetShopGainLogTitle(const ShopTable& offer) {
    if (UIUtils::GetItemType(offer.itemId) != ItemType::GOODS) return "";
    if (Sells(offer, GoodsType::Heart)) return "HeartGet";
    return Sells(offer, GoodsType::Gold) ? "GoldGet" : "";
}

} // namespace

void AddShopLogData(const ShopTable& offer) {
    CachingManager::Instance()->AddShopLogCache({.productId = offer.index,
                                                 .moneyType = offer.moneyType,
                                                 .price = offer.price,
                                                 .date = TimeManager::GetLogDate()});
}

void ShopUseItemLog(const ShopTable& offer) {
    const std::string parameter(PriceParameter(static_cast<ShopTabTalbeType>(offer.tab)));
    // Only a price in gold is told. An offer for 500 gold on the heart tab sends "Heart" with 500.
    if (MoneyOf(offer) != GoodsType::Gold || parameter.empty()) return;
    LogManager::Send("GoldUse", {{parameter, offer.price}, {"ShopID", std::to_string(offer.itemId)}});
}

void ShopGetItemLog(const ShopTable& offer, int shopId) {
    const std::string_view title = GetShopGainLogTitle(offer);
    if (!title.empty()) LogManager::Send(title, {{"Shop", TotalOf(offer)}, {"ShopID", std::to_string(shopId)}});
}

} // namespace game
