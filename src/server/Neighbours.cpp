/*
 * Keeps a fixed table of made-up players and lets them act through the same store as real ones.
 * SettleNeighbours writes or removes their cards, names and guilds; the functions after it run
 * within a player's request and make them invite, send hearts, answer requests and climb the
 * ranking. Their behaviour follows from the table and the clock, so no task has to run for them.
 * The card of key 1 serves as the sign that they are settled.
 */
#include "server/Neighbours.h"

#include "game/tables/rows/StageRows.h"
#include "server/Guilds.h"
#include "server/Players.h"

namespace server {
namespace {

struct Toy {
    std::string_view name;
    std::string_view country;
    int16_t avatar;
    int16_t clearedStages;
    // Kept as a distance and not as a moment, so a toy seems equally recent at each look.
    int minutesAway; ///< Since they last played, whenever one looks.
};

/// Their keys count from 1, far below those of the players.
constexpr std::array kToys{
    Toy{"Maple", "CA", 11, 88, 0},    Toy{"Otto", "DE", 2, 71, 120},    Toy{"Tilly", "GB", 13, 54, 300},
    Toy{"Bean", "MX", 14, 23, 1500},  Toy{"Fern", "NZ", 12, 97, 14},    Toy{"Hazel", "IE", 13, 45, 45},
    Toy{"Biscuit", "FR", 2, 62, 600}, Toy{"Clover", "KR", 12, 31, 75},  Toy{"Pickle", "US", 14, 79, 210},
    Toy{"Juniper", "ES", 11, 40, 33}, Toy{"Nutmeg", "BR", 2, 66, 1000}, Toy{"Marble", "JP", 1, 50, 420}};
/// Each has four of them. The first leads it, and lets everybody in.
struct ToyGuild {
    std::string_view name;
    std::string_view memo;
    int badge;
};

constexpr std::array kToyGuilds{ToyGuild{"Tea Party", "The kettle is on. Come as you are!", 7},
                                ToyGuild{"Button Box", "We lose buttons, and we find them.", 3},
                                ToyGuild{"Night Lights", "For all who are up late.", 9}};
// Three guilds of four use up all twelve toys. One more guild needs four more rows above, or its
// members' keys would belong to no neighbour.
constexpr int64_t kToysInGuild = 4;

/// How many of them invite a new player.
constexpr int64_t kWelcomers = 3;

// The key must pass IsNeighbour, as it picks the row: key 1 is row 0. Otto, 120 minutes away, was
// last seen at `now` - 7200.
PlayerCard CardOf(int64_t userKey, int64_t now) {
    const Toy& toy = kToys[static_cast<size_t>(userKey - 1)];
    return {.userKey = userKey,
            .name = std::string(toy.name),
            .avatar = toy.avatar,
            .lastStage = static_cast<int16_t>(kFirstNormalStage + toy.clearedStages - 1),
            .lastSeen = now - toy.minutesAway * int64_t{60},
            .country = std::string(toy.country)};
}

void SettleGuilds(Store& store) {
    int64_t leader = 1;
    for (const ToyGuild& each : kToyGuilds) {
        // A leader who has a place, or a name that is taken, skips the guild, so settling again
        // adds none twice.
        if (!store.GuildPlaceOf(leader) && !store.FindGuild(each.name)) {
            const int64_t id = store.AddGuild({.name = std::string(each.name),
                                               .badge = each.badge,
                                               .leader = leader,
                                               .memo = std::string(each.memo)});
            for (int64_t key = leader; key < leader + kToysInGuild; ++key) store.SetGuildPlace({key, id, true});
        }
        // Moves on even past a skipped guild: the leaders are always keys 1, 5 and 9.
        leader += kToysInGuild;
    }
}

} // namespace

bool IsNeighbour(int64_t userKey) {
    return userKey > 0 && userKey <= std::ssize(kToys);
}

void SettleNeighbours(Store& store, Neighbours wanted, int64_t now) {
    for (int64_t key = 1; IsNeighbour(key); ++key) {
        const PlayerCard card = CardOf(key, now);
        if (wanted == Neighbours::No) {
            LeaveGuild(store, key);
            store.RemoveFromPlayers(key);
        } else {
            store.WriteCard(card);
            // The name may be reserved from an earlier run, or belong to a player, who then keeps
            // it.
            if (!store.BearerOf(card.name)) store.ReserveName(key, card.name);
        }
    }
    if (wanted == Neighbours::Yes) SettleGuilds(store);
}

std::set<int64_t> NeighbourGuilds(Store& store) {
    std::set<int64_t> guilds;
    for (int64_t leader = 1; IsNeighbour(leader); leader += kToysInGuild) {
        if (const std::optional<GuildPlace> place = store.GuildPlaceOf(leader)) guilds.insert(place->guildId);
    }
    return guilds;
}

void HelpByNeighbours(Call& call, int64_t guildId) {
    const std::vector<GuildPlace> places = call.store.GuildPlacesIn(guildId);
    // The first neighbour in the guild answers every open request; a guild without one is left
    // alone.
    const auto helper = std::ranges::find_if(places, IsNeighbour, &GuildPlace::userKey);
    if (helper == places.end()) return;
    for (const GuildChatData& line : call.store.GuildLines(guildId)) {
        if (GuildChatType{line.type} == GuildChatType::HEART && !line.send)
            GiveGuildHeart(call, guildId, helper->userKey, line.userKey, line.time);
    }
}

void VisitByNeighbours(Call& call) {
    Account& account = call.account;
    // SettleNeighbours writes or removes all their cards together, so one card answers for all.
    if (!call.store.ReadCard(1)) return;
    if (!account.hasMetNeighbours) {
        // Stored before the invitations go out, so that later visits don't repeat them.
        account.hasMetNeighbours = true;
        call.store.WriteAccount(account);
        for (int64_t key = 1; key <= kWelcomers; ++key) Invite(call, key, account.userKey, Meeting::InGame);
    }
    for (const Friendship& friendship : call.store.FriendsOf(account.userKey)) {
        if (!IsNeighbour(friendship.friendKey)) continue;
        // Written anew, since the stored card ages while the toy should not.
        call.store.WriteCard(CardOf(friendship.friendKey, call.now));
        const std::optional<Friendship> theirs = call.store.FriendOf(friendship.friendKey, account.userKey);
        // Their side of the friendship tells when they last sent one. The day is the player's, not
        // the server's.
        if (theirs && !IsToday(account, theirs->sent, call.now))
            call.store.SendHeart(friendship.friendKey, account.userKey, call.now);
    }
}

void RankNeighbours(Call& call, int64_t season) {
    if (!call.store.ReadCard(1)) return;
    // A look after the end counts as one at the end, which gives the final result.
    const int64_t now = std::min(call.now, season);
    const int64_t played = std::max<int64_t>(now - (season - kWeekSeconds), 0);
    for (int64_t key = 1; IsNeighbour(key); ++key) {
        const Toy& toy = kToys[static_cast<size_t>(key - 1)];
        // Grows evenly over the week, and faster for higher keys: key 1 ends with 6 trophies, key
        // 12 with 28, and halfway through they have 3 and 14.
        const auto trophies = static_cast<int>((4 + 2 * key) * played / kWeekSeconds);
        if (trophies > 0)
            call.store.RankPlayer(season, key,
                                  {.trophy = trophies, .avatar = toy.avatar, .name = std::string(toy.name)}, now);
    }
}

} // namespace server
