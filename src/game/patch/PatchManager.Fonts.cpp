#include "game/patch/PatchManager.h"
#include "engine/text/Fonts.h"
#include "game/patch/DownloadCache.h"
#include "game/tables/LocailManager.h"

namespace game {

void PatchManager::FetchBuiltInFrom(std::string address, Letters letters) {
    mBuiltInAddress = std::move(address);
    mLettersOfPage = letters;
    FetchFontsForMissingLetters();
}

void PatchManager::FetchFontsForMissingLetters() {
    Fonts::Get().onMissingLetter = [this] {
        if (!mFontsFetch.IsRunning()) mFontsFetch = mRoutines.Start(FetchFonts());
    };
}

Routine PatchManager::FetchFonts() {
    constexpr float kSecondsUntilNextTry = 15;
    co_await NextFrame(); // The text that lacks a letter is still being laid out.
    if (mRestFetch.IsRunning()) {
        co_await mRestFetch;
        if (!Fonts::Get().onMissingLetter) co_return; // A patch has ended it.
    }
    if (mAreDownloadsBack) co_await Until(mAreDownloadsBack);
    if (mAssetBundleHashs.empty()) LoadBuiltAssetsManifest(); // No patch has chosen them yet.

    // Empty as soon as a patch begins, which brings them itself.
    std::function<void()>& onMissingLetter = Fonts::Get().onMissingLetter;
    while (!Open(mFonts)) {
        mTrouble = PatchTrouble::None;
        mFonts.SetPlace(AssetCacheType::CDN);
        const Path file = DownloadCache::PackageFile(mCachedAssetsVersion, mFonts);
        if (auto download = Begin(mFonts, AddressOf(mFonts), file)) {
            co_await Until([&] { return download->request.IsDone(); }); // The loading window's bar isn't theirs.
            co_await Finish(&*download);
        }
        if (mFonts.loaded) continue;
        // What has come whole, and wrong, would do so again: these are megabytes.
        if (mTrouble != PatchTrouble::None && mTrouble != PatchTrouble::Connection) onMissingLetter = nullptr;
        const Deadline next = Clock::Get().After(kSecondsUntilNextTry, Time::Real);
        co_await Until([&] { return !onMissingLetter || Clock::Get().Reached(next); });
        if (!onMissingLetter) co_return;
    }
    onMissingLetter = nullptr;
    LocailManager::Instance()->LoadFont(LocailManager::Announce::No);
}

void PatchManager::LeaveOutNeedlessFonts() {
    if (LanguageOf(LocailManager::Instance()->GetLanguageCode()).letters <= mLettersOfPage) LeaveOutMissingFonts();
}

void PatchManager::LeaveOutMissingFonts() {
    const BundleHash* fonts = mAssetBundleHashs.Find(kFonts);
    if (mBuiltInAddress.empty() || !fonts || fonts->loaded || DownloadCache::FindPackage(*fonts)) return;
    mFonts = *fonts;
    mAssetBundleHashs.Erase(kFonts);
}

} // namespace game
