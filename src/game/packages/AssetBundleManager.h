#pragma once

#include "game/frame/Singleton.h"

#include <memory>

namespace game {

class Package;
struct BundleManifest;

/// Where the packages that ship with the game are read from.
enum class PackageForm {
    Folders, ///< The plain folders of content/, so that an edit needs no build.
    Zips,    ///< The files in "assetbundles", as players get them.
};

/// The content packages that are open. Each is mounted into `Assets`, which loads from them and is the only cache.
class AssetBundleManager : public Singleton<AssetBundleManager> {
public:
    ~AssetBundleManager() override;

    /// Counts for the packages that are opened from now on.
    void Initialize(PackageForm form) { mForm = form; }

    PackageForm Form() const { return mForm; }

    /// The manifest of what ships with the game in this folder. Its entries are `Built`, but for those that a page has
    /// yet to fetch. Empty if there is none.
    static std::optional<BundleManifest> LoadManifestFromFile(std::string_view folder);
    /// Without any patch.
    void LoadAllBuiltIn();
    /// Opens one that ships with the game. Nothing changes if it is open, missing or broken; the last is logged.
    void LoadFileAssetBundle(std::string_view bundleName);
    /// It takes the place of an open one of that name. A path that another package has already stays with that one.
    void Register(std::string_view bundleName, std::shared_ptr<const Package> package);
    /// Closes all but "fonts". Whoever holds an asset keeps it; the next load reads its file anew.
    void Release();
    /// Counts the releases. Whoever keeps assets for later drops them when it has changed.
    static int ReleaseCount() { return IsInstance() ? Instance()->mReleaseCount : 0; }
    bool IsOpen(std::string_view bundleName) const;

    /// The content path for a package path in any letter case. Empty if no open package has it.
    std::optional<std::string> Find(std::string_view path) const;

private:
    struct OpenPackage {
        std::string name;
        std::shared_ptr<const Package> package;
    };

    void MountAll();
    void UnmountAll();

    int mReleaseCount = 0;
    PackageForm mForm = PackageForm::Folders;
    std::vector<OpenPackage> mAssetBundles; ///< The oldest first.
};

} // namespace game
