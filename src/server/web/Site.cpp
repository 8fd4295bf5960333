/*
 * Turns a visitor and a request's target into a page: its bytes and what the headers shall say of
 * them. `Get` first tries the folder of the game for browsers, then lets `Find` choose a source by
 * the path's folder, and last applies a planned fault. Files that are served as they are pass
 * through `File`, so that downloads which overlap share one copy. Requests change the planned
 * faults and the table of files in use without a lock, so calls on one `Site` must come one after
 * another.
 */
#include "server/web/Site.h"

#include "engine/core/MessagePack.h"
#include "engine/core/Text.h"
#include "game/frame/DomainInfo.h"
#include "game/frame/PlainFileName.h"
#include "game/protocol/Frames.h"
#include "game/tables/Language.h"

namespace server {
namespace {

constexpr std::array<std::string_view, 5> kEnvironments{"develop", "alpha", "beta", "qa", "production"};
constexpr int kRequestSeconds = 10;

/// Versions of the game that get along with this server: its own, and former ones as tests/former/ has them.
constexpr std::array<std::string_view, 2> kVersions{APP_VERSION, "0.1.0"};

constexpr std::string_view kOurVideos = "/video/" APP_VERSION "/";

std::shared_ptr<const std::string> Shared(std::string text) {
    return std::make_shared<const std::string>(std::move(text));
}

/// For a browser; the game doesn't ask.
std::string_view ContentTypeOf(std::string_view path, std::string_view body) {
    // Pages are asked for without an ending, as "/name", so only their first bytes can tell what
    // they are. The comparison is exact: a page that starts in another way gets the default type,
    // and `Get` then doesn't mark it as differing by language.
    if (body.starts_with("<!DOCTYPE html>")) return "text/html; charset=utf-8";
    constexpr std::array<std::pair<std::string_view, std::string_view>, 5> kTypes{{
        {".css", "text/css"},
        {".js", "text/javascript"},
        {".json", "application/json"},
        {".png", "image/png"},
        {".wasm", "application/wasm"}, // Exactly so, or browsers load it more slowly.
    }};
    const auto known = std::ranges::find_if(kTypes, [&](const auto& type) { return path.ends_with(type.first); });
    return known == kTypes.end() ? Site::Page().contentType : known->second;
}

/// It goes back to the game as part of addresses.
bool IsHost(std::string_view host) {
    // `std::isalnum` is undefined for negative values, which a plain char beyond ASCII can have;
    // hence the unsigned parameter.
    const auto isAllowed = [](unsigned char c) {
        return std::isalnum(c) || std::string_view(".-:[]_").find(c) != std::string_view::npos;
    };
    return !host.empty() && host.size() < 256 && std::ranges::all_of(host, isAllowed);
}

DomainInfo ServerInfo(const Visitor& visitor) {
    const std::string root = fmt::format("{}://{}", visitor.isSecure ? "https" : "http", visitor.host);
    DomainInfo info{.state = 1, .timeout = kRequestSeconds, .service = std::string(visitor.host), .resource = root};
    for (const std::string_view version : kVersions)
        info.versions.push_back(
            {.version = std::string(version), .resource = fmt::format("{}/packages/{}", root, version)});
    return info;
}

/// What other games find where they look for new packages and videos, since they may be unable to read ours. The number
/// is ours: a game drops its downloads if that is lower than its own.
std::string EmptyManifest() {
    return BundleManifest{.mBundleVersion = APP_VERSION}.ToText();
}

/// Games name their version and content in between; the first ones named neither.
bool IsForPackages(std::string_view folder) {
    // Both tests may share a slash, so "/packages/aos/", which names neither, passes too.
    return folder.starts_with("/packages/") && folder.ends_with("/aos/");
}

} // namespace

// Members are initialized in the order of their declaration, so `mContentFolders` is filled before
// the next two read it. The parameter has been moved from by then. There must be at least one
// folder, or `front()` is undefined.
Site::Site(std::vector<Path> contentFolders, const Path& dataFolder, std::function<int64_t()> now)
    : mContentFolders(std::move(contentFolders)),
      mMadeForGame(mContentFolders.front()),
      mPackages(mContentFolders, dataFolder),
      mNow(std::move(now)) {}

void Site::OfferGame(Path folder) {
    mGame = std::move(folder);
    mMadeForGame = mGame / "content";
}

Site::Page Site::Get(const Visitor& visitor, std::string_view target) {
    const std::string_view path = target.substr(0, target.find('?'));
    // True only for names right below the root, such as "/" or "/index.html". A name that the
    // game's folder lacks goes on to `Find`. Files found here skip the planned faults.
    if (path.rfind('/') == 0) {
        if (Page file = GameFile(path.substr(1), visitor.encodings); file.body) return file;
    }
    Body body = Find(visitor, path);
    // Taken only once there is a body, so a request for something that doesn't exist uses up no
    // planned fault.
    const WebFault fault = body ? TakeFault(path) : WebFault::None;
    if (!body || fault == WebFault::Missing) return {};
    if (fault != WebFault::Corrupt || body->empty()) {
        Page page{body, fault, ContentTypeOf(path, *body)};
        if (page.contentType.starts_with("text/html")) page.differsBy = "Accept-Language";
        return page;
    }

    // Spoils a copy, since others may be downloading the same shared bytes. The size stays, and
    // the middle byte surely changes: of 10 bytes it is the one at index 5.
    std::string spoilt = *body;
    spoilt[spoilt.size() / 2] ^= 0x55;
    return {Shared(std::move(spoilt))};
}

void Site::AddFault(WebFault fault, std::string pathEnding, int times) {
    mFaults.push_back({fault, std::move(pathEnding), times});
}

Site::Page Site::GameFile(std::string_view name, std::string_view encodings) {
    constexpr std::string_view kFirstPage = "index.html";
    if (name.empty()) name = kFirstPage;
    if (mGame.empty() || !IsPlainFileName(name)) return {};
    Page page{.body = File(mGame / name)};
    if (!page.body) return page;
    // Judged by the plain bytes and name, so it must come before a packed body takes their place.
    page.contentType = ContentTypeOf(name, *page.body);
    // All others have a new name whenever they change.
    page.keeping = name == kFirstPage ? "no-cache" : "public, max-age=31536000, immutable";
    // The smallest first.
    for (const auto& [encoding, ending] : {std::pair{"br", ".br"}, std::pair{"gzip", ".gz"}}) {
        if (encodings.find(encoding) == encodings.npos) continue;
        const Body packed = File(mGame / (std::string(name) + ending));
        if (!packed) continue;
        page.body = packed;
        page.encoding = encoding;
        break;
    }
    return page;
}

Site::Body Site::Find(const Visitor& visitor, std::string_view path) {
    // Only the last name can become part of a file's path; the folders are merely compared.
    const size_t nameStart = path.rfind('/') + 1;
    // Without any slash `rfind` gives npos, and adding 1 wraps to 0: the folder is empty and the
    // name is the whole path.
    const std::string_view folder = path.substr(0, nameStart);
    const std::string_view name = path.substr(nameStart);
    if (!IsPlainFileName(name) || folder.find("..") != folder.npos) return nullptr;

    if (path == "/time") return Shared(std::to_string(mNow()));
    if (IsForPackages(folder)) return Package(folder, name);
    if (folder == kBuiltInPackages) return File(mMadeForGame / "assetbundles" / name);
    // The manifest is settled first; after that the version in the folder no longer matters.
    // "/video/0.1.0/" gets an empty manifest, but its other names come from the same videoclips as
    // ours. "/video/default/" must be tested before the general prefix, which would catch it.
    const bool isForOtherVideos = folder.starts_with("/video/") && folder != kOurVideos;
    if (isForOtherVideos && name == BundleManifest::kFileName) return Shared(EmptyManifest());
    if (folder == "/video/default/") return File(mContentFolders.front() / "episodes" / name);
    if (folder.starts_with("/video/")) return File(mMadeForGame / "videoclips" / name);
    if (folder == "/repo_production/img/" || folder == "/img/") return Picture(name);
    const bool isRepository = folder == "/" || folder == "/repo_develop/";
    if (isRepository && std::ranges::count(kEnvironments, name) > 0 && IsHost(visitor.host))
        return Shared(ToMessagePack(ServerInfo(visitor)));
    if (folder != "/") return nullptr;
    if (name.ends_with(".css")) return File(mContentFolders.back() / "site" / name);
    return WebPage(name, visitor.languages);
}

Site::Body Site::WebPage(std::string_view name, std::string_view languages) {
    // "pt-BR,pt;q=0.9" is cut at the first comma, which leaves "pt-BR".
    const SystemLanguage first = NearestLanguage(Trim(languages.substr(0, languages.find_first_of(",;"))));
    const Path site = mContentFolders.back() / "site";
    const std::string file = fmt::format("{}.html", name);
    const Body own = File(site / LanguageOf(first).countryCode / file);
    return own ? own : File(site / file);
}

Site::Body Site::Picture(std::string_view name) {
    // The published folder comes last in the list, so walking backwards lets its picture win over
    // the written one.
    for (const Path& folder : mPackages.WithPublished({mContentFolders.back()}) | std::views::reverse) {
        if (Body ready = File(folder / "server/pictures" / name)) return ready;
    }
    return File(mContentFolders.front() / "site" / name);
}

Site::Body Site::Package(std::string_view folder, std::string_view name) {
    const std::shared_ptr<const Packages::Offer> offer = mPackages.Present();
    const bool fits = offer && folder == fmt::format("/packages/{}/{}/aos/", APP_VERSION, offer->manifest.mContentHash);
    // This pointer leads to the text but shares ownership of the whole offer, so the text outlives
    // a newer publishing for as long as a download holds it. Nothing is copied.
    if (name == BundleManifest::kFileName) return fits ? Body(offer, &offer->text) : Shared(EmptyManifest());
    if (!fits) return nullptr;
    const std::vector<BundleHash>& packages = offer->manifest.mBuildHash;
    const auto package = std::ranges::find(packages, name, &BundleHash::name);
    return package == packages.end() ? nullptr : File(mPackages.FileOf(*package));
}

Site::Body Site::File(const Path& file) {
    std::error_code error;
    // Read before the bytes: if the file changes in between, the older time is kept with them, and
    // the next request reads anew. A missing file returns before it can add an entry to the table.
    const auto written = std::filesystem::last_write_time(file, error);
    if (error) return nullptr;
    // A new entry starts with an expired pointer, so it leads to a read. The table itself keeps no
    // bytes alive; they go with the last page that holds them.
    auto& [writtenThen, bytesInUse] = mFilesInUse[file];
    if (Body shared = bytesInUse.lock(); shared && writtenThen == written) return shared;

    Result<std::string> bytes = ReadFile(file);
    if (!bytes) return nullptr;
    const Body shared = Shared(std::move(*bytes));
    writtenThen = written;
    bytesInUse = shared;
    return shared;
}

WebFault Site::TakeFault(std::string_view path) {
    // The earliest match that has times left wins, and a request uses up one time of one fault.
    // Spent ones stay in the list and are passed over.
    for (PlannedFault& planned : mFaults) {
        if (planned.times <= 0 || !path.ends_with(planned.pathEnding)) continue;
        --planned.times;
        return planned.fault;
    }
    return WebFault::None;
}

} // namespace server
