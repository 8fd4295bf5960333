/*
 * Runs the monthly pass: the season is a month number made from the server's time, and
 * PlayPassSeasonRefrsh moves the save from one month to another. The ended month is put away in
 * former, so that it can be taken up again. Medals earned while only the device's clock has
 * reached a new month are noted in next.
 */
#include "game/save/CachingManager.h"
#include "game/frame/Collections.h"
#include "game/frame/Dates.h"
#include "game/frame/TimeManager.h"
#include "game/save/SaveFiles.h"
#include "game/save/Settings.h"

namespace game {

int CachingManager::GetPlayPassSeasonTime() const {
    return mGameCache->userCache.playPass.season;
}

// Returns false only while the server's time isn't known, and then changes nothing; after true the
// season is the current one.
bool CachingManager::PlayPassSeasonRefrsh() {
    const int64_t now = TimeManager::ServerTime();
    if (now == 0) return false;
    PlayPassCache& pass = mGameCache->userCache.playPass;
    const int season = UIUtils::DateConvertIntMonthTime(now);
    // Emptied even if the month is still the same. AddItem has put these medals into the ticket
    // count as well, so a note left here could credit them again later.
    const PlayPassMonth next = std::exchange(pass.next, {});
    if (pass.season == season) return true;

    PlayPassMonth ended{.season = pass.season,
                        .medals = GetItemCount(Settings().playpassTicket),
                        .golden = GetItemCount(Settings().attendanceId),
                        .free = std::move(pass.free),
                        .paid = std::move(pass.paid)};
    // If the month put away last is the current one again, its medals and received rewards come
    // back instead of an empty month.
    PlayPassMonth begun = pass.former.season == season ? std::move(pass.former) : PlayPassMonth();
    if (next.season == season) begun.medals += next.medals;
    begun.golden = std::max(begun.golden, ended.golden - 1); // One that was bought twice lasts for two months.
    // Must be set before the AddItem calls. Adding tickets leads through KeepMedalsForNewSeason
    // back into this method, which now finds the season equal and returns at once.
    pass.season = season;
    // AddItem takes a difference, not a total: 30 medals at the end and 5 noted for the new month
    // make -25, which leaves 5.
    if (begun.medals != ended.medals) AddItem(Settings().playpassTicket, begun.medals - ended.medals);
    if (begun.golden != ended.golden) AddItem(Settings().attendanceId, begun.golden - ended.golden);
    pass.free = std::move(begun.free);
    pass.paid = std::move(begun.paid);
    pass.former = std::move(ended);
    DirtyCaching();
    return true;
}

// With the server's time known, the refresh has already settled the season and nothing needs a
// note. Otherwise medals are noted only if the device's month is later than the season, and a note
// for a different month is replaced.
void CachingManager::KeepMedalsForNewSeason(int64_t count) {
    if (count <= 0 || PlayPassSeasonRefrsh()) return;
    PlayPassCache& pass = mGameCache->userCache.playPass;
    const int season = UIUtils::DateConvertIntMonthTime(TimeManager::Now());
    if (season <= pass.season) return;
    if (pass.next.season != season) pass.next = {.season = season};
    pass.next.medals += count;
}

// Adds nothing while the season can't be confirmed.
void CachingManager::AddPlayPassTicketItem(int count) {
    if (PlayPassSeasonRefrsh()) AddItem(Settings().playpassTicket, count);
}

bool CachingManager::HasPaidPass() {
    return GetItemCount(Settings().attendanceId) > 0;
}

// The reference leads into the save, and its contents change when a new season begins.
const std::vector<int>& CachingManager::GetPlayPassList(PassTrack track) const {
    const PlayPassCache& pass = mGameCache->userCache.playPass;
    return track == PassTrack::Free ? pass.free : pass.paid;
}

bool CachingManager::IsPlayPassReceive(int index, PassTrack track) const {
    return Contains(GetPlayPassList(track), index);
}

// An index already received isn't added twice, so the call can be repeated.
void CachingManager::AddPlayPassReceive(int index, PassTrack track) {
    PlayPassCache& pass = mGameCache->userCache.playPass;
    if (IsPlayPassReceive(index, track)) return;
    (track == PassTrack::Free ? pass.free : pass.paid).push_back(index);
    DirtyCaching();
}

} // namespace game
