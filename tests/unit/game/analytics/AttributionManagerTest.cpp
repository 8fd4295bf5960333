/*
 * A sink that turns events into lines of text shows what the attribution manager passes on for old
 * and new players.
 */
#include "game/analytics/AttributionManager.h"

#include "game/frame/LocalPrefKeys.h"
#include "game/frame/LocalPrefs.h"
#include "support/SaveTest.h"

#include <gmock/gmock.h>

namespace game {
namespace {

struct NotedEvents : AnalyticsSink {
    void LogEvent(std::string_view name, const LogParameters& parameters) override {
        std::string& line = lines.emplace_back(name);
        // std::get throws for another type, so the values must arrive as strings, numbers
        // included.
        for (const LogData& each : parameters) line += " " + std::get<std::string>(each.value);
    }

    std::vector<std::string> lines;
};

using AttributionManagerTest = SaveTest;

TEST_F(AttributionManagerTest, MilestonesAreForNewPlayersAndRevenueIsInDollarsForAll) {
    auto* events = new NotedEvents;
    AttributionManager::Initialize(std::unique_ptr<AnalyticsSink>(events));
    for (const bool isNew : {false, true}) {
        LocalPrefs::SetBoolFromKey(LocalPrefs::PREFS_NEW_USER, isNew);
        AttributionManager::SendEvent("Stage_", 3);
        AttributionManager::SendPurchaseEvent(isNew ? 101 : 104);
    }
    AttributionManager::SendPurchaseEvent(777777);
    // The old player's pass yields only the purchase of 104; the new player's yields the milestone
    // and 101. The unknown 777777 adds no line.
    EXPECT_THAT(events->lines, testing::ElementsAre("af_purchase USD 19.99", "Stage_3 1", "af_purchase USD 0.99"));
}

} // namespace
} // namespace game
