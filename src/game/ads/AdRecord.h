#pragma once

#include "game/ads/AdTypes.h"

namespace game {

/// How many advertisements of one type a day allows, and how many the player has used. Only the used count is saved.
class AdRecord {
public:
    explicit AdRecord(AdApiType type) : mType(type) {}

    AdApiType AdType() const { return mType; }
    int MaxCount() const { return mMaxCount; }
    int UsedCount() const { return mUsedCount; }
    /// Below 0 when the maximum has shrunk.
    int RemainCount() const { return mMaxCount - mUsedCount; }

    /// Takes the day's maximum from the tables.
    void SetMaxCount();
    void SetUsedCount(int count);
    /// Counts one use, also in the save. Whoever gives the reward calls this.
    void Deduction();

    // Rewards that are earned and not yet handed out. Those of the stage's helper and score wait for the stage.
    bool HasReward() const { return mRewardCount > 0; }
    void AddPlayReward() { ++mRewardCount; }
    /// False if none was waiting.
    bool UsePlayReward();

private:
    void Announce() const;

    AdApiType mType;
    int mMaxCount = 0;
    int mUsedCount = 0;
    int mRewardCount = 0;
};

} // namespace game
