#pragma once

#include "game/save/CachingManager.h"
#include "game/tables/RowRef.h"
#include "game/ui/rewards/RewardCell.h"

namespace game {

struct PlayPassTable;

// The monthly pass. First clears bring medals, medals complete levels, and each level has a reward on the free side and
// another on the golden one, which is only for its buyers. A new month begins with no medals and nothing bought.

/// How far this season's medals reach.
struct PassProgress {
    int reached = 0;   ///< Levels that are complete.
    int levels = 0;    ///< All that there are.
    int64_t value = 0; ///< Medals within the next level...
    int64_t goal = 0;  ///< ...and how many it takes.

    bool IsComplete() const { return levels > 0 && reached == levels; }
};
PassProgress GetPassProgress();
/// The levels of the season that the save is in; empty without any.
RowList<PlayPassTable> GetPassLevels();

/// Whether it is bought doesn't count here.
ClaimState GetPassRewardState(const PlayPassTable& level, PassTrack track);
/// Whether the player can take something there now, on either side.
bool HasPassRewardWaiting(const PlayPassTable& level);
/// The badge of the pass.
bool PlayPassBadgeCheck();

bool OnBattlePassRewardMessage(const struct PlayPassRewardMsg& message);
/// Takes a level's reward. It refuses one that isn't reached, is taken already, or belongs to a side that isn't bought.
struct PlayPassRewardMsg {
    int16_t index = 0;
    PassTrack track = PassTrack::Free;

    static constexpr auto kHandler = OnBattlePassRewardMessage;
};

} // namespace game
