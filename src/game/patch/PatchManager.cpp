/*
 * Brings packages and videos up to date and opens the packages. PatchChecksumProcess fills the two
 * sets from the built-in, kept and server manifests; the download steps fetch what IsAwaited
 * names; PatchAssetPreloadProcess then opens the packages, or goes back to the built-in set if
 * some are still missing. An entry's place and its loaded flag carry the result from step to step.
 * mTrouble holds the last failure and blocks further requests until it is cleared, so the order of
 * the steps matters.
 */
#include "game/patch/PatchManager.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/text/Fonts.h"
#include "game/analytics/LogManager.h"
#include "game/frame/GameConfiguration.h"
#include "game/frame/LoginState.h"
#include "game/packages/AssetBundleManager.h"
#include "game/packages/Package.h"
#include "game/packages/PackageList.h"
#include "game/packages/ResourceUtils.h"
#include "game/patch/DownloadCache.h"
#include "game/patch/UIWindowLoading.h"

namespace game {
namespace {

namespace fs = std::filesystem;

// Both the timeout for a manifest and the ceiling up to which Finish doubles the stall timeout of
// built-in files.
constexpr float kLongestStallTimeout = 80;

bool IsOnlineMode() {
    return LoginState::Current().hasSession;
}

bool ReadsZips() {
    return AssetBundleManager::Instance()->Form() == PackageForm::Zips;
}

// FetchRest tries again after Connection alone, so what may pass by itself belongs there: a status
// of 503 does, 404 doesn't.
PatchTrouble TroubleOf(const HttpResponse& response) {
    switch (response.error) {
    case HttpError::None: return PatchTrouble::None;
    case HttpError::Network:
    case HttpError::TimedOut: return PatchTrouble::Connection;
    case HttpError::File: return PatchTrouble::Storage;
    // Any other is that of a server in need, or of a proxy before it.
    case HttpError::Status: return response.status == 404 ? PatchTrouble::Content : PatchTrouble::Connection;
    case HttpError::TooLarge: return PatchTrouble::Content;
    }
    return PatchTrouble::Content;
}

/// Else it's nothing at all, half a package, or the login page of a hotel's or train's own net.
bool IsFromServer(std::string_view answer) {
    // A zip without a comment ends in a record of 22 bytes that begins with PK\5\6, so one that
    // was cut short lacks it at this place.
    constexpr size_t kEndOfPackage = 22;
    // The min keeps the start from wrapping below zero: an answer of 5 bytes is taken whole.
    const std::string_view end = answer.substr(answer.size() - std::min(answer.size(), kEndOfPackage));
    if (answer.starts_with("PK\3\4") && !end.starts_with("PK\5\6")) return false;
    // Blanks before the first tag mustn't hide a page, and an answer of nothing but blanks counts
    // as empty.
    const std::string_view words = Trim(answer);
    return !words.empty() && !words.starts_with('<');
}

/// Else there was an answer, if not always the right one.
bool IsLineLost(const HttpResponse& response) {
    return response.error == HttpError::Network || response.error == HttpError::TimedOut;
}

/// Where a file lies until it is whole. No name of a manifest begins with a dot.
Path PartialOf(const Path& file) {
    // caches/7/ui-ab is gathered as caches/7/.ui-ab. Lying in the same folder, it can be renamed
    // without a copy, and FindPackage doesn't take it for the finished file.
    return file.parent_path() / fmt::format(".{}", file.filename().string());
}

/// Whatever the outcome, no partial file is left.
PatchTrouble PutInPlace(const HttpResponse& response, const BundleHash& entry, const Path& file) {
    if (response.IsError()) return TroubleOf(response);

    const Path partial = PartialOf(file);
    // The manifest may hold a shortened hash: "ab12" fits a sum that begins with ab12.
    const bool isIntact = response.sha256.starts_with(entry.hashCode);
    std::error_code error;
    if (isIntact) fs::rename(partial, file, error);
    if (isIntact && !error) return PatchTrouble::None;
    // Reached by a wrong hash and by a failed rename alike. The content must be read before the
    // removal, as it tells a page sent in the file's place from a file that is really wrong.
    const Result<std::string> answer = ReadFile(partial);
    fs::remove(partial, error);
    if (answer && !IsFromServer(*answer)) return PatchTrouble::Connection;
    return isIntact ? PatchTrouble::Storage : PatchTrouble::Content;
}

void ShowBar(bool isDownloading, int count) {
    UIWindowLoading::SetIsDownloading(isDownloading);
    UIWindowLoading::SetProgressGroupShow();
    UIWindowLoading::SetDownloadProgress(0, count, 0);
}

/// The folders of content/, as if they were the packages that ship with the game.
BundleManifest ManifestOfFolders() {
    BundleManifest manifest{.mBundleVersion = "0"};
    // Built makes Open load them by name and not look for a download. Sizes and hashes aren't set
    // here.
    for (const PackageFolder& folder : kPackages)
        manifest.mBuildHash.emplace_back(BundleHash{.name = std::string(folder.name)}).SetPlace(AssetCacheType::Built);
    return manifest;
}

} // namespace

bool PatchManager::HasServer() const {
    return IsOnlineMode() || !mBuiltInAddress.empty();
}

bool PatchManager::MayAskFor(std::string_view url) const {
    // Every text starts with the empty one, so without the first test an unset address would let
    // all requests through without a session.
    const bool needsNoSession = !mBuiltInAddress.empty() && url.starts_with(mBuiltInAddress);
    // One noted failure refuses all that follows, and so ends a round without a test at each
    // request.
    return !url.empty() && (IsOnlineMode() || needsNoSession) && mTrouble == PatchTrouble::None;
}

void PatchManager::NoteTrouble(PatchTrouble trouble) {
    // Without a server nothing could have been fetched, so a failure isn't held against the player
    // and mTrouble stays as it was.
    if (HasServer()) mTrouble = trouble;
}

Routine PatchManager::PatchChecksumProcess(PatchExtent extent) {
    // FetchRest walks mAssetBundleHashs across frames, so it must have stopped before the set is
    // cleared below.
    mRestFetch.Stop();
    mAwaited = {};
    // An empty list stands for all files, as in IsAwaited. The round is cut short only where the
    // built-in files have an address.
    if (extent == PatchExtent::FirstStages && !mBuiltInAddress.empty()) mAwaited = kFirstPackages;
    Fonts::Get().onMissingLetter = nullptr; // The patch brings them, or leaves them out.
    if (AreFontsNeedless()) mFontsFetch.Stop();
    // With onMissingLetter empty the routine leaves its loop by itself; a download that is under
    // way is finished first.
    co_await mFontsFetch;
    mTrouble = PatchTrouble::None;
    mIsBuiltInSilent = false;
    mIsPreloaded = false;
    mAssetBundleHashs.clear();
    mVideoBundleHashs.clear();
    if (mAreDownloadsBack) co_await Until(mAreDownloadsBack);
    if (ReadsZips()) {
        co_await LoadAssetsManifest();
        // Needs the set that LoadAssetsManifest has just filled, and must come before
        // CountDownloads, or the fonts would be counted.
        LeaveOutNeedlessFonts();
        co_await LoadVideoManifest();
    } else {
        mBuiltAssetsManifest = ManifestOfFolders();
        mBuiltAssetsManifest.ChecksumHash(mAssetBundleHashs);
    }
    LogManager::SendOnce("A50_CheckAWS");
    CountDownloads();
}

bool PatchManager::IsAwaited(const BundleHash& file) const {
    // While mAwaited has names, a file not among them isn't due, even if it is missing; it is
    // neither counted nor downloaded.
    return !file.loaded && (mAwaited.empty() || std::ranges::count(mAwaited, file.name) > 0);
}

int PatchManager::CountAwaited(const BundleSet& set) const {
    return static_cast<int>(std::ranges::count_if(set, [this](const auto& named) { return IsAwaited(named.second); }));
}

// Call this after each change to the sets or to mAwaited, since ShareDone measures against the
// volume fixed here.
void PatchManager::CountDownloads() {
    mPatchCount = 0;
    mDownloadCount = CountAwaited(mAssetBundleHashs) + CountAwaited(mVideoBundleHashs);
    mDownloadVolume = BundleVolume();
}

uint64_t PatchManager::BundleVolume() const {
    uint64_t volume = 0;
    for (const BundleSet* set : {&mAssetBundleHashs, &mVideoBundleHashs}) {
        // An entry drops out of the sum as soon as it is loaded, which is how ShareDone sees
        // progress.
        for (const auto& [name, entry] : *set) volume += IsAwaited(entry) ? entry.size : 0;
    }
    return volume;
}

void PatchManager::LoadBuiltAssetsManifest() {
    // Without a readable manifest the game goes on with an empty one of version "0".
    mBuiltAssetsManifest = AssetBundleManager::LoadManifestFromFile(ResourceUtils::BUILT_ASSETS_DIR)
                               .value_or(BundleManifest{.mBundleVersion = "0"});
    for (BundleHash& entry : mBuiltAssetsManifest.mBuildHash) {
        if (!entry.loaded && DownloadCache::FindPackage(entry)) entry.SetPlace(AssetCacheType::Caching);
        // Copied after the place is set, so that mFonts knows of a download from before. It
        // outlives the set, from which the fonts may be left out.
        if (entry.name == kFonts) mFonts = entry;
    }
    // Names the download folder until LoadAssetsManifest settles on a newer version.
    mCachedAssetsVersion = mBuiltAssetsManifest.mBundleVersion;
}

Routine PatchManager::LoadAssetsManifest() {
    LoadBuiltAssetsManifest();
    mBuiltAssetsManifest.ChecksumHash(mAssetBundleHashs);
    // Must be read before the server's manifest is written over it below, since its marks are
    // still needed.
    const auto cached = DownloadCache::LoadAssetManifestFromCache(mBuiltAssetsManifest);

    const std::string& contentHash = mBuiltAssetsManifest.mContentHash;
    co_await DownloadAssetsManifest(GameConfiguration::Current().GetPatchVersionUrl(contentHash));
    // The server has answered, but lists no files for this content.
    const bool isForOthers = mServerManifest && mServerManifest->mBuildHash.empty();
    // The server's manifest wins, then the kept one. With neither, the set stays as the built-in
    // manifest filled it.
    if (mServerManifest && !isForOthers) {
        mCachedAssetsVersion = mServerManifest->mBundleVersion;
        mCachedDownloadUrl = GameConfiguration::Current().GetPatchPlatformUrl(contentHash);
        DownloadCache::WriteAssetCachedManifest(DownloadCache::kAssetManifest, mCachedDownloadUrl, *mServerManifest);
        mServerManifest->ChecksumHash(mAssetBundleHashs);
        // The server's entries all say CDN, while the kept ones were marked by the files found.
        // They are applied last, and just for the same version.
        if (cached && cached->mBundleVersion == mCachedAssetsVersion) cached->ChangeCacheHash(mAssetBundleHashs);
    } else if (cached) {
        mCachedAssetsVersion = cached->mBundleVersion;
        // With an empty address AddressOf returns an empty text too, which MayAskFor refuses;
        // files from the built-in address can still be fetched.
        mCachedDownloadUrl = isForOthers ? "" : cached->mDownloadUrl; // What is missing can't be had any more.
        cached->ChecksumHash(mAssetBundleHashs);
    }
}

Routine PatchManager::LoadVideoManifest() {
    mBuiltVideoManifest =
        AssetBundleManager::LoadManifestFromFile(ResourceUtils::BUILT_VIDEO_DIR).value_or(BundleManifest());
    mBuiltVideoManifest.ChecksumVersion(mVideoBundleHashs);
    const auto cached = DownloadCache::LoadVideoManifestFromCache(mBuiltVideoManifest.ToVersionCode());
    if (cached) cached->ChecksumVersion(mVideoBundleHashs);

    // The kept manifest learns of a new video only once that has arrived, or the old file would pass for it.
    const PatchTrouble before = mTrouble;
    // This replaces the package manifest in mServerManifest, so LoadAssetsManifest must be done
    // with it. NoteDownloadedVideo later reads the video version from there.
    co_await DownloadAssetsManifest(GameConfiguration::Current().GetVideoUrl(mBuiltVideoManifest.mBundleVersion));
    mTrouble = before; // Those that it knows already will do.
    if (mServerManifest) mServerManifest->ChecksumVersion(mVideoBundleHashs);
    if (cached) cached->ChangeCacheHash(mVideoBundleHashs);
}

Routine PatchManager::DownloadAssetsManifest(std::string url) {
    // Cleared first, so that a refused or failed request leaves it empty and not with the manifest
    // of an earlier call.
    mServerManifest.reset();
    if (!MayAskFor(url)) co_return;
    // On a slow line the title's music may come first.
    WebRequest request = Network::Get().Fetch({.url = url, .timeout = kLongestStallTimeout});
    co_await Until([&] { return request.IsDone(); });
    if (request.Response().IsError()) {
        LogWarning("The server's manifest didn't arrive.");
        co_return NoteTrouble(TroubleOf(request.Response()));
    }
    Result<BundleManifest> manifest = BundleManifest::FromText(request.Response().body);
    if (!manifest) {
        LogWarning("The server's manifest is refused: {}", manifest.Reason());
        // A login page in place of the manifest is a matter of the line, which may mend; a real
        // answer that can't be read is not.
        co_return NoteTrouble(IsFromServer(request.Response().body) ? PatchTrouble::Content : PatchTrouble::Connection);
    }
    // The server can't know what lies on this device, so everything counts as missing until a
    // local manifest or a look into the cache says otherwise.
    for (BundleHash& entry : manifest->mBuildHash) entry.SetPlace(AssetCacheType::CDN);
    mServerManifest = std::move(*manifest);
}

bool PatchManager::IsFetchedBuiltIn(const BundleHash& package) const {
    // Compared by hash and not by name: a newer package of the same name has another hash and
    // comes from mCachedDownloadUrl.
    return !mBuiltInAddress.empty() &&
           std::ranges::count(mBuiltAssetsManifest.mBuildHash, package.hashCode, &BundleHash::hashCode) > 0;
}

std::string PatchManager::AddressOf(const BundleHash& package) const {
    const std::string& folder = IsFetchedBuiltIn(package) ? mBuiltInAddress : mCachedDownloadUrl;
    // Nothing is put between the two, so the folder must end in a slash: "x/" and "ui" give
    // "x/ui".
    return folder.empty() ? "" : folder + package.name;
}

std::optional<PatchManager::Download> PatchManager::Begin(BundleHash& entry, const std::string& url, Path file) const {
    constexpr uint64_t kLongestLoginPage = 1 << 20; // It's only known for one when it has come whole.
    if (!MayAskFor(url)) return std::nullopt;
    // An entry of 10 KB may still receive 1 MB, one of 3 MB just its own size. A login page thus
    // arrives whole and ends as Connection in PutInPlace, not as TooLarge, which means Content.
    HttpRequest request{.url = url, .maxBytes = std::max(entry.size, kLongestLoginPage), .file = PartialOf(file)};
    if (IsFetchedBuiltIn(entry)) request.stallTimeout = mBuiltInStallTimeout;
    // The download points at the entry, which must stay in its set until the download is finished
    // or dropped.
    return Download{&entry, std::move(file), Network::Get().Fetch(std::move(request))};
}

float PatchManager::ShareDone(uint64_t bytesOfNext) const {
    // With a volume of 100, 40 still awaited and 10 received of the next, this is 100 - 40 + 10 =
    // 70, a share of 0.7. The max below keeps an empty round from dividing by zero.
    const uint64_t done = mDownloadVolume - BundleVolume() + bytesOfNext;
    return static_cast<float>(static_cast<double>(done) / std::max(1.0, static_cast<double>(mDownloadVolume)));
}

// Waits for one download and settles its entry. Those in `behind` are merely kept moving and
// counted for the bar; their entries are settled by later calls.
Routine PatchManager::Finish(Download* download, std::span<Download> behind) {
    BundleHash& entry = *download->entry;
    while (!download->request.IsDone()) {
        uint64_t received = download->ReceivedBytes();
        for (Download& next : behind) {
            next.request.IsDone(); // It's taken in as it comes, and not all at once while somebody plays.
            received += next.ReceivedBytes();
        }
        UIWindowLoading::SetDownloadProgress2(mPatchCount, mDownloadCount, ShareDone(received));
        co_await NextFrame();
    }
    const HttpResponse& response = download->request.Response();
    if (response.error == HttpError::TimedOut && IsFetchedBuiltIn(entry)) {
        mIsBuiltInSilent = true;
        // A slow line gets more patience each time: 30 seconds would become 60, then 80 and not
        // 120.
        mBuiltInStallTimeout = std::min(2 * mBuiltInStallTimeout, kLongestStallTimeout);
    }
    const PatchTrouble trouble = PutInPlace(response, entry, download->file);
    if (trouble == PatchTrouble::None) {
        // Its hash has just been checked, so Open needn't read the file a second time.
        mArrived.insert(download->file);
        co_return entry.SetPlace(AssetCacheType::Caching);
    }
    LogWarning("The download of {} {}.", entry.name,
               trouble == PatchTrouble::Storage ? "can't be stored" : "has failed, or isn't what the manifest says");
    // The entry isn't marked as loaded, so it stays awaited, and PatchAssetPreloadProcess sees
    // that the set isn't whole.
    NoteTrouble(trouble == PatchTrouble::Content && IsFetchedBuiltIn(entry) ? PatchTrouble::Program : trouble);
}

Routine PatchManager::PatchAssetDownloadProcess() {
    ShowBar(true, mDownloadCount);
    std::vector<BundleHash*> missing;
    for (auto& [name, package] : mAssetBundleHashs) {
        if (!IsAwaited(package)) continue;
        // An earlier version may have brought the same file.
        if (!DownloadCache::FindPackage(package)) {
            missing.push_back(&package);
            continue;
        }
        package.SetPlace(AssetCacheType::Caching);
        ++mPatchCount;
    }
    // The game can begin without these.
    std::ranges::stable_partition(missing, [](const BundleHash* package) { return package->name != kFonts; });

    std::vector<Download> underWay;
    for (size_t begun = 0, done = 0; done < missing.size(); ++done) {
        // A sliding window: with five missing and three at once, 0 to 2 begin, and 3 begins when 0
        // is done. They are finished in the order they began, even if a later one arrives first.
        for (; begun < missing.size() && underWay.size() < mMostAtOnce; ++begun) {
            BundleHash& package = *missing[begun];
            const Path file = DownloadCache::PackageFile(mCachedAssetsVersion, package);
            if (auto download = Begin(package, AddressOf(package), file)) underWay.push_back(std::move(*download));
        }
        // Begin has refused them all, for want of an address, a session or an untroubled line.
        if (underWay.empty()) break;
        co_await Finish(&underWay.front(), std::span(underWay).subspan(1));
        underWay.erase(underWay.begin());
        if (mTrouble != PatchTrouble::None) break;
        ++mPatchCount;
        UIWindowLoading::SetDownloadProgress(mPatchCount, mDownloadCount, ShareDone());
    }
    // What has come whole behind one that failed needn't come again.
    for (Download& download : underWay) {
        // These don't enter mArrived, so Open checks their hashes again. Those still on their way
        // are given up.
        if (download.request.IsDone() &&
            PutInPlace(download.request.Response(), *download.entry, download.file) == PatchTrouble::None)
            download.entry->SetPlace(AssetCacheType::Caching);
    }
    // The downloads point into mAssetBundleHashs, from which LeaveOutMissingFonts may erase the
    // fonts.
    underWay.clear();
    co_await Frames(2);
    // Otherwise missing fonts alone would make the set count as incomplete and send the preload
    // back to the built-in packages.
    if (mTrouble != PatchTrouble::None) LeaveOutMissingFonts();
    // The next round may need the room that earlier versions take.
    if (mTrouble == PatchTrouble::Storage) DownloadCache::KeepOnly(mAssetBundleHashs, mOpenFonts);
}

Routine PatchManager::PatchVideoDownloadProcess() {
    const std::string folder = GameConfiguration::Current().GetResourcePatchUrl("video");
    for (auto& [name, video] : mVideoBundleHashs) {
        if (!IsAwaited(video)) continue;
        // A folder "x/", version 7 and the name a.mp4 give x/7/a.mp4, so the folder must end in a
        // slash here too.
        const std::string url = fmt::format("{}{}/{}", folder, mBuiltVideoManifest.mBundleVersion, name);
        const PatchTrouble before = mTrouble;
        if (auto download = Begin(video, url, DownloadCache::VideoFile(name))) {
            co_await Finish(&*download);
            // A full disk, or a net that lets no video through, would keep the player from the game at each start.
            if (!IsLineLost(download->request.Response())) mTrouble = before;
        }
        if (video.loaded) NoteDownloadedVideo(video);
        else mBuiltVideoManifest.CopyBundleHashFromName(video);
        // Counted even when it hasn't come, so the count still reaches its end. After a lost line
        // the loop runs on, but Begin refuses the remaining videos.
        ++mPatchCount;
        UIWindowLoading::SetDownloadProgress(mPatchCount, mDownloadCount, ShareDone());
        co_await Frames(2);
    }
}

void PatchManager::NoteDownloadedVideo(const BundleHash& video) const {
    // The version code 0 stands for the oldest possible game, so that this reading doesn't take
    // the kept manifest for an outdated one and delete it with its videos.
    BundleManifest kept = DownloadCache::LoadVideoManifestFromCache(0).value_or(BundleManifest());
    kept.mBundleVersion = mServerManifest ? mServerManifest->mBundleVersion : mBuiltVideoManifest.mBundleVersion;
    // The old entry goes first, so that a name isn't listed twice with different hashes.
    std::erase_if(kept.mBuildHash, [&](const BundleHash& old) { return old.name == video.name; });
    kept.mBuildHash.push_back(video);
    const std::string url = GameConfiguration::Current().GetResourcePatchUrl("video");
    // Written after each video, so that those already here are known even if the game ends before
    // the next.
    DownloadCache::WriteAssetCachedManifest(DownloadCache::kVideoManifest, url, std::move(kept));
}

Routine PatchManager::PatchAssetPreloadProcess() {
    mIsPreloaded = false;
    const bool isWhole = CountAwaited(mAssetBundleHashs) == 0;
    if (!isWhole) {
        // Part of a newer version isn't mixed with the built-in one: the set is filled anew from
        // the built-in manifest alone.
        mAssetBundleHashs.clear();
        mBuiltAssetsManifest.ChecksumHash(mAssetBundleHashs);
        LeaveOutNeedlessFonts();
        // A page may not have these yet.
        if (CountAwaited(mAssetBundleHashs) > 0) {
            if (mIsBuiltInSilent) co_return; // The player has waited long enough without a word.
            // MayAskFor would refuse the second round while the first one's trouble stands.
            mTrouble = PatchTrouble::None;
            CountDownloads();
            co_await PatchAssetDownloadProcess();
        }
    }
    // A round that has failed may have left some of another version open.
    AssetBundleManager::Instance()->Release();

    // Those held back by mAwaited are skipped. An awaited one that hasn't come is tried all the
    // same, so that its failure ends the preload.
    const auto isDue = [this](const BundleHash& package) { return package.loaded || IsAwaited(package); };
    const auto count = static_cast<int>(std::ranges::count_if(mAssetBundleHashs | std::views::values, isDue));
    ShowBar(false, count);
    for (int opened = 0; auto& [name, package] : mAssetBundleHashs) {
        if (!isDue(package)) continue;
        co_await NextFrame();
        // Marked as missing, so that it can be downloaded again. mIsPreloaded stays false, which
        // tells of the failure.
        if (!Open(package)) co_return package.SetPlace(AssetCacheType::CDN);
        UIWindowLoading::SetDownloadProgress(++opened, count, 1);
    }
    // After a return to the built-in set nothing is cleared, so what has come of the newer version
    // is there for the next try. The open fonts may belong to neither set and are named apart.
    if (isWhole && ReadsZips()) DownloadCache::KeepOnly(mAssetBundleHashs, mOpenFonts);
    mIsPreloaded = count > 0;
    // Fonts that were left out are fetched later, when a text first lacks a letter.
    if (!mAssetBundleHashs.contains(kFonts)) FetchFontsForMissingLetters();
}

bool PatchManager::Open(const BundleHash& package) {
    AssetBundleManager& packages = *AssetBundleManager::Instance();
    if (package.Place() == AssetCacheType::Built) {
        packages.LoadFileAssetBundle(package.name);
        return packages.IsOpen(package.name);
    }

    const std::optional<Path> file = DownloadCache::FindPackage(package);
    if (!file) return false;
    // Erasing the path uses up the download's own check: if the same file is opened again later,
    // it is read and hashed anew.
    const bool isIntact = mArrived.erase(*file) > 0 || DownloadCache::IsIntact(*file, package);
    const auto opened = isIntact ? Package::OpenFile(*file) : Fail("its hash is wrong.");
    if (!opened) {
        LogWarning("The downloaded package {} is dropped: {}", package.name, opened.Reason());
        std::error_code ignored;
        // Were it left, FindPackage would go on finding it by name and size, and it wouldn't be
        // downloaded again.
        fs::remove(*file, ignored);
        return false;
    }
    packages.Register(package.name, *opened);
    // Kept for KeepOnly, which must spare the file even when the set no longer lists the fonts.
    if (package.name == kFonts) mOpenFonts = package;
    return true;
}

Path PatchManager::GetVideoURLFromCache(const std::string& fileName) const {
    // The plain folders are never patched, and our tools read them without running the patch's steps.
    BundleSet builtIn;
    if (const auto manifest =
            ReadsZips() ? std::nullopt : AssetBundleManager::LoadManifestFromFile(ResourceUtils::BUILT_VIDEO_DIR))
        manifest->ChecksumVersion(builtIn);

    // The pointer may lead into the local set, so just a path made from it leaves this method.
    const BundleHash* video = (ReadsZips() ? mVideoBundleHashs : builtIn).Find(fileName);
    // An empty path tells the caller that there is no such video, or that it hasn't arrived.
    if (!video || !video->loaded) return {};
    if (video->Place() == AssetCacheType::Caching) return DownloadCache::VideoFile(fileName);
    return ResourceUtils::ToStreamingAssetsPath(ResourceUtils::BUILT_VIDEO_DIR) / fileName;
}

} // namespace game
