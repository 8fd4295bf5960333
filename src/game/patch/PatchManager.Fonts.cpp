#include "game/patch/PatchManager.h"
#include "engine/text/Fonts.h"
#include "game/patch/DownloadCache.h"
#include "game/tables/LocailManager.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/TextTables.h"

namespace game {

void PatchManager::FetchBuiltInFrom(std::string address, Letters letters) {
    mBuiltInAddress = std::move(address);
    mLettersOfPage = letters;
    FetchFontsForMissingLetters();
}

void PatchManager::FetchFontsForMissingLetters() {
    mIsLetterMissing = false;
    Fonts::Get().onMissingLetter = [this] {
        mIsLetterMissing = true;
        BeginFonts();
    };
}

void PatchManager::BeginFonts() {
    if (!mFontsFetch.IsRunning()) mFontsFetch = mRoutines.Start(FetchFonts());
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
    bool areHere = DownloadCache::FindPackage(mFonts).has_value();
    for (;;) {
        // Opening them takes half a second, which most players are spared.
        if (areHere) co_await Until([&] { return mIsLetterMissing || !onMissingLetter; });
        if (!onMissingLetter) co_return;
        if (areHere && Open(mFonts)) break;

        mTrouble = PatchTrouble::None;
        mFonts.SetPlace(AssetCacheType::CDN);
        const Path file = DownloadCache::PackageFile(mCachedAssetsVersion, mFonts);
        if (auto download = Begin(mFonts, AddressOf(mFonts), file)) {
            co_await Until([&] { return download->request.IsDone(); }); // The loading window's bar isn't theirs.
            co_await Finish(&*download);
        }
        areHere = mFonts.loaded;
        if (areHere) continue;
        // What has come whole, and wrong, would do so again: these are megabytes.
        if (mTrouble != PatchTrouble::None && mTrouble != PatchTrouble::Connection) onMissingLetter = nullptr;
        const Deadline next = Clock::Get().After(kSecondsUntilNextTry, Time::Real);
        co_await Until([&] { return !onMissingLetter || Clock::Get().Reached(next); });
    }
    onMissingLetter = nullptr;
    LocailManager::Instance()->LoadFont(LocailManager::Announce::No);
}

std::string PatchManager::ComplainAboutLetters(std::string_view name) const {
    const std::string missing = LocailManager::GetDecriptionFont().MissingLetters(name);
    if (missing.empty()) return "";
    const bool isForGood = HasAllLetters() || TextTables::CheckingEmoji(missing);
    return std::string(TextTables::GetText(isForGood ? TextId::NameUnreadable : TextId::NotReadyYet));
}

bool PatchManager::AreFontsNeedless() const {
    return LanguageOf(LocailManager::Instance()->GetLanguageCode()).letters <= mLettersOfPage;
}

void PatchManager::LeaveOutNeedlessFonts() {
    if (AreFontsNeedless()) LeaveOutMissingFonts();
}

void PatchManager::LeaveOutMissingFonts() {
    const BundleHash* fonts = mAssetBundleHashs.Find(kFonts);
    if (mBuiltInAddress.empty() || !fonts || fonts->loaded || DownloadCache::FindPackage(*fonts)) return;
    mFonts = *fonts;
    mAssetBundleHashs.Erase(kFonts);
}

} // namespace game
