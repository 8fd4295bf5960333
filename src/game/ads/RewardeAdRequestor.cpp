/*
 * Tracks one advertisement unit through loading and playing, driven by calls from its owner and by
 * the results handed to the On... methods. The loading and playing flags block new requests, and
 * the cool time set after a load decides when IsSleep is true again. The linked record receives
 * the reward of a play that ends without an error.
 */
#include "game/ads/RewardeAdRequestor.h"

#include "engine/core/Clock.h"
#include "game/ads/AdRecord.h"

namespace game {
namespace {

std::chrono::milliseconds PauseAfter(AdErrorType loadError) {
    using namespace std::chrono_literals;
    if (loadError == AdErrorType::TRY_AGAIN_LATER) return 180s;
    // A load that succeeded takes the 10 seconds too, as does any error not named here.
    return loadError == AdErrorType::NO_ADS_FOUND ? 60s : 10s;
}

/// On the clock that nobody can set.
int64_t Milliseconds() {
    return static_cast<int64_t>(Clock::Get().Uptime() * 1000);
}

} // namespace

RewardeAdRequestor::RewardeAdRequestor(AdNetwork& network, std::string unit)
    : mNetwork(&network), mUnit(std::move(unit)) {
    Stamp();
}

void RewardeAdRequestor::Stamp() {
    mLastRequestTime = Milliseconds();
}

bool RewardeAdRequestor::IsSleep() const {
    return !mRecord && mRequestCoolTime <= Milliseconds();
}

bool RewardeAdRequestor::Request(AdRecord& record) {
    if (!RequestForPreloading()) return false;
    // Linked only once the load was accepted, so a refused request leaves the earlier record in
    // place.
    mRecord = &record;
    return true;
}

bool RewardeAdRequestor::RequestForPreloading() {
    if (mIsLoading || mIsPlay) return false;
    // Set before Load, so that if the network answers within that call, OnLoadComplete has the
    // last word on the flag.
    mIsLoading = true;
    mNetwork->Load(mUnit);
    Stamp();
    return true;
}

void RewardeAdRequestor::PlayStart(AdRecord& record) {
    mRecord = &record;
    mIsPlay = true;
    mIsShown = false;
    mPlayError = AdErrorType::NONE;
    mNetwork->Show(mUnit);
    Stamp();
}

// A play that never showed is given up here: the unit would otherwise refuse every request for good.
void RewardeAdRequestor::UnlinkRecord() {
    mRecord = nullptr;
    mIsPlay = false;
    Stamp();
}

void RewardeAdRequestor::OnLoadComplete(AdErrorType error) {
    mIsLoading = false;
    Stamp();
    // Counted from the stamp just made: a load that finds no advertisements at 5000 sets 65000.
    mRequestCoolTime = mLastRequestTime + PauseAfter(error).count();
}

void RewardeAdRequestor::OnExpire() {
    mIsLoading = mIsPlay = false;
    mPlayError = AdErrorType::NONE;
    // 0 lies behind the clock, so no pause is left after an expiry.
    mRequestCoolTime = 0;
}

void RewardeAdRequestor::OnPlayComplete(AdErrorType error) {
    mPlayError = error;
    mIsPlay = false;
    if (error == AdErrorType::NONE && mRecord) mRecord->AddPlayReward();
    Stamp();
}

} // namespace game
