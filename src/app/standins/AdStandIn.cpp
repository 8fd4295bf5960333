/*
 * Acts as an advertising network without any advertisements. Load waits a moment and then marks
 * the unit as ready or reports a failure, as the mode demands; Show uses that unit up and opens a
 * card, whose leave callback reports the end. All answers go through the reporter, so Start must
 * come first. The card stops event time and counts down in real time until it is left.
 */
#include "app/standins/AdStandIn.h"

#include "engine/core/Describe.h"
#include "engine/render/Texture.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/ads/AdManager.h"
#include "game/frame/TimeManager.h"
#include "game/packages/ResourcesManager.h"
#include "game/ui/windows/UIIndicator.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

using enum AdReport::Kind;

constexpr float kSecondsToLoad = 0.3f;
constexpr double kSecondsToWatch = 5;
constexpr int kPictures = 4;

/// The game expects to hear that the app is back on the screen. Here it never left, and the player's own next return
/// must not be taken for that one.
void ReturnToGame() {
    AdManager::Instance()->ResetRewardedAdFlag();
}

} // namespace

AdUnits AdStandIn::UsualUnits() {
    return {.interstitial = "between-stages", .rewarded = {"rewarded-1", "rewarded-2"}};
}

void AdStandIn::Start(Reporter reporter) {
    mReporter = std::move(reporter);
    mReporter({Started});
}

Routine AdStandIn::LoadRoutine(std::string unit) {
    // The mode is read only after the wait, so a change by SetMode meanwhile decides the answer.
    co_await Seconds(kSecondsToLoad, Time::Real);
    using enum AdStandInMode;
    if (mMode == NeverAnswers) co_return;
    if (mMode == NoAds) co_return mReporter({LoadFailed, unit, std::string(kNoAdsFound)});
    if (mMode == Throttled) co_return mReporter({LoadFailed, unit, std::string(kThrottled)});
    if (mMode == Expires) co_return mReporter({Expired, unit});
    mReady.insert(unit);
    // A banner appears as soon as it is loaded; other units wait for Show.
    if (unit == mUnits.banner) mIsBannerShown = true;
    mReporter({Loaded, unit});
}

void AdStandIn::Show(const std::string& unit) {
    if (unit == mUnits.banner) {
        mIsBannerShown = IsReady(unit);
        return;
    }
    // The unit is erased before the mode is looked at, so even a failed play uses it up and it
    // needs a new Load.
    const bool plays = mReady.erase(unit) > 0 && mMode != AdStandInMode::PlayFails;
    if (mMode == AdStandInMode::NeverAnswers) return;
    auto* card = plays ? UIManager::Instance()->OpenModalWindow<UIAdStandIn>() : nullptr;
    // Reached when the unit wasn't ready, when the mode forbids playing, and when no window could
    // be opened.
    if (!card) {
        ReturnToGame();
        return mReporter({PlayFailed, unit});
    }

    // A real network covers the game with its own screen. The card lies beneath the indicator, which takes all taps.
    UIIndicator::SetIndicator(false);
    mCard = card;
    // The card can outlive this network, hence the Ref that is checked first. A reward is reported
    // before the closing, and an interstitial never earns one.
    card->SetLeaveCallback([self = Ref(*this), unit](bool wasWatched) {
        if (!self) return;
        ReturnToGame();
        if (wasWatched && unit != self->mUnits.interstitial) self->mReporter({Rewarded, unit});
        self->mReporter({Closed, unit});
    });
    mReporter({Shown, unit});
}

void AdStandIn::Destroy(const std::string& unit) {
    mReady.erase(unit);
    if (unit == mUnits.banner) HideBanner();
    else if (mCard && !mCard->IsClose()) mCard->Close();
}

DESCRIBE(UIAdStandIn) {
    FIELD(mPicture);
    FIELD(mCountdown);
    FIELD(mWhileWaiting);
    FIELD(mWhenWatched);
}

void UIAdStandIn::SetInfo(const IUIInfoData& data) {
    // Gives 1 to 4: an Opening() of 5 leads to loading_02.
    const int picture = 1 + Opening() % kPictures;
    mPicture->SetTexture(ResourcesManager::LoadBundle<Texture>(fmt::format("images/loading/loading_{:02}", picture)));
    mWatchedAt = Clock::Get().Now(Time::Real) + kSecondsToWatch;
    TimeManager::Instance()->SetEventTimeScale(0);
    ShowCountdown();
    UIBasePopup::SetInfo(data);
}

void UIAdStandIn::Update() {
    if (!IsClose()) ShowCountdown();
}

void UIAdStandIn::ShowCountdown() {
    // Rounded up, so 4.2 seconds left show as 5, and the display changes over only when the full
    // time has passed.
    const int left = static_cast<int>(std::ceil(mWatchedAt - Clock::Get().Now(Time::Real)));
    mWhileWaiting->SetActive(left > 0);
    mWhenWatched->SetActive(left <= 0);
    if (left > 0) mCountdown->SetText(std::to_string(left));
}

void UIAdStandIn::Close() {
    Leave();
    UIBasePopup::Close();
}

void UIAdStandIn::OnDeactivated() {
    // Leave needs the TimeManager, so it is skipped once managers may no longer be made.
    if (MayMakeManagers()) Leave();
    UIBasePopup::OnDeactivated();
}

void UIAdStandIn::Leave() {
    TimeManager::Instance()->SetEventTimeScale(1);
    // The callback is taken out before it runs. Close and OnDeactivated can thus both come here,
    // and only the first finds it. Leaving after 3 of the 5 seconds passes false.
    if (const auto onLeave = std::exchange(mOnLeave, {})) onLeave(Clock::Get().Now(Time::Real) >= mWatchedAt);
}

} // namespace game
