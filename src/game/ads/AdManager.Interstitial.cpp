/*
 * Shows full-screen advertisements between stages, when one is reserved or owed, the player is far
 * enough and the cooldown is over. CheckShowInterstitial decides, ShowInterstitial starts a
 * routine if one is loaded, and the network's reports move mInterstitial on and load the next.
 */
#include "game/ads/AdManager.h"
#include "game/analytics/LogManager.h"
#include "game/assets/SoundManager.h"
#include "game/frame/TimeManager.h"
#include "game/save/CachingManager.h"
#include "game/save/Settings.h"
#include "game/save/quests/QuestManager.h"

namespace game {
namespace {

bool IsInterstitialLevel() {
    const RowRef<ContentsConfiguration> contents = GameTableManager::Instance()->ContentsConf();
    // The best stage must be past the limit: with a limit of 10, stage 11 is the first to count.
    // Without the configuration there are no advertisements.
    return contents && contents->startAdLimit < CachingManager::Instance()->GetBestStageNormal();
}

void Log(std::string_view state) {
    LogManager::Send("Ad", {{"AdState", state}, {"AdType", "Interstitial"}});
}

} // namespace

void AdManager::UpdateInterstitialColltime() {
    mInterstialCooltime = TimeManager::Now() + Settings().adTimeLimit;
}

void AdManager::SetInterstitialReserveFlag(bool reserve) {
    if (reserve && HasAdRemoveItem()) return;
    mReserveInterstitialFlag = reserve;
    if (reserve) PreloadInterstitial();
}

bool AdManager::CheckShowInterstitial(Place place, Callback callback) {
    // The flag left by a failed try in the lobby counts only before a stage.
    const bool isWanted = mReserveInterstitialFlag || (place == Place::BeforeStage && mShowFailInterstitial);
    const bool isDue =
        IsInterstitialLevel() && TimeManager::Instance()->SecondsLeft(mInterstialCooltime, Settings().adTimeLimit) == 0;
    if (isWanted && isDue && !HasAdRemoveItem()) {
        // Both flags are cleared before the try, because ShowInterstitial may set
        // mShowFailInterstitial again.
        mShowFailInterstitial = mReserveInterstitialFlag = false;
        if (ShowInterstitial(place)) {
            // Storing the callback after the start is in time, since the routine waits a second
            // before it runs it.
            mShowInstitialCallback = std::move(callback);
            return true;
        }
    }
    if (callback) callback();
    return false;
}

bool AdManager::ShowInterstitial(Place place) {
    if (!mIsSdkInitialized || mInterstitialShowRoutine.IsRunning() || mIsPlayInterstitialAd) return false;
    if (mInterstitial != Loading::Done) {
        // Only a miss in the lobby is made up for later; a miss before a stage clears the flag.
        mShowFailInterstitial = place == Place::Lobby;
        PreloadInterstitial();
        return false;
    }
    mInterstitialShowRoutine = StartRoutine(InterstitialRoutine());
    return true;
}

Routine AdManager::InterstitialRoutine() {
    QuestManager::Instance()->UpdateQuest(QuestSubType::AdView);
    mIsPlayInterstitialAd = true;
    // The loaded advertisement is used up here, so that the preload after Closed or PlayFailed is
    // let through.
    mInterstitial = Loading::No;
    SoundManager::Instance()->PauseBGMSound(true);
    UpdateInterstitialColltime();
    Log("showStart");
    mNetwork->Show(mNetwork->Units().interstitial);
    co_await Seconds(1, Time::Real);
    Log("showSuccessCallback");
    OnCompleteShowInstitial();
}

void AdManager::OnCompleteShowInstitial() {
    if (const Callback callback = std::exchange(mShowInstitialCallback, {})) callback();
}

void AdManager::DestroyInterstitialAd() {
    mInterstitialShowRoutine.Stop();
    // If none is playing, a waiting callback still runs. If one is playing, its callback is
    // dropped and the music resumes here, as the later Closed report will find the flag already
    // cleared.
    if (!std::exchange(mIsPlayInterstitialAd, false)) return OnCompleteShowInstitial();
    mShowInstitialCallback = {};
    mNetwork->Destroy(mNetwork->Units().interstitial);
    SoundManager::Instance()->PauseBGMSound(false);
}

void AdManager::PreloadInterstitial() {
    // Loading starts only from No, so there is never more than one request under way.
    if (!mIsSdkInitialized || !IsInterstitialLevel() || mInterstitial != Loading::No) return;
    mInterstitial = Loading::Running;
    Log("request");
    mNetwork->Load(mNetwork->Units().interstitial);
}

void AdManager::OnInterstitialReport(const AdReport& report) {
    using enum AdReport::Kind;
    switch (report.kind) {
    case Loaded: mInterstitial = Loading::Done; return Log("requestSuccess");
    // A failed load isn't repeated here; the next reservation or the next try to show one asks
    // again.
    case LoadFailed: mInterstitial = Loading::No; return Log("requestFail");
    case Closed:
    case PlayFailed:
        if (std::exchange(mIsPlayInterstitialAd, false)) SoundManager::Instance()->PauseBGMSound(false);
        return PreloadInterstitial();
    case Expired: mInterstitial = Loading::No; return PreloadInterstitial();
    default: return;
    }
}

} // namespace game
