#pragma once

#include "engine/core/Assets.h"
#include "game/packages/Archive.h"

#include <span>

namespace game {

/// One open content package. It holds its files under their content paths.
class Package final : public AssetSource {
public:
    /// A zip file that lists nothing is broken.
    static Result<std::shared_ptr<Package>> OpenFile(const Path& file);
    /// What lies in `folder` ("tables/") of each root; of two that have a file, the later gives it.
    /// Files may be edited, added and removed while it is open.
    static Result<std::shared_ptr<Package>> OpenFolders(std::span<const Path> roots, std::string_view folder);

    bool Has(std::string_view path) const override { return HolderOf(path) != nullptr; }
    Result<std::string> Read(std::string_view path) const override;
    std::vector<std::string> List(std::string_view folder) const override;

    /// The path as this package spells it, whatever its letter case. Empty if it has no such file.
    std::optional<std::string> Find(std::string_view path) const;

private:
    const Archive* HolderOf(std::string_view path) const;

    std::string mFolder;
    std::vector<std::shared_ptr<const Archive>> mArchives; ///< The first to be asked stands first.
    TextMap<std::string> mByLowerCase;
};

} // namespace game
