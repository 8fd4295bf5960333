#pragma once

#include "engine/scene/Call.h"
#include "engine/text/LineEditor.h"
#include "engine/ui/Label.h"
#include "engine/ui/Listeners.h"
#include "engine/ui/Picture.h"
#include "engine/ui/TouchRouter.h"

namespace engine {

/// A line that one types into: `<TextField use="common/field" limit="15" call="Rename"/>`
/// A tap gives it the keyboard; Enter, the back key and a touch elsewhere take that away. It brings its own hit box.
class TextField : public Picture, public TouchListener {
    // Fields: limit, call, label, placeholder, caret, underline.
    COMPONENT(TextField, Picture); // Operations: Focus, Submit.

public:
    /// The one that has the keyboard, or null.
    static TextField* Focused();

    /// The typed text, without what an input method is still putting together.
    const std::string& Text() const { return mEditor.Text(); }
    /// It is cleaned and cut like what is typed. Inside `onChange` it corrects that: it is not told again, and the
    /// caret stays.
    void SetText(std::string_view text, Notify notify = Notify::Yes);
    /// The most letters that it takes; 0 means no limit.
    int Limit() const { return mLimit; }
    void SetLimit(int limit);
    /// Shown while it is empty. Null if it has none.
    Label* Placeholder() const { return mPlaceholder.Get(); }

    void Focus();
    void Unfocus();
    /// What Enter does: it gives up the keyboard, makes its call, and tells `onSubmit`.
    void Submit();

    Listeners<> onChange;
    Listeners<> onSubmit;

protected:
    void OnCreated() override;
    void OnDeactivated() override;
    /// Late, so that all others see the back key that ends the typing while `Input::IsTyping` still holds.
    void LateUpdate() override;
    void OnFirstFrame() override { Show(); } // Its anchors have settled.
    void OnClick(const Touch& touch) override;

private:
    void Apply(const InputEvent& event);
    void TellChange();
    void Show();
    void KeepInView(float caret);
    void TellTyping() const;

    int mLimit = 0;
    Call mCall;
    Link<Label> mLabel; ///< Without a size, aligned left. It is moved sideways within its panel's clip region.
    Link<Label> mPlaceholder;
    Link<Widget> mCaret;     ///< A child of the label.
    Link<Widget> mUnderline; ///< Likewise; under a composition.

    LineEditor mEditor;
    bool mTellingChange = false;
    bool mSubmitting = false;
    double mLastShown = 0;
    uint32_t mShownInFonts = 0; ///< Their revision.
};

} // namespace engine
