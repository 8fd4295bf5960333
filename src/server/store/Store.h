#pragma once

#include "engine/core/Random.h"
#include "game/protocol/GuildBodies.h"
#include "game/protocol/SaveBodies.h"
#include "game/tables/rows/ItemRows.h"
#include "server/store/Account.h"
#include "server/store/Database.h"
#include "server/store/GuildPlace.h"
#include "server/store/PlayerCard.h"
#include "server/store/RaidRecords.h"

#include <random>

namespace server {

enum class ReportKind { Logs, Inquiry };

struct StoredReport {
    int64_t reporter = 0; ///< A player's key, or a guest's origin.
    int64_t time = 0;
    std::string record;
};

struct BookedPurchase {
    int productId = 0;
    int64_t time = 0;
};

/// What has come from the data that a backup replaces, and what hasn't.
struct TakenSince {
    size_t players = 0;
    int64_t purchases = 0;
    std::vector<int64_t> missing; ///< Players in the backup whom the former data didn't have any more.
    std::vector<int64_t> mended;  ///< Those whose ways into the game had all been replaced.
    std::string unread;           ///< Why something of it couldn't be read, if so.
};

/// All that the server keeps, each row under a player's key. Nothing outside this folder knows SQL.
/// What is written can be read at once, and lasts from the next `Flush` on.
class Store {
public:
    /// An empty path keeps it all in memory.
    static Result<Store> Open(const Path& folder, Damaged damaged = Damaged::Refused,
                              uint64_t seed = std::random_device()());
    /// Also while a server runs on it.
    static Result<Store> OpenToRead(const Path& folder);
    static bool IsInUse(const Path& folder) { return Database::IsInUse(folder / "players.db"); }
    /// For one that `IsDamaged`: the next `Open` begins anew.
    static Result<> SetAside(Store store) { return Database::SetAside(std::move(store.mDatabase)); }
    bool IsDamaged() const { return mDatabase.IsDamaged(); }

    /// What was written since the last flush is either all on the disk, or all gone.
    Result<> Flush();
    /// Drops what is not flushed, as a crash does.
    void Forget() { mDatabase.Rollback(); }
    /// Takes back what `work` wrote, unless it answers true.
    void Attempt(const std::function<bool()>& work);

    /// From 1 up to below `limit`. Ids are drawn, since a counter would give them out again once the data has come back
    /// from a backup.
    int64_t Draw(int64_t limit);

    // Store.Accounts.cpp
    /// The key of a new account, whose record and tabs are yet to be written.
    int64_t NewUserKey();
    /// How many have come from there on that day, with this one.
    int64_t CountNewcomer(int64_t origin, int64_t day);
    std::optional<Account> ReadAccount(int64_t userKey);
    void WriteAccount(const Account& account);
    std::optional<AllTabs> ReadTabs(int64_t userKey);
    /// False, and nothing is written, if they are larger than play can make them.
    [[nodiscard]] bool WriteTabs(int64_t userKey, const AllTabs& tabs);

    std::optional<int64_t> HolderOf(const Identity& identity);
    std::vector<Identity> IdentitiesOf(int64_t userKey);
    std::vector<Identity> SocialIdentitiesOf(int64_t userKey);
    void AddIdentity(int64_t userKey, const Identity& identity);
    void RemoveSocialIdentities(int64_t userKey);

    // Each device that has opened an account stays a way in. It is named by its fingerprint, as in `Identity::uid`.
    void AddVisit(std::string_view device, int64_t userKey);
    bool HasVisited(std::string_view device, int64_t userKey);
    /// Whose account the device has opened last.
    std::optional<int64_t> LastPlayedOn(std::string_view device);
    void RemoveVisitsFromElsewhere(std::string_view device, int64_t userKey);

    /// Letter case doesn't tell names apart.
    std::optional<int64_t> BearerOf(std::string_view name);
    /// Frees the name that the player had. Nobody else bears the new one any more.
    void ReserveName(int64_t userKey, std::string_view name);

