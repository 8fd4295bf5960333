/*
 * Manages the units that load and play rewarded advertisements. PreloadRoutine picks idle units
 * and asks them to load, the network's reports change their state through OnRewardedReport, and
 * the show routine picks a loaded one. Units take turns, since the one whose last request is
 * oldest goes first.
 */
#include "game/ads/AdManager.h"
#include "engine/device/Device.h"
#include "game/analytics/LogManager.h"
#include "game/frame/LocalPrefKeys.h"
#include "game/frame/LocalPrefs.h"
#include "game/net/WebManager.h"
#include "game/save/Settings.h"

namespace game {
namespace {

/// So many advertisements may lie ready: one, if that leaves a unit in reserve.
int LoadQueueMaxSize(std::span<const RewardeAdRequestor> requestors) {
    // Two or more units give 1, one gives 0 and none gives -1. The cast comes before the
    // subtraction, as an unsigned size of 0 would wrap round to a huge number.
    return std::min(static_cast<int>(requestors.size()) - 1, 1);
}

bool IsLowMemoryDevice() {
    constexpr int kUsualLimit = 1124;
    const int limit = Settings().adMemorylimitAOS;
    // A setting below 1 counts as unset, and the usual limit applies. A device exactly at the
    // limit counts as low.
    return Device::Get().Facts().memoryMegabytes <= (limit >= 1 ? limit : kUsualLimit);
}

RewardeAdRequestor* LongestIdle(std::span<RewardeAdRequestor> requestors, bool (RewardeAdRequestor::*fits)() const) {
    RewardeAdRequestor* found = nullptr;
    for (RewardeAdRequestor& each : requestors) {
        // The strict comparison lets the earlier unit in the table win a tie.
        if ((each.*fits)() && (!found || each.LastRequestTime() < found->LastRequestTime())) found = &each;
    }
    return found;
}

AdErrorType LoadErrorOf(std::string_view words) {
    if (words == AdNetwork::kNoAdsFound) return AdErrorType::NO_ADS_FOUND;
    return words == AdNetwork::kThrottled ? AdErrorType::TRY_AGAIN_LATER : AdErrorType::LOAD_FAIL;
}

int CountLoadFailure() {
    const int count = LocalPrefs::GetIntFromKey(LocalPrefs::PREFS_AD_LOAD_FAIL_COUNT, 0) + 1;
    LocalPrefs::SetIntFromKey(LocalPrefs::PREFS_AD_LOAD_FAIL_COUNT, count);
    return count;
}

} // namespace

RewardeAdRequestor* AdManager::GetLoadedRequstor() {
    return LongestIdle(mRequestorTable, &RewardeAdRequestor::HasRewardedVideo);
}

RewardeAdRequestor* AdManager::GetSleepRequestor() {
    const auto ready = std::ranges::count_if(mRequestorTable, &RewardeAdRequestor::HasRewardedVideo);
    // Enough advertisements are ready, so no unit is offered. With a single unit the limit is 0
    // and this always returns null.
    if (ready >= LoadQueueMaxSize(mRequestorTable)) return nullptr;
    return LongestIdle(mRequestorTable, &RewardeAdRequestor::IsSleep);
}

void AdManager::OnRewardedReport(RewardeAdRequestor& requestor, const AdReport& report) {
    using enum AdReport::Kind;
    // A unit with no record linked to it is logged as unknown.
    const std::string_view type = requestor.Record() ? EnumName(requestor.Record()->AdType()) : "unknown";
    const auto log = [type](std::string_view state, const LogParameters& more = {}) {
        LogParameters parameters{{"AdState", state}, {"AdType", type}};
        parameters.insert(parameters.end(), more.begin(), more.end());
        LogManager::Send("Ad", parameters);
    };
    const LogData id{"AdID", report.unit};

    switch (report.kind) {
    case Loaded: requestor.OnLoadComplete(AdErrorType::NONE); return log("loadSuccess", {id});
    case LoadFailed:
        requestor.OnLoadComplete(LoadErrorOf(report.error));
        return log("loadFail", {id, {"Count", std::to_string(CountLoadFailure())}});
    case Expired:
        requestor.OnExpire();
        log("expired", {id});
        return PreloadRewardedAds();
    case Shown: requestor.OnShown(); return log("onShwon", {id});
    case PlayFailed: requestor.OnPlayComplete(AdErrorType::PLAY_FAIL); return log("play_fail");
    case Rewarded: requestor.OnPlayComplete(AdErrorType::NONE); return log("success");
    case Closed:
        // Closing is a cancel only while the unit still counts as playing. After a reward or a
        // failure the result is already settled and must not be overwritten.
        if (!requestor.IsPlay()) return;
        requestor.OnPlayComplete(AdErrorType::USER_PLAY_CANCEL);
        return log("cancel");
    case Clicked: return log("onClick", {id});
    case LeftApp: return log("leavingApp");
    case Started: return;
    }
}

void AdManager::PreloadRewardedAds() {
    // A second call while the routine runs is dropped, so two loops never pick the same unit.
    if (!mIsSdkInitialized || !GameTableManager::Instance()->ContentsConf() || mPreloadRoutine.IsRunning()) return;
    mPreloadRoutine = StartRoutine(PreloadRoutine());
}

Routine AdManager::PreloadRoutine() {
    co_await NextFrame();
    // Two or more units allow two attempts, which leaves one retry after a failed load. With fewer
    // the count is 0 or less and nothing is requested.
    for (int attempts = 2 * LoadQueueMaxSize(mRequestorTable); attempts > 0; --attempts) {
        RewardeAdRequestor* requestor = GetSleepRequestor();
        // Checked anew on each attempt, because the connection may drop or a unit may become ready
        // during a load. The loop also ends here once the queue is full.
        if (!requestor || IsLowMemoryDevice() || !WebManager::IsConnectInternet()) co_return;
        const auto log = [requestor](std::string_view state) {
            LogManager::Send("Ad", {{"AdState", state}, {"AdType", "preloading"}, {"AdID", requestor->AdUnitId()}});
        };
        if (requestor->RequestForPreloading()) {
            log("request");
            // Loads run one after another; the wait ends when the unit is no longer loading,
            // whether it succeeded or failed.
            co_await While([requestor] { return requestor->IsLoading(); });
        } else {
            co_await NextFrame();
        }
        // This marks the end of the attempt, not a successful load.
        log("complete");
        LogManager::SendOnce("A59_AdLoading");
    }
}

} // namespace game
