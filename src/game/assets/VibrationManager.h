#pragma once

#include "game/frame/Singleton.h"

namespace game {

enum class HapticKind { Selection, Success, Warning, Failure, LightImpact, MediumImpact, HeavyImpact };

/// What the hand feels, if the player wants that. On a desktop a game pad rumbles.
class VibrationManager : public Singleton<VibrationManager> {
public:
    static bool IsVibrate();
    static void SetVibrate(bool on);

    /// One plain buzz, longer than any pulse.
    static void Vibrate();
    /// `delay` is game time. The setting counts as it is now, not as it is after the wait.
    static void Haptic(HapticKind kind, float delay = 0);

    static void TriggerVibrate() { Vibrate(); }
    static void TriggerSelection() { Haptic(HapticKind::Selection); }
    static void TriggerSuccess() { Haptic(HapticKind::Success); }
    static void TriggerWarning() { Haptic(HapticKind::Warning); }
    static void TriggerFailure() { Haptic(HapticKind::Failure); }
    static void TriggerLightImpact() { Haptic(HapticKind::LightImpact); }
    static void TriggerMediumImpact() { Haptic(HapticKind::MediumImpact); }
    static void TriggerHeavyImpact() { Haptic(HapticKind::HeavyImpact); }
};

} // namespace game
