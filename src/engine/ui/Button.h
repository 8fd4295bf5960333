#pragma once

#include "engine/motion/Tween.h"
#include "engine/scene/Call.h"
#include "engine/ui/Label.h"
#include "engine/ui/Listeners.h"
#include "engine/ui/Picture.h"
#include "engine/ui/TouchRouter.h"

namespace engine {

NAMED_ENUM(ButtonState, Normal = 0, Pressed = 2, Disabled = 3);

/// A picture that can be tapped: `<Button use="common/button_green" text="Play" size="400,140" call="Play"/>`
/// It brings its own hit box. Without a sprite it is an unseen place to tap.
class Button : public Picture, public TouchListener {
    // Fields: call, interactable, cooldown; pressedSprite, pressedColor, pressedScale, pressCurve, pressSeconds,
    // releaseCurve, releaseSeconds; content, sink; disabledSprite, disabledColor, disabledOutline; label, text.
    COMPONENT(Button, Picture); // Operations: Click.

public:
    /// The one whose click is being told; else null.
    static Button* Current();

    /// Otherwise it looks disabled, and touches end on it without effect.
    bool IsInteractable() const { return mInteractable; }
    void SetInteractable(bool interactable);
    ButtonState State() const;
    HitBox& GetHitBox() const;
    /// Null if it has none.
    Label* GetLabel() const { return mLabel.Get(); }

    /// What a tap does: its call, then `onClick`.
    virtual void Click();
    /// Drops the call that the template gave it, for code that takes the click over.
    void ClearCall() { mCall = {}; }

    Listeners<> onClick;

protected:
    void OnCreated() override;
    void OnDeactivated() override;
    Source GetSource() const override;
    const Texture* Fill(std::vector<Vertex>& quads, Color color) override;

    void OnPress(const Touch&) override;
    void OnDrag(const Touch&) override { SetPressed(false); }
    void OnRelease(const Touch&) override { SetPressed(false); }
    void OnClick(const Touch&) override;

private:
    void SetPressed(bool pressed);
    void Squash();
    void ShowInteractable();

    Call mCall;
    bool mInteractable = true;
    float mCooldown = kDoubleTapSeconds; ///< A press so soon after a click is its echo, and clicks nothing.

    Asset<Sprite> mPressedSprite;
    Color mPressedColor;
    Vec2 mPressedScale{1, 1};
    Curve mPressCurve;
    float mPressSeconds = 0;
    Curve mReleaseCurve;
    float mReleaseSeconds = 0;
    Link<SceneObject> mContent; ///< What lies on its face, and goes down with that by `mSink`.
    float mSink = 0;

    Asset<Sprite> mDisabledSprite;
    Color mDisabledColor;
    Color mDisabledOutline = kTransparent; ///< Of its label.
    Link<Label> mLabel;
    std::string mText; ///< For its label, to begin with.

    bool mPressed = false;
    bool mPressIsEcho = false;
    std::optional<Vec2> mRestScale; ///< While it is squashed.
    Tween mSquash;
    Deadline mReady;
};

} // namespace engine
