#pragma once

#include "game/analytics/AnalyticsSink.h"
#include "game/frame/Singleton.h"

#include <memory>

namespace game {

/// Tells the service that knows where an installation came from how far its player has come, and what was bought.
class AttributionManager : public Singleton<AttributionManager> {
public:
    /// The service's key and the app's store id belong to the sink. Without one, events go nowhere.
    static void Initialize(std::unique_ptr<AnalyticsSink> sink);

    // Milestones are sent only for an installation that began without a save.
    static void SendEvent(std::string_view name);
    static void SendEvent(std::string_view name, int number);
    static void SendPurchaseEvent(int shopIndex);

private:
    static void Send(std::string_view name, const LogParameters& values);

    std::unique_ptr<AnalyticsSink> mSink;
};

} // namespace game
