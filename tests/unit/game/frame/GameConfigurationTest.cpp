/*
 * Checks how the game's configuration is read and which web addresses it yields. Two sources feed
 * it: a JSON file, which names the environment and the repositories, and a domain answer, which is
 * searched for the entry of the running app version. The version addresses stay empty until such
 * an entry has been accepted.
 */
#include "game/frame/GameConfiguration.h"

#include "engine/core/Json.h"
#include "engine/device/Device.h"
#include "support/EngineTest.h"

namespace game {
namespace {

using GameConfigurationTest = EngineTest;

TEST_F(GameConfigurationTest, ABrokenFileIsReportedOnceAndGivesTheDefaults) {
    AddContent(GameConfiguration::kFile, "{\"mConnectDomainType\": \"Beta\",\n\"mIndicatorSec\": true}");
    EXPECT_EQ(GameConfiguration::Load().IndicatorSec(), 3);
    EXPECT_FALSE(GameConfiguration::IsProductionEnv());
    // Both calls above need the configuration, yet the problem is reported a single time.
    EXPECT_EQ(TakeProblems(), "builtin/game_conf.json:2: mIndicatorSec: this must be a whole number.\n");
}

TEST_F(GameConfigurationTest, EachEnvironmentAsksItsRepository) {
    // The 7 names no environment: it asks the production repository, but for the develop branch.
    // One address ends in a slash and the other does not, and both must be joined with exactly
    // one.
    const std::pair<const char*, const char*> cases[] = {{"\"Dev\"", "dev/develop"},
                                                         {"\"Beta\"", "dev/beta"},
                                                         {"\"Production\"", "live/production"},
                                                         {"7", "live/develop"}};
    for (const auto& [environment, address] : cases) {
        const std::string text = fmt::format(
            R"({{"mConnectDomainType": {}, "mDevelopmentRepositoryURL": "dev", "mProductionRepositoryURL": "live/"}})",
            environment);
        EXPECT_EQ(FromJson<GameConfiguration>(text, "")->ServerInfoURL(), address);
    }
}

TEST_F(GameConfigurationTest, TheFirstEntryOfThisVersionGivesTheAddresses) {
    // The blank in front checks that the device's version is trimmed before it is compared.
    ASSERT_TRUE(Device::Get().Override("appVersion", " 1.0.5"));
    GameConfiguration configuration;
    // "1.0.50" merely begins with the version and "V1.0.5" has an extra letter, so neither may
    // match.
    DomainInfo info{.service = "game", .resource = "cdn", .versions = {{0, "1.0.50", "no"}, {0, "V1.0.5", "no"}}};

    EXPECT_FALSE(configuration.SetDomainAndVesionCheck(info));
    EXPECT_EQ(configuration.GetResourcePatchUrl("img") + configuration.GetPatchVersionUrl("c0de"), "");
    EXPECT_TRUE(configuration.AppReview());

    // Both new entries match once blanks are trimmed, and the earlier one must win.
    info.versions.insert(info.versions.end(), {{0, "1.0.5 ", "cdn/5"}, {1, "1.0.5", "no"}});
    EXPECT_TRUE(configuration.SetDomainAndVesionCheck(info));
    EXPECT_FALSE(configuration.AppReview());
    EXPECT_EQ(configuration.GetPatchVersionUrl("c0de"), "cdn/5/c0de/aos/version.txt");
    // Videos hang below the common resource address "cdn", not below the "cdn/5" of the version.
    EXPECT_EQ(configuration.GetVideoUrl("2"), "cdn/video/2/version.txt");
}

} // namespace
} // namespace game
