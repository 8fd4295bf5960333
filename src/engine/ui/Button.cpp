/*
 * Turns touches into a pressed look and into clicks. OnPress decides whether the touch may click
 * at all, SetPressed keeps the state that GetSource and Fill draw from, and OnClick passes an
 * accepted tap on to Click. Click can also be called directly, which skips the cooldown but not
 * the check for being interactable.
 */
#include "engine/ui/Button.h"

#include "engine/core/Describe.h"
#include "engine/motion/Tweens.h"
#include "engine/render/Sprite.h"
#include "engine/ui/HitBox.h"

namespace engine {
namespace {

Button* gCurrent = nullptr;

} // namespace

DESCRIBE(Button) {
    type.Field("call", &Button::mCall);
    type.Field("interactable", &Button::mInteractable);
    type.Field("cooldown", &Button::mCooldown);
    type.Field("pressedSprite", &Button::mPressedSprite);
    type.Field("pressedColor", &Button::mPressedColor);
    type.Field("pressedScale", &Button::mPressedScale);
    type.Field("pressCurve", &Button::mPressCurve);
    type.Field("pressSeconds", &Button::mPressSeconds);
    type.Field("releaseCurve", &Button::mReleaseCurve);
    type.Field("releaseSeconds", &Button::mReleaseSeconds);
    type.Field("content", &Button::mContent).Optional();
    type.Field("sink", &Button::mSink);
    type.Field("disabledSprite", &Button::mDisabledSprite);
    type.Field("disabledColor", &Button::mDisabledColor);
    type.Field("disabledOutline", &Button::mDisabledOutline);
    type.Field("label", &Button::mLabel).Optional();
    type.Field("text", &Button::mText);
    OPERATION(Click);
}

Button* Button::Current() {
    return gCurrent;
}

void Button::OnCreated() {
    GetHitBox();
    // Text that the label already has wins over the button's own.
    if (mLabel && mLabel->Text().empty()) mLabel->SetText(mText);
    ShowInteractable();
}

void Button::OnDeactivated() {
    Picture::OnDeactivated();
    // May start a release tween, so the tween is killed only after this.
    SetPressed(false);
    mSquash.Kill(Completion::Run);
}

HitBox& Button::GetHitBox() const {
    return Object().GetOrAdd<HitBox>();
}

ButtonState Button::State() const {
    if (!mInteractable) return ButtonState::Disabled;
    return mPressed ? ButtonState::Pressed : ButtonState::Normal;
}

void Button::SetInteractable(bool interactable) {
    Change(mInteractable, interactable);
    // A button switched off under a finger has to come up first. Fill relies on this: a disabled
    // button is never pressed.
    if (!interactable) SetPressed(false);
    ShowInteractable();
}

void Button::ShowInteractable() {
    if (mLabel) mLabel->CoverOutline(mInteractable ? kTransparent : mDisabledOutline);
}

void Button::OnPress(const Touch&) {
    // Judged when the finger goes down, not when it lifts. With a cooldown of 0.5 seconds, a press
    // 0.4 seconds after a click stays an echo even if it is released at 0.7. It still looks
    // pressed.
    mPressIsEcho = !Clock::Get().Reached(mReady);
    SetPressed(mInteractable);
}

void Button::OnClick(const Touch&) {
    if (!mInteractable || mPressIsEcho) return;
    mReady = Clock::Get().After(mCooldown, Time::Real);
    Click();
}

void Button::Click() {
    if (!mInteractable) return;
    // A call may click another button in turn; the outer one is current again after that.
    Button* const outer = std::exchange(gCurrent, this);
    mCall();
    onClick.Tell();
    gCurrent = outer;
}

void Button::SetPressed(bool pressed) {
    // The content is moved by a relative step, so a repeated call must not get through, or it
    // would sink twice.
    if (pressed == mPressed) return;
    Change(mPressed, pressed);
    if (mContent) mContent->SetPosition(mContent->Position() + Vec2{0, pressed ? -mSink : mSink});
    if (mPressedScale != Vec2{1, 1}) Squash();
}

void Button::Squash() {
    // Kept from the first press until a release has run to its end. A press during the release
    // would otherwise take the half-restored scale for the resting one, and the button would
    // shrink a little with each quick tap.
    if (!mRestScale) mRestScale = Object().Scale();
    const Vec2 from = Object().Scale();
    const Vec2 to = mPressed ? *mRestScale * mPressedScale : *mRestScale;
    const float seconds = mPressed ? mPressSeconds : mReleaseSeconds;
    const Curve& curve = mPressed ? mPressCurve : mReleaseCurve;
    const auto show = [this](Vec2 scale) { Object().SetScale(scale); };

    mSquash.Kill();
    mSquash = TweenValue(*this, from, to, seconds, show).With(curve).In(Time::Real).Then([this] {
        // Forgetting it at rest lets the next press start from whatever scale the object has been
        // given by then.
        if (!mPressed) mRestScale.reset();
    });
    // A tween starts in the next tick, but a touch is answered in its own.
    if (mPressed) show(Lerp(from, to, curve.At(kTickSeconds / std::max(seconds, kTickSeconds))));
}

BasicPicture::Source Button::GetSource() const {
    if (State() == ButtonState::Pressed && mPressedSprite) return SourceOf(mPressedSprite.get());
    // Without a sprite for the state the normal one is shown, and only the colour in Fill tells
    // the difference.
    if (State() == ButtonState::Disabled && mDisabledSprite) return SourceOf(mDisabledSprite.get());
    return Picture::GetSource();
}

const Texture* Button::Fill(std::vector<Vertex>& quads, Color color) {
    if (State() != ButtonState::Normal) color = color * (mPressed ? mPressedColor : mDisabledColor);
    return Picture::Fill(quads, color);
}

} // namespace engine
