/*
 * Checks that the spellings of the loopback address share one save folder, and which folder that
 * is once saves exist.
 */
#include "app/Options.h"

#include <gmock/gmock.h>

namespace app {
namespace {

using namespace engine;
using namespace std::chrono_literals;

TEST(OptionsTest, ThisMachineHasOneFolderWhateverItIsCalled) {
    const TemporaryFolder player;
    const auto folderAt = [&](std::string_view server) {
        Options options;
        options.player = player.Where();
        options.server = server;
        return options.SaveFolder();
    };
    // The age is set by hand, so the order of the calls doesn't matter.
    const auto writeSave = [&](std::string_view folder, std::chrono::minutes age) {
        const Path save = player / folder / "local/device/pinfo.json";
        ASSERT_TRUE(WriteFile(save, "a life"));
        std::filesystem::last_write_time(save, std::filesystem::file_time_type::clock::now() - age);
    };
    const auto expectAll = [&](std::string_view folder) {
        for (const std::string_view name : {"127.0.0.1:8080", "localhost:8080", "[::1]:8080"})
            EXPECT_EQ(folderAt(name), player / folder) << name;
    };

    expectAll("server_127.0.0.1_8080");
    writeSave("server_[__1]_8080", 3min);
    expectAll("server_[__1]_8080");
    writeSave("server_localhost_8080", 1min);
    writeSave("server_127.0.0.1_8080", 2min);
    // The newest save decides: 1 minute against 2 and 3, although another folder was written last.
    expectAll("server_localhost_8080");

    // Another port gets its own folder, untouched by the saves for 8080.
    EXPECT_EQ(folderAt("localhost:8081"), player / "server_127.0.0.1_8081");
    EXPECT_EQ(folderAt("example.org:8080"), player / "server_example.org_8080");
}

} // namespace
} // namespace app
