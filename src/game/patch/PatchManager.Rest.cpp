/*
 * Fetches, while the game is already running, what a patch of the first stages left out. BeginRest
 * starts FetchRest, which sets by mAwaited what is due, downloads it through
 * PatchAssetDownloadProcess and opens the results. Progress and failure are shared through
 * mAssetBundleHashs and mTrouble, which WaitForLackingPackages watches.
 */
#include "game/patch/PatchManager.h"
#include "engine/text/Fonts.h"
#include "game/assets/SoundManager.h"
#include "game/packages/AssetBundleManager.h"
#include "game/packages/PackageList.h"
#include "game/patch/UIWindowLoading.h"
#include "game/tables/LocailManager.h"

namespace game {

void PatchManager::BeginRest() {
    // Names in mAwaited mean that the last patch was cut short. FetchRest empties it, so a later
    // call doesn't fetch the rest twice.
    if (!mAwaited.empty() && !mRestFetch.IsRunning()) mRestFetch = mRoutines.Start(FetchRest());
    const bool hasManyLetters = LanguageOf(LocailManager::Instance()->GetLanguageCode()).letters == Letters::Many;
    if (hasManyLetters && Fonts::Get().onMissingLetter) BeginFonts(); // They wait for the rest.
}

bool PatchManager::LacksPackages() const {
    const AssetBundleManager& packages = *AssetBundleManager::Instance();
    return mIsPreloaded &&
           std::ranges::any_of(mAssetBundleHashs, [&](const auto& named) { return !packages.IsOpen(named.first); });
}

Routine PatchManager::WaitForLackingPackages() {
    UIWindowLoading::SetIsDownloading(true);
    UIWindowLoading::SetProgressGroupShow();
    UIWindowLoading::SetDownloadProgress(mPatchCount, mDownloadCount, ShareDone());
    // This may also end with packages still lacking, when the fetch stops or meets trouble.
    co_await While([this] { return LacksPackages() && mRestFetch.IsRunning() && mTrouble == PatchTrouble::None; });
}

Routine PatchManager::FetchRest() {
    constexpr float kSecondsUntilNextTry = 5;
    for (;;) {
        // Music alone goes first; the empty list after it stands for everything still missing.
        for (const std::span<const std::string_view> next : {std::span(&kMusicPackage, 1), {}}) {
            mAwaited = next;
            CountDownloads();
            co_await PatchAssetDownloadProcess();
            co_await OpenWhatHasCome();
            co_await NextFrame(); // Each of these holds up a picture, so no two may come together.
            SoundManager::Instance()->PlayMissingMusic();
            co_await NextFrame();
        }
        co_await PatchVideoDownloadProcess();
        if (mTrouble != PatchTrouble::Connection) co_return; // Any other is for the next patch to tell and to mend.
        co_await Seconds(kSecondsUntilNextTry, Time::Real);
        // MayAskFor refuses every request until this is cleared.
        mTrouble = PatchTrouble::None;
    }
}

Routine PatchManager::OpenWhatHasCome() {
    for (auto& [name, package] : mAssetBundleHashs) {
        if (!package.loaded || AssetBundleManager::Instance()->IsOpen(name)) continue;
        co_await NextFrame(); // Somebody is playing.
        if (!Open(package)) NoteTrouble(PatchTrouble::Content);
    }
}

} // namespace game
