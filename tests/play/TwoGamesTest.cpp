// Two games, each whole and in a process of its own, meet on a real server.

#include "engine/core/Text.h"
#include "support/ChildProgram.h"
#include "support/Patches.h"

#include <fmt/chrono.h>
#include <gmock/gmock.h>

namespace game {
namespace {

using namespace engine;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

// A game in a child process, steered by script steps written to its input and known to the test
// only by the lines it prints and by its log. Steps are worked off in the order they are written,
// so `Play` also waits for what `TakeName` left running.
class Player {
public:
    /// Its game starts by itself, so that others can do so meanwhile.
    Player(const std::string& address, std::vector<std::string> options) : mGame(Words(address, std::move(options))) {}
    // Looks through the log when the player goes out of scope, so a logged error fails the test
    // even if each step went well.
    ~Player() { EXPECT_THAT(mGame.Log(), Not(HasSubstr("error: "))); }

    /// Plays steps of a script, parted by ";", and answers what the player has then, as the step `goods` does.
    std::string Play(std::string_view steps) {
        Write(steps);
        // The answer to `goods` comes after the steps before it, so reading it waits for them. No
        // line means that the game ended over one of them, which is thrown to stop the test there.
        Write("goods");
        const std::optional<std::string> goods = mGame.ReadLine();
        if (!goods) throw std::runtime_error(fmt::format("`{}` failed.", steps));
        return *goods;
    }

    /// Doesn't wait for it.
    void TakeName(std::string_view name) {
        // Reads no answer, so two players can do this at the same time. The next `Play` on the
        // same player waits for it.
        Write("enter; tap @avatar; wait 1; tap @rename; wait 1; tap @name_field");
        Write(fmt::format("type \"{}\"; tap @confirm; until \"has been changed\"", name));
    }
    void Quit() {
        Write("quit");
        // The game must end without another line. An empty answer shows that its output was
        // closed.
        EXPECT_FALSE(mGame.ReadLine());
    }

private:
    static std::vector<std::string> Words(const std::string& address, std::vector<std::string> options) {
        // The server has the real time.
        const std::string now = fmt::format("{:%Y-%m-%dT%H:%M:%S}", fmt::gmtime(std::time(nullptr)));
        // The program's name has to be the first word, so the fixed words go in front and the
        // player's own options follow.
        options.insert(options.begin(),
                       {"loft-tools", "--script", "-", "--server", address, "--developer", "--date", now});
        return options;
    }

    void Write(std::string_view steps) {
        for (const std::string_view step : Split(steps, ';')) mGame.Write(step);
    }

    ChildProgram mGame;
};

// One server for each test, with a data folder of its own, so that no test finds players or guilds
// of another.
class TwoGames : public testing::Test {
protected:
    /// The server's first line ends with its address.
    std::string ReadAddress() {
        // Takes what follows the last space. In a line without one, `rfind` gives `npos`, and
        // `npos + 1` is 0, so the whole line counts as the address. If no line came, the address
        // is empty.
        const std::string ready = mServer.ReadLine().value_or("");
        return ready.substr(ready.rfind(' ') + 1);
    }

