/*
 * Sends guild requests from three players to a server and compares the answers, so the tests judge
 * what a game would get back. Gtest builds the fixture anew for each test: Ann has founded a
 * guild, while Bob and Cleo are logged in and in none. Inside a test state builds up from line to
 * line, and a refused request has to leave the guild as the next line expects it. The tests reach
 * past the requests to change the content's limits, store a friendship, settle neighbours, move
 * the clock `now` and look into tabs and mailboxes.
 */
#include "game/protocol/GuildBodies.h"
#include "server/Neighbours.h"
#include "unit/server/ServerTest.h"

namespace server {
namespace {

using testing::ElementsAre;
using testing::UnorderedElementsAre;

/// Ann leads a guild, and has a friend in Bob.
class ServerGuildsTest : public ServerTest {
protected:
    // The members' own initialisers, with the logins of Bob and Cleo, have run before this body,
    // so the id stored here is not overwritten by the 0 below. A constructor cannot use gtest's
    // ASSERT macros, which return, hence the EXPECT.
    ServerGuildsTest() {
        server->Content().contents.teamStart = 0;
        const auto founded =
            ann.Ask<RSGuildCreatePacketBody>(RQGuildCreatePacketBody{.name = "The Attic", .memo = "Hello"});
        EXPECT_EQ(founded.code, NONE);
        attic = founded.body.departmentId;
    }

    static int64_t KeyOf(const WirePlayer& player) { return player.envelope.userKey; }
    // Gives the whole answer, since tests read its code, the guild's data, the member list and
    // `management`, which depend on who asks.
    static auto Look(WirePlayer& player, int64_t id) {
        return player.Ask<RSGuildGetInfoPacketBody>(RQGuildGetInfoPacketBody{id});
    }
    // The claimed stage is the same in each request, so a test that gets GUILD_STAGE_TOO_LOW knows
    // that the server did not go by the claim.
    static ResponseError Join(WirePlayer& player, int64_t id) {
        return player.Ask<RSGuildRequestPacketBody>(RQGuildRequestPacketBody{.id = id, .finalStage = 12000}).code;
    }
    static ResponseError Accept(WirePlayer& player, int64_t id, int64_t whom) {
        return player.Ask<RSGuildApprovePacketBody>(RQGuildApprovePacketBody{id, whom}).code;
    }
    static ResponseError Refuse(WirePlayer& player, int64_t id, int64_t whom) {
        return player.Ask<RSGuildRefusePacketBody>(RQGuildRefusePacketBody{id, whom}).code;
    }
    // One request carries both the rules and the looks of the guild, so a call that is only about
    // joining also sends an empty memo and badge 3. In these tests joinType 0 lets a player in at
    // once, and 1 makes him wait for the leader.
    static ResponseError Set(WirePlayer& player, int64_t id, int16_t joinType, int joinLv, std::string memo = "") {
        const RQGuildJoinChangePacketBody request{
            .id = id, .joinType = joinType, .joinLv = joinLv, .memo = std::move(memo), .badge = 3};
        return player.Ask<RSGuildJoinChangePacketBody>(request).code;
    }
    static ResponseError Expel(WirePlayer& player, int64_t id, std::vector<int64_t> whom) {
        return player.Ask<RSGuildFiredPacketBody>(RQGuildFiredPacketBody{id, std::move(whom)}).code;
    }
    static ResponseError Leave(WirePlayer& player) {
        return player.Ask<RSGuildWithdrawPacketBody>(RQGuildWithdrawPacketBody()).code;
    }
    static ResponseError Dissolve(WirePlayer& player, int64_t id) {
        return player.Ask<RSGuildDefusePacketBody>(RQGuildDefusePacketBody{id}).code;
    }
    // The request names no guild, only the successor, so the server has to find the guild by the
    // sender.
    static ResponseError HandOver(WirePlayer& player, int64_t whom) {
        return player.Ask<RSGuildDelegationPacketBody>(RQGuildDelegationPacketBody{whom}).code;
    }
    static ResponseError Rename(WirePlayer& player, int64_t id, std::string name) {
        return player.Ask<RSGuildNameChangePacketBody>(RQGuildNameChangePacketBody{id, std::move(name)}).code;
    }
    // The answer holds the chat as well, with words in `msg` and requests for hearts in
    // `heartMsg`, so a test can check what was stored without another Read.
    static auto Say(WirePlayer& player, int64_t id, std::string words, GuildChatType type = GuildChatType::MESSAGE) {
        return player.Ask<RSGuildChatSendPacketBody>(
            RQGuildChatSendPacketBody{id, std::move(words), static_cast<int16_t>(type)});
    }
    static auto Read(WirePlayer& player, int64_t id) {
        return player.Ask<RSGuildChatAllPacketBody>(RQGuildChatAllPacketBody{id});
    }
    // Asks the server afresh at each call and keeps the answer's order. The result is what this
    // player is shown, which can be less than what the leader sees.
    static std::vector<int64_t> MembersOf(WirePlayer& player, int64_t id, GuildJoinState state) {
        std::vector<int64_t> keys;
        for (const GuildMemberData& each : Look(player, id).body.members) {
            if (each.state == static_cast<int16_t>(state)) keys.push_back(each.userKey);
        }
        return keys;
    }

