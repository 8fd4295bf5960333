/*
 * Passes milestones and purchases to the installed sink through Send, which drops them while there
 * is no instance or sink. Both SendEvent forms share one test for a new user, while purchases go
 * out for everyone.
 */
#include "game/analytics/AttributionManager.h"

#include "game/frame/LocalPrefKeys.h"
#include "game/frame/LocalPrefs.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/ShopRows.h"

namespace game {

void AttributionManager::Initialize(std::unique_ptr<AnalyticsSink> sink) {
    Instance()->mSink = std::move(sink);
}

void AttributionManager::Send(std::string_view name, const LogParameters& values) {
    if (IsInstance() && Instance()->mSink) Instance()->mSink->LogEvent(name, values);
}

void AttributionManager::SendEvent(std::string_view name) {
    if (LocalPrefs::GetBoolFromKey(LocalPrefs::PREFS_NEW_USER, false)) Send(name, {{"Value", "1"}});
}

void AttributionManager::SendEvent(std::string_view name, int number) {
    // The number becomes part of the name: "stage" with 10 is sent as "stage10".
    SendEvent(fmt::format("{}{}", name, number));
}

void AttributionManager::SendPurchaseEvent(int shopIndex) {
    const RowRef<ShopTable> offer = TableStore::GetNullableData<ShopTable>(shopIndex);
    if (!offer) return;
    // The shop's table counts in cents.
    const std::string dollars = fmt::format("{}.{:02}", offer->price / 100, offer->price % 100);
    // Two digits for the cents keep 1905 as "19.05"; unpadded it would read "19.5".
    Send("af_purchase", {{"af_currency", "USD"}, {"af_revenue", dollars}});
}

} // namespace game