    // The order of these three matters. The folder must exist before the server gets its path, and
    // the server must run before its address is read. They are destroyed in reverse, so the folder
    // outlasts the server.
    TemporaryFolder mData;
    // Port 0 lets the system choose a free port, which is why the address has to be read from the
    // server's output.
    ChildProgram mServer{{"loft-server", "--port", "0", "--data", mData.Where()}};
    std::string mAddress = ReadAddress();
};

TEST_F(TwoGames, BecomeFriendsTradeHeartsAndTalkInTheirGuild) {
    Player ann(mAddress, {"--reached", "40"});
    Player ben(mAddress, {"--reached", "40"});
    ann.TakeName("Ann");
    ben.TakeName("Ben");
    // Takes both players from 5 hearts to 3, so that one heart from the friend shows as 4.
    ben.Play("enter; give heart -2");
    ann.Play("enter; give heart -2; tap @friends; wait 1; tap @add; wait 1");
    ann.Play("tap @name_field; type \"Ben\"; key enter; wait 1; tap @ask; wait 1");
    ben.Play("tap @friends; wait 1; tap @invitations; until \"Ann\"; wait 1; tap @accept; wait 1");

    const std::string openFriends = "enter; tap @friends; wait 1; ";
    // Ben sends first, so that Ann finds a heart to take. Hers is sent in the same steps, before
    // Ben looks for it.
    ben.Play(openFriends + "tap @send; wait 1");
    EXPECT_THAT(ann.Play(openFriends + "tap @send; wait 1; tap @take; wait 1"), StartsWith("hearts=4 "));
    EXPECT_THAT(ben.Play(openFriends + "tap @take; wait 1"), StartsWith("hearts=4 "));
    // The hearts must be there after a restart too, and not just in the running game.
    for (Player* player : {&ann, &ben}) EXPECT_THAT(player->Play("restart; enter"), StartsWith("hearts=4 "));

    const std::string openGuilds = "enter; wait 1; console \"guild\"; wait 2; ";
    ann.Play("give gold 2000");
    ann.Play(openGuilds + "tap @found; wait 1; tap @name_field; type \"The Attic\"; key enter; wait 1");
    ann.Play("tap @badge; wait 1; tap @emblem; wait 1; tap \"2,000\"; until \"My guild\"; wait 1");

    ben.Play(openGuilds + "tap @name_field; type \"The Attic\"; key enter; wait 1; tap @look; wait 1; tap @join");
    ben.Play("until \"My guild\"; wait 1; tap @chat; until \"Ben joined the guild\"; wait 1");
    ben.Play("tap @words; type \"Hello, Ann!\"; tap @send; until \"Hello, Ann!\"");

    ann.Play("tap @chat; until \"Hello, Ann!\"; wait 1; tap @words; type \"Hello, Ben!\"; tap @send; wait 1");
    ben.Play("wait 1; tap @close; wait 1; tap @chat; until \"Hello, Ben!\"");
}

TEST_F(TwoGames, GetWhatIsPublishedWhileTheServerRuns) {
    Player ann(mAddress, {"--reached", "12"});
    ann.Play("enter; tap @menu; wait 1; tap @options; wait 1; tap @support; wait 1; tap @coupon; wait 1");
    // Refused at first. The code stays in its field, and the same code is redeemed below after
    // publishing, with neither the server nor this game restarted.
    ann.Play("tap @code; type \"MAYBUG\"; key enter; until \"This coupon code isn’t valid\"");

    const TemporaryFolder patch;
    PreparePatch(
        patch.Where(),
        {{"tables/package.csv", Edited("tables/package.csv", "{100,1000,2,2}", "{500,5000,2,2}")},
         {"tables/text_en.csv", Edited("tables/text_en.csv", "Packed by Lumi, just this once.", "Packed twice.")},
         {"server/coupons.csv", "index,code,items,counts,end,developmentOnly,note\n50,MAYBUG,{10},{70},0,0,\n"}});
    // A second process that publishes into the data folder of the running server.
    const ChildProgram publishing({"loft-server", "--publish", patch.Where(), "--data", mData.Where()});
    EXPECT_EQ(publishing.ReadLine(), "Published: tables, server/coupons.csv");
    EXPECT_THAT(publishing.ReadToEnd(), HasSubstr("package.csv: row 5004 "));

    ann.Play("wait 1; tap @redeem; until \"Coupon accepted\"");

    // Ben's game starts only after the publishing and must show the new text at once.
    Player ben(mAddress, {"--reached", "24"});
    ben.Play("enter; wait 1; tap @basket; until \"Packed twice.\"");
    ben.Play("wait 1; tap @buy; wait 1; tap @confirm; wait 1; tap @store_buy; wait 2");

    const TemporaryFolder nothing;
    // An empty patch withdraws what was published. Ben bought before that, so his mail still has
    // to hold the 5,000 and 500 of the patched package.
    PreparePatch(nothing.Where(), {});
    const ChildProgram withdrawing({"loft-server", "--publish", nothing.Where(), "--data", mData.Where()});
    EXPECT_THAT(withdrawing.ReadToEnd(), HasSubstr("withdrawn"));
    ben.Play("enter; tap @mail; wait 1; tap @take_all; until \"5,000\"; until \"500\"");
}

TEST_F(TwoGames, OfOnePlayerGoOnWithWhatWasDoneRightBeforeAQuit) {
    // The device id makes this game and the later one the same player to the server.
    Player phone(mAddress, {"--device", "id=maples", "--reached", "9"});
    phone.Play("enter; wait 3");
    const std::string goods = phone.Play("give gold 500");
    // Quits right after the gift, without a wait in which it could be sent at leisure.
    phone.Quit();
    EXPECT_EQ(Player(mAddress, {"--device", "id=maples"}).Play("enter"), goods);
}

TEST_F(TwoGames, TakeTurnsAtOneTabletWhosePlayersEachFindTheirOwn) {
    Player ann(mAddress, {"--reached", "40"});
    Player ben(mAddress, {"--reached", "9"});
    // The diamonds are given after the linking, so the tablet has to find what was done since and
    // not just the state at that moment.
    const auto link = [](std::string_view name) {
        return fmt::format(
            "until \"Play\"; wait 2; tap @link; wait 1; tap @game_services; wait 1; tap @name; type \"{}\"; "
            "tap @sign_in; wait 1; tap @confirm; until \"Linked\"; enter; wait 2; give diamond 50; wait 12",
            name);
    };
    const std::string goodsOfAnn = ann.Play(link("ann"));
    const std::string goodsOfBen = ben.Play(link("ben"));
    ann.Quit();
    ben.Quit();

    Player tablet(mAddress, {});
    // From the sign-in to the choice of the stored game over the one on the tablet. It ends with a
    // separator, so that further steps can be appended.
    const auto load = [](std::string_view name) {
        return fmt::format("wait 1; tap @game_services; wait 1; tap @name; type \"{}\"; tap @sign_in; "
                           "until \"Which game?\"; wait 1; tap @load; wait 1; ",
                           name);
    };
    const std::string change = "restart; until \"Linked\"; wait 2; tap @linked; wait 1; tap @change; ";
    // Typed only for the first load, which replaces the tablet's own unlinked game. The later
    // changes leave a linked one and go without it.
    const std::string confirm = "tap @confirmation; type \"delete\"; key enter; ";
    EXPECT_EQ(tablet.Play("until \"Play\"; wait 2; tap @link; " + load("ann") + confirm + "until \"Linked\"; enter"),
              goodsOfAnn);
    EXPECT_EQ(tablet.Play(change + load("ben") + "until \"ben\"; enter"), goodsOfBen);
    // Ann once more, to see that Ben's turn changed nothing in her game.
    EXPECT_EQ(tablet.Play(change + load("ann") + "until \"ann\"; enter"), goodsOfAnn);
}

} // namespace
} // namespace game
