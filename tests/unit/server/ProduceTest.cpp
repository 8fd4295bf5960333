/*
 * Checks how the server times what a building produces, by moving the test's clock and asking as
 * the game does. A production is begun once; each check then tells whether a product is handed out
 * and when the next is due, and handing one out begins the next. The game may add the due time it
 * knows, which shows the server whether its last answer arrived.
 */
#include "game/protocol/ProduceBodies.h"
#include "unit/server/ServerTest.h"

namespace server {
namespace {

/// Ann has a wishing well, which takes twelve hours.
class ServerProduceTest : public ServerTest {
protected:
    static constexpr int64_t kWell = 5;
    static constexpr int64_t kTwelveHours = 43200;

    ServerProduceTest() {
        RQCacheChangeUploadPacket change;
        change.buildings = {{.id = kWell, .type = 131, .lv = 1, .p = 1001, .d = 1},
                            {.id = 6, .type = 61, .lv = 1, .p = 1002, .d = 1}};
        EXPECT_EQ(Upload(ann, change), NONE);
    }

    auto Begin(int64_t id) { return ann.Ask<RSProduceBeginPacketBody>(RQProduceBeginPacketBody{id, 1}); }
    /// "1 43200": complete, and the next in so many seconds. `expected` is when the game thinks that this one is.
    std::string Check(int64_t expected = 0) {
        const auto [code, body] = ann.Ask<RSProduceCheckPacketBody>(RQProduceCheckPacketBody{kWell, 1, expected});
        return code == NONE ? fmt::format("{} {}", body.state, body.expected - now) : "refused";
    }
};

TEST_F(ServerProduceTest, AProductIsHandedOutOnceItsTimeHasPassedAndTheNextBegins) {
    EXPECT_EQ(Begin(kWell).body.expected, now + kTwelveHours);
    now += 100;
    EXPECT_EQ(Begin(kWell).body.expected, now + kTwelveHours - 100) << "asked again after a lost answer";
    EXPECT_EQ(Check(), "0 43100");
    now += kTwelveHours;
    // The product was due 100 seconds ago, yet the next takes the full 43200: its time runs from
    // the collecting, not from when the last was ready.
    EXPECT_EQ(Check(), "1 43200");
    EXPECT_EQ(Check(), "0 43200");

    now += 400 * kDay; // The server's clock runs ahead for a while.
    EXPECT_EQ(Check(), "1 43200");
    now -= 400 * kDay;
    // The next had been set 400 days and twelve hours ahead; with the clock back, the wait is cut
    // to twelve hours.
    EXPECT_EQ(Check(), "0 43200");
    now += kTwelveHours;
    EXPECT_EQ(Check(), "1 43200");
}

TEST_F(ServerProduceTest, AGiftWhoseAnswerWasLostIsHandedOutAgainUntilTheGameKnowsOfTheNext) {
    const int64_t first = Begin(kWell).body.expected;
    EXPECT_EQ(Check(first), "0 43200") << "not yet";
    now += kTwelveHours + 500;
    EXPECT_EQ(Check(first), "1 43200");
    const int64_t second = now + kTwelveHours;
    now += 100;
    // The game still names the first due time, so the gift is repeated, while the next keeps its
    // time: 43200 less the 100 seconds gone by.
    EXPECT_EQ(Check(first), "1 43100") << "nobody waits longer for the next";
    EXPECT_EQ(Check(second), "0 43100") << "the gift has arrived";
    EXPECT_EQ(Check(), "0 43100") << "an older game doesn't say what it knows";
    now = second;
    EXPECT_EQ(Check(second), "1 43200");
}

TEST_F(ServerProduceTest, OnlyStoredBuildingsThatTakeTimeProduce) {
    EXPECT_EQ(Begin(6).code, NOT_ALLOWED_ACCESS) << "a cottage";
    EXPECT_EQ(Begin(7).code, NOT_ALLOWED_ACCESS) << "nobody's";
    EXPECT_EQ(Upload(ann, {.buildings = std::vector<BuildingData>{{.id = kWell, .type = 131, .p = -1}}}), NONE);
    EXPECT_EQ(Check(), "refused");
}

} // namespace
} // namespace server