    // Store.Mails.cpp
    /// Answers the mail, with a new id unless it has one. If there is a mail with that id already, it stays as it is.
    /// `package` is what its item holds, if that is one.
    Mail AddMail(int64_t userKey, Mail mail, const PackageTable* package = nullptr);
    /// What came with the mail, opened or not.
    std::optional<PackageTable> PackageIn(int64_t userKey, int64_t mailId);
    /// One answer must have room for them.
    static constexpr int kMostMails = 500;
    /// What is neither opened nor expired: bought goods, and then the others, oldest first. Those beyond `kMostMails`
    /// follow as soon as some of these are opened.
    std::vector<Mail> Mailbox(int64_t userKey, int64_t now);
    bool HasMail(int64_t userKey, int64_t mailId);
    // Of what was paid for.
    int64_t CountGoods(int64_t userKey);
    int64_t CountUnopenedGoods(int64_t userKey);
    /// Empty if it is not in the mailbox.
    std::optional<Mail> OpenMail(int64_t userKey, int64_t mailId, int64_t now);
    /// From now on `ReturnLastOpened` leaves alone what is opened already.
    void BeginChange(int64_t userKey, int64_t now);
    /// For a game that doesn't tell which mails it has opened.
    void ReturnLastOpened(int64_t userKey, int64_t now);
    /// Brings the mailbox in line with the mails that a save knows as opened: the others return. Answers those of them
    /// that are still kept. All ids rise.
    std::vector<int64_t> SetOpenedMails(int64_t userKey, const std::vector<int64_t>& opened, int64_t now);
    std::vector<int64_t> OpenedMails(int64_t userKey);
    void DeleteMail(int64_t userKey, int64_t mailId);
    /// What is long opened or expired.
    void DeleteOldMails(int64_t userKey, int64_t now);

    // Store.Purchases.cpp
    /// Whether the store's transaction is booked, for whichever player.
    bool IsBooked(std::string_view orderId);
    void AddPurchase(int64_t userKey, std::string_view orderId, BookedPurchase purchase);
    /// Oldest first.
    std::vector<BookedPurchase> PurchasesOf(int64_t userKey);

    // Store.Productions.cpp
    /// When the building's product is ready; none before it has begun.
    std::optional<int64_t> ProductionEnd(int64_t userKey, int64_t buildingId);
    void SetProductionEnd(int64_t userKey, int64_t buildingId, int64_t end);

    // Store.Ranking.cpp: the weekly challenge. A season is the Unix time at which its week ends. Of two players with as
    // many trophies, the first to have had them stands higher.
    static constexpr int kLastRank = 10'000; ///< That of all who stand lower, too.
    void RankPlayer(int64_t season, int64_t userKey, const RankData& player, int64_t now);
    /// 0 for who has no trophy.
    int RankOf(int64_t season, int64_t userKey);
    std::vector<RankData> Ranking(int64_t season, int count);
    std::vector<RankData> RankingAround(int64_t season, int64_t userKey, int countEachWay);
    /// The seasons that have ended with the player in their ranking. Each is answered once.
    std::vector<int64_t> TakeUnpaidSeasons(int64_t userKey, int64_t now);
    void LeaveRankings(int64_t userKey);

    // Store.Friends.cpp
    void WriteCard(const PlayerCard& card);
    std::optional<PlayerCard> ReadCard(int64_t userKey);
    /// Of those who were here last, newest first.
    std::vector<PlayerCard> LatestCards(int count);
    /// Takes the player out of all that others see.
    void RemoveFromPlayers(int64_t userKey);

    /// Oldest first.
    std::vector<Friendship> FriendsOf(int64_t userKey);
    std::optional<Friendship> FriendOf(int64_t userKey, int64_t friendKey);
    /// This player's side; each friendship has two.
    void AddFriend(int64_t userKey, const Friendship& friendship);
    /// Both sides.
    void RemoveFriend(int64_t userKey, int64_t friendKey);
    void SendHeart(int64_t from, int64_t to, int64_t now);
    /// Makes all that were ever sent so much later.
    void MoveSentHearts(int64_t from, int64_t seconds);
    /// That of this time. It stays at hand for `ReturnTakenHearts` until the next change.
    void TakeHeart(int64_t userKey, int64_t friendKey, int64_t received);
    void ReturnTakenHearts(int64_t userKey);
    void ForgetTakenHearts(int64_t userKey);

    void AddInvitation(const Invitation& invitation);
    // Those that have not expired.
    std::optional<Invitation> FindInvitation(int64_t from, int64_t to, int64_t now);
    /// The oldest first.
    std::vector<Invitation> InvitationsFrom(int64_t userKey, int64_t now, int count);
    /// The newest first.
    std::vector<Invitation> InvitationsTo(int64_t userKey, int64_t now, int count);
    void RemoveInvitation(int64_t from, int64_t to);

    // Store.Guilds.cpp
    /// Answers its id. Whoever names a guild makes sure first that `FindGuild` knows no other of this name.
    int64_t AddGuild(const GuildData& guild);
    void WriteGuild(const GuildData& guild);
    /// With its places and its chat.
    void RemoveGuild(int64_t id);
    std::optional<GuildData> ReadGuild(int64_t id);
    /// Letter case doesn't tell names apart.
    std::optional<int64_t> FindGuild(std::string_view name);
    /// Up to `count` of the fullest, and of the newest.
    std::vector<int64_t> GuildsWithRoom(int memberLimit, int count);

