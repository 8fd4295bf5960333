/*
 * Checks how names of time zones are found in a folder that has files for the present names only.
 * One temporary folder is filled in steps: first the zone files, then the list tzdata.zi, then a
 * shortened list. A new TimeZones is made after each change of the folder, so that each answer
 * rests on the files of that moment.
 */
#include "server/TimeZones.h"

#include <gtest/gtest.h>

namespace server {
namespace {

/// Such as Debian 13's, which has files for the present names only.
TEST(TimeZonesTest, AnOldNameThatBrowsersStillSayIsKnownWithoutAFileOfItsOwn) {
    constexpr int64_t kWinter = 1798761600;
    // The gaps are seconds east of UTC: 19800 is 5 hours 30 minutes ahead, -10800 is 3 hours
    // behind.
    constexpr std::tuple<const char*, const char*, int64_t> kCases[] = {
        {"Asia/Calcutta", "Asia/Kolkata", 19800},
        {"Asia/Saigon", "Asia/Ho_Chi_Minh", 25200},
        {"Europe/Kiev", "Europe/Kyiv", 7200},
        {"America/Buenos_Aires", "America/Argentina/Buenos_Aires", -10800},
    };
    const engine::Path system = "/usr/share/zoneinfo";
    const engine::TemporaryFolder folder;
    const auto copy = [&](const char* name) {
        ASSERT_TRUE(engine::WriteFile(folder / name, *engine::ReadFile(system / name)));
    };
    for (const auto& [old, present, gap] : kCases) {
        copy(present);
        EXPECT_EQ(TimeZones(folder.Where()).GapOf(old, kWinter), std::nullopt) << "without the list of names";
    }
    copy("tzdata.zi");
    TimeZones zones(folder.Where());
    for (const auto& [old, present, gap] : kCases) EXPECT_EQ(zones.GapOf(old, kWinter), gap) << old;
    EXPECT_EQ(zones.GapOf("Moon/Base", kWinter), std::nullopt);

    // A disk that was full has cut it.
    ASSERT_TRUE(engine::WriteFile(folder / "tzdata.zi", "L Europe/Kyiv Europe/Kiev\nL Asia/Kolkata Asia/Calcutta"));
    // The last line of the cut list has no line break, so its name may be incomplete and must not
    // count. The whole line before it still does, and Asia/Kolkata is found through its own file.
    TimeZones cut(folder.Where());
    EXPECT_EQ(cut.GapOf("Europe/Kiev", kWinter), 7200);
    EXPECT_EQ(cut.GapOf("Asia/Calcutta", kWinter), std::nullopt);
    EXPECT_EQ(cut.GapOf("Asia/Kolkata", kWinter), 19800);
}

} // namespace
} // namespace server
