/*
 * Works out the state of the monthly pass and gives its rewards. Nothing here is stored as a
 * level: progress and claim states are derived on each call from the medal count, the season's
 * table and the list of rewards taken. The badge, the rows and the reward command share these
 * rules, but `GetPassRewardState` leaves out whether the pass is bought, so callers must check
 * that themselves.
 */
#include "game/events/battlepass/BattlePass.h"

#include "game/save/ProgressGate.h"
#include "game/save/Settings.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/AttendanceRows.h"

namespace game {
namespace {

int64_t Medals() {
    return CachingManager::Instance()->GetItemCount(Settings().playpassTicket);
}

/// Levels are counted here, not matched.
bool HasUntaken(PassTrack track) {
    // Relies on rewards being taken only for complete levels: with five reached and four taken,
    // one must be left.
    return std::ssize(CachingManager::Instance()->GetPlayPassList(track)) < GetPassProgress().reached;
}

} // namespace

RowList<PlayPassTable> GetPassLevels() {
    // The last two digits of the season are its month, so 202403 gives 3.
    const int month = CachingManager::Instance()->GetPlayPassSeasonTime() % 100;
    const auto* levels = GameTableManager::Instance()->GetSeasonPlayPassTables(month);
    return levels ? *levels : RowList<PlayPassTable>();
}

PassProgress GetPassProgress() {
    const RowList<PlayPassTable> levels = GetPassLevels();
    const int64_t medals = Medals();
    // The first level that the medals don't complete. Its place is also the number of complete
    // levels, which needs the rows in rising order of `medalTotal`.
    const auto next = std::ranges::find_if(levels, [=](const auto& level) { return level->medalTotal > medals; });
    PassProgress progress{.reached = static_cast<int>(next - levels.begin()),
                          .levels = static_cast<int>(levels.size())};
    // All levels are complete, or there are none; value and goal stay 0.
    if (next == levels.end()) return progress;
    progress.goal = (*next)->medal;
    // `medalTotal` counts from the season's start, `medal` for the level alone. If two levels take
    // 10 and 20, their totals are 10 and 30; 15 medals reach one level and stand at 15 - (30 - 20)
    // = 5 of 20.
    progress.value = medals - ((*next)->medalTotal - (*next)->medal);
    return progress;
}

ClaimState GetPassRewardState(const PlayPassTable& level, PassTrack track) {
    // Asked first, since a taken level still has medals enough to look ready.
    if (CachingManager::Instance()->IsPlayPassReceive(level.index, track)) return ClaimState::Taken;
    return Medals() >= level.medalTotal ? ClaimState::Ready : ClaimState::NotYet;
}

bool HasPassRewardWaiting(const PlayPassTable& level) {
    return GetPassRewardState(level, PassTrack::Free) == ClaimState::Ready ||
           (CachingManager::Instance()->HasPaidPass() &&
            GetPassRewardState(level, PassTrack::Paid) == ClaimState::Ready);
}

bool PlayPassBadgeCheck() {
    if (!UIUtils::IsNoticeLobbyOpen()) return false;
    return HasUntaken(PassTrack::Free) || (CachingManager::Instance()->HasPaidPass() && HasUntaken(PassTrack::Paid));
}

bool OnBattlePassRewardMessage(const PlayPassRewardMsg& message) {
    CachingManager& save = *CachingManager::Instance();
    const auto level = TableStore::GetNullableData<PlayPassTable>(message.index);
    const bool isFree = message.track == PassTrack::Free;
    // The season is refreshed before its month is read, and before medals and taken rewards are
    // looked at. A row of another month is refused.
    if (!level || !save.PlayPassSeasonRefrsh() || level->month != save.GetPlayPassSeasonTime() % 100) return false;
    if (GetPassRewardState(*level, message.track) != ClaimState::Ready) return false;
    // The state above doesn't know about buying, so the golden side is guarded here.
    if (!isFree && !save.HasPaidPass()) return false;

    const int itemId = isFree ? level->rewardId : level->rewardId2;
    const int64_t count = isFree ? level->rewardCount : level->rewardCount2;
    save.AddPlayPassReceive(level->index, message.track);
    save.AddItem(itemId, count);
    save.AddCommonItemLogCache(LogSubType::BATTLE_REWARD, itemId, count, level->index, isFree ? 1 : 2);
    return true;
}

} // namespace game
