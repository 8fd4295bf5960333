#pragma once

#include "game/analytics/AnalyticsSink.h"
#include "game/analytics/LogValue.h"
#include "game/frame/Singleton.h"

namespace game {

struct RewardItem;

/// Tells the analytics service what players do: `LogManager::Send("Stage", {{"Main", "Win"}, {"Continue", 1}});`
class LogManager : public Singleton<LogManager> {
public:
    /// Without one, events go nowhere.
    static void Install(std::unique_ptr<AnalyticsSink> sink);
    void Initialize() { mValue.Initialize(); }

    /// Only builds for real players send.
    static bool IsSendLog();
    static void Send(std::string_view eventName, const LogParameters& parameters = {});
    /// For the steps of a new player's first run: each is sent once on an installation.
    static void SendOnce(std::string_view eventName, const LogParameters& parameters = {});
    /// "HeartGet" or "GoldGet" for a gain of these; nothing for other goods.
    static void EventGoodsLogSend(int itemId, int quantity, std::string_view parameterName);
    static void RewardItemLogSend(const RewardItem& item, std::string_view parameterName);

    static LogValue& GetLogValue() { return Instance()->mValue; }

private:
    LogValue mValue;
    std::unique_ptr<AnalyticsSink> mSink;
};

} // namespace game
