/*
 * Plays a rewarded advertisement from the request to the reward. ShowRewardedAd checks that it may
 * start, then ShowRoutine waits for a loaded unit, plays it, and falls back on the game's own
 * popup if nothing appears in time. The AdRecord carries the result: whether it holds a reward
 * decides between onReward and onError. A RewardedShow object in the routine cleans up at every
 * exit, including when OnWindowClosed stops the wait.
 */
#include "game/ads/AdManager.h"
#include "game/ads/UIAdLoadingPopup.h"
#include "game/analytics/AttributionManager.h"
#include "game/analytics/LogManager.h"
#include "game/assets/SoundManager.h"
#include "game/frame/LocalPrefKeys.h"
#include "game/frame/LocalPrefs.h"
#include "game/net/UINetworkErrorPopup.h"
#include "game/net/WebManager.h"
#include "game/save/Settings.h"
#include "game/save/quests/QuestManager.h"
#include "game/ui/windows/UIIndicator.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowFade.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

constexpr float kUsualTimeOut = 30;

Deadline AfterTimeOut(float ContentsConfiguration::* setting) {
    // The setting is chosen by the caller; zero or less means 30 seconds.
    const float seconds = Settings().*setting;
    return Clock::Get().After(seconds > 0 ? seconds : kUsualTimeOut, Time::Real);
}

/// Says why nothing is earned, unless the player knows or can do nothing about it.
void Refuse(const AdManager::ErrorCallback& onError, AdErrorType error) {
    using enum AdErrorType;
    if (error == DISCONENCT) UINetworkErrorPopup::OpenModal();
    else if (error == PLAY_FAIL || error == EXPIRED || error == NOT_INIT_SDK) UIWindowToast::Open(TextId::AdDidNotPlay);
    // The callback hears every error, including those for which nothing is shown, such as a
    // cancel.
    if (onError) onError(error);
}

std::string_view AnalyticsEventOf(AdApiType type) {
    using enum AdApiType;
    switch (type) {
    case STAGE_CONTINUE: return "Ad_Continue";
    case STAGE_BOOSTER: return "Ad_Bomb";
    case STAGE_SCORE: return "Ad_ResultX2";
    case SHOP_HEART: return "Ad_Heart";
    case EVENT_FORTUNE:
    case EVENT_MAGICPOT:
    case EVENT_CAPSULE: return "Ad_Event";
    case BUILDING_VESSELS: return "Ad_Trade";
    case ITEM_RECOVER_DEBUFF: return "Ad_Debuff";
    default: return {};
    }
}

void CheckEarnedReward(AdRecord& record, const AdManager::Callback& onReward) {
    constexpr int kViewsToAttribute = 11;
    if (!record.HasReward()) return;
    // The caller is told while the record still holds the reward; it is used up only afterwards.
    if (onReward) onReward();
    const AdApiType type = record.AdType();
    // For these two types the reward stays on the record, and a later UsePlayReward has to take
    // it.
    if (type != AdApiType::STAGE_BOOSTER && type != AdApiType::STAGE_SCORE) record.UsePlayReward();
    if (const std::string_view event = AnalyticsEventOf(type); !event.empty())
        LogManager::Send(event, {{"Count", "1"}});

    const int views = LocalPrefs::GetIntFromKey(LocalPrefs::PREFS_AD_REWARD_COUNT, 0) + 1;
    // Only the first 11 rewards are sent. A stored 10 becomes 11, which is sent and saved; from
    // then on 12 is over the limit and the stored count stays at 11.
    if (views > kViewsToAttribute) return;
    AttributionManager::SendEvent("AD_R_", views);
    LocalPrefs::SetIntFromKey(LocalPrefs::PREFS_AD_REWARD_COUNT, views);
}

/// The reward is earned as the popup closes, so one that is taken off the screen leaves none behind.
Routine ShowInnerAd(AdRecord* record, AdManager::Callback onReward, AdManager::ErrorCallback onError) {
    UIIndicator::SetIndicator(false);
    if (!WebManager::IsConnectInternet()) co_return Refuse(onError, AdErrorType::DISCONENCT);
    const Ref<UIAdLoadingPopup> popup = UIManager::Instance()->OpenModalWindow<UIAdLoadingPopup>();
    if (!popup) co_return Refuse(onError, AdErrorType::LOAD_FAIL);
    // The record may be captured as a pointer, since AdManager never removes one from its map.
    popup->SetCloseCallBack([record, onReward] {
        record->AddPlayReward();
        CheckEarnedReward(*record, onReward);
    });
    LogManager::Send("Ad", {{"AdState", "innerAd"}, {"AdType", EnumName(record->AdType())}});
    // The Ref is tested as well, so the wait also ends if the popup is destroyed without being
    // closed.
    co_await While([popup] { return popup && !popup->IsClose(); });
}

} // namespace

/// Lasts as long as the show routine, and puts all back however that ends.
class AdManager::RewardedShow {
public:
    explicit RewardedShow(AdManager& ads) : mAds(ads) {
        UIIndicator::Instance()->StartIndicator(true, kUsualTimeOut, TextId::PleaseWait);
    }
    RewardedShow(const RewardedShow&) = delete;
    RewardedShow& operator=(const RewardedShow&) = delete;

    ~RewardedShow() {
        // The clean-up below reaches for other managers, so it is skipped when they may no longer
        // be made.
        if (!MayMakeManagers()) return;
        LetGo();
        // A routine stopped inside WaitForAd never gets to its own reset of this flag.
        mAds.mIsWaitingForAd = false;
        mAds.PreloadRewardedAds();
    }

