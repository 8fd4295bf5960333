#pragma once

#include "game/frame/Fade.h"

#include <functional>

namespace game {

/// Darkens the whole screen and clears it again, in seconds of real time. Meanwhile it takes all taps and the back key.
///
/// A callback runs when the screen is dark. Asked for during another fade, one with a callback waits its turn and
/// one without is dropped. If the screen can't be darkened, the callback runs at once.
namespace UIFade {

/// It stays dark until `FadeIn`.
void FadeOut(std::function<void()> fadeOutCallBack, float duration, float startDelay = 0);
/// The same without the dark: the screen stays in sight, and only takes no taps.
void Hold(std::function<void()> fadeOutCallBack, float duration);
void FadeIn(float duration, float delayTillEnd = 0);
/// It stays dark for `delayTillEnd` seconds of game time. Each half waits for the start delay.
void FadeInOut(std::function<void()> fadeOutCallBack, float duration, float startDelay = 0, float delayTillEnd = 0);

/// Also true before the first fade.
bool FeadIsPlaying();
/// Whether a fade has ended so: `Out` while the screen stays dark, `None` once it has cleared.
bool IsFadeStateEnd(Fade state);

} // namespace UIFade
} // namespace game
