/*
 * Connects the network to the rest of the manager. Initialize subscribes to the game's events and
 * starts the network, whose reports are posted to the engine and then handed by unit id to the
 * banner, interstitial or rewarded code.
 */
#include "game/ads/AdManager.h"

#include "engine/Engine.h"
#include "engine/core/Describe.h"
#include "game/analytics/LogManager.h"
#include "game/frame/UIEvent.h"
#include "game/save/CachingManager.h"

namespace game {

DESCRIBE(AdManager) {}

void AdManager::Initialize(std::unique_ptr<AdNetwork> network) {
    if (mNetwork) return;
    mNetwork = std::move(network);
    UIEvent::AddEvent<EventAdCountsRenewed, &AdManager::OnCountsRenewed>(*this);
    UIEvent::AddEvent<EventSaveReplaced, &AdManager::OnSaveReplaced>(*this);
    UIEvent::AddEvent<UIActiveBannerEvent, &AdManager::OnBannerWanted>(*this);
    UIEvent::AddEvent<UICloseEvent, &AdManager::OnWindowClosed>(*this);
    // Reports may come from any thread, so the engine is looked up here and the callback only
    // posts to it.
    mNetwork->Start([&engine = Engine::Get()](AdReport report) {
        engine.Post([report = std::move(report)] {
            // The manager may have gone by the time the posted report runs.
            if (IsInstance()) Instance()->OnReport(report);
        });
    });
    LogManager::SendOnce("A20_AdCall");
}

bool AdManager::HasAdRemoveItem() {
    return CachingManager::Instance()->IsUseAdRemovePeriod();
}

void AdManager::OnReport(const AdReport& report) {
    if (report.kind == AdReport::Kind::Started) return OnStarted();
    if (!mIsSdkInitialized) return;
    if (report.unit == mNetwork->Units().banner) return OnBannerReport(report);
    if (report.unit == mNetwork->Units().interstitial) return OnInterstitialReport(report);
    const auto requestor = std::ranges::find(mRequestorTable, report.unit, &RewardeAdRequestor::AdUnitId);
    if (requestor != mRequestorTable.end()) OnRewardedReport(*requestor, report);
}

void AdManager::OnStarted() {
    // A repeated Started would otherwise add every unit a second time.
    if (std::exchange(mIsSdkInitialized, true)) return;
    // The table is filled once, before any unit is used, because growing the vector later would
    // break the pointers that routines hold.
    for (const std::string& unit : mNetwork->Units().rewarded) mRequestorTable.emplace_back(*mNetwork, unit);
    LogManager::Send("Ad", {{"AdState", "sdkInitialized"}});
    PreloadRewardedAds();
}

} // namespace game
