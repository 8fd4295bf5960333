#pragma once

#include "engine/core/Enum.h"
#include "game/frame/DomainInfo.h"

namespace game {

/// The servers that a build talks to.
NAMED_ENUM(DomainType, Dev, Alpha, Beta, Qa, Production);

/// What content/builtin/game_conf.json says about this build, and what the servers have added to that.
class GameConfiguration {
    DESCRIBED(GameConfiguration);

public:
    static constexpr std::string_view kFile = "builtin/game_conf.json";

    /// A file that is missing or broken is reported once, and gives the defaults.
    static GameConfiguration Load();
    /// That of the running game: loaded on first use, and gone with the engine.
    static GameConfiguration& Current();
    static game::DomainType DomainType_Static();
    /// `Beta` has real players too.
    static bool IsProductionEnv();

    /// Tells the device to stay awake, and how often to draw.
    void Initialize() const;
    /// Takes over the environment and the server information.
    void Copy(const GameConfiguration& config);

    /// Keeps `info` and picks its entry for this version of the app; false if there is none.
    bool SetDomainAndVesionCheck(std::optional<game::DomainInfo> info);

    game::DomainType DomainType() const { return mConnectDomainType; }
    const std::optional<game::DomainInfo>& DomainInfo() const { return mDomainInfo; }
    bool FPSLog() const { return mFpsLog; }
    int IndicatorSec() const { return mIndicatorSec; }
    int TimeOutSec() const { return mTimeOutSec; }
    /// True until the servers say otherwise.
    bool AppReview() const { return mAppReview; }
    /// Seconds; 0 while the servers have given none.
    int WebRequestTimeOut() const { return mWebRequestTimeOut; }
    void SetWebRequestTimeOut(int seconds) { mWebRequestTimeOut = seconds; }

    std::vector<std::string_view> SubtitlesPath() const;
    const std::string& SubtitlesOpening() const { return mSubtitlesOpening; }
    const std::string& VideoURL() const { return mVideoURL; }
    const std::string& GoogleStoreURL() const { return mGoogleStoreURL; }
    const std::string& OfficialPageURL() const { return mOfficialPageURL; }
    const std::string& APPStoreURL() const { return mAPPStoreURL; }
    /// The key that game and server share. `LOFT_SIGNING_KEY` overrules the file.
    std::string SigningKey() const;
    /// "V1.0.5 (PRODUCTION)"
    std::string GetVersionTitle() const;

    /// For all environments, in the place of the file's.
    void SetRepository(const std::string& url) { mDevelopmentRepositoryURL = mProductionRepositoryURL = url; }
    /// Where to ask for the server information: the repository and, in it, the environment's folder.
    std::string ServerInfoURL() const;
    const std::string& GetServerInfoURL() const;
    std::string_view GetServerInfoDomainType() const;

    // All of these are empty until the server information has come, the addresses until an entry was picked.
    std::string HostURL() const { return mDomainInfo ? mDomainInfo->service : ""; }
    const std::string& PatchURL() const { return mResource; }
    // Packages go by the `mContentHash` of those that ship with the game.
    std::string GetPatchPlatformUrl(std::string_view contentHash) const;
    std::string GetPatchVersionUrl(std::string_view contentHash) const;
    std::string GetAssetManifestUrl(std::string_view contentHash) const;
    std::string GetResourcePatchUrl(std::string_view path) const;
    std::string GetVideoUrl(std::string_view version) const;

private:
    game::DomainType mConnectDomainType = DomainType::Dev;
    std::string mDevelopmentRepositoryURL = "http://127.0.0.1:8080/repo_develop";
    std::string mProductionRepositoryURL = "http://127.0.0.1:8080";
    std::string mVideoURL = "http://127.0.0.1:8080/video/default";
    bool mFpsLog = true;
    int mFrameRate = -1; ///< Below 1: as the device likes.
    bool mRunInBackground = true;
    int mIndicatorSec = 3;
    int mTimeOutSec = 10;
    std::string mSubtitlesPath;
    std::string mSubtitlesOpening;
    std::string mGoogleStoreURL;
    std::string mAPPStoreURL;
    std::string mOfficialPageURL;
    std::string mSigningKey;

    std::optional<game::DomainInfo> mDomainInfo;
    std::string mResource;
    bool mAppReview = true;
    int mWebRequestTimeOut = 0;
};

} // namespace game
