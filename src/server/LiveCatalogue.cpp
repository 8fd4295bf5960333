/*
 * Builds the catalogue from the server's own content with the published content laid over it, and
 * swaps in a new one when the packages present another offer. Published content that doesn't load
 * is left out at the start and ignored later, while a mistake in the server's own content makes
 * Load fail.
 */
#include "server/LiveCatalogue.h"

#include "engine/core/Log.h"

namespace server {
namespace {

constexpr std::string_view kHasEnded =
    "What was published has ended, because the server's own content has changed: publish it again.";

} // namespace

Result<LiveCatalogue> LiveCatalogue::Load(std::vector<Path> contentFolders, const Path& dataFolder) {
    LiveCatalogue live(std::move(contentFolders), dataFolder);
    live.mOffer = live.mPackages.Present();
    if (live.mPackages.LastPublished() == Packages::Published::HasEnded) LogWarning("{}", kHasEnded);
    Result<Catalogue> catalogue = Catalogue::Load(live.mPackages.WithPublished(live.mContentFolders));
    if (!catalogue) {
        // Copied out first, because the next line overwrites the result that holds it.
        const std::string reason = catalogue.Reason();
        catalogue = Catalogue::Load(live.mContentFolders);
        if (!catalogue) return catalogue.Why();
        LogWarning("The server leaves out what was published for it: {}", reason);
    }
    live.mCatalogue = std::move(*catalogue);
    return live;
}

void LiveCatalogue::Renew(const Log& log) {
    std::shared_ptr<const Packages::Offer> offer = mPackages.Present();
    if (!offer || offer == mOffer) return;
    // Remembered before loading, so a faulty offer is tried and reported once and not at each
    // call.
    mOffer = std::move(offer);
    Result<Catalogue> next = Catalogue::Load(mPackages.WithPublished(mContentFolders));
    if (!next) return log(fmt::format("The server goes on with its former tables: {}", next.Reason()));
    // The running catalogue's eventsNow must move over before that catalogue is replaced.
    next->eventsNow = std::move(mCatalogue.eventsNow);
    mCatalogue = std::move(*next);
    switch (mPackages.LastPublished()) {
    case Packages::Published::Nothing: return log("The server has taken over its changed content.");
    case Packages::Published::Holds: return log("The server has taken over what was published.");
    case Packages::Published::HasEnded: return log(kHasEnded);
    }
}

} // namespace server
