// Players update when they like. So each version in tests/former/ must be able to play on this server, and what it has
// stored must go on in this game. docs/house.md tells when to add the next, and tests/support/FormerLife.h what it
// holds.

#include "app/desktop/BundledServer.h"
#include "engine/core/Text.h"
#include "engine/device/Device.h"
#include "game/frame/DomainInfo.h"
#include "game/packages/Folders.h"
#include "server/Endpoint.h"
#include "server/LocalServer.h"
#include "support/PlayTest.h"
#include "support/WirePlayer.h"

namespace game {
namespace {

namespace fs = std::filesystem;

const Path kVersions = ProjectFolder() / "tests/former";

// Each entry's name serves as the test's parameter, as the path to its files and as the version
// that the server must list, so a new folder gets its tests without a change here.
std::vector<std::string> Versions() {
    std::vector<std::string> names;
    for (const fs::directory_entry& version : fs::directory_iterator(kVersions))
        names.push_back(version.path().filename());
    return names;
}

class FormerVersions : public PlayTest, public testing::WithParamInterface<std::string> {
protected:
    // The game writes to the folder it plays on, so it gets a copy, and what is stored under
    // tests/former/ stays as it was.
    FormerVersions() { fs::copy(kVersions / GetParam() / "player", mPlayer.Where(), fs::copy_options::recursive); }

    // Trimmed first, so that the break at the file's end doesn't count as one more, empty line.
    static std::vector<std::string> LinesOf(std::string_view file) {
        const std::string text = *ReadFile(kVersions / GetParam() / file);
        std::vector<std::string> lines;
        for (const std::string_view line : Split(Trim(text), '\n')) lines.emplace_back(line);
        return lines;
    }

    /// What the player has when the game has begun on this folder.
    std::string PlayOn() {
        // The first line of moment.txt holds the options to start with, among them the date. The
        // second holds the goods that the player must then have.
        Begin(fmt::format("--player {} {}", mPlayer.Where().string(), LinesOf("moment.txt").at(0)));
        Play("enter");
        return play::Goods();
    }

    // A server without the game, on the data that the copied player folder brings. Its clock
    // stands still at the moment's date, which the lambda holds as its own copy because the
    // options end with this function.
    std::shared_ptr<server::LocalServer> StartServer() const {
        play::Options options;
        EXPECT_TRUE(options.ReadHeading("#! " + LinesOf("moment.txt").at(0)));
        return *server::LocalServer::Make({.content = ContentFolders(),
                                           .dataFolder = app::BundledServer::DataFolderIn(mPlayer.Where()),
                                           .clock = [now = *options.date] { return now * 1000; }});
    }

    // A member of the fixture, so each test begins with a fresh copy and none sees what another
    // has played.
    TemporaryFolder mPlayer;
};

TEST_P(FormerVersions, HaveStoredAGameThatGoesOn) {
    EXPECT_EQ(PlayOn(), LinesOf("moment.txt").at(1));
}

// With the files in the device folders deleted, the goods can only come from what the server
// holds, and they must equal those of the test above.
TEST_P(FormerVersions, HaveUploadedAGameThatComesBack) {
    for (const fs::directory_entry& device : fs::directory_iterator(mPlayer / engine::Device::kLocalFolder))
        for (const fs::directory_entry& file : fs::directory_iterator(device)) fs::remove(file);
    EXPECT_EQ(PlayOn(), LinesOf("moment.txt").at(1));
}

// Replays the recorded requests in their order over one connection and waits for each answer
// before the next is sent. The version must also stand exactly once in the list that the server
// gives out.
TEST_P(FormerVersions, AreServed) {
    const std::shared_ptr<server::LocalServer> server = StartServer();
    const auto info = FromMessagePack<DomainInfo>(*server->Web().Get({.host = "here"}, "/develop").body);
    EXPECT_EQ(std::ranges::count(info->versions, GetParam(), &Version::version), 1);

    WirePlayer player("");
    player.Use(server->Connect(std::string(kSocketPath)));
    for (const std::string& frame : LinesOf("requests.txt")) {
        const SocketIOEvent event = DecodeFrame(frame)->event;
        const server::Endpoint* endpoint = server::Endpoint::Find(event.name);
        ASSERT_TRUE(endpoint) << event.name;
        // The login goes out just as it was recorded. Later requests are unpacked, and their
        // bodies are packed anew by the player who has logged in here.
        if (event.name == GetPacketName<RQLoginPacket>()) {
            player.link->Send(frame);
            ASSERT_EQ(player.ReceiveLogin().code, ResponseError::NONE);
            continue;
        }
        player.SendPacked(event.name, UnpackRequest(event.data)->body);
        EXPECT_EQ(player.ReceivePacked(endpoint->answerName).code, ResponseError::NONE) << event.name;
    }
}

// A line reads as a record's name, a colon and its fields: "A: b c" asks type A for b and c. A
// record without fields gives one empty name, which passes. A renamed or removed field fails here.
TEST_P(FormerVersions, FindAllFieldsThatTheyKnow) {
    for (const std::string& line : LinesOf("records.txt")) {
        const size_t nameEnd = line.find(':');
        const TypeInfo* record = FindType(line.substr(0, nameEnd));
        ASSERT_TRUE(record) << line;
        for (const std::string_view field : Split(Trim(std::string_view(line).substr(nameEnd + 1)), ' '))
            EXPECT_TRUE(field.empty() || record->FindField(field)) << record->name << "." << field;
    }
}

// Test names may hold only letters, digits and underscores, so a version such as 1.2.0 is shown as
// 1_2_0.
INSTANTIATE_TEST_SUITE_P(, FormerVersions, testing::ValuesIn(Versions()), [](const auto& each) {
    std::string name = each.param;
    std::ranges::replace(name, '.', '_');
    return name;
});

} // namespace
} // namespace game
