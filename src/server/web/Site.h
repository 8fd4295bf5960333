#pragma once

#include "engine/core/Enum.h"
#include "server/web/Packages.h"

namespace server {

/// For trying out what the game does about a bad download.
NAMED_ENUM(WebFault, None, Missing, Stall, Cut, Slow, Corrupt);

/// How a request has come to us.
struct Visitor {
    std::string_view host;           ///< The name by which we were reached, "127.0.0.1:8080".
    std::string_view encodings = {}; ///< Those that the visitor can unpack: "gzip, deflate, br".
    std::string_view languages = {}; ///< The one that they like best first: "pt-BR,pt;q=0.9".
    bool isSecure = false;           ///< They speak https to a proxy that stands before us.
};

/// What the server answers to a GET, without the wires: its information, its time, packages, videos, pictures, pages,
/// and the game for browsers.
class Site {
public:
    struct Page {
        /// Null for a page that doesn't exist. All who download one file share its bytes.
        std::shared_ptr<const std::string> body;
        /// For the wires to act out: `Stall` and `Cut` strike after half of the body, `Slow` all along.
        WebFault fault = WebFault::None;
        std::string_view contentType = "application/octet-stream";
        std::string_view encoding = ""; ///< "gzip", where the body is packed.
        /// The header of a request by which the answer differs, for whoever keeps it for others.
        std::string_view differsBy = "Accept-Encoding";
        /// How long a browser may keep it.
        std::string_view keeping = "no-store";
    };

    /// The content folders are the made one, then the written one. `now` tells Unix seconds.
    Site(std::vector<Path> contentFolders, const Path& dataFolder, std::function<int64_t()> now);

    /// Hands out the game for browsers, as tools/phones/page.sh has put it into this folder with its packages and
    /// films: content/ may be built anew while the page stays.
    void OfferGame(Path folder);

    /// Safe for any texts.
    Page Get(const Visitor& visitor, std::string_view target);

    /// The next requests whose path ends like this go wrong.
    void AddFault(WebFault fault, std::string pathEnding, int times = 1);

    const Packages& OfferedPackages() const { return mPackages; }

private:
    using Body = std::shared_ptr<const std::string>;

    struct PlannedFault {
        WebFault fault;
        std::string pathEnding;
        int times;
    };

    Body Find(const Visitor& visitor, std::string_view path);
    /// One of the game's own files for browsers.
    Page GameFile(std::string_view name, std::string_view encodings);
    /// Only games with our own content get any.
    Body Package(std::string_view folder, std::string_view name);
    /// In the visitor's language, or else in English.
    Body WebPage(std::string_view name, std::string_view languages);
    /// One that lies ready in content/server/pictures/, or else one that is drawn from content/site/.
    Body Picture(std::string_view name);
    Body File(const Path& file);
    WebFault TakeFault(std::string_view path);

    std::vector<Path> mContentFolders;
    Path mGame;
    Path mMadeForGame; ///< The packages and films that ship with it.
    Packages mPackages;
    std::function<int64_t()> mNow;
    std::vector<PlannedFault> mFaults;
    std::map<Path, std::pair<std::filesystem::file_time_type, std::weak_ptr<const std::string>>> mFilesInUse;
};

} // namespace server
