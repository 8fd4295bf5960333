/*
 * Loads the server's settings and tables into one Catalogue, and answers questions about items and
 * packages from it. A Loader fetches each file through a reader function, parses it by the
 * described types and reports what is wrong, but carries on with defaults or without the bad rows.
 * The Load that takes folders collects these reports and turns the first into a failure, so it
 * yields a catalogue only if there were none.
 */
#include "server/Catalogue.h"

#include "engine/core/Describe.h"
#include "engine/core/Json.h"
#include "engine/text/Unicode.h"
#include "game/frame/GameConfiguration.h"
#include "game/protocol/LimitedEvent.h"
#include "game/tables/Meaning.h"
#include "game/tables/csv/CSVReader.h"
#include "game/tables/csv/ConfigurationReader.h"
#include "game/tables/rows/TextRows.h"

namespace server {
namespace {

// Turns files into records and rows. It keeps only a reference to the reader, so it must not
// outlive the call that made it.
class Loader {
public:
    explicit Loader(const Catalogue::Reader& read) : mRead(read) {}

    // A missing file leaves the record at its defaults. A member that the type doesn't describe is
    // a problem too, so a misspelt setting is noticed rather than ignored.
    template <class Record> Record Json(std::string_view path) const {
        Record record;
        const std::optional<std::string> text = Read(path);
        if (!text) return record;
        if (auto problem = ReadJson(Record::StaticType(), &record, *text, path, UnknownMembers::Refuse))
            Report(std::move(*problem));
        return record;
    }

    /// `mistakeIn` tells what is wrong with a row, if anything is.
    template <class Row>
    std::vector<Row> Rows(std::string_view path, const std::function<std::string(const Row&)>& mistakeIn = {}) const {
        std::vector<Row> rows;
        const AnyTable table = Table(KindOf<Row>(), path);
        for (const AnyTable::Entry& entry : table.Entries()) {
            // The table holds rows without their type. The cast is right because the table was
            // parsed with the kind of this same Row.
            const Row& row = *static_cast<const Row*>(entry.row.Get());
            const std::string mistake = mistakeIn ? mistakeIn(row) : "";
            // A row with a mistake is reported with its line and left out; the rows after it are
            // still read.
            if (mistake.empty()) rows.push_back(row);
            else Report({std::string(path), entry.line, mistake});
        }
        return rows;
    }

    // Makes a single record out of the whole table: the file is parsed as ConfigurationData rows,
    // which ConverterRowColumn then writes into the record's fields.
    template <class Record> Record Configuration(std::string_view path) const {
        Record record;
        std::vector<Problem> mistakes;
        ConverterRowColumn(Table(KindOf<ConfigurationData>(), path), Record::StaticType(), &record, path, &mistakes);
        std::ranges::for_each(mistakes, Report);
        return record;
    }

private:
    std::optional<std::string> Read(std::string_view path) const {
        Result<std::string> text = mRead(path);
        if (text) return std::move(*text);
        Report({std::string(path), 0, "this file is missing."});
        return std::nullopt;
    }

    AnyTable Table(RowKind kind, std::string_view path) const {
        std::optional<std::string> text = Read(path);
        if (!text) return {};
        std::vector<Problem> mistakes;
        std::optional<AnyTable> table = CSVReader::Parse(kind, TableSource::Package, path, std::move(*text), &mistakes);
        // Mistakes are passed on whether or not a table came out. Without a table the callers get
        // an empty one, so their loops simply find no rows.
        std::ranges::for_each(mistakes, Report);
        return table ? std::move(*table) : AnyTable();
    }

