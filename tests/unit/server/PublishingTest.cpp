/*
 * Exercises what becomes of table files once they are published into a server's data folder: they
 * take hold at once, outlast a restart, and give way to the next publishing, to a mistake or to a
 * new build of the content. The fixture keeps one data folder while Restart() replaces the server,
 * and Redeem() tells by its answer which coupon table is in force. Other tests go through
 * LiveCatalogue or the command line instead, and the last two compare an edited copy of the
 * catalogue with the original without publishing anything.
 */
#include "game/protocol/ShopBodies.h"
#include "server/ChangedGoods.h"
#include "support/ChildProgram.h"
#include "support/LogLines.h"
#include "support/Patches.h"
#include "unit/server/ServerTest.h"

namespace server {
namespace {

/// What the server itself takes from a publishing. Ann has been connected all the time.
class ServerPublishingTest : public ServerTest {
protected:
    ServerPublishingTest() { Restart(); }

    // The old server is gone before Make() runs, so no two servers have the data folder open
    // together. Ann must log in again, as her link went with the old one.
    void Restart() {
        ann.link.reset(); // It holds the server, too.
        server.reset();
        // The clock reads now at each call, so a test moves time by changing that number. It
        // counts seconds, the server wants milliseconds.
        server = *LocalServer::Make(
            {.content = ContentFolders(), .dataFolder = data.Where(), .clock = [this] { return now * 1000; }});
        LogIn(ann);
    }

    void Publish(const std::map<std::string, std::string>& files) const {
        game::Publish(server->Web().OfferedPackages(), files);
    }

    // A code counts once per player, so NONE shows that it is in the table and still unused, and
    // COUPON_ALREADY_USED that it is still in the table.
    ResponseError Redeem(std::string code) {
        return ann.Ask<RSCouponUsePacketBody>(RQCouponUsePacketBody{std::move(code)}).code;
    }

    static constexpr const char* kCoupons = "server/coupons.csv";
    // Rows are added with fmt, hence the doubled braces: {{6}} in a format becomes {6} in the
    // file.
    static constexpr std::string_view kHead = "index,code,items,counts,end,developmentOnly\n";

