/*
 * Counts letters up in Update and passes the whole part on as the label's letter limit, until the
 * text is out.
 */
#include "engine/ui/Typewriter.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"

namespace engine {

DESCRIBE(Typewriter) {
    type.Field("speed", &Typewriter::mSpeed);
    OPERATION(Restart);
    OPERATION(Finish);
}

void Typewriter::CheckTemplate(std::vector<std::string>& complaints) const {
    if (!Object().Find<Label>()) complaints.emplace_back("a Typewriter needs a Label on its object.");
}

void Typewriter::ShowLetters(size_t count) const {
    if (Label* label = Object().Find<Label>()) label->SetLetterLimit(count);
}

void Typewriter::Restart() {
    SetEnabled(true);
    mTyping = true;
    mLetters = 0;
    ShowLetters(0);
}

void Typewriter::Finish() {
    // The flag falls before onFinished tells, so a second call does nothing and a listener may
    // call Restart.
    if (!std::exchange(mTyping, false)) return;
    ShowLetters(kAllLetters);
    onFinished.Tell();
}

void Typewriter::OnDeactivated() {
    // Stopped from outside, it leaves the text fully visible and tells nobody.
    mTyping = false;
    ShowLetters(kAllLetters);
}

void Typewriter::Update() {
    if (!mTyping) return;
    mLetters += mSpeed * kTickSeconds;
    const Label* label = Object().Find<Label>();
    // The count is read anew each tick. An empty text or a speed of 0 finishes at the first
    // Update.
    if (!label || mSpeed <= 0 || mLetters >= static_cast<float>(label->Layout().LetterCount())) Finish();
    else ShowLetters(static_cast<size_t>(mLetters));
}

} // namespace engine
