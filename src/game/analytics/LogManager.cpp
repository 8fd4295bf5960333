/*
 * Filters what reaches the analytics sink. The other senders end in Send, which needs an instance,
 * a sink, the production environment and a name that isn't empty. SendOnce adds a lasting mark on
 * the device, and the goods methods turn gains of hearts and gold into events of their own.
 */
#include "game/analytics/LogManager.h"

#include "game/frame/GameConfiguration.h"
#include "game/frame/LocalPrefs.h"
#include "game/protocol/RewardItem.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/ItemRows.h"

namespace game {

void LogManager::Install(std::unique_ptr<AnalyticsSink> sink) {
    Instance()->mSink = std::move(sink);
}

bool LogManager::IsSendLog() {
    return GameConfiguration::IsProductionEnv();
}

void LogManager::Send(std::string_view eventName, const LogParameters& parameters) {
    if (!IsInstance() || !Instance()->mSink) return;
    if (IsSendLog() && !eventName.empty()) Instance()->mSink->LogEvent(eventName, parameters);
}

void LogManager::SendOnce(std::string_view eventName, const LogParameters& parameters) {
    const bool isNewUser = LocalPrefs::GetBoolFromKey(LocalPrefs::PREFS_NEW_USER, false);
    // The event's name is also its key in the local preferences, so a renamed event is sent once
    // more, and a name must not match another preference's key.
    const bool wasSent = LocalPrefs::GetBoolFromKey(eventName, false);
    if (!isNewUser || wasSent) return;
    Send(eventName, parameters);
    LocalPrefs::SetBoolFromKey(eventName, true);
}

void LogManager::EventGoodsLogSend(int itemId, int quantity, std::string_view parameterName) {
    // Only gains are logged; a quantity of zero or below is dropped.
    if (quantity < 1) return;
    if (GoodsType{itemId} == GoodsType::Heart) Send("HeartGet", {{parameterName, quantity}});
    if (GoodsType{itemId} == GoodsType::Gold) Send("GoldGet", {{parameterName, quantity}});
}

void LogManager::RewardItemLogSend(const RewardItem& item, std::string_view parameterName) {
    const auto row = TableStore::GetNullableData<ItemTable>(item.itemId);
    // The item's type is tested first because EventGoodsLogSend compares nothing but the id. An
    // item without a row is not logged.
    if (row && ItemType{row->invenType} == ItemType::GOODS)
        EventGoodsLogSend(item.itemId, item.quantity, parameterName);
}

} // namespace game
