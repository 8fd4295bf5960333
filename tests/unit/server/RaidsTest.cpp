/*
 * Plays guild raids against a clock that the tests move by hand. No test strikes a blow: asking
 * for the list is enough to find the fights carried on to the present moment, with a boss for each
 * day and damage spread over the members. From there the tests follow a beaten boss to its log,
 * its reward mails, the points of guild and player, and the prize at the season's end. What a
 * player may see or take depends on the guild and on when they joined it.
 */
#include "game/protocol/ChallengeSeason.h"
#include "game/protocol/RaidBodies.h"
#include "server/Neighbours.h"
#include "unit/server/ServerTest.h"

namespace server {
namespace {

using testing::Field;
using testing::IsEmpty;

/// On a season's first day Ann founds a guild, and Bob joins it. Cleo is in none.
class RaidsTest : public ServerTest {
protected:
    // Bob and Cleo are logged in by their initialisers, before this body moves the clock. Guild
    // and membership then begin in the season's first second, so both members have a part in the
    // first boss.
    RaidsTest() {
        server->Content().contents.teamStart = 0;
        now = mBegin;
        attic = Found(ann, "The Attic");
        const auto joined = bob.Ask<RSGuildRequestPacketBody>(RQGuildRequestPacketBody{.id = attic});
        EXPECT_EQ(joined.code, NONE);
    }

    static int64_t Found(WirePlayer& player, std::string name) {
        const RQGuildCreatePacketBody request{.name = std::move(name)};
        return player.Ask<RSGuildCreatePacketBody>(request).body.departmentId;
    }
    static RSRaidListPacketBody List(WirePlayer& player) {
        return player.Ask<RSRaidListPacketBody>(RQRaidListPacketBody()).body;
    }
    static auto Log(WirePlayer& player, int64_t bossKey) {
        return player.Ask<RSRaidBossLogPacketBody>(RQRaidBossLogPacketBody{bossKey});
    }
    static auto Take(WirePlayer& player, int64_t bossKey) {
        return player.Ask<RSRaidRewardPacketBody>(RQRaidRewardPacketBody{.bossKey = bossKey});
    }
    static RSRaidRankListPacketBody Ranks(WirePlayer& player) {
        return player.Ask<RSRaidRankListPacketBody>(RQRaidRankListPacketBody()).body;
    }
    int CountMails(const WirePlayer& player, int title) const {
        return static_cast<int>(std::ranges::count(MailboxOf(player), title, &Mail::title));
    }

