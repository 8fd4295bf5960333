#pragma once

#include "engine/core/Enum.h"
#include "engine/core/Routine.h"
#include "game/ads/AdNetwork.h"
#include "game/ui/windows/UIBasePopup.h"

#include <set>

namespace engine {
class Label;
class TexturePicture;
} // namespace engine

namespace game {

/// How the stand-in answers: `./play --ads Throttled`.
NAMED_ENUM(AdStandInMode, Fills, NoAds, Throttled, PlayFails, Expires, NeverAnswers);

/// A desktop has no advertisements. This network shows a card of our own, or fails in the way that it is told to.
class AdStandIn final : public AdNetwork, public Referable {
public:
    /// Two rewarded units, and no banner: a banner would show from the first stage on.
    static AdUnits UsualUnits();

    explicit AdStandIn(AdStandInMode mode, AdUnits units = UsualUnits()) : mMode(mode), mUnits(std::move(units)) {}

    void SetMode(AdStandInMode mode) { mMode = mode; }
    bool IsBannerShown() const { return mIsBannerShown; }

    const AdUnits& Units() const override { return mUnits; }
    void Start(Reporter reporter) override;
    void Load(const std::string& unit) override { mRoutines.Start(LoadRoutine(unit)); }
    bool IsReady(const std::string& unit) const override { return mReady.contains(unit); }
    void Show(const std::string& unit) override;
    void HideBanner() override { mIsBannerShown = false; }
    void Destroy(const std::string& unit) override;

private:
    Routine LoadRoutine(std::string unit);

    AdStandInMode mMode;
    AdUnits mUnits;
    Reporter mReporter;
    std::set<std::string> mReady;
    bool mIsBannerShown = false;
    Ref<UIBasePopup> mCard;
    RoutineOwner mRoutines;
};

/// The stand-in's card. Game time stands still while it shows, as if the app had left the screen.
class UIAdStandIn : public UIBasePopup {
    COMPONENT(UIAdStandIn, UIBasePopup);

public:
    /// Runs once as the card goes, however it goes.
    void SetLeaveCallback(std::function<void(bool wasWatched)> onLeave) { mOnLeave = std::move(onLeave); }

    void SetInfo(const IUIInfoData& data) override;
    void Close() override;
    bool IgnoreBanner() const override { return true; }
    void Update() override;
    void OnDeactivated() override;

private:
    void ShowCountdown();
    void Leave();

    Link<TexturePicture> mPicture;
    Link<Label> mCountdown;
    Link<SceneObject> mWhileWaiting;
    Link<SceneObject> mWhenWatched;

    double mWatchedAt = 0; ///< In real time.
    std::function<void(bool)> mOnLeave;
};

} // namespace game
