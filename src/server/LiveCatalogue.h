#pragma once

#include "server/Catalogue.h"
#include "server/web/Packages.h"

namespace server {

/// The catalogue of a running server. What was published for it lies over its own content, for as long as the packages
/// that came with it are on offer.
class LiveCatalogue {
public:
    using Log = std::function<void(std::string_view)>;

    /// Fails with the first mistake in the server's own content.
    static Result<LiveCatalogue> Load(std::vector<Path> contentFolders, const Path& dataFolder);

    /// Takes over what was published since the last call. A mistake there changes nothing.
    void Renew(const Log& log);
    /// Nobody keeps a row of it beyond one request.
    Catalogue& Present() { return mCatalogue; }

private:
    LiveCatalogue(std::vector<Path> contentFolders, const Path& dataFolder)
        : mContentFolders(std::move(contentFolders)), mPackages(mContentFolders, dataFolder) {}

    std::vector<Path> mContentFolders;
    Packages mPackages;
    std::shared_ptr<const Packages::Offer> mOffer; ///< The one that the catalogue belongs to.
    Catalogue mCatalogue;
};

} // namespace server
