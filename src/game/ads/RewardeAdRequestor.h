#pragma once

#include "game/ads/AdNetwork.h"
#include "game/ads/AdTypes.h"

namespace game {

class AdRecord;

/// One unit of rewarded advertisements: it sleeps, loads, is ready, plays, and pauses before it may load again.
class RewardeAdRequestor {
public:
    RewardeAdRequestor(AdNetwork& network, std::string unit);

    const std::string& AdUnitId() const { return mUnit; }
    /// What it loads or plays for; null while it only loads ahead.
    AdRecord* Record() const { return mRecord; }
    AdErrorType PlayError() const { return mPlayError; }
    bool IsLoading() const { return mIsLoading; }
    bool IsPlay() const { return mIsPlay; }
    bool IsShown() const { return mIsShown; }
    bool HasRewardedVideo() const { return !mIsLoading && mNetwork->IsReady(mUnit); }
    bool IsSleep() const;
    /// When it last did anything, by `Clock::Uptime` in milliseconds.
    int64_t LastRequestTime() const { return mLastRequestTime; }

    // Both refuse while it loads or plays.
    bool Request(AdRecord& record);
    bool RequestForPreloading();
    void PlayStart(AdRecord& record);
    /// Whatever it reports of this play from now on pays nothing.
    void UnlinkRecord();

    void OnLoadComplete(AdErrorType error);
    void OnExpire();
    void OnShown() { mIsShown = true; }
    /// Without an error, its record earns a reward.
    void OnPlayComplete(AdErrorType error);

private:
    void Stamp();

    AdNetwork* mNetwork; ///< The manager owns the network, the records and this.
    std::string mUnit;
    AdRecord* mRecord = nullptr;
    AdErrorType mPlayError = AdErrorType::NONE;
    bool mIsLoading = false;
    bool mIsPlay = false;
    bool mIsShown = false;
    int64_t mLastRequestTime = 0;
    int64_t mRequestCoolTime = 0;
};

} // namespace game