    void Play(RewardeAdRequestor& requestor, AdRecord& record) {
        // Only the music flag matters to LetGo. The application's flag outlasts the show, until
        // ResetRewardedAdFlag clears it.
        mHasPausedMusic = mAds.mIsApplicationPauseByAd = true;
        SoundManager::Instance()->PauseBGMSound(true);
        // A rewarded advertisement also restarts the cooldown of those between stages.
        mAds.UpdateInterstitialColltime();
        requestor.PlayStart(record);
    }

    /// Frees the screen, the music and the units. A second call does nothing, since by then the indicator may be
    /// somebody else's.
    void LetGo() {
        if (std::exchange(mHasLetGo, true)) return;
        UIIndicator::SetIndicator(false);
        if (mHasPausedMusic) SoundManager::Instance()->PauseBGMSound(false);
        // Every unit is unlinked, because the one that WaitForAd linked to the record need not be
        // the one that played.
        for (RewardeAdRequestor& requestor : mAds.mRequestorTable) {
            if (requestor.Record()) requestor.UnlinkRecord();
        }
    }

private:
    AdManager& mAds;
    bool mHasPausedMusic = false;
    bool mHasLetGo = false;
};

void AdManager::ShowRewardedAd(AdApiType type, Callback onReward, ErrorCallback onError) {
    if (!mIsSdkInitialized) return Refuse(onError, AdErrorType::NOT_INIT_SDK);
    if (!WebManager::IsConnectInternet()) return Refuse(onError, AdErrorType::DISCONENCT);
    // There is one mShowRoutine, and starting another would replace the handle of the show in
    // progress.
    if (IsPlayingRewardedAd()) return Refuse(onError, AdErrorType::ALREADY_SHOWN);
    AdRecord* record = GetAdRecord(type);
    if (!record) return Refuse(onError, AdErrorType::NOT_FIND_ADRECORD);
    if (record->RemainCount() <= 0) return Refuse(onError, AdErrorType::NOT_ENOUGH_REMAIN_COUNT);
    QuestManager::Instance()->UpdateQuest(QuestSubType::AdView);
    mShowRoutine = StartRoutine(ShowRoutine(record, std::move(onReward), std::move(onError)));
}

Routine AdManager::ShowRoutine(AdRecord* record, Callback onReward, ErrorCallback onError) {
    // Any advertisement between stages ends first, which also gives back the music before this
    // show pauses it.
    DestroyInterstitialAd();
    RewardedShow show(*this);
    if (!GetLoadedRequstor()) co_await WaitForAd(record);

    // Looked up again after the wait, as the unit that answers may be any in the table and the
    // connection may have gone.
    RewardeAdRequestor* requestor = WebManager::IsConnectInternet() ? GetLoadedRequstor() : nullptr;
    if (requestor) {
        show.Play(*requestor, *record);
        const Deadline deadline = AfterTimeOut(&ContentsConfiguration::adShowTimeOut);
        // This waits only for the advertisement to appear. It ends early if the play fails, and at
        // the deadline if the network stays silent.
        co_await While([&] { return requestor->IsPlay() && !requestor->IsShown() && !Clock::Get().Reached(deadline); });
    }
    // Still playing but not shown means that the deadline passed. A play that failed outright goes
    // on below and is refused with its own error.
    if (!requestor || (requestor->IsPlay() && !requestor->IsShown())) {
        // The screen and the units are freed before the popup opens. The destructor's later LetGo
        // then leaves the popup's surroundings alone.
        show.LetGo();
        co_await ShowInnerAd(record, std::move(onReward), std::move(onError));
        co_return;
    }

    // Once it is on the screen there is no deadline, so a long advertisement isn't cut off.
    co_await While([requestor] { return requestor->IsPlay(); });
    show.LetGo();
    // An advertisement that expires in mid-play has no error of its own.
    const AdErrorType error =
        requestor->PlayError() == AdErrorType::NONE ? AdErrorType::EXPIRED : requestor->PlayError();
    // The record decides, not the error, so a reward already earned is paid even if an error
    // followed.
    if (record->HasReward()) CheckEarnedReward(*record, onReward);
    else Refuse(onError, error);
    LogManager::Send(
        "Ad",
        {{"AdState", "showRewardAdComplete"}, {"AdType", EnumName(record->AdType())}, {"AdID", requestor->AdUnitId()}});
}

Routine AdManager::WaitForAd(AdRecord* record) {
    // Without an idle unit nothing is requested, and the wait relies on a load that is already
    // under way.
    if (RewardeAdRequestor* sleeper = GetSleepRequestor(); sleeper && sleeper->Request(*record))
        LogManager::Send("Ad", {{"AdState", "request"}, {"AdType", EnumName(record->AdType())}});
    const Deadline deadline = AfterTimeOut(&ContentsConfiguration::adRequestTimeOut);
    mIsWaitingForAd = true;
    // Any unit will do, including one from a preload. The caller has to check which of the three
    // conditions ended the wait.
    co_await While(
        [&] { return WebManager::IsConnectInternet() && !GetLoadedRequstor() && !Clock::Get().Reached(deadline); });
    mIsWaitingForAd = false;
}

// The window that asked may be the one that has gone. Once an advertisement plays, it pays whatever closes.
void AdManager::OnWindowClosed(const UICloseData& closed) {
    if (!mIsWaitingForAd || !closed.mUIType) return;
    // Toasts and fades come and go by themselves, so their closing says nothing about the window
    // that asked.
    if (closed.mUIType->DerivesFrom(UIWindowToast::StaticType()) ||
        closed.mUIType->DerivesFrom(UIWindowFade::StaticType()))
        return;
    // Stopping destroys the routine with its RewardedShow, which takes down the indicator. Neither
    // callback is run.
    mShowRoutine.Stop();
}

} // namespace game
