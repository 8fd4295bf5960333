/*
 * Checks the weekly ranking by trophies and the prizes mailed at its end. Players upload their
 * total for the season with Earn(), and Top() and Around() read the order back. Once the clock
 * reaches the season's number the week is over: later uploads for it no longer count, and a
 * player's next request brings the prize, whether it is a login, a look at the ranking or at the
 * mails.
 */
#include "game/protocol/ChallengeBodies.h"
#include "game/protocol/ChallengeSeason.h"
#include "game/protocol/MailBodies.h"
#include "server/Neighbours.h"
#include "unit/server/ServerTest.h"

namespace server {
namespace {

using testing::ElementsAre;
using testing::Field;

class RankingTest : public ServerTest {
protected:
    // The number is the total of the week, not an addition: uploading 5 twice leaves 5.
    ResponseError Earn(WirePlayer& player, int trophies) {
        return Upload(player, {.challenge = ChallengeTapData{.trophy = trophies, .season = mSeason}});
    }
    static RSChallengeInfoBody Top(WirePlayer& player) {
        return player.Ask<RSChallengeInfoBody>(RQChallengeInfoBody()).body;
    }
    static std::vector<RankData> Around(WirePlayer& player) {
        return player.Ask<RSChallengeMyRankPacketBody>(RQChallengeMyRankPacketBody()).body.myRank;
    }

    // A season is named by the moment at which it ends, so now = mSeason is already the next week.
    int64_t mSeason = ChallengeSeasonAt(kMonday);
    WirePlayer ben = LoggedIn("ben-device");
    WirePlayer cat = LoggedIn("cat-device");
};

auto Trophies(int count) {
    return Field(&RankData::trophy, count);
}

TEST_F(RankingTest, MoreTrophiesStandHigherAndOfEqualsWhoeverHadThemFirst) {
    EXPECT_EQ(Top(ann).rank, 0);
    Earn(ann, 3);
    Earn(ben, 5);
    // A second between Ben's five trophies and Cat's decides who stands higher. Ben's later upload
    // of the same five must not renew his time.
    ++now;
    Earn(cat, 5);
    ++now;
    Earn(ben, 5); // Nothing new.
    EXPECT_EQ(std::tuple(Top(ann).rank, Top(ben).rank, Top(cat).rank), std::tuple(3, 1, 2));
    EXPECT_THAT(Top(ann).top100, ElementsAre(Trophies(5), Trophies(5), Trophies(3)));
    const std::vector<RankData> around = Around(cat);
    EXPECT_THAT(around, ElementsAre(Trophies(5), Trophies(5), Trophies(3)));
    EXPECT_EQ(std::tuple(around.front().rank, around.back().rank), std::tuple(1, 3));

    Earn(ann, 1'000'000);
    // The million is cut to 30, and with these Ann still leads.
    EXPECT_EQ(Top(ann).top100.front().trophy, 30) << "no more than a week has";
}

TEST_F(RankingTest, AWeeksEndMailsEachRankItsPrizeOnce) {
    Earn(ann, 3);
    Earn(ben, 5);
    WirePlayer dan = LoggedIn("dan-device");
    Earn(dan, 1);
    now = mSeason;
    // Ann stays at 3 behind Ben's 5, so her mail names rank 2 in gm and brings 20.
    Earn(ann, 9); // Too late.
    LogIn(ann);
    LogIn(ann);
    Top(ben);
    Top(ben);
    EXPECT_THAT(MailboxOf(ann),
                ElementsAre(AllOf(Field(&Mail::gm, 2), Field(&Mail::itemId, 6), Field(&Mail::quantity, 20),
                                  Field(&Mail::title, server->Content().contents.challengeTitleString))));
    EXPECT_THAT(MailboxOf(ben), ElementsAre(AllOf(Field(&Mail::gm, 1), Field(&Mail::quantity, 30))));
    EXPECT_EQ(dan.Ask<RSMailListPacketBody>(RQMailListPacketBody()).body.mails.size(), 1) << "without a login";
    // Without trophies there is no rank, and so no prize.
    EXPECT_TRUE(MailboxOf(cat).empty());
    EXPECT_TRUE(Top(ann).top100.empty()) << "a new week";
}

TEST_F(RankingTest, TheNeighboursClimbToTheWeeksEndThoughNobodyLooks) {
    SettleNeighbours(server->Stored(), Neighbours::Yes, now);
    Earn(ann, 9);
    // Two of the dozen end with fewer, however late the prize is fetched.
    now = mSeason + 200 * kDay;
    LogIn(ann);
    // Ten of the twelve neighbours end above Ann's nine trophies, which makes her the eleventh.
    EXPECT_THAT(MailboxOf(ann), testing::Contains(Field(&Mail::gm, 11)));
}

} // namespace
} // namespace server
