/*
 * Feeds each tick's input events to a line editor while this field has the focus, and shows the
 * editor's text, caret and composition through a label and two widgets. At most one field has the
 * focus, and taking it makes the one before give it up. The text lives in the editor alone, so
 * what changes it must call Show, and then TellChange if others are to know. LateUpdate also lays
 * the line out anew when the fonts have changed, reports the typing place to the application and
 * blinks the caret.
 */
#include "engine/ui/TextField.h"

#include "engine/core/Describe.h"
#include "engine/device/Application.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/text/Fonts.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/Panel.h"

namespace engine {
namespace {

constexpr double kBlinkSeconds = 0.5;

TextField* gFocused = nullptr; ///< It clears this when it ceases to run.

} // namespace

DESCRIBE(TextField) {
    type.Field("limit", &TextField::mLimit);
    type.Field("call", &TextField::mCall);
    type.Field("label", &TextField::mLabel);
    type.Field("placeholder", &TextField::mPlaceholder).Optional();
    type.Field("caret", &TextField::mCaret).Optional();
    type.Field("underline", &TextField::mUnderline).Optional();
    OPERATION(Focus);
    OPERATION(Submit);
}

TextField* TextField::Focused() {
    return gFocused;
}

void TextField::OnCreated() {
    Object().GetOrAdd<HitBox>();
    SetLimit(mLimit);
}

void TextField::OnDeactivated() {
    Picture::OnDeactivated();
    Unfocus();
}

void TextField::SetText(std::string_view text, Notify notify) {
    const std::string before = Text();
    mEditor.SetLimit(std::max(mLimit, 0));
    if (mTellingChange) mEditor.Correct(text);
    else mEditor.SetText(text);
    Show();
    if (Text() != before && notify == Notify::Yes) TellChange();
}

void TextField::SetLimit(int limit) {
    mLimit = limit;
    // A negative limit reaches the editor as 0, which means none.
    mEditor.SetLimit(std::max(limit, 0));
    Show();
}

void TextField::Focus() {
    if (!IsRunning()) return;
    if (gFocused && gFocused != this) gFocused->Unfocus();
    gFocused = this;
    Input::Get().SetTyping(true);
    Show();
}

void TextField::Unfocus() {
    if (gFocused != this) return;
    // Cleared before Show, which then hides the caret, and before listeners are told, so that one
    // of them may focus a field again.
    gFocused = nullptr;
    Input::Get().SetTyping(false);
    // Asked before the composition is finished: only if one was under way does giving up the focus
    // tell of a change.
    const bool composing = !mEditor.Composition().empty();
    mEditor.FinishComposition();
    Show();
    if (composing) TellChange();
}

void TextField::Submit() {
    // The change told by Unfocus, the call and the listeners may all lead back here; a second
    // submit is ignored until the first is done.
    if (std::exchange(mSubmitting, true)) return;
    Unfocus();
    mCall();
    onSubmit.Tell();
    mSubmitting = false;
}

void TextField::TellChange() {
    // A listener that corrects the text comes back here through SetText. The flag stops it, so a
    // change is told once and doesn't go round in circles.
    if (std::exchange(mTellingChange, true)) return;
    onChange.Tell();
    mTellingChange = false;
}

void TextField::OnClick(const Touch& touch) {
    if (mLabel) mEditor.MoveCaret(mLabel->Layout().OffsetAt(TouchRouter::PointIn(mLabel->Object(), touch.position)));
    Focus();
}

void TextField::LateUpdate() {
    for (const InputEvent& event : Input::Get().Events()) {
        // The focus is checked for each event, since an earlier one in the same tick may have
        // taken it away.
        if (gFocused == this) Apply(event);
    }
    if (gFocused == this && mShownInFonts != Fonts::Get().Revision()) Show();
    if (gFocused == this) TellTyping();
    const double idle = Clock::Get().Now(Time::Real) - mLastShown;
    // Idle time starts at the last Show, so the caret stays lit for half a second after a key. At
    // 0.7 seconds it is dark, at 1.2 lit again.
    if (mCaret) mCaret->SetAlpha(gFocused == this && std::fmod(idle, 2 * kBlinkSeconds) < kBlinkSeconds ? 1 : 0);
}

void TextField::TellTyping() const {
    Application& application = Application::Get();
    application.typedLine = mEditor.Text();
    application.typedCaret = mEditor.Caret();
    const Camera* camera = TouchRouter::FindCamera();
    if (!camera) return;
    // From where the composition begins to the field's end.
    Rect place = WorldBounds();
    if (mLabel) {
        const Vec2 start = mLabel->Object().ToWorld().Point(mLabel->Layout().CaretAt(mEditor.Caret()).min);
        place.min.x = std::clamp(start.x, place.min.x, place.max.x);
    }
    application.typingPlace = {camera->WorldToScreen(place.min), camera->WorldToScreen(place.max)};
}

void TextField::Apply(const InputEvent& event) {
    using enum InputEvent::Kind;
    if (event.kind == Press && TouchRouter::TopmostAt(event.position) != Object().Find<HitBox>()) return Unfocus();
    if (event.kind != Key && event.kind != Text && event.kind != Composition && event.kind != Line) return;
    if (event.key == Key::Back) return Unfocus();

    const LineEditor::Outcome outcome = mEditor.Apply(event);
    // Shown whatever the outcome, as the caret may have moved without a change, and before
    // listeners run, so that they find the field up to date.
    Show();
    if (outcome == LineEditor::Outcome::Changed) TellChange();
    if (outcome == LineEditor::Outcome::Submitted) Submit();
}

void TextField::Show() {
    mLastShown = Clock::Get().Now(Time::Real);
    mShownInFonts = Fonts::Get().Revision();
    if (!mLabel) return;
    // Otherwise typed text that looks like markup would be read as such and not shown as it
    // stands.
    mLabel->Format().markup = false;
    mLabel->SetText(mEditor.ShownText());
    if (mPlaceholder) mPlaceholder->SetEnabled(mLabel->Text().empty());

    const Rect caret = mLabel->Layout().CaretAt(mEditor.ShownCaret());
    if (mCaret) {
        mCaret->Object().SetPosition(caret.Center());
        mCaret->SetAlpha(gFocused == this ? 1 : 0);
    }
    if (mUnderline) {
        // The composition reaches from the editor's own caret to the shown one, and the underline
        // spans just that.
        const float start = mLabel->Layout().CaretAt(mEditor.Caret()).min.x;
        mUnderline->SetWidth(caret.min.x - start);
        mUnderline->Object().SetPosition({(start + caret.min.x) / 2, caret.min.y});
        mUnderline->SetEnabled(!mEditor.Composition().empty());
    }
    KeepInView(gFocused == this ? caret.min.x : 0);
}

void TextField::KeepInView(float caret) {
    const Panel* view = mLabel->GetPanel();
    SceneObject& line = mLabel->Object();
    // The clip region and the line's position can be compared only if the line is a direct child
    // of the panel.
    if (!view || line.Parent() != &view->Object()) return;
    // The line begins at the left edge, and moves out there only as far as it is too long.
    const float room = view->ClipRegion().Size().x - 2 * view->Softness().x;
    const float left = view->ClipRegion().min.x + view->Softness().x;
    // Moves no further than the caret needs. With room for 300, a caret at 350 shifts the line by
    // 50; going back to 100 it is still in view, so the shift stays 50.
    const float shift = std::clamp(left - line.Position().x, caret - std::max(room, 0.0f), caret);
    line.SetPosition(
        {left - std::clamp(shift, 0.0f, std::max(mLabel->PrintedSize().x - room, 0.0f)), line.Position().y});
}

} // namespace engine
