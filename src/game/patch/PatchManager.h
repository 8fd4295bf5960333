#pragma once

#include "engine/core/Files.h"
#include "engine/core/Routine.h"
#include "engine/net/Network.h"
#include "game/frame/Singleton.h"
#include "game/packages/BundleManifest.h"
#include "game/tables/Language.h"

namespace game {

/// What has kept a round from bringing all that the server has.
enum class PatchTrouble {
    None,
    Connection,
    Storage, ///< The disk is full.
    Content, ///< A file is missing, or isn't what the manifest says: perhaps a newer patch has taken its place.
    Program, ///< The same, for a package that ships with the game: the server has a newer game.
};

/// What a patch waits for.
enum class PatchExtent {
    Everything,
    FirstStages, ///< In a browser only for their packages, until `BeginRest`.
};

/// Brings packages and videos up to the server's version, and opens the packages. The patch scene runs the steps in
/// the order below; they show their progress in `UIWindowLoading`. Without a session it makes do with what is there.
/// After a trouble it asks nothing more of the server until the next round from the first step.
///
/// While the game reads the plain folders of content/, there is nothing to patch, and only the last step has work.
class PatchManager : public Singleton<PatchManager> {
public:
    /// For a device that holds only a few of the packages that ship with the game: below this address it finds them
    /// all, without a session too. Its fonts show the first texts, and all in languages with so many letters. When
    /// another is missing, and no patch is under way to bring it, the whole fonts follow.
    void FetchBuiltInFrom(std::string address, Letters letters = Letters::Few);
    /// For a device that brings earlier downloads back while the game has already begun.
    void WaitForDownloads(std::function<bool()> areBack) { mAreDownloadsBack = std::move(areBack); }
    /// For a device that sends the requests off a few at a time by itself, also while the game stands still.
    void AskForAllAtOnce() { mMostAtOnce = SIZE_MAX; }

    /// Merges what ships with the game, what was downloaded and what the server has, and lists what is missing.
    Routine PatchChecksumProcess(PatchExtent extent = PatchExtent::Everything);
    /// Of this round; there is none while there is no session.
    PatchTrouble Trouble() const { return mTrouble; }
    /// Bytes to download, of what it waits for.
    uint64_t BundleVolume() const;

    Routine PatchAssetDownloadProcess();
    Routine PatchVideoDownloadProcess();

    /// If a package is still missing, it opens those that ship with the game instead: all of them, so that they fit.
    Routine PatchAssetPreloadProcess();
    /// False if the preload met a package that can't be opened. A downloaded one is gone then and counts as missing:
    /// another round from the first step fetches it anew, another preload does without it.
    bool IsPreloaded() const { return mIsPreloaded; }

    /// Once the player has something to do: brings meanwhile what the patch has left for later. Last come the fonts
    /// where a language has many letters, since players' names need others than our texts.
    void BeginRest();
    /// Whether the game has begun without some packages that are still to come.
    bool LacksPackages() const;
    /// Waits until they are open, or only a new round can bring them.
    Routine WaitForLackingPackages();

    /// Whether the whole fonts are in use, so that a letter which is missing is missing for good.
    bool HasAllLetters() const { return mBuiltInAddress.empty() || !mOpenFonts.name.empty(); }
    /// Why nobody may be called so, as a toast says it: the server knows no fonts, and all others would see boxes for
    /// good. Empty if they can read it.
    std::string ComplainAboutLetters(std::string_view name) const;

    const std::string& CachedAssetsVersion() const { return mCachedAssetsVersion; }
    /// Empty for one that isn't on the device.
    Path GetVideoURLFromCache(const std::string& fileName) const;

private:
    static constexpr const char* kFonts = "fonts";

    void FetchFontsForMissingLetters();
    void BeginFonts();
    Routine FetchFonts();
    /// Whether those of the page show all texts in the player's language.
    bool AreFontsNeedless() const;
    void LeaveOutNeedlessFonts();
    /// In any language the game can do without them, if with boxes for letters.
    void LeaveOutMissingFonts();
    Routine FetchRest();
    Routine OpenWhatHasCome();
    void LoadBuiltAssetsManifest();
    Routine LoadAssetsManifest();
    Routine LoadVideoManifest();
    /// Leaves it in `mServerManifest`.
    Routine DownloadAssetsManifest(std::string url);
    struct Download {
        BundleHash* entry = nullptr;
        Path file;
        WebRequest request;

        uint64_t ReceivedBytes() const { return std::min(entry->size, request.ReceivedBytes()); }
    };

    /// None where the server may not be asked.
    std::optional<Download> Begin(BundleHash& entry, const std::string& url, Path file) const;
    /// Leaves the entry `loaded` when its file has arrived. Those `behind` it go on meanwhile.
    Routine Finish(Download* download, std::span<Download> behind = {});
    /// It is missing, and the patch waits for it.
    bool IsAwaited(const BundleHash& file) const;
    int CountAwaited(const BundleSet& set) const;
    void CountDownloads();
    /// For one bar over all files: a phone's first visit brings dozens.
    float ShareDone(uint64_t bytesOfNext = 0) const;
    bool IsFetchedBuiltIn(const BundleHash& package) const;
    std::string AddressOf(const BundleHash& package) const;
    bool MayAskFor(std::string_view url) const;
    bool HasServer() const;
    void NoteTrouble(PatchTrouble trouble);
    void NoteDownloadedVideo(const BundleHash& video) const;
    bool Open(const BundleHash& package);

    BundleSet mAssetBundleHashs;
    BundleSet mVideoBundleHashs;
    BundleManifest mBuiltAssetsManifest;
    BundleManifest mBuiltVideoManifest;
    std::optional<BundleManifest> mServerManifest;
    std::string mCachedAssetsVersion = "0";
    std::string mCachedDownloadUrl;
    std::string mBuiltInAddress;
    /// It doubles with each silence, since virus scanners hand a file on once it has come whole.
    float mBuiltInStallTimeout = 20;
    bool mIsBuiltInSilent = false; ///< In this round.
    Letters mLettersOfPage = Letters::Few;
    std::function<bool()> mAreDownloadsBack;
    size_t mMostAtOnce = 6; ///< Phones' networks take long to answer, so the next packages are asked for in time.
    RoutineOwner mRoutines;
    RoutineHandle mFontsFetch;
    bool mIsLetterMissing = false;
    RoutineHandle mRestFetch;
    std::span<const std::string_view> mAwaited; ///< The packages' names. Empty: all, and the videos.
    std::set<Path> mArrived; ///< With the right hash, and not opened yet: to read it all again would hold up a picture.
    BundleHash mFonts;       ///< As the patch wants them, or before it the game.
    BundleHash mOpenFonts;   ///< Those that were downloaded and are in use, also where newer ones can't be had.

    int mDownloadCount = 0;       ///< Packages and videos that are missing.
    uint64_t mDownloadVolume = 0; ///< Their bytes.
    int mPatchCount = 0;          ///< Those of them that are dealt with.
    PatchTrouble mTrouble = PatchTrouble::None;
    bool mIsPreloaded = false;
};

} // namespace game
