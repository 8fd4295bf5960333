/*
 * Puts up the splash picture from a built-in prefab, and on `End` finds that window by its type
 * and fades it over one second of game time before closing it.
 */
#include "app/scenes/UIWindowSplash.h"

#include "engine/core/Describe.h"
#include "engine/scene/Prefab.h"
#include "engine/scene/World.h"
#include "engine/ui/BasicPicture.h"
#include "engine/ui/Panel.h"
#include "engine/ui/UIRoot.h"

namespace game {
namespace {

// Slow at both ends: 0.25 gives about 0.03 and 0.75 about 0.97, and the halves meet at 0.5.
float QuarticInOut(float t) {
    return t < 0.5f ? 8 * std::pow(t, 4.0f) : 1 - 8 * std::pow(t - 1, 4.0f);
}

} // namespace

DESCRIBE(UIWindowSplash) {
    FIELD(mPicture);
    FIELD(mCurrentPanel);
}

void UIWindowSplash::Show() {
    const SceneObject* splash = Instantiate("builtin/templates/ui/splash.prefab", &UIRoot::Get().Object());
    // All else loads while this picture stands.
    if (!splash) return;
    for (const auto* picture : splash->FindAllBelow<BasicPicture>(Inactive::Skip)) picture->UploadEarly();
}

void UIWindowSplash::End() {
    auto* splash = World::Get().FindFirst<UIWindowSplash>(Inactive::Skip);
    if (!splash) return;
    splash->mPicture->SetActive(false);
    splash->StopAllRoutines();
    splash->StartRoutine(splash->FadeAway());
}

Routine UIWindowSplash::FadeAway() {
    for (float secondsLeft = 1; secondsLeft > 0;) {
        co_await NextFrame();
        // The seconds left double as the curve's input and must stop at 0, since a negative value
        // would raise the alpha again.
        secondsLeft = std::max(0.0f, secondsLeft - Clock::Get().Delta(Time::Game));
        mCurrentPanel->SetAlpha(QuarticInOut(secondsLeft));
    }
    Close();
}

} // namespace game
