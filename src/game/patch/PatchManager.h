#pragma once

#include "engine/core/Files.h"
#include "engine/core/Routine.h"
#include "game/frame/Singleton.h"
#include "game/packages/BundleManifest.h"

namespace game {

/// Brings packages and videos up to the server's version, and opens the packages. The patch scene runs the steps in
/// the order below; they show their progress in `UIWindowLoading`. Without a session it makes do with what is there.
/// A failed transfer is tried again behind a popup, for as long as there is a session.
///
/// While the game reads the plain folders of content/, there is nothing to patch, and only the last step has work.
class PatchManager : public Singleton<PatchManager> {
public:
    /// Merges what ships with the game, what was downloaded and what the server has, and lists what is missing.
    Routine PatchChecksumProcess();
    /// Bytes to download.
    uint64_t BundleVolume() const;

    Routine PatchAssetDownloadProcess();
    Routine PatchVideoDownloadProcess();

    /// If a package is still missing, it opens those that ship with the game instead: all of them, so that they fit.
    Routine PatchAssetPreloadProcess();
    /// False if the preload met a package that can't be opened. A downloaded one is gone then, so that another round
    /// from the first step fetches it anew.
    bool IsPreloaded() const { return mIsPreloaded; }

    const std::string& CachedAssetsVersion() const { return mCachedAssetsVersion; }
    /// Empty for one that isn't on the device.
    Path GetVideoURLFromCache(const std::string& fileName) const;

private:
    /// A full disk must not keep the player from the game for the sake of a video.
    enum class IfUnstorable { Retry, DoWithout };

    Routine LoadAssetsManifest();
    Routine LoadVideoManifest();
    /// Leaves it in `mServerManifest`.
    Routine DownloadAssetsManifest(std::string url);
    /// Leaves the entry `loaded` when its file has arrived.
    Routine Download(BundleHash* entry, std::string url, Path file, IfUnstorable ifUnstorable);
    void NoteDownloadedVideo(const BundleHash& video) const;
    bool Open(const BundleHash& package) const;

    BundleSet mAssetBundleHashs;
    BundleSet mVideoBundleHashs;
    BundleManifest mBuiltAssetsManifest;
    BundleManifest mBuiltVideoManifest;
    std::optional<BundleManifest> mServerManifest;
    std::string mCachedAssetsVersion = "0";
    std::string mCachedDownloadUrl;

    int mDownloadCount = 0; ///< Packages and videos that are missing.
    int mPatchCount = 0;    ///< Those of them that are dealt with.
    bool mIsPreloaded = false;
};

} // namespace game