    TemporaryFolder data;
};

TEST_F(ServerPublishingTest, HoldsForThoseWhoAreConnectedAndAfterARestartUntilTheNext) {
    // Set by hand in the running content, to see below that publishing doesn't reset it.
    server->Content().eventsNow = {"MARBLE"};
    EXPECT_EQ(Redeem("MAYBUG"), COUPON_NOT_VALID);
    Publish({{kCoupons, fmt::format("{}50,MAYBUG,{{6}},{{1}},0,0\n51,ACORN,{{6}},{{1}},0,0\n", kHead)}});
    EXPECT_EQ(Redeem("MAYBUG"), NONE);
    // A published table replaces the whole former one, so a code that it lacks is no longer valid.
    EXPECT_EQ(Redeem("HELLOLUMI"), COUPON_NOT_VALID);
    EXPECT_THAT(server->Content().eventsNow, testing::ElementsAre("MARBLE"));

    Restart();
    // This needs a code that Ann hasn't used yet, since MAYBUG would now be refused in any case.
    EXPECT_EQ(Redeem("ACORN"), NONE);
    // Publishing no files withdraws the former ones, and the content's own table holds again.
    Publish({});
    EXPECT_EQ(Redeem("ACORN"), COUPON_NOT_VALID);
    EXPECT_EQ(Redeem("HELLOLUMI"), NONE);
}

TEST_F(ServerPublishingTest, AMistakeChangesNothing) {
    Publish({{kCoupons, fmt::format("{}50,MAYBUG,{{6}},{{1}},0,0\n", kHead)}});
    EXPECT_EQ(Redeem("MAYBUG"), NONE);
    // One item but no count, so the table is refused. Had it been taken, or the content's own
    // table come back, the answer wouldn't be COUPON_ALREADY_USED.
    Publish({{kCoupons, fmt::format("{}50,MAYBUG,{{6}},{{}},0,0\n", kHead)}});
    EXPECT_EQ(Redeem("MAYBUG"), COUPON_ALREADY_USED);

    LogLines log;
    // At a start there is no former table in memory to keep. The server names the faulty file in
    // its log and runs with its own content.
    Restart();
    EXPECT_THAT(log.Take(), testing::Contains(testing::HasSubstr("coupons.csv")));
    EXPECT_EQ(Redeem("HELLOLUMI"), NONE);
}

TEST_F(ServerPublishingTest, ThatFailsHalfwayLeavesNothingBehind) {
    using enum Packages::IfNothingDiffers;
    Publish({{kCoupons, fmt::format("{}50,MAYBUG,{{6}},{{1}},0,0\n", kHead)}});
    // A set, because a directory is walked in no particular order.
    const auto files = [&] {
        std::set<std::string> names;
        for (const auto& file : std::filesystem::recursive_directory_iterator(data / "published"))
            names.insert(file.path());
        return names;
    };
    const std::set<std::string> former = files();

    const TemporaryFolder patch;
    PreparePatch(patch.Where(), {{"tables/config_FE.csv", "index\n"}}, "levels");
    // The patch now lacks one of its prepared files, which makes the publishing fail on the way.
    ASSERT_TRUE(std::filesystem::remove(patch / "made/assetbundles/levels"));
    EXPECT_FALSE(server->Web().OfferedPackages().Publish(patch / "made/assetbundles", patch / "for-server", Refuse));
    EXPECT_EQ(files(), former);
    EXPECT_EQ(Redeem("MAYBUG"), NONE);
}

TEST_F(ServerPublishingTest, ANewBuildOfTheServersContentEndsItAndTheOwnerIsTold) {
    using testing::ElementsAre;
    using testing::HasSubstr;
    const TemporaryFolder build;
    std::vector<Path> folders = ContentFolders();
    // The build's folder comes first. Between the steps below nothing but the version in its
    // manifest changes.
    folders.insert(folders.begin(), build.Where());
    // ASSERT_TRUE needs a function without a result, and a failure leaves just this lambda, not
    // the test.
    const auto make = [&](std::string version) {
        const BundleManifest manifest{.mBundleVersion = std::move(version)};
        ASSERT_TRUE(WriteFile(build / "assetbundles" / BundleManifest::kFileName, manifest.ToText()));
    };
    make("0.0.1");
    LiveCatalogue live = *LiveCatalogue::Load(folders, data.Where());
    const auto renew = [&] {
        std::vector<std::string> said;
        live.Renew([&](std::string_view line) { said.emplace_back(line); });
        return said;
    };
    // A table with a head and no rows: while it holds there are no coupons, so finding some after
    // 0.0.2 proves that the content's own are back.
    game::Publish(Packages(folders, data.Where()), {{kCoupons, std::string(kHead)}});
    EXPECT_THAT(renew(), ElementsAre(HasSubstr("taken over what was published")));
    // Nothing has changed since the last call, so nothing is said a second time.
    EXPECT_THAT(renew(), ElementsAre());
    make("0.0.2");
    EXPECT_THAT(renew(), ElementsAre(HasSubstr("has ended")));
    EXPECT_FALSE(live.Present().coupons.empty());

    LogLines log;
    // A catalogue loaded afresh meets the same outdated publishing, but tells of it in the log,
    // having no listener.
    EXPECT_TRUE(LiveCatalogue::Load(folders, data.Where()));
    EXPECT_THAT(log.Take(), ElementsAre(HasSubstr("has ended")));
}

TEST_F(ServerPublishingTest, TellsWhichRowsAndFilesAreGoneSinceTheLast) {
    using testing::AllOf;
    using testing::HasSubstr;
    using testing::Not;
    // Runs the real program on the data folder of the running server. The patch folder lives until
    // the output has been read to its end.
    const auto publish = [&](const std::map<std::string, std::string>& files) {
        const TemporaryFolder patch;
        PreparePatch(patch.Where(), files);
        return ChildProgram({"loft-server", "--publish", patch.Where(), "--data", data.Where()}).ReadToEnd();
    };
    const std::string cocoa = "3,COCOA,{3001},{3},0,0,\n";
    // Row 50 takes the place of row 3, and the gift table keeps row 2 of its rows 1 to 3. So 3
    // COCOA is missed in one file, and 1 and 3 in the other.
    std::map<std::string, std::string> files{{kCoupons, Edited(kCoupons, cocoa, "50,MAYBUG,{6},{1},0,0,\n")},
                                             {"tables/return_gift.csv", "index,day,giftId,giftCount\n2,7,6,11\n"}};
    ASSERT_TRUE(server->Web().OfferedPackages().LeaveNote());
    EXPECT_THAT(publish(files), AllOf(HasSubstr("  server/coupons.csv: 3 COCOA\n"),
                                      HasSubstr("  tables/return_gift.csv: 1, 3\n"), Not(HasSubstr("these files"))));
    std::string inUtf16 = "\xff\xfe"; // As some editors save it.
    // Each ASCII letter becomes two bytes, the low one first, as the mark ff fe announces. The
    // rows are the same as before, so no warning may come.
    for (const char letter : files[kCoupons]) inUtf16.append({letter, '\0'});
    files[kCoupons] = inUtf16;
    EXPECT_THAT(publish(files), AllOf(HasSubstr("Published"), Not(HasSubstr("Careful"))));
    // Compared with the last publishing, not with the content: row 50 was in that one, and the
    // gift table is missing altogether.
    EXPECT_THAT(publish({{kCoupons, Edited(kCoupons, cocoa, "")}}),
                AllOf(HasSubstr("these files, too"), HasSubstr(": tables/return_gift.csv.\n"),
                      HasSubstr("  server/coupons.csv: 50 MAYBUG\n")));
    EXPECT_THAT(publish({}), AllOf(HasSubstr("withdrawn"), Not(HasSubstr("Careful"))));
}

TEST_F(ServerPublishingTest, TellsWhichCouponsHaveAnotherCodeButNotWhichAreGone) {
    const Catalogue& former = server->Content();
    Catalogue next = former;
    // Three changes, one line expected: neither the erased row nor the new code of the front row
    // is told.
    next.coupons.erase(next.coupons.begin());
    next.coupons.front().code = "BramBuilds";
    next.coupons.back().code = "ACORN";
    EXPECT_THAT(RenamedCoupons(former, next), testing::ElementsAre("5: ACORN was TRYALL"));
}

TEST_F(ServerPublishingTest, TellsWhichGoodsAreGoneOrOthersButNotOfNewLooksAndPrices) {
    const Catalogue& former = server->Content();
    // A copy, so the edits leave the server's own content alone.
    Catalogue next = former;
    next.items.erase(next.items.begin());
    next.packages.front().count.front() += 1;
    next.packages.back().shopImg = "another";
    next.shop.front().bonus += 1;
    next.shop.back().price += 1;
    next.shop.push_back({.index = 9999});
    // A missing row, a changed count and a changed bonus are told, in the order of the tables. A
    // new picture, a new price and the added row 9999 are not.
    EXPECT_THAT(
        ChangedGoods(former, next),
        testing::ElementsAre(fmt::format("item.csv: row {} is gone.", former.items.front().index),
                             fmt::format("package.csv: row {} gives something else.", former.packages.front().index),
                             fmt::format("shop.csv: row {} gives something else.", former.shop.front().index)));
}

} // namespace
} // namespace server
