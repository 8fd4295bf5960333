/*
 * Turns a save into the packets that carry it to the server: all of it, or what differs from a
 * second save, `table`. CompleteUpload fills its parts straight from the save, whereas
 * ChangeUpload sends pairs of caches through helpers that compare them and give nullopt for a part
 * that stays out. HoldsNewDeeds and PartsWithNewDeeds share NewDeeds, which blanks what time alone
 * alters in copies of both saves and builds two change packets, whose written forms are then
 * compared. MarkOfDeeds hashes the complete packet of a save blanked in the same way.
 */
#include "game/save/UploadForms.h"

#include "engine/core/Json.h"
#include "engine/core/MessagePack.h"
#include "game/protocol/SaveBodies.h"
#include "game/save/SaveFiles.h"

namespace game {
namespace {

template <class Record> using List = std::optional<std::vector<Record>>;

template <std::equality_comparable Record> bool SameForUpload(const Record& table, const Record& play) {
    return table == play;
}

// For CollectData this overload wins over the template above, so collects are compared by Equals
// wherever the helpers below call SameForUpload.
bool SameForUpload(const CollectData& table, const CollectData& play) {
    return table.Equals(play);
}

template <class Record> std::optional<Record> IfChanged(const Record& play, const Record& table) {
    return SameForUpload(table, play) ? std::nullopt : std::optional(play);
}

template <class Key, class Record> std::vector<Record> Records(const OrderedMap<Key, Record>& map) {
    std::vector<Record> records;
    records.reserve(map.size());
    for (const auto& [key, record] : map) records.push_back(record);
    return records;
}

/// The records that are new or differ.
template <class Map> auto SortChangedDataCaches(const Map& play, const Map& table) {
    // Nullopt and an empty list differ here: nullopt means that `play` holds nothing, an empty
    // list that `table` already has each of its records. An emptied map therefore reports nothing,
    // even where the table still has records.
    List<typename Map::Entry::second_type> changed;
    if (play.empty()) return changed;
    changed.emplace();
    // Both are mostly in the same order, which spares a search for each of thousands of stages.
    auto next = table.begin();
    for (const auto& [key, record] : play) {
        // `next` moves on only at a match. With keys 1, 2, 3 in `play` and 1, 3 in `table`, it
        // waits at 3 while the search for 2 finds nothing, and then matches 3 directly. A key that
        // only the table has holds it up for good; the rest is then found by Find, with the same
        // result.
        const auto* known = next != table.end() && next->first == key ? &(next++)->second : table.Find(key);
        if (!known || !SameForUpload(*known, record)) changed->push_back(record);
    }
    return changed;
}

/// The same, and then those that only the table holds.
template <class Map> auto SortChangedDataAll(const Map& play, const Map& table) {
    auto changed = SortChangedDataCaches(play, table);
    // An empty `play` ends here, so the table's records are not added for it. Otherwise they
    // follow the changed ones, with the values that the table has.
    if (!changed) return changed;
    auto next = play.begin();
    for (const auto& [key, record] : table) {
        if (next != play.end() && next->first == key) ++next;
        else if (!play.contains(key)) changed->push_back(record);
    }
    return changed;
}

std::vector<CollectApiData> CollectsOnWire(const std::vector<CollectData>& collects) {
    std::vector<CollectApiData> onWire;
    for (const CollectData& one : collects) onWire.push_back({one.groupId, one.goodsId, one.Text()});
    return onWire;
}

/// Each once, without those that are `known`.
std::vector<int16_t> RewardedCollects(const std::vector<int>& rewarded, const std::vector<int>& known) {
    std::vector<int16_t> ids;
    for (const int id : rewarded) {
        const auto narrow = static_cast<int16_t>(id);
        // Known ids are compared at full width, those already taken as the 16 bits that travel, so
        // two ids that narrow to the same number go out once. {3, 5, 5} with 3 known gives {5}.
        if (std::ranges::count(known, id) == 0 && std::ranges::count(ids, narrow) == 0) ids.push_back(narrow);
    }
    return ids;
}

List<int> UnlessEmpty(const std::vector<int>& track) {
    return track.empty() ? std::nullopt : std::optional(track);
}

PassTracks TracksOfChange(const std::vector<int>& free, const std::vector<int>& paid) {
    // If either track has entries there are two places, the free one first, so that an empty track
    // doesn't shift the other: {} and {4} become nullopt and {4}.
    if (free.empty() && paid.empty()) return std::nullopt;
    return std::vector{UnlessEmpty(free), UnlessEmpty(paid)};
}

/// The server learns the stage progress only from this tab.
StarTabData StarsOf(const GameTableFile& play) {
    return {.star = play.inventoryCache.pice.star,
            .finalStage = play.stageCache.final,
            .rewardedStage = play.stageCache.rewardedStage};
}

AttendTabData CountsOf(const AttendanceCache& attend) {
    return {.attendCnt = attend.attendCnt,
            .sAttendCnt = attend.sAttendCnt,
            .lastAttend = attend.lastAttend,
            .lastRewardIndex = attend.lastRewardIndex,
            .lastRewardDate = attend.lastRewardDate,
            .lastTime = attend.lastTime};
}

std::optional<ChallengeTapData> ChallengeOf(const GameTableFile& play, int64_t season) {
    const ChallengeTapData& challenge = play.stageCache.challenge;
    // The season must match exactly. A `finalStage` of 0 counts as no progress, and the part is
    // absent then too.
    return challenge.season == season && challenge.finalStage > 0 ? std::optional(challenge) : std::nullopt;
}

std::optional<AttendTabData> GetChangedAttend(const AttendanceCache& play, const AttendanceCache& table) {
    const auto compared = [](const AttendanceCache& of) {
        return std::tie(of.attendCnt, of.sAttendCnt, of.lastAttend, of.lastRewardIndex, of.lastRewardDate, of.lastTime,
                        of.shipCnt, of.shipExpire, of.free, of.paid);
    };
    // One differing field is enough to send them all. The ties hold references, so nothing is
    // copied for the comparison.
    if (compared(play) == compared(table)) return std::nullopt;
    AttendTabData attend = CountsOf(play);
    // The ship's values are set only here: CountsOf, which also serves CompleteUpload, leaves them
    // out.
    attend.shipCnt = play.shipCnt;
    attend.shipExpire = play.shipExpire;
    attend.battlePass = TracksOfChange(play.free, play.paid);
    return attend;
}

std::optional<PlayPassTabData> GetChangedPlayPass(const PlayPassCache& play, const PlayPassCache& table) {
    const auto compared = [](const PlayPassCache& of) {
        return std::tie(of.trycnt, of.season, of.lastRewardDate, of.free, of.paid);
    };
    if (compared(play) == compared(table)) return std::nullopt;
    return PlayPassTabData{play.trycnt, play.season, play.lastRewardDate, TracksOfChange(play.free, play.paid)};
}

std::optional<QuestTabData> GetChangedQuests(const QuestCache& play, const QuestCache& table) {
    // With another `expire` the table's quests are no measure, so all of the player's go along,
    // even those that look equal. A new `expire` without any quests sends nothing.
    const auto quests =
        play.expire == table.expire ? SortChangedDataCaches(play.quests, table.quests) : Records(play.quests);
    if (!quests || quests->empty()) return std::nullopt;
    return QuestTabData{play.expire, *quests};
}

/// On a new day the table's counts are yesterday's, and stay out.
std::optional<AdrewardTabData> GetChangedAdrewards(const AdrewardChache& play, const AdrewardChache& table) {
    const auto counts =
        play.expire == table.expire ? SortChangedDataAll(play.adrewards, table.adrewards) : Records(play.adrewards);
    if (!counts || counts->empty()) return std::nullopt;
    return AdrewardTabData{play.expire, *counts};
}

List<CollectApiData> GetChangedCollects(const InventoryCache& play, const InventoryCache& table) {
    const List<CollectData> collects = SortChangedDataAll(play.collects, table.collects);
    if (!collects || collects->empty()) return std::nullopt;
    return CollectsOnWire(*collects);
}

/// All rounds of a kind that has changed: the server drops those that don't come along.
List<EventApiData> GetChangedEvents(const EventCache& play, const EventCache& table) {
    const List<EventApiData> changed = SortChangedDataCaches(play.events, table.events);
    if (!changed) return std::nullopt;
    List<EventApiData> rounds(std::in_place);
    for (const auto& [id, round] : play.events) {
        // If rounds 11 and 12 share a name and only 12 has changed, both are sent. If no round has
        // changed, the list is there but empty.
        if (std::ranges::count(*changed, round.name, &EventApiData::name) > 0) rounds->push_back(round);
    }
    return rounds;
}

/// Without all that also changes by itself, such as on a new day or in a new month. What a player does to it leaves
/// another trace: goods, opened mails, or the count of stages played.
GameTableFile WithoutTime(GameTableFile state) {
    // `user` refers into `state`, so `own` must be complete before it replaces the user cache
    // below. As `own` is otherwise fresh, the attendance and the play pass are blanked along with
    // it.
    const UserTabData& user = state.userCache.user;
    UserCache own;
    own.user = {.avatar = user.avatar,
                .freeGacha = user.freeGacha,
                .tutorials = user.tutorials,
                .pushAgreed = user.pushAgreed,
                .npushAgreed = user.npushAgreed,
                .created = user.created,
                .pid = user.pid};
    state.userCache = std::move(own);
    state.eventCache = {};
    state.questCache = {};
    state.adrewardCache = {};
    state.stageCache.challenge = {};
    InventoryCache& inventory = state.inventoryCache;
    inventory.purchases = {};
    inventory.heart = {.exp = inventory.heart.exp};
    // Assigning a new record resets each field that isn't named, so a field added to the type
    // later is ignored in the comparison until it is listed here.
    for (auto& [id, resident] : state.worldCache.pims) resident = {.id = id, .type = resident.type, .c = resident.c};
    return state;
}

template <class Entry> auto UploadForms(const std::vector<Entry>& entries) {
    // The call inside decltype is never run, so `entries` may be empty.
    std::vector<decltype(UploadForm(entries.front()))> forms;
    for (const Entry& entry : entries) forms.push_back(UploadForm(entry));
    return forms;
}

/// What the player has done in `play` that `table` lacks, and how that looks if it is nothing.
std::pair<RQCacheChangeUploadPacket, RQCacheChangeUploadPacket> NewDeeds(const GameTableFile& play,
                                                                         const GameTableFile& table) {
    const GameTableFile known = WithoutTime(table);
    GameTableFile present = WithoutTime(play);
    // A month takes its pass and medals with it, and what else an item is spent on counts by itself.
    auto& items = present.inventoryCache.items;
    for (const auto& [id, had] : known.inventoryCache.items) {
        const ItemApiData* has = items.Find(id);
        // Only a rise in quantity counts as a deed. Had 5 and has 3, or none: the table's record
        // is put in, and no difference remains. Had 5 and has 7: the player's record stays and
        // differs.
        if (!has || has->quantity < had.quantity) items[id] = had;
    }
    // The second packet compares the table with itself, as even that one isn't blank: equal maps
    // give empty lists, and the opened mails are always filled in. Only what differs between the
    // two packets is new.
    return {ChangeUpload(present, known, 0), ChangeUpload(known, known, 0)};
}

} // namespace

RQCacheUploadAllPacket CompleteUpload(const GameTableFile& play, int64_t challengeSeason) {
    const InventoryCache& inventory = play.inventoryCache;
    const AttendanceCache& attend = play.userCache.attend;
    const PlayPassCache& pass = play.userCache.playPass;

    RQCacheUploadAllPacket all;
    all.heart = inventory.heart;
    all.gold = inventory.gold;
    all.diamond = inventory.diamond;
    all.star = StarsOf(play);
    all.user = play.userCache.user;
    all.item = {Records(inventory.items)};
    all.collect = {CollectsOnWire(Records(inventory.collects)), RewardedCollects(inventory.collectRewarded, {})};
    all.shop = {Records(inventory.purchases)};
    all.quest = {play.questCache.expire, Records(play.questCache.quests)};
    all.evt = {Records(play.eventCache.events)};
    all.adreward = {play.adrewardCache.expire, Records(play.adrewardCache.adrewards)};
    all.attend = CountsOf(attend);
    all.attend.battlePass = std::vector{UnlessEmpty(attend.free), UnlessEmpty(attend.paid)};
    // An empty track travels as an empty list here, unlike in the attendance above, where it
    // becomes nullopt.
    all.playpass = {pass.trycnt, pass.season, pass.lastRewardDate, std::vector<List<int>>{pass.free, pass.paid}};
    all.challenge = ChallengeOf(play, challengeSeason);
    all.building = {Records(play.worldCache.buildings)};
    // This thins out the packet's own copy; the save keeps its buildings of level 0.
    std::erase_if(all.building.buildings, [](const BuildingData& building) { return building.lv == 0; });
    all.pim = {Records(play.worldCache.pims)};
    if (const auto& grades = play.stageClearDataCache.StageClearDatas; !grades.empty())
        all.stage = StageClearTabData{Records(grades)};
    all.beginner = play.eventCache.beginnerPackage;
    all.lastTime = attend.lastTime;
    all.openedMails = play.openedMails;
    return all;
}

RQCacheChangeUploadPacket ChangeUpload(const GameTableFile& play, const GameTableFile& table, int64_t challengeSeason) {
    const InventoryCache& has = play.inventoryCache;
    const InventoryCache& had = table.inventoryCache;

    RQCacheChangeUploadPacket change;
    change.items = SortChangedDataAll(has.items, had.items);
    change.collects = GetChangedCollects(has, had);
    if (!has.collectRewarded.empty())
        change.collectRewarded = RewardedCollects(has.collectRewarded, had.collectRewarded);
    change.events = GetChangedEvents(play.eventCache, table.eventCache);
    change.purchases = SortChangedDataAll(has.purchases, had.purchases);
    change.buildings = SortChangedDataAll(play.worldCache.buildings, table.worldCache.buildings);
    change.pims = SortChangedDataAll(play.worldCache.pims, table.worldCache.pims);
    change.heart = IfChanged(has.heart, had.heart);
    change.gold = IfChanged(has.gold, had.gold);
    change.diamond = IfChanged(has.diamond, had.diamond);
    // The stage progress is taken from the play's stage cache but compared with the table's
    // `pice`, not with the table's stage cache. A change to either the stars or the stages sends
    // the whole part.
    change.star = IfChanged(StarsOf(play), had.pice);
    change.user = IfChanged(play.userCache.user, table.userCache.user);
    change.quest = GetChangedQuests(play.questCache, table.questCache);
    change.adreward = GetChangedAdrewards(play.adrewardCache, table.adrewardCache);
    change.attend = GetChangedAttend(play.userCache.attend, table.userCache.attend);
    change.playpass = GetChangedPlayPass(play.userCache.playPass, table.userCache.playPass);
    // A challenge that has changed but is of another season still stays absent, since ChallengeOf
    // filters it.
    if (play.stageCache.challenge != table.stageCache.challenge) change.challenge = ChallengeOf(play, challengeSeason);
    change.stages =
        SortChangedDataAll(play.stageClearDataCache.StageClearDatas, table.stageClearDataCache.StageClearDatas);
    change.beginner = IfChanged(play.eventCache.beginnerPackage, table.eventCache.beginnerPackage);
    // This and the opened mails are filled in without a comparison, so a packet without changes
    // still carries them.
    change.lastTime = play.userCache.attend.lastTime;
    change.openedMails = play.openedMails;
    return change;
}

bool HoldsNewDeeds(const GameTableFile& play, const GameTableFile& table) {
    const auto [deeds, nothing] = NewDeeds(play, table);
    return ToMessagePack(deeds) != ToMessagePack(nothing);
}

std::string PartsWithNewDeeds(const GameTableFile& play, const GameTableFile& table) {
    const auto [deeds, nothing] = NewDeeds(play, table);
    std::vector<std::string_view> parts;
    for (const Field& part : RQCacheChangeUploadPacket::StaticType().fields) {
        // The part's type description finds the same field in both packets and writes it, so a
        // part added to the packet's fields is covered without a change here.
        if (WriteJson(*part.type, part.In(&deeds)) != WriteJson(*part.type, part.In(&nothing)))
            parts.push_back(part.name);
    }
    return fmt::format("{}", fmt::join(parts, ", "));
}

int64_t MarkOfDeeds(const GameTableFile& play) {
    // This is 64-bit FNV-1a: xor with the byte, then multiply, wrapping on overflow. The cast to
    // uint8_t keeps bytes from 0x80 up from being sign-extended, which would change the hash.
    // Unlike in NewDeeds, spent items count, so a falling quantity alters the mark as well.
    uint64_t hash = 0xcbf29ce484222325;
    for (const char byte : ToMessagePack(CompleteUpload(WithoutTime(play), 0)))
        hash = (hash ^ static_cast<uint8_t>(byte)) * 0x100000001b3;
    return static_cast<int64_t>(hash);
}

RQLogsUploadPacket LogsUpload(const GameLogFile& logs) {
    // Without shop entries that part is absent, whereas the other logs are passed on even when
    // they are empty.
    return {.logs = UploadForms(logs.commons),
            .playLog2s = logs.newPlays,
            .shopLogs = logs.shops.empty() ? std::nullopt : std::optional(logs.GetShopLog()),
            .returnLogs = logs.userReturns,
            .mailfailLogs = UploadForms(logs.mailfailLogs),
            .savefailLogs = UploadForms(logs.savefailLogs)};
}

} // namespace game
