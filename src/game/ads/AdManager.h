#pragma once

#include "game/ads/AdRecord.h"
#include "game/ads/RewardeAdRequestor.h"
#include "game/frame/MonoSingleton.h"
#include "game/frame/UIEventData.h"

#include <map>

namespace game {

/// All advertisements: those that pay, those between stages, and the banner. The caller gives the reward:
///
///     AdManager::Instance()->ShowRewardedAd(AdApiType::STAGE_HEART, [] { Send(AdStageHeartMsg{}); });
class AdManager : public MonoSingleton<AdManager> {
    COMPONENT(AdManager, Component);

public:
    using Callback = std::function<void()>;
    using ErrorCallback = std::function<void(AdErrorType)>;

    /// Only the first call counts.
    void Initialize(std::unique_ptr<AdNetwork> network);
    static bool HasAdRemoveItem();

    // The day's counts: AdManager.Records.cpp. There are none until the save has first renewed its day.

    AdRecord* GetAdRecord(AdApiType type);
    int GetRemainCount(AdApiType type) const;
    // Each does nothing for a type without a record.
    void SetRecord(AdApiType type, int usedCount);
    void CountView(AdApiType type);
    bool UsePlayReward(AdApiType type);
    /// For when the tables have been loaded anew.
    void SetMaxCount();

    // Advertisements that pay: AdManager.Rewarded.cpp

    /// At most one of the two runs. Where the network brings nothing in time, the game's own popup earns the reward.
    void ShowRewardedAd(AdApiType type, Callback onReward, ErrorCallback onError = {});
    bool IsPlayingRewardedAd() const { return mShowRoutine.IsRunning(); }
    /// Whether an advertisement, and not the player, has last taken the app off the screen.
    bool IsApplicationPauseByAd() const { return mIsApplicationPauseByAd; }
    void ResetRewardedAdFlag() { mIsApplicationPauseByAd = false; }

    // Between stages: AdManager.Interstitial.cpp

    /// Each start of a stage reserves one.
    void SetInterstitialReserveFlag(bool reserve);
    enum class Place { Lobby, BeforeStage };
    /// Answers whether one is shown. The callback runs once: at once, or a second after the advertisement has begun.
    bool CheckShowInterstitial(Place place, Callback callback = {});
    /// Forgets the callback of one that is playing.
    void DestroyInterstitialAd();

    // The banner, which the top window asks for: AdManager.Banner.cpp

    void ShowBanner();
    void HideBanner();
    void DestroyBanner();

private:
    class RewardedShow;

    void OnReport(const AdReport& report);
    void OnStarted();
    void OnCountsRenewed(const BoolEventData& isNewDay);
    void OnSaveReplaced();
    void LoadRecord();

    Routine ShowRoutine(AdRecord* record, Callback onReward, ErrorCallback onError);
    Routine WaitForAd(AdRecord* record);
    void OnWindowClosed(const UICloseData& closed);

    // The units: AdManager.Requestors.cpp
    void OnRewardedReport(RewardeAdRequestor& requestor, const AdReport& report);
    RewardeAdRequestor* GetLoadedRequstor();
    RewardeAdRequestor* GetSleepRequestor();
    void PreloadRewardedAds();
    Routine PreloadRoutine();

    bool ShowInterstitial(Place place);
    Routine InterstitialRoutine();
    void PreloadInterstitial();
    void OnInterstitialReport(const AdReport& report);
    void UpdateInterstitialColltime();
    void OnCompleteShowInstitial();

    void OnBannerWanted(const UIActiveBannerData& wish);
    void OnBannerReport(const AdReport& report);

    std::unique_ptr<AdNetwork> mNetwork;
    bool mIsSdkInitialized = false;
    std::map<AdApiType, AdRecord> mDicRecord;

    std::vector<RewardeAdRequestor> mRequestorTable;
    RoutineHandle mShowRoutine;
    RoutineHandle mPreloadRoutine;
    bool mIsWaitingForAd = false;
    bool mIsApplicationPauseByAd = false;

    enum class Loading { No, Running, Done };
    Loading mInterstitial = Loading::No;
    bool mIsPlayInterstitialAd = false;
    bool mReserveInterstitialFlag = false;
    bool mShowFailInterstitial = false; ///< The lobby found none, so the next stage shows one without a reservation.
    int64_t mInterstialCooltime = 0;
    Callback mShowInstitialCallback;
    RoutineHandle mInterstitialShowRoutine;

    Loading mBanner = Loading::No;
    bool mBannerActive = false;
};

} // namespace game