    std::optional<GuildPlace> GuildPlaceOf(int64_t userKey);
    /// The members, oldest first, and then the applicants.
    std::vector<GuildPlace> GuildPlacesIn(int64_t guildId);
    void SetGuildPlace(const GuildPlace& place);
    void RemoveGuildPlace(const GuildPlace& place);

    /// The chat keeps the latest 200.
    void AddGuildLine(int64_t guildId, const GuildChatData& line);
    /// Oldest first.
    std::vector<GuildChatData> GuildLines(int64_t guildId);
    /// The request for a heart that this answers; empty if there is none, or no longer.
    std::optional<GuildChatData> AnswerHeartRequest(int64_t guildId, int64_t userKey, int64_t time);

    // Store.Raids.cpp
    void AddRaidHits(const RaidHits& hits);
    /// By boss, the most damage first. Both ends count.
    std::vector<RaidHits> ReadRaidHits(int64_t firstBoss, int64_t lastBoss);
    void DeleteRaidHits(int64_t firstBoss, int64_t lastBoss);
    /// Adds to what the guild or the player already has in that season.
    void AddRaidPoints(const RaidScore& score);
    int RaidPointsOf(int64_t season, RaidSide side, int64_t id);
    /// 0 without points. Nobody stands lower than `kLastRank`.
    int RaidRankOf(int64_t season, RaidSide side, int64_t id);
    std::vector<RaidScore> BestInRaids(int64_t season, RaidSide side, int count);
    /// The player's seasons that have ended. Each is answered once.
    std::vector<RaidScore> TakeUnpaidRaids(int64_t userKey, int64_t now);
    /// The same for one season, whose rank the player is yet to hear of.
    std::optional<RaidScore> TakeUntoldRaid(int64_t userKey, int64_t season);
    /// The boss of that day whose reward the player has taken.
    std::optional<int64_t> RewardedRaidBoss(int64_t userKey, int64_t day);
    void RewardRaidBoss(int64_t userKey, int64_t day, int64_t bossKey);
    /// Their hits stay, or the others would win the points for them once more.
    void LeaveRaids(int64_t userKey);

    // Store.Restoring.cpp. The successor of a folder's data begins as a copy of the backup, and replaces them when it
    // is finished.
    /// No server gets the folder while this is open. It may be damaged: see `Database::OpenFormer`.
    static Result<Store> OpenFormer(const Path& folder);
    static Result<Store> MakeSuccessor(const Path& folder, const Path& backup);
    /// Answers where the former data are now.
    static Result<Path> Replace(const Path& folder, Store former, Store next);
    /// Takes over what is nobody's to choose.
    TakenSince TakeSince(Store& former);

    // Store.Removal.cpp
    /// All that is the player's own. What others have from the player stays theirs, but doesn't name the player any
    /// more. For what others see, see `LeaveOthers`.
    void RemoveAccount(const Account& account);
    /// Writes the whole file anew. SQLite leaves traces of what it deletes, and gives no room back to the disk.
    Result<> Rebuild();

    // Store.Reports.cpp
    /// For the operators to read. Only a reporter's newest of each kind are kept, `mostBytes` at most.
    void AddReport(int64_t reporter, ReportKind kind, int64_t now, std::string_view record, int64_t mostBytes);
    /// Oldest first.
    std::vector<std::string> Reports(int64_t reporter, ReportKind kind);
    std::vector<StoredReport> ReportsOfAll(ReportKind kind);

private:
    /// Stands for a player who was removed.
    static constexpr int64_t kNobody = 0;
    static constexpr auto kDevice = static_cast<int64_t>(LoginType::DeviceID);

    using RowReader = std::function<void(const Database::Row&)>;
    static std::vector<RankData> ReadRanking(int firstRank, const std::function<void(const RowReader& eachRow)>& query);

    class Heir;

    Store(Database database, uint64_t seed) : mDatabase(std::move(database)), mRandom(seed) {}

    void CountMembers(int64_t guildId);
    void ForgetHelped(const Account& account);
    void ForgetLeader(const Account& account);
    void ForgetSender(int64_t userKey);
    void ForgetBuyer(int64_t userKey);
    /// A few of those that are too many. Answers how many.
    int DeleteOldReports(int64_t reporter, ReportKind kind);
    /// Former servers kept ten times as many logs, also of players who never send any again. Each call deletes a few,
    /// so nobody waits for that.
    void SweepLogs();

    Database mDatabase;
    Random mRandom;
    int64_t mNextToSweep = std::numeric_limits<int64_t>::min();
};

} // namespace server
