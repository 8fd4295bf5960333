/*
 * Registers the ad windows as samples, one of them twice: as it opens, and again with
 * kUntilWatched, for its look once the countdown is over.
 */
#include "app/standins/AdStandIn.h"
#include "gallery/WindowSamples.h"
#include "game/ads/UIAdLoadingPopup.h"

namespace gallery {
namespace {

using namespace game;

constexpr float kUntilWatched = 5.5f;

// clang-format off
const WindowSamples kSamples("Ads", {
    {"UIAdStandIn", "counting down", BackKey::Closes, [] { Open<UIAdStandIn>(); }},
    {"UIAdStandIn", "watched", BackKey::Closes, [] { Open<UIAdStandIn>(); }, kUntilWatched},
    {"UIAdLoadingPopup", "", BackKey::HandsOn, [] { Open<UIAdLoadingPopup>(); }},
});
// clang-format on

} // namespace
} // namespace gallery
