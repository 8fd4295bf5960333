/*
 * Turns each request into a rumble, if the player's setting allows it, and leaves that as a wish
 * in the application object. A delayed pulse runs on a timer of the manager, so Haptic does
 * nothing without an instance, while Vibrate needs none.
 */
#include "game/assets/VibrationManager.h"

#include "engine/device/Application.h"
#include "engine/motion/Timers.h"
#include "game/frame/LocalPrefs.h"

namespace game {
namespace {

using Rumble = Application::Rumble;

constexpr Rumble kPlainVibration{1, 0.4f};

Rumble RumbleOf(HapticKind kind) {
    switch (kind) {
    case HapticKind::Selection: return {0.2f, 0.02f};
    case HapticKind::Success: return {0.5f, 0.12f};
    case HapticKind::Warning: return {0.6f, 0.16f};
    case HapticKind::Failure: return {0.8f, 0.24f};
    case HapticKind::LightImpact: return {0.3f, 0.04f};
    case HapticKind::MediumImpact: return {0.6f, 0.06f};
    case HapticKind::HeavyImpact: return {1, 0.09f};
    }
    return {};
}

/// Of several in one picture, the strongest is felt.
void Send(Rumble rumble) {
    std::optional<Rumble>& wish = Application::Get().rumble;
    // A strength of 0.5 after 0.6 is dropped. Of two equal ones the later wins, as with Warning
    // and MediumImpact, both 0.6.
    if (!wish || rumble.strength >= wish->strength) wish = rumble;
}

} // namespace

bool VibrationManager::IsVibrate() {
    return LocalPrefs::GetBoolFromKey(LocalPrefs::PREFS_SETTING_VIBRATE_ON, true);
}

void VibrationManager::SetVibrate(bool on) {
    if (on != IsVibrate()) LocalPrefs::SetBoolFromKey(LocalPrefs::PREFS_SETTING_VIBRATE_ON, on);
}

void VibrationManager::Vibrate() {
    if (IsVibrate()) Send(kPlainVibration);
}

void VibrationManager::Haptic(HapticKind kind, float delay) {
    VibrationManager* manager = Instance();
    if (!manager || !IsVibrate()) return;
    // The kind is captured by value, since a delayed pulse is sent after this call has returned.
    if (delay <= 0) Send(RumbleOf(kind));
    else CallLater(*manager, delay, Time::Game, [kind] { Send(RumbleOf(kind)); });
}

} // namespace game
