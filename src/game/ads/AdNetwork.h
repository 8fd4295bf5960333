#pragma once

#include <functional>
#include <string>
#include <vector>

namespace game {

/// The ids under which the network knows this game's places for advertisements. An empty id is a place that isn't used.
struct AdUnits {
    std::string banner;
    std::string interstitial;
    /// One is always kept in reserve, so with fewer than two none is ever requested.
    std::vector<std::string> rewarded;
};

struct AdReport {
    enum class Kind { Started, Loaded, LoadFailed, Expired, Shown, Clicked, PlayFailed, Rewarded, Closed, LeftApp };

    Kind kind = Kind::Started;
    std::string unit;
    std::string error; ///< Why a load failed, in the network's words.
};

/// The service that brings advertisements. `AdManager::Initialize` takes one.
class AdNetwork {
public:
    static constexpr std::string_view kNoAdsFound = "No ads found.";
    static constexpr std::string_view kThrottled = "Too many failed requests have been made. Please try again later.";

    /// Any thread may call it, for as long as the network lives.
    using Reporter = std::function<void(AdReport)>;

    virtual ~AdNetwork() = default;

    virtual const AdUnits& Units() const = 0;
    /// Nothing else may be asked of it before it has reported `Started`.
    virtual void Start(Reporter reporter) = 0;
    /// A banner is 320 x 50 at the bottom of the screen, and shows as soon as it has loaded.
    virtual void Load(const std::string& unit) = 0;
    virtual bool IsReady(const std::string& unit) const = 0;
    virtual void Show(const std::string& unit) = 0;
    virtual void HideBanner() = 0;
    virtual void Destroy(const std::string& unit) = 0;
};

} // namespace game
