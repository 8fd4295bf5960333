#include "game/protocol/ShopBodies.h"
#include "server/ChangedGoods.h"
#include "support/LogLines.h"
#include "support/Patches.h"
#include "unit/server/ServerTest.h"

namespace server {
namespace {

/// What the server itself takes from a publishing. Ann has been connected all the time.
class ServerPublishingTest : public ServerTest {
protected:
    ServerPublishingTest() { Restart(); }

    void Restart() {
        ann.link.reset(); // It holds the server, too.
        server.reset();
        server = *LocalServer::Make(
            {.content = ContentFolders(), .dataFolder = data.Where(), .clock = [this] { return now * 1000; }});
        LogIn(ann);
    }

    void Publish(const std::map<std::string, std::string>& files) const {
        const TemporaryFolder patch;
        PreparePatch(patch.Where(), files);
        const Packages& packages = server->Web().OfferedPackages();
        ASSERT_TRUE(packages.LeaveNote());
        ASSERT_TRUE(packages.Publish(patch / "made/assetbundles", patch / "for-server"));
    }

    ResponseError Redeem(std::string code) {
        return ann.Ask<RSCouponUsePacketBody>(RQCouponUsePacketBody{std::move(code)}).code;
    }

    static constexpr const char* kCoupons = "server/coupons.csv";
    static constexpr std::string_view kHead = "index,code,items,counts,end,developmentOnly\n";

    TemporaryFolder data;
};

TEST_F(ServerPublishingTest, HoldsForThoseWhoAreConnectedAndAfterARestartUntilTheNext) {
    server->Content().eventsNow = {"MARBLE"};
    EXPECT_EQ(Redeem("MAYBUG"), COUPON_NOT_VALID);
    Publish({{kCoupons, fmt::format("{}50,MAYBUG,{{6}},{{1}},0,0\n51,ACORN,{{6}},{{1}},0,0\n", kHead)}});
    EXPECT_EQ(Redeem("MAYBUG"), NONE);
    EXPECT_EQ(Redeem("HELLOLUMI"), COUPON_NOT_VALID);
    EXPECT_THAT(server->Content().eventsNow, testing::ElementsAre("MARBLE"));

    Restart();
    EXPECT_EQ(Redeem("ACORN"), NONE);
    Publish({});
    EXPECT_EQ(Redeem("ACORN"), COUPON_NOT_VALID);
    EXPECT_EQ(Redeem("HELLOLUMI"), NONE);
}

TEST_F(ServerPublishingTest, AMistakeChangesNothing) {
    Publish({{kCoupons, fmt::format("{}50,MAYBUG,{{6}},{{1}},0,0\n", kHead)}});
    EXPECT_EQ(Redeem("MAYBUG"), NONE);
    Publish({{kCoupons, fmt::format("{}50,MAYBUG,{{6}},{{}},0,0\n", kHead)}});
    EXPECT_EQ(Redeem("MAYBUG"), COUPON_ALREADY_USED);

    LogLines log;
    Restart();
    EXPECT_THAT(log.Take(), testing::Contains(testing::HasSubstr("coupons.csv")));
    EXPECT_EQ(Redeem("HELLOLUMI"), NONE);
}

TEST_F(ServerPublishingTest, TellsWhichGoodsAreGoneOrOthersButNotOfNewLooksAndPrices) {
    const Catalogue& former = server->Content();
    Catalogue next = former;
    next.items.erase(next.items.begin());
    next.packages.front().count.front() += 1;
    next.packages.back().shopImg = "another";
    next.shop.front().bonus += 1;
    next.shop.back().price += 1;
    next.shop.push_back({.index = 9999});
    EXPECT_THAT(
        ChangedGoods(former, next),
        testing::ElementsAre(fmt::format("item.csv: row {} is gone.", former.items.front().index),
                             fmt::format("package.csv: row {} gives something else.", former.packages.front().index),
                             fmt::format("shop.csv: row {} gives something else.", former.shop.front().index)));
}

} // namespace
} // namespace server
