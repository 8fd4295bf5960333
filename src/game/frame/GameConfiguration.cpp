/*
 * Holds the settings of the build and derives the addresses of the servers from them. The file is
 * read through the asset cache into a `ConfigurationFile`, and `Load` gives out copies of its
 * values, so changes to `Current` don't reach the cache. `SetDomainAndVesionCheck` then adds what
 * the servers said, and the patch addresses rest on that. An address that isn't known yet is
 * empty, and `Join` passes the emptiness on through each address built from it.
 */
#include "game/frame/GameConfiguration.h"

#include "engine/core/Describe.h"
#include "engine/core/Json.h"
#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/text/Unicode.h"
#include "game/frame/Singleton.h"

namespace game {
namespace {

/// As an asset the file is read only once.
struct ConfigurationFile {
    GameConfiguration values;

    static Result<Asset<ConfigurationFile>> Load(Assets& assets, std::string_view path) {
        const Result<std::string> text = assets.Read(path);
        if (!text) return text.Why();
        auto file = std::make_shared<ConfigurationFile>();
        if (auto problem =
                ReadJson(GameConfiguration::StaticType(), &file->values, *text, path, UnknownMembers::Refuse)) {
            Report(std::move(*problem));
            // Reading may have filled some fields before it failed. They are reset so that a
            // broken file gives plain defaults and no mixture, and the file still counts as
            // loaded.
            file->values = {};
        }
        return file;
    }
};

/// Nothing lies below an address that isn't known yet.
std::string Join(std::string_view address, std::string_view path) {
    // "res" and "ab12" give "res/ab12", and so do "res/" and "ab12".
    if (address.empty()) return "";
    return fmt::format("{}{}{}", address, address.ends_with('/') ? "" : "/", path);
}

} // namespace

// What comes from the servers, such as `mDomainInfo` and `mResource`, is not described here, so it
// is no part of the file.
DESCRIBE(GameConfiguration) {
    FIELD(mConnectDomainType);
    FIELD(mDevelopmentRepositoryURL);
    FIELD(mProductionRepositoryURL);
    FIELD(mVideoURL);
    FIELD(mFpsLog);
    FIELD(mFrameRate);
    FIELD(mRunInBackground);
    FIELD(mIndicatorSec);
    FIELD(mTimeOutSec);
    FIELD(mSubtitlesPath);
    FIELD(mSubtitlesOpening);
    FIELD(mGoogleStoreURL);
    FIELD(mAPPStoreURL);
    FIELD(mOfficialPageURL);
    FIELD(mSigningKey);
}

GameConfiguration& GameConfiguration::Current() {
    struct Live : Singleton<Live> {
        GameConfiguration configuration = Load();
    };
    // Stands in once `Live` has no instance any more, so that late callers still get a valid
    // reference, to default values.
    static GameConfiguration afterTheEnd;
    Live* live = Live::Instance();
    return live ? live->configuration : afterTheEnd;
}

GameConfiguration GameConfiguration::Load() {
    const Asset<ConfigurationFile> file = Assets::Get().Load<ConfigurationFile>(kFile);
    return file ? file->values : GameConfiguration();
}

std::string GameConfiguration::SigningKey() const {
    const char* overruling = std::getenv("LOFT_SIGNING_KEY");
    // A variable that is set but empty counts as not set.
    return overruling && *overruling ? overruling : mSigningKey;
}

DomainType GameConfiguration::DomainType_Static() {
    // Goes by the file and not by `Current`, so an environment taken over with `Copy` doesn't show
    // here or in `IsProductionEnv`.
    return Load().mConnectDomainType;
}

bool GameConfiguration::IsProductionEnv() {
    const game::DomainType type = DomainType_Static();
    return type == DomainType::Production || type == DomainType::Beta;
}

void GameConfiguration::Initialize() const {
    Application& application = Application::Get();
    application.keepAwake = true;
    // Otherwise the rate that the application already has stays.
    if (mFrameRate > 0) application.targetFrameRate = mFrameRate;
    application.runInBackground = mRunInBackground;
}

// `mResource` and `mAppReview` are not taken over; here they change when `SetDomainAndVesionCheck`
// finds an entry.
void GameConfiguration::Copy(const GameConfiguration& config) {
    mConnectDomainType = config.mConnectDomainType;
    mDomainInfo = config.mDomainInfo;
}

bool GameConfiguration::SetDomainAndVesionCheck(std::optional<game::DomainInfo> info) {
    // Kept even if no entry fits below, and an empty `info` clears the earlier one. In both cases
    // `mResource` and `mAppReview` keep their values.
    mDomainInfo = std::move(info);
    if (!mDomainInfo) return false;
    const std::string appVersion = Device::Get().AppVersion();
    for (const Version& entry : mDomainInfo->versions) {
        // The first entry that fits wins. Spaces around either version don't matter, but the rest
        // must be equal: "1.0" is not "1.0.0".
        if (entry.version.empty() || Trim(entry.version) != Trim(appVersion)) continue;
        mAppReview = entry.isReview == 1;
        mResource = entry.resource;
        return true;
    }
    return false;
}

std::vector<std::string_view> GameConfiguration::SubtitlesPath() const {
    // The views point into `mSubtitlesPath`, so they must not outlive this object, nor a change to
    // that string. Don't call this on the temporary that `Load` returns.
    return Split(mSubtitlesPath, ',');
}

std::string GameConfiguration::GetVersionTitle() const {
    return fmt::format("V{} ({})", Device::Get().AppVersion(), ToUpper(EnumName(mConnectDomainType)));
}

std::string GameConfiguration::ServerInfoURL() const {
    return Join(GetServerInfoURL(), GetServerInfoDomainType());
}

const std::string& GameConfiguration::GetServerInfoURL() const {
    // Relies on the order of `DomainType`: a member placed between `Dev` and `Qa` is in-house too.
    // `Beta` uses the development repository, although `IsProductionEnv` counts it as production.
    const bool isInHouse = mConnectDomainType >= DomainType::Dev && mConnectDomainType <= DomainType::Qa;
    return isInHouse ? mDevelopmentRepositoryURL : mProductionRepositoryURL;
}

std::string_view GameConfiguration::GetServerInfoDomainType() const {
    switch (mConnectDomainType) {
    case DomainType::Alpha: return "alpha";
    case DomainType::Beta: return "beta";
    case DomainType::Qa: return "qa";
    case DomainType::Production: return "production";
    // `Dev` ends up here.
    default: return "develop";
    }
}

std::string GameConfiguration::GetPatchPlatformUrl(std::string_view contentHash) const {
    // The closing slash marks a folder; `Join` adds no second one when a file name follows.
    return Join(Join(mResource, contentHash), "aos/");
}

std::string GameConfiguration::GetPatchVersionUrl(std::string_view contentHash) const {
    return Join(GetPatchPlatformUrl(contentHash), "version.txt");
}

std::string GameConfiguration::GetAssetManifestUrl(std::string_view contentHash) const {
    return Join(GetPatchPlatformUrl(contentHash), "Android");
}

std::string GameConfiguration::GetResourcePatchUrl(std::string_view path) const {
    // `mResource` only serves as a sign that an entry was picked; the address itself comes from
    // `mDomainInfo` or the repository.
    if (!mDomainInfo || mResource.empty()) return "";
    // Images come from the production repository in every environment.
    if (path == "img") return Join(mProductionRepositoryURL, "repo_production/img/");
    return Join(mDomainInfo->resource, fmt::format("{}/", path));
}

std::string GameConfiguration::GetVideoUrl(std::string_view version) const {
    // With the version "7" this ends in "video/7/version.txt".
    return Join(Join(GetResourcePatchUrl("video"), version), "version.txt");
}

} // namespace game
