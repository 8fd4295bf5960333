#pragma once

#include "game/events/EventRewards.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/save/events/EventProgress.h"
#include "game/tables/lookups/Indexing.h"
#include "game/ui/rewards/MilestoneTrack.h"

namespace game {

/// Rewards for what the whole event counts: so many spins, laps or lanterns. Each is taken once. `Row` is a table with
/// the columns `index`, `requireCount`, `rewardId` and `rewardCount`.
template <class Row> struct EventMilestones {
    LimitedEvent kind{};
    int64_t (*count)(const EventApiData& progress) = nullptr;
    EventNumbers taken;
    int Row::* takenBy = nullptr; ///< The column that names a reward in `taken`.
    TellAnalytics tell = TellAnalytics::Yes;

    /// In order.
    RowList<Row> Rewards() const { return SortedBy(&Row::index); }

    bool IsReady(const Row& reward, const EventApiData& progress) const {
        return count(progress) >= reward.requireCount && !IsTaken(reward, progress);
    }
    bool IsAnyReady(const EventApiData& progress) const {
        return std::ranges::any_of(TableStore::Rows<Row>(),
                                   [&](const auto& reward) { return IsReady(*reward, progress); });
    }

    /// The command's part: false, without any change, if the reward isn't ready or can't be noted, or the event is
    /// over.
    bool Take(const RowRef<Row>& reward) const {
        CachingManager& save = *CachingManager::Instance();
        EventApiData* progress = save.GetTodaysEventData(kind);
        if (!progress || !reward || !IsReady(*reward, *progress)) return false;
        taken.Add(*progress, (*reward).*takenBy);
        if (!IsTaken(*reward, *progress)) return false;
        save.SetEventData(*progress);
        GrantEventReward(progress->eventId, reward->rewardId, reward->rewardCount, tell);
        return true;
    }

    /// What the popup's `MilestoneTrack` shows.
    std::vector<Milestone> Milestones(const EventApiData& progress) const {
        std::vector<Milestone> milestones;
        for (const RowRef<Row>& reward : Rewards())
            milestones.push_back(
                {reward->requireCount, reward->rewardId, reward->rewardCount, IsTaken(*reward, progress)});
        return milestones;
    }

private:
    bool IsTaken(const Row& reward, const EventApiData& progress) const {
        return taken.Hold(progress, reward.*takenBy);
    }
};

} // namespace game