    int64_t attic = 0;
    WirePlayer bob = LoggedIn("bob-device");
    WirePlayer cleo = LoggedIn("cleo-device");
};

// Founding costs 2000 gold, but the server only names the price as a change of -2000. The tabs are
// packed before and after to show that it takes nothing from the stored save itself, or the player
// would pay twice.
TEST_F(ServerGuildsTest, AGuildIsFoundedForItsPriceAndFoundByName) {
    const std::string saved = ToMessagePack(TabsOf(bob));
    const auto founded = bob.Ask<RSGuildCreatePacketBody>(RQGuildCreatePacketBody{.name = "Bob's", .badge = 2});
    ASSERT_EQ(founded.code, NONE);
    EXPECT_EQ(founded.body.gold, -2000);
    EXPECT_EQ(founded.body.diamond, 0);
    EXPECT_EQ(ToMessagePack(TabsOf(bob)), saved) << "the game takes the price";
    EXPECT_EQ(bob.Ask<RSGuildCreatePacketBody>(RQGuildCreatePacketBody{.name = "Second"}).code, GUILD_ALREADY_JOINED);
    // Differs from Ann's "The Attic" only in its capitals, so names are compared without regard to
    // case, as the search for "BOB'S" below is too.
    EXPECT_EQ(cleo.Ask<RSGuildCreatePacketBody>(RQGuildCreatePacketBody{.name = "the attic"}).code, GUILD_NAME_TAKEN);

    // A badge or a language outside the known range is refused, at either end for the language.
    // Cleo stays without a guild, which the last line of the test relies on.
    for (const RQGuildCreatePacketBody& odd :
         {RQGuildCreatePacketBody{.name = "Odd", .badge = 99}, RQGuildCreatePacketBody{.name = "Odd", .language = 7},
          RQGuildCreatePacketBody{.name = "Odd", .language = -1}})
        EXPECT_EQ(cleo.Ask<RSGuildCreatePacketBody>(odd).code, NOT_ALLOWED_ACCESS);

    const auto found = cleo.Ask<RSGuildFindPacketBody>(RQGuildFindPacketBody{"BOB'S"});
    ASSERT_TRUE(found.body.departmentData);
    EXPECT_EQ(found.body.departmentData->leader, KeyOf(bob));
    EXPECT_EQ(found.body.departmentData->memberCnt, 1);
    EXPECT_FALSE(cleo.Ask<RSGuildFindPacketBody>(RQGuildFindPacketBody{"Nobody's"}).body.departmentData);
    // The two are Ann's and Bob's, so none of the refused requests has left a guild behind.
    EXPECT_EQ(cleo.Ask<RSGuildRecommendPacketBody>(RQGuildRecommendPacketBody()).body.departmentData.size(), 2u);
    EXPECT_EQ(Look(bob, 0).body.departmentData->name, "Bob's") << "0 is one's own";
    EXPECT_EQ(Look(cleo, 0).code, GUILD_NOT_FOUND);
}

TEST_F(ServerGuildsTest, WhoMayJoinIsForItsRulesAndItsLeaderToSay) {
    // joinType 0 is open to whoever fulfils the level. Bob does not reach 5, and stays free to ask
    // again under the next rules.
    ASSERT_EQ(Set(ann, attic, 0, 5), NONE);
    EXPECT_EQ(Join(bob, attic), GUILD_STAGE_TOO_LOW) << "whatever stage the request claims";
    ASSERT_EQ(Set(ann, attic, 1, 1), NONE);
    ASSERT_EQ(Join(bob, attic), NONE);
    ASSERT_EQ(Join(cleo, attic), NONE);
    // A request that still waits counts as having joined, so nobody can ask twice.
    EXPECT_EQ(Join(bob, attic), GUILD_ALREADY_JOINED);
    // The leader sees both who wait, while Bob, in the next line, sees only his own request.
    EXPECT_THAT(MembersOf(ann, attic, GuildJoinState::JOINWAIT), UnorderedElementsAre(KeyOf(bob), KeyOf(cleo)));
    EXPECT_THAT(MembersOf(bob, attic, GuildJoinState::JOINWAIT), ElementsAre(KeyOf(bob)));
    EXPECT_EQ(Accept(bob, attic, KeyOf(bob)), GUILD_NOT_LEADER);
    EXPECT_EQ(Read(bob, attic).code, GUILD_NOT_MEMBER);

    // Refusing removes the request, so accepting it afterwards comes too late, and Cleo has to ask
    // again before the leader can let her in.
    ASSERT_EQ(Refuse(ann, attic, KeyOf(cleo)), NONE);
    EXPECT_EQ(Accept(ann, attic, KeyOf(cleo)), GUILD_TOO_LATE);
    ASSERT_EQ(Accept(ann, attic, KeyOf(bob)), NONE);
    // Cleo has no tie to the guild now, and still sees its members. ElementsAre also checks the
    // order, with Ann before Bob.
    EXPECT_THAT(MembersOf(cleo, attic, GuildJoinState::JOINED), ElementsAre(KeyOf(ann), KeyOf(bob)));

    ASSERT_EQ(Join(cleo, attic), NONE);
    ASSERT_EQ(cleo.Ask<RSGuildCancelPacketBody>(RQGuildCancelPacketBody{attic}).code, NONE);
    EXPECT_EQ(Accept(ann, attic, KeyOf(cleo)), GUILD_TOO_LATE);
    // Cancelling is for requests that wait. A member has to leave instead, and this call must not
    // throw him out.
    EXPECT_EQ(bob.Ask<RSGuildCancelPacketBody>(RQGuildCancelPacketBody{attic}).code, GUILD_TOO_LATE) << "he is in";
}

TEST_F(ServerGuildsTest, TheLastPlaceGoesToOneOfTwo) {
    // With Ann inside, a limit of 2 leaves one place. Cleo asks for it while requests must wait,
    // then the guild opens and Bob walks in, as one who waits does not hold a place.
    server->Content().contents.teamMemberLimit = 2;
    ASSERT_EQ(Set(ann, attic, 1, 0), NONE);
    ASSERT_EQ(Join(cleo, attic), NONE);
    ASSERT_EQ(Set(ann, attic, 0, 0), NONE);
    ASSERT_EQ(Join(bob, attic), NONE);
    EXPECT_EQ(Accept(ann, attic, KeyOf(cleo)), GUILD_FULL);
    // Cleo has to withdraw her request first, or the next Join would be answered with
    // GUILD_ALREADY_JOINED and tell nothing about the limit.
    ASSERT_EQ(cleo.Ask<RSGuildCancelPacketBody>(RQGuildCancelPacketBody{attic}).code, NONE);
    EXPECT_EQ(Join(cleo, attic), GUILD_FULL);
    // The attic is the only guild here, and a full one is not recommended, so the list is empty.
    EXPECT_TRUE(cleo.Ask<RSGuildRecommendPacketBody>(RQGuildRecommendPacketBody()).body.departmentData.empty());
}

TEST_F(ServerGuildsTest, OnlyTheLeaderLeads) {
    ASSERT_EQ(Join(bob, attic), NONE);
    // Bob is a member and Cleo is not, yet both get the same answer to each request. The arguments
    // matter little, as the leader is checked before whom or what the request is about: Cleo, say,
    // has no request that could be accepted.
    for (WirePlayer* other : {&bob, &cleo}) {
        EXPECT_EQ(Accept(*other, attic, KeyOf(cleo)), GUILD_NOT_LEADER);
        EXPECT_EQ(Refuse(*other, attic, KeyOf(cleo)), GUILD_NOT_LEADER);
        EXPECT_EQ(Expel(*other, attic, {KeyOf(ann)}), GUILD_NOT_LEADER);
        EXPECT_EQ(HandOver(*other, KeyOf(bob)), GUILD_NOT_LEADER);
        EXPECT_EQ(Rename(*other, attic, "Mine"), GUILD_NOT_LEADER);
        EXPECT_EQ(Set(*other, attic, 0, 0), GUILD_NOT_LEADER);
        EXPECT_EQ(Dissolve(*other, attic), GUILD_NOT_LEADER);
        const RQGuildNoticeChangePacketBody notice{attic, "Mine"};
        EXPECT_EQ(other->Ask<RSGuildNoticeChangePacketBody>(notice).code, GUILD_NOT_LEADER);
    }
    EXPECT_EQ(HandOver(ann, KeyOf(cleo)), GUILD_TOO_LATE) << "she is no member any more";
    // Bob is still in. A guild can be dissolved only once its leader is alone, as happens at the
    // end of this test.
    EXPECT_EQ(Dissolve(ann, attic), GUILD_NOT_EMPTY);
    // Neither of the two can be expelled: Ann is the leader herself and Cleo is no member. Ann
    // goes on leading, or the handover below would fail.
    EXPECT_EQ(Expel(ann, attic, {KeyOf(ann), KeyOf(cleo)}), GUILD_TOO_LATE);

    // From here on Ann is an ordinary member, who may not rename the guild and can be expelled.
    // That leaves Bob alone, with a count of 1, so that he can dissolve it.
    ASSERT_EQ(HandOver(ann, KeyOf(bob)), NONE);
    EXPECT_EQ(Rename(ann, attic, "Mine"), GUILD_NOT_LEADER);
    ASSERT_EQ(Rename(bob, attic, "The Cellar"), NONE);
    ASSERT_EQ(Expel(bob, attic, {KeyOf(ann)}), NONE);
    EXPECT_EQ(Look(cleo, attic).body.departmentData->memberCnt, 1);
    ASSERT_EQ(Dissolve(bob, attic), NONE);
    EXPECT_EQ(Look(bob, attic).code, GUILD_NOT_FOUND);
    EXPECT_EQ(Say(bob, attic, "hello?").code, GUILD_NOT_MEMBER);
    EXPECT_EQ(Join(cleo, attic), GUILD_NOT_FOUND);
}

TEST_F(ServerGuildsTest, TheOldestMemberFollowsALeaderWhoGoes) {
    ASSERT_EQ(Join(bob, attic), NONE);
    // Puts a minute between the two, so that Bob has clearly been a member for longer than Cleo.
    now += 60;
    ASSERT_EQ(Join(cleo, attic), NONE);
    // Ann gives up her whole account and not just the guild, and the guild must get a new leader
    // in this case too.
    ASSERT_EQ(ann.Ask<RSUserWithDrawPacket>(RQUserWithDrawPacket()).code, NONE);
    EXPECT_EQ(Look(cleo, attic).body.departmentData->leader, KeyOf(bob));
    ASSERT_EQ(Leave(bob), NONE);
    // `management` tells the asking player that she leads, so Cleo has followed Bob without anyone
    // handing over.
    EXPECT_TRUE(Look(cleo, attic).body.management);
    ASSERT_EQ(Leave(cleo), NONE);
    EXPECT_EQ(Leave(cleo), GUILD_NOT_MEMBER);
    // The last member's leaving ends the guild, with no need to dissolve it.
    EXPECT_EQ(Look(cleo, attic).code, GUILD_NOT_FOUND);
}

TEST_F(ServerGuildsTest, MembersInviteTheirFriendsByMail) {
    // Takes `attic` by reference, so the calls after the second founding invite to the new guild.
    const auto invite = [&](WirePlayer& who, int64_t whom) {
        return who.Ask<RSGuildInvitePacketBody>(RQGuildInvitePacketBody{attic, whom}).code;
    };
    EXPECT_EQ(invite(ann, KeyOf(bob)), NO_FRIEND_REQUEST);
    // Stored directly, since how friends are made is not the matter here. Before this line Ann's
    // invitation is refused.
    server->Stored().AddFriend(KeyOf(ann), {.friendKey = KeyOf(bob)});
    EXPECT_EQ(invite(cleo, KeyOf(bob)), GUILD_NOT_MEMBER);
    ASSERT_EQ(invite(ann, KeyOf(bob)), NONE);
    // The second invitation is accepted but adds no letter, so repeating it cannot fill a mailbox.
    ASSERT_EQ(invite(ann, KeyOf(bob)), NONE);
    ASSERT_EQ(MailboxOf(bob).size(), 1u);

    const int64_t mail = MailboxOf(bob).front().id;
    // Reading an invitation uses it up, so Bob's second try finds nothing. Cleo's try comes first
    // to show that a stranger's does not use it up.
    const auto read = [&](WirePlayer& who) {
        return who.Ask<RSGuildInviteInfoPacketBody>(RQGuildInviteInfoPacketBody{mail});
    };
    EXPECT_EQ(read(cleo).code, MAIL_EXPIRED) << "it is not hers";
    const auto invitation = read(bob);
    ASSERT_TRUE(invitation.body.departmentData);
    EXPECT_EQ(invitation.body.departmentData->id, attic);
    EXPECT_EQ(read(bob).code, MAIL_EXPIRED);

    ASSERT_EQ(invite(ann, KeyOf(bob)), NONE);
    // The letter for the dissolved guild still lies in the mailbox. The invitation to the next
    // guild takes its place, so there is one letter, with the new id as its content.
    ASSERT_EQ(Dissolve(ann, attic), NONE);
    attic = ann.Ask<RSGuildCreatePacketBody>(RQGuildCreatePacketBody{.name = "The Next"}).body.departmentId;
    ASSERT_EQ(invite(ann, KeyOf(bob)), NONE);
    ASSERT_THAT(MailboxOf(bob), testing::ElementsAre(testing::Field(&Mail::content, std::to_string(attic))))
        << "whoever founds guild after guild fills nobody's mailbox";
    // The letter now points to a guild that is gone. Bob gets an answer without a guild, and the
    // letter goes away all the same.
    ASSERT_EQ(Dissolve(ann, attic), NONE);
    const RQGuildInviteInfoPacketBody late{MailboxOf(bob).front().id};
    EXPECT_FALSE(bob.Ask<RSGuildInviteInfoPacketBody>(late).body.departmentData);
    EXPECT_TRUE(MailboxOf(bob).empty());
}

TEST_F(ServerGuildsTest, ARequestForAHeartIsAnsweredOnceAndTheHeartComesByMail) {
    ASSERT_EQ(Join(bob, attic), NONE);
    const auto asked = Say(ann, attic, "<b>me</b>", GuildChatType::HEART);
    ASSERT_EQ(asked.code, NONE);
    ASSERT_EQ(asked.body.heartMsg->size(), 1u);
    // What the player wrote is replaced by this fixed text, so no words of one's own get into a
    // request for a heart.
    EXPECT_EQ(asked.body.heartMsg->front().msg, "1021049");
    EXPECT_EQ(Say(ann, attic, "", GuildChatType::HEART).code, GUILD_HEART_TOO_SOON);

    // A request for a heart is named by who asked and when. `now` has not moved since Ann asked,
    // so it is the right time for these calls.
    const auto help = [&](WirePlayer& who) {
        return who.Ask<RSGuildHeartHelpPacketBody>(RQGuildHeartHelpPacketBody{attic, KeyOf(ann), now}).code;
    };
    EXPECT_EQ(help(cleo), GUILD_NOT_MEMBER);
    EXPECT_EQ(help(ann), GUILD_TOO_LATE) << "nobody helps themselves";
    ASSERT_EQ(help(bob), NONE);
    EXPECT_EQ(help(bob), GUILD_TOO_LATE);
    ASSERT_EQ(MailboxOf(ann).size(), 1u);
    EXPECT_EQ(MailboxOf(ann).front().itemId, 5);
    // `send` marks the request as answered, which is why Bob's second help came too late.
    EXPECT_TRUE(Read(ann, attic).body.heartMsg->front().send);
    // Moves by exactly the waiting time, so the moment at which it ends already counts as over.
    now += server->Content().contents.teamHeartCoolTime;
    EXPECT_EQ(Say(ann, attic, "", GuildChatType::HEART).code, NONE);
    // Ann's last request now lies about 30 days in the future. Waiting for the clock to catch up
    // would shut her out for that long, so such a time must not count as too soon.
    now -= 30 * kDay;
    EXPECT_EQ(Say(ann, attic, "", GuildChatType::HEART).code, NONE) << "the clock had run ahead";
}

TEST_F(ServerGuildsTest, NoWordsFromOutsideDoHarm) {
    // One name for each way to be unfit: empty, a space in front, a character that turns the
    // writing direction, bytes that are not UTF-8, a wide space alone or between words, an emoji,
    // and sheer length. The message shows 20 bytes at most, or the last one would flood the
    // output.
    for (const std::string& name :
         {std::string(), std::string(" x"), std::string("a\u202eb"), std::string("\xff"), std::string("\u3000"),
          std::string("Tea\u2003Party"), std::string("\U0001f600"), std::string(100000, 'x')})
        EXPECT_EQ(Rename(ann, attic, name), GUILD_WORDS_UNFIT) << name.substr(0, 20);
    // The first character lies beyond U+FFFF, like the emoji above, so letters from there must
    // pass while emoji do not.
    EXPECT_EQ(Rename(ann, attic, "𠮷田"), NONE);
    // Quotes and dashes are ordinary characters in a name, and have to come back unchanged instead
    // of becoming part of a database command.
    EXPECT_EQ(Rename(ann, attic, "'); DROP --"), NONE);
    EXPECT_EQ(Look(bob, attic).body.departmentData->name, "'); DROP --");
    EXPECT_EQ(Set(ann, attic, 0, 0, std::string(51, 'x')), GUILD_WORDS_UNFIT);
    EXPECT_EQ(Say(ann, attic, std::string(100000, 'x')).code, GUILD_WORDS_UNFIT);
    // A direction mark, a space and a line break leave nothing to show once they are cleaned away,
    // so this counts as empty.
    EXPECT_EQ(Say(ann, attic, "\u200f \n").code, GUILD_WORDS_UNFIT);
    // Chat is cleaned where a name would be refused. The outer spaces and the direction character
    // go, the line break becomes a space, and the brackets and "<" stay.
    const auto said = Say(ann, attic, " I <3\u202e [b]you[/b]\n' ");
    ASSERT_EQ(said.code, NONE);
    EXPECT_EQ(said.body.msg->front().msg, "I <3 [b]you[/b] '");
}

TEST_F(ServerGuildsTest, TheChatKeepsItsLatestLines) {
    // 203 lines are 3 more than the chat keeps, so "1" to "3" are dropped and "4" is the oldest
    // left.
    for (int i = 1; i <= 203; ++i) ASSERT_EQ(Say(ann, attic, std::to_string(i)).code, NONE);
    const auto chat = Read(ann, attic);
    ASSERT_EQ(chat.body.msg->size(), 200u);
    EXPECT_EQ(chat.body.msg->front().msg, "4");
    EXPECT_EQ(chat.body.msg->back().msg, "203");
}

TEST_F(ServerGuildsTest, NeighboursRunGuildsAndSpareHearts) {
    SettleNeighbours(server->Stored(), Neighbours::Yes, now);
    // Settling is repeated on a store that already has the neighbours, and must cope with finding
    // them there.
    SettleNeighbours(server->Stored(), Neighbours::Yes, now);
    const auto found = bob.Ask<RSGuildFindPacketBody>(RQGuildFindPacketBody{"tea party"});
    ASSERT_TRUE(found.body.departmentData);
    const int64_t id = found.body.departmentData->id;
    EXPECT_EQ(found.body.departmentData->leaderName, "Maple");
    ASSERT_EQ(Join(bob, id), NONE);
    ASSERT_EQ(Say(bob, id, "", GuildChatType::HEART).code, NONE);
    // One of the two is Bob's own request, and the other was there without any player's doing. The
    // letter in the next line shows that his was answered, though nobody in this test helped him.
    EXPECT_EQ(Read(bob, id).body.heartMsg->size(), 2u);
    EXPECT_EQ(MailboxOf(bob).size(), 1u);

    // Takes the neighbours out again, Maple among them. Bob's guild outlives its leader, and he
    // follows as the only member.
    SettleNeighbours(server->Stored(), Neighbours::No, now);
    EXPECT_TRUE(Look(bob, id).body.management) << "he is the only one left";
    EXPECT_FALSE(bob.Ask<RSGuildFindPacketBody>(RQGuildFindPacketBody{"Button Box"}).body.departmentData);
}

} // namespace
} // namespace server