    // ChallengeSeasonAt() gives the moment at which the week of kMonday ends, which is the first
    // second of the week played here.
    int64_t mBegin = ChallengeSeasonAt(kMonday);
    int64_t attic = 0;
    WirePlayer bob = LoggedIn("bob-device");
    WirePlayer cleo = LoggedIn("cleo-device");
};

TEST_F(RaidsTest, EachDayABossComesAndIsWornDownByAllMembers) {
    now += 2 * 3600;
    const RSRaidListPacketBody early = List(ann);
    ASSERT_EQ(early.raidbosss.size(), 1u);
    const RaidBossData young = early.raidbosss.front();
    // Levels count from 1, rows from 0.
    const int hp = server->Content().raidLevels[static_cast<size_t>(young.lv - 1)].bossHP;
    EXPECT_EQ(young.bossId, early.bossId);
    EXPECT_EQ(young.expire, mBegin + kDay);
    EXPECT_EQ(young.remainHp + young.damageSum, hp);
    EXPECT_TRUE(young.part && young.remainHp > 0 && young.remainHp < hp && young.result == 0);
    EXPECT_EQ(Take(ann, young.bossKey).code, NOT_ALLOWED_ACCESS) << "it isn't over";

    // The last second of the first boss's day, since it expires at mBegin + kDay. By then the
    // members have worn it down.
    now = mBegin + kDay - 1;
    const RaidBossData beaten = List(bob).raidbosss.front();
    EXPECT_EQ(beaten.bossKey, young.bossKey);
    EXPECT_TRUE(beaten.remainHp == 0 && beaten.result == 1 && beaten.part);
    int damage = 0;
    // The shares add up to exactly the boss's health, so the last blow counts for no more than was
    // left.
    for (const RaidBossLogData& each : Log(bob, young.bossKey).body.raidBossLogs) {
        EXPECT_GT(each.damage, 0) << each.userName;
        damage += each.damage;
    }
    EXPECT_EQ(damage, hp);

    // That makes mBegin + 4 * kDay - 1, the last second of the fourth day: four bosses, though
    // nobody asked on the second and third.
    now += 3 * kDay; // Nobody has looked for days.
    EXPECT_EQ(List(ann).raidbosss.size(), 4u);
    EXPECT_GT(List(ann).raidbosss.front().expire, now) << "the newest comes first";
}

TEST_F(RaidsTest, ABeatenBossRewardsEachMemberOnceAlsoAfterALostAnswer) {
    const int title = server->Content().settings.raidGiftTitle;
    now += kDay - 1;
    const RaidBossData boss = List(ann).raidbosss.front();
    const auto taken = Take(ann, boss.bossKey);
    ASSERT_EQ(taken.code, NONE);
    ASSERT_FALSE(taken.body.received.empty());
    // Each reward comes by mail, so the number of mails can be compared with the number of
    // rewards.
    EXPECT_THAT(taken.body.received, testing::Each(Field(&RewardItem::byMail, 1)));
    const int mails = CountMails(ann, title);
    EXPECT_EQ(mails, std::ssize(taken.body.received));

    // Logging in again stands for a game that missed the answer. Asking once more gives the same
    // list but adds no mail.
    LogIn(ann);
    EXPECT_EQ(Take(ann, boss.bossKey).body.received, taken.body.received);
    EXPECT_EQ(CountMails(ann, title), mails);
    EXPECT_TRUE(List(ann).raidbosss.front().rewarded);
    // The mark is kept for each member, so Ann's taking leaves Bob's reward open.
    EXPECT_FALSE(List(bob).raidbosss.front().rewarded);
    EXPECT_EQ(Take(bob, boss.bossKey).code, NONE);
}

TEST_F(RaidsTest, OnlyMembersSeeTheirGuildsBossesAndWhoComesLateHasNoPart) {
    now += kDay - 1;
    const int64_t boss = List(ann).raidbosss.front().bossKey;
    EXPECT_THAT(List(cleo).raidbosss, IsEmpty());
    // Without a guild the list is empty, but the season's end and the day's boss are still told.
    EXPECT_EQ(List(cleo).end, mBegin + kWeekTime);
    EXPECT_NE(List(cleo).bossId, 0);
    EXPECT_EQ(Log(cleo, boss).code, GUILD_NOT_MEMBER);
    EXPECT_EQ(Take(cleo, boss).code, GUILD_NOT_MEMBER);

    ASSERT_EQ(cleo.Ask<RSGuildRequestPacketBody>(RQGuildRequestPacketBody{.id = attic}).code, NONE);
    // She joined in the boss's last second, when it was already beaten. She sees it, but is
    // answered like a stranger when she asks for the reward.
    EXPECT_FALSE(List(cleo).raidbosss.front().part);
    EXPECT_EQ(Take(cleo, boss).code, GUILD_NOT_MEMBER);
    // Zero, a negative key, the key after the newest and the largest possible one all get the same
    // answer as another guild's boss.
    for (const int64_t nonsense : {int64_t{0}, int64_t{-1}, boss + 1, std::numeric_limits<int64_t>::max()})
        EXPECT_EQ(Take(ann, nonsense).code, GUILD_NOT_MEMBER) << nonsense;
}

TEST_F(RaidsTest, WhoLeavesTheGameWinsTheirGuildNoMorePoints) {
    now += kDay - 1;
    const int64_t boss = List(bob).raidbosss.front().bossKey;
    // Noted while Bob is still a member. After he has gone the boss stays beaten and the points
    // stay the same, while the log keeps one line, Ann's.
    const int points = Ranks(ann).deptPoint;
    ASSERT_EQ(bob.Ask<RSUserWithDrawPacket>(RQUserWithDrawPacket()).code, NONE);
    EXPECT_EQ(List(ann).raidbosss.front().remainHp, 0);
    EXPECT_EQ(Ranks(ann).deptPoint, points);
    EXPECT_EQ(Log(ann, boss).body.raidBossLogs.size(), 1u);
}

TEST_F(RaidsTest, GuildsAndPlayersAreRankedAndTheSeasonsPrizeComesOnce) {
    const int title = server->Content().settings.raidPrizeTitle;
    now += 3 * kDay;
    // Founded three days late, so that The Cellar has fewer days to win points than The Attic.
    Found(cleo, "The Cellar");
    now = mBegin + kWeekTime - 1;
    // Both guilds are listed in the season's last second, so that their fights are carried to its
    // end before the ranking is read.
    List(cleo);
    List(ann);
    const RSRaidRankListPacketBody ranks = Ranks(ann);
    ASSERT_EQ(ranks.top100.size(), 2u);
    ASSERT_EQ(ranks.usertop100.size(), 3u);
    // Ranks count from 1. A rank of 0 stands for none and would give an index far outside the
    // list.
    EXPECT_EQ(ranks.top100[static_cast<size_t>(ranks.deptRank - 1)].id, attic);
    EXPECT_EQ(ranks.usertop100[static_cast<size_t>(ranks.userRank - 1)].userKey, ann.envelope.userKey);
    EXPECT_GE(ranks.top100[0].point, ranks.top100[1].point);
    const auto guild = ann.Ask<RSGuildGetInfoPacketBody>(RQGuildGetInfoPacketBody{attic}).body;
    EXPECT_EQ(guild.departmentData->point, ranks.deptPoint);
    // The guild has just these two members, and its points are the sum of theirs.
    EXPECT_EQ(guild.members[0].point + guild.members[1].point, ranks.deptPoint);

    // The first second of the next season. The prize isn't there yet; it comes with the login, and
    // the second login adds none.
    ++now;
    EXPECT_EQ(CountMails(ann, title), 0);
    LogIn(ann);
    LogIn(ann);
    ASSERT_EQ(CountMails(ann, title), 1);
    // The former rank is told once to each player: Ann's second question gets 0, while Bob still
    // hears it afterwards.
    EXPECT_EQ(List(ann).lastrank, ranks.deptRank);
    EXPECT_EQ(List(ann).lastrank, 0) << "she knows it by now";
    EXPECT_EQ(CountMails(ann, title), 1);
    EXPECT_EQ(List(bob).lastrank, ranks.deptRank);
    const Mail prize = MailboxOf(bob).back();
    // The first guild's members get 50, those of the second 30.
    EXPECT_EQ(std::tuple(prize.title, prize.quantity), std::tuple(title, ranks.deptRank == 1 ? 50 : 30));
    EXPECT_EQ(Ranks(ann).deptPoint, 0) << "a new season";
}

TEST_F(RaidsTest, TheNeighboursFillTheRankings) {
    SettleNeighbours(server->Stored(), Neighbours::Yes, now);
    now += 3600;
    const RSRaidRankListPacketBody ranks = Ranks(cleo);
    EXPECT_EQ(ranks.top100.size(), 3u);
    EXPECT_EQ(ranks.usertop100.size(), 12u);
    // Cleo has no guild, and thus no rank among them.
    EXPECT_EQ(ranks.deptRank, 0);
}

TEST_F(RaidsTest, NobodyWinsTheSamePointsInGuildAfterGuild) {
    now += 5 * 3600;
    // Each new guild meets a boss of its own with hours of fighting behind it. Dissolving the
    // guild must take those points away, or Cleo could collect them three times.
    for (const char* name : {"First", "Second", "Third"}) {
        const int64_t id = Found(cleo, name);
        EXPECT_EQ(List(cleo).raidbosss.size(), 1U);
        ASSERT_EQ(cleo.Ask<RSGuildDefusePacketBody>(RQGuildDefusePacketBody{.id = id}).code, NONE);
    }
    EXPECT_EQ(Ranks(cleo).userPoint, 0);
    EXPECT_EQ(Ranks(ann).deptRank, 1);
}

} // namespace
} // namespace server
