/*
 * Shows one text with a sound, holds it for 1.8 seconds between an opening and a closing tween,
 * and then hides itself.
 */
#include "app/stages/Note.h"

#include "engine/core/Describe.h"
#include "game/assets/SoundManager.h"
#include "game/frame/Motion.h"
#include "game/tables/GameTableManager.h"

namespace app {

using namespace game;

DESCRIBE(Note) {
    FIELD(mText);
}

void Note::Show(TextId text) {
    constexpr int kSound = 20005;
    mText->SetText(GameTableManager::GetText(text));
    SoundManager::PlaySound(kSound);
    // A `Stay` left from the note before would hide the new one too early.
    StopAllRoutines();
    Object().SetActive(true);
    StartRoutine(Stay());
}

Routine Note::Stay() {
    constexpr float kSecondsShown = 1.8f;
    using namespace motion;
    // The closing tween leaves the height at 0, so the scale is set anew each time.
    Object().SetScale(kWindowOpenScale);
    co_await TweenScale(Object(), {1, 1}, kWindowOpen.seconds).With(kWindowOpen.curve).Exclusive();
    co_await Seconds(kSecondsShown);
    co_await TweenScale(Object(), {kWindowClosedScale, 0}, kWindowClose.seconds).With(kWindowClose.curve);
    Hide();
}

} // namespace app