    const Catalogue::Reader& mRead;
};

// Returns the first mistake found, or an empty text for a good row. The name is checked before the
// index, since the index is compared with the number of the kind that the name stands for.
std::string MistakeInEvent(const ScheduledEvent& event) {
    if (event.week < 1 || event.week > Catalogue::kWeeksInRound)
        return fmt::format("a round has the weeks 1 to {}.", Catalogue::kWeeksInRound);
    const std::optional<LimitedEvent> kind = ParseEnum<LimitedEvent>(event.name);
    if (!kind) return "this is no kind of event." + DidYouMean(event.name, EnumOf<LimitedEvent>().Names());
    if (event.index != static_cast<int>(*kind))
        return fmt::format("the index of {} is {}.", event.name, static_cast<int>(*kind));
    return "";
}

std::string MistakeInNotice(const Notice& notice) {
    // A notice whose begin equals its end is refused as well.
    return notice.begin < notice.end ? "" : "it ends before it begins.";
}

std::string MistakeInCoupon(const Coupon& coupon) {
    if (coupon.code.empty()) return "it has no code.";
    // This check must come before the next line, because the minimum of an empty range is
    // undefined. Once there are items and equally many counts, there is at least one count.
    if (coupon.items.empty() || coupon.items.size() != coupon.counts.size()) return "it needs a count for each item.";
    return std::ranges::min(coupon.counts) < 1 ? "a count is at least 1." : "";
}

} // namespace

DESCRIBE(Coupon) {
    FIELD(index).Means("never used for another code");
    FIELD(code).Means("neither capitals nor blanks count");
    FIELD(items).Means(means::Item());
    FIELD(counts).Means(means::AmountOf("items"));
    FIELD(end).Means("Unix seconds; 0 is never");
    FIELD(developmentOnly).Means("1: released games can't use it");
}

DESCRIBE(ScheduledEvent) {
    FIELD(index).Means("number of its kind");
    FIELD(name).Means("its kind");
    FIELD(week).Means("1 to 4, as add-an-event.md counts them");
    FIELD(param1).Means("BOMB: by how many bombs each shot is dearer; FLORIST: index in e_block_collect.csv; "
                        "FORTUNE: seconds until the next cookie");
    FIELD(param2).Means("not used");
}

DESCRIBE(Notice) {
    FIELD(index);
}

// Settings are read with unknown members refused, so a new member of settings.json has to be
// listed here too.
DESCRIBE(ServerSettings) {
    FIELD(eventsBegin);
    FIELD(namePrefix);
    FIELD(mailDays);
    FIELD(returnGiftTitle);
    FIELD(linkRewardTitle);
    FIELD(purchaseTitle);
    FIELD(couponTitle);
    FIELD(guildInvitationTitle);
    FIELD(guildHeartTitle);
    FIELD(raidGiftTitle);
    FIELD(raidPrizeTitle);
    FIELD(presentTitle);
    FIELD(presentItem);
    FIELD(presentCount);
    FIELD(newAccountsADay);
    FIELD(networkSockets);
    FIELD(networkPages);
    FIELD(visitorSeconds);
    FIELD(namesADay);
    FIELD(reportBytes);
    FIELD(frameBytes);
}

// Goes through the folders from last to first, so a file in a later folder hides the one of the
// same path in an earlier one. With the folders A and B, B is asked first and A only if B can't
// give the file.
Result<std::string> ReadContent(const std::vector<Path>& contentFolders, std::string_view path) {
    for (const Path& folder : std::vector(contentFolders.rbegin(), contentFolders.rend())) {
        if (Result<std::string> text = ReadFile(folder / path)) return text;
    }
    // The failure carries no text; Loader puts its own message in the report.
    return Failure{};
}

Catalogue Catalogue::Load(const Reader& read) {
    const Loader loader(read);
    // Read ahead of the rest, since both the signing key and the kind of build come from it.
    const auto build = loader.Json<GameConfiguration>(GameConfiguration::kFile);
    // Designated initializers must follow the order in which the fields are declared, and they run
    // in that order. So the files are read, and their problems reported, from top to bottom.
    Catalogue catalogue{
        .settings = loader.Json<ServerSettings>("server/settings.json"),
        .signingKey = build.SigningKey(),
        .isDevelopment = build.DomainType() == DomainType::Dev,
        .newAccount = loader.Configuration<AccountConfiguration>("builtin/tables/config_account.csv"),
        .contents = loader.Configuration<ContentsConfiguration>("tables/config_FE.csv"),
        .returnGifts = loader.Rows<ReturnGiftTable>("tables/return_gift.csv"),
        .events = loader.Rows<ScheduledEvent>("server/events.csv", MistakeInEvent),
        .notices = loader.Rows<Notice>("server/notices.csv", MistakeInNotice),
        .shop = loader.Rows<ShopTable>("tables/shop.csv"),
        .items = loader.Rows<ItemTable>("tables/item.csv"),
        .packages = loader.Rows<PackageTable>("tables/package.csv"),
        .prizes = loader.Rows<RandomShopTable>("tables/randomshop_table.csv"),
        .buildings = loader.Rows<BuildingTable>("tables/building_table.csv"),
        .rankingPrizes = loader.Rows<ChallengeRankingRward>("tables/stage_special_reward.csv"),
        .guildBadges = loader.Rows<GuildBadgeTable>("tables/badge.csv"),
        .guildLanguages = loader.Rows<GuildLanguageTable>("tables/team_language.csv"),
        .raidBosses = loader.Rows<RaidBossTable>("tables/raidBoss.csv"),
        .raidLevels = loader.Rows<RaidLevelTable>("tables/raidLv.csv"),
        .raidRewards = loader.Rows<RaidRewardTable>("tables/raidReward.csv"),
        .raidPrizes = loader.Rows<RaidRankingRewardTable>("tables/raid_RankingReward.csv"),
        .coupons = loader.Rows<Coupon>("server/coupons.csv", MistakeInCoupon),
    };
    for (const FilterTable& word : loader.Rows<FilterTable>("builtin/tables/text_filter_all.csv")) {
        // Words are kept in lower case, so a text must be lowered too before it is compared with
        // them. Empty ones are dropped, because every text contains the empty string.
        if (!word.text.empty()) catalogue.forbiddenWords.push_back(ToLower(word.text));
    }
    return catalogue;
}

Result<Catalogue> Catalogue::Load(const std::vector<Path>& contentFolders) {
    // The collector has to exist before loading starts, as it is what the problems are read from
    // afterwards.
    const ProblemCollector collector;
    Catalogue catalogue = Load([&](std::string_view path) { return ReadContent(contentFolders, path); });
    if (!collector.Problems().empty()) return Failure{collector.Problems().front().ToString()};
    return catalogue;
}

// The item's package column only tells whether it is a package; the package's row is found by the
// item's own id. Null stands for an unknown item, a plain one, or a package without a row.
const PackageTable* Catalogue::PackageOf(int itemId) const {
    const ItemTable* item = FindRow(items, itemId);
    return item && item->package != 0 ? FindRow(packages, itemId) : nullptr;
}

// An unknown item can't be given and a plain one can. A package needs its row, at least one
// content, a count for each, and contents that are all known items: two contents with one count
// are refused. Contents are looked up but not unpacked further.
bool Catalogue::CanGive(int itemId) const {
    const ItemTable* item = FindRow(items, itemId);
    if (!item || item->package == 0) return item != nullptr;
    const PackageTable* package = PackageOf(itemId);
    const auto exists = [this](int content) { return FindRow(items, content) != nullptr; };
    return package && !package->content.empty() && package->count.size() == package->content.size() &&
           std::ranges::all_of(package->content, exists);
}

} // namespace server
