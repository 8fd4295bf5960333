#pragma once

#include "engine/core/Files.h"
#include "game/protocol/PlayerRecords.h"
#include "game/tables/rows/AttendanceRows.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "game/tables/rows/GuildRows.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/ShopRows.h"
#include "game/tables/rows/StageRows.h"
#include "game/tables/rows/TownRows.h"

namespace server {

using namespace game;

/// A line of server/events.csv: a timed event that comes back in each round of four weeks.
struct ScheduledEvent {
    int index = 0; ///< The number of its kind.
    std::string name;
    int week = 0; ///< From 1.
    int param1 = 0;
    int param2 = 0;

    DESCRIBED(ScheduledEvent);
};

/// A line of server/notices.csv; its `index` is the banner's id.
struct Notice : BannerData {
    int index = 0;

    DESCRIBED(Notice, BannerData);
};

/// A line of server/coupons.csv. Accounts remember it by its `index`, so none is ever used for another.
struct Coupon {
    int index = 0;
    std::string code; ///< Letter case doesn't matter.
    std::vector<int> items;
    std::vector<int> counts;
    int64_t end = 0; ///< Unix seconds; 0 is never.
    int developmentOnly = 0;

    DESCRIBED(Coupon);
};

/// Null if there is none with this index.
template <class Row> const Row* FindRow(const std::vector<Row>& rows, int index) {
    const auto found = std::ranges::find(rows, index, &Row::index);
    return found == rows.end() ? nullptr : &*found;
}

/// server/settings.json. Titles are text ids.
struct ServerSettings {
    int64_t eventsBegin = 0; ///< The Unix time at which the first round of events began.
    std::string namePrefix;  ///< A new player's name is this and a number.
    int mailDays = 0;        ///< Until a gift expires.
    int returnGiftTitle = 0;
    int linkRewardTitle = 0;
    int purchaseTitle = 0;
    int couponTitle = 0;
    int guildInvitationTitle = 0;
    int guildHeartTitle = 0;
    int raidGiftTitle = 0;
    int raidPrizeTitle = 0;
    int presentTitle = 0;
    int presentItem = 0;
    int presentCount = 0;

    // How much of a shared server one can take up.
    int newAccountsADay = 0; ///< From one network address; this machine's own has no limit.
    /// The same for games that are connected. A mobile carrier's phones share an address. What was published before
    /// there was this limit lacks it.
    int networkSockets = 2000;
    int networkPages = 10'000; ///< The same for pages and files that are on their way.
    int visitorSeconds = 30;   ///< After so long without a request they are closed.
    /// The same for sign-in names that are looked for, but by no device that has played their game.
    int namesADay = 3000;
    int64_t reportBytes = 0; ///< An account's logs, and as much for its letters. The oldest give way.
    int64_t frameBytes = 0;  ///< What all sockets together may have under way. The one with the most gives way.

    DESCRIBED(ServerSettings);
};

/// A file by its path below content/, from the last of the folders that has it.
Result<std::string> ReadContent(const std::vector<Path>& contentFolders, std::string_view path);

/// What the server reads from the content.
struct Catalogue {
    static constexpr int kWeeksInRound = 4;

    /// Answers a file by its path below content/.
    using Reader = std::function<Result<std::string>(std::string_view path)>;
    /// Each mistake is reported as a `Problem`, and leaves its value at the default.
    static Catalogue Load(const Reader& read);
    /// By `ReadContent`. Fails with the first mistake.
    static Result<Catalogue> Load(const std::vector<Path>& contentFolders);

    /// Null unless the item is a package whose contents are known.
    const PackageTable* PackageOf(int itemId) const;
    /// Whether a mail with this item would turn into goods.
    bool CanGive(int itemId) const;

    ServerSettings settings;
    std::string signingKey;
    /// It takes the receipts of the store's stand-in, and the developers' coupons.
    bool isDevelopment = false;
    AccountConfiguration newAccount;
    ContentsConfiguration contents;
    std::vector<ReturnGiftTable> returnGifts;
    std::vector<ScheduledEvent> events;
    /// Kinds of events that run now, whatever the calendar says.
    std::vector<std::string> eventsNow;
    std::vector<Notice> notices;
    std::vector<std::string> forbiddenWords; ///< In lower case.
    std::vector<ShopTable> shop;
    std::vector<ItemTable> items;
    std::vector<PackageTable> packages;
    std::vector<RandomShopTable> prizes;
    std::vector<BuildingTable> buildings;
    std::vector<ChallengeRankingRward> rankingPrizes;
    std::vector<GuildBadgeTable> guildBadges;
    std::vector<GuildLanguageTable> guildLanguages;
    std::vector<RaidBossTable> raidBosses;
    std::vector<RaidLevelTable> raidLevels;
    std::vector<RaidRewardTable> raidRewards;
    std::vector<RaidRankingRewardTable> raidPrizes;
    std::vector<Coupon> coupons;
};

} // namespace server
