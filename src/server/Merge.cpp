/*
 * Applies a device's partial upload to the stored tabs. Lists are merged entry by entry by their
 * key, the daily tabs by their expiry, and the remaining tabs are replaced whole if they were
 * sent. Absent parts stay as they are, except lastTime, which is taken each time.
 */
#include "server/Merge.h"

namespace server {
namespace {

using namespace game;

// Replaces stored entries in place and appends the new ones in the order sent: stored 1, 2 and
// sent 3, 2 give 1, 2, 3. If a key is sent twice, its last entry wins and is added once.
template <class Entry, class KeyOf>
void Upsert(std::vector<Entry>& stored, const std::vector<Entry>& sent, KeyOf keyOf) {
    if (sent.empty()) return;
    std::map<int64_t, const Entry*> waiting;
    for (const Entry& entry : sent) waiting[std::invoke(keyOf, entry)] = &entry;
    for (Entry& entry : stored) {
        // Extracting takes the key out of the map, so what is left for the second loop is new.
        if (const auto newer = waiting.extract(std::invoke(keyOf, entry))) entry = *newer.mapped();
    }
    for (const Entry& entry : sent) {
        if (const auto added = waiting.extract(std::invoke(keyOf, entry))) stored.push_back(*added.mapped());
    }
}

/// The counts of one day: those of a new day take the place of all the old ones.
template <class Tab, class List, class KeyOf> void MergeDaily(Tab& stored, const Tab& sent, List list, KeyOf keyOf) {
    // Any other expiry counts as another day, an earlier one too. On the same day only the list is
    // merged, and the tab's other fields stay as stored.
    if (sent.expire != stored.expire) stored = sent;
    else Upsert(stored.*list, sent.*list, keyOf);
}

/// The game keeps one record for each kind of event, and doesn't tell when it drops that of an earlier round.
void MergeEvents(std::vector<EventApiData>& stored, const std::vector<EventApiData>& sent) {
    std::set<std::string_view> kinds;
    for (const EventApiData& event : sent) kinds.insert(event.name);
    std::set<int64_t> ids;
    for (const EventApiData& event : sent) ids.insert(event.eventId);
    // If round 5 of a kind is sent, a stored round 4 of that kind goes. Events without a name
    // can't be matched by kind, so they stay until their id is sent again.
    std::erase_if(stored, [&](const EventApiData& event) {
        return !event.name.empty() && kinds.contains(event.name) && !ids.contains(event.eventId);
    });
    Upsert(stored, sent, &EventApiData::eventId);
}

// Makes an empty tab where none is stored yet, so that a first entry has a place to go.
template <class Tab> Tab& Present(std::optional<Tab>& tab) {
    return tab ? *tab : tab.emplace();
}

} // namespace

// Lists such as items and buildings are left unset, which Merge reads as unchanged.
RQCacheChangeUploadPacket TabsThatComeWhole(const AllTabs& tabs) {
    return {.heart = tabs.heart,
            .gold = tabs.gold,
            .diamond = tabs.diamond,
            .star = tabs.star,
            .user = tabs.user,
            .quest = tabs.quest,
            .adreward = tabs.adreward,
            .attend = tabs.attend,
            .playpass = tabs.playpass,
            .challenge = tabs.challenge,
            .beginner = tabs.beginner,
            .lastTime = tabs.lastTime};
}

void MergeItems(AllTabs& tabs, const std::vector<ItemApiData>& items) {
    Upsert(tabs.item.items, items, &ItemApiData::itemId);
}

void Merge(AllTabs& tabs, const RQCacheChangeUploadPacket& change) {
    if (change.items) MergeItems(tabs, *change.items);
    if (change.collects) Upsert(Present(tabs.collect).collects, *change.collects, &CollectApiData::groupId);
    // The entries are their own keys, so this only adds those not yet stored.
    if (change.collectRewarded) Upsert(Present(tabs.collect).rewarded, *change.collectRewarded, std::identity());
    if (change.events) MergeEvents(tabs.evt.events, *change.events);
    if (change.purchases) Upsert(tabs.shop.purchases, *change.purchases, &PurchaseApiData::productId);
    if (change.buildings) Upsert(tabs.building.buildings, *change.buildings, &BuildingData::id);
    // This must follow the merge: a building sent with level 0 first replaces its stored entry and
    // is then removed here.
    std::erase_if(tabs.building.buildings, [](const BuildingData& building) { return building.lv == 0; });
    if (change.pims) Upsert(tabs.pim.pims, *change.pims, &PimData::id);
    if (change.stages) Upsert(Present(tabs.stage).stages, *change.stages, &StageClearData::id);
    if (change.quest) MergeDaily(tabs.quest, *change.quest, &QuestTabData::quests, &QuestApiData::questId);
    if (change.adreward)
        MergeDaily(tabs.adreward, *change.adreward, &AdrewardTabData::adrewards, &AdrewardApiData::type);

    Replace(tabs.heart, change.heart);
    Replace(tabs.gold, change.gold);
    Replace(tabs.diamond, change.diamond);
    Replace(tabs.star, change.star);
    Replace(tabs.user, change.user);
    Replace(tabs.attend, change.attend);
    Replace(tabs.playpass, change.playpass);
    Replace(tabs.challenge, change.challenge);
    Replace(tabs.beginner, change.beginner);
    tabs.lastTime = change.lastTime;
}

} // namespace server
