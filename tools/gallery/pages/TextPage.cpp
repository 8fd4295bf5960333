#include "engine/core/Clock.h"
#include "engine/core/Describe.h"
#include "engine/render/Camera.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/text/LineEditor.h"
#include "engine/text/TextRenderer.h"
#include "engine/text/Unicode.h"
#include "engine/ui/TouchRouter.h"

namespace gallery {

using namespace engine;

namespace {

constexpr size_t kMostLetters = 40;
constexpr double kBlinkSeconds = 0.5;
constexpr float kCaretWidth = 4;

} // namespace

/// Keeps the line that one can type into. A tap on a language writes its name there.
class TextPage : public Component, public TouchListener {
    COMPONENT(TextPage, Component);

public:
    void OnCreated() override {
        mEditor.SetLimit(kMostLetters);
        Show();
    }

    void OnDeactivated() override { Input::Get().SetTyping(false); }

    void OnClick(const Touch& touch) override {
        const Vec2 point = Camera::All().back()->ScreenToWorld(touch.position);
        mEditor.MoveCaret(mTyped->Layout().OffsetAt(mTyped->Object().ToWorld().Inverse().Point(point)));
        Input::Get().SetTyping(true);
        Show();
    }

    // Late, so that the Escape that ends the typing doesn't end the gallery too.
    void LateUpdate() override {
        Input& input = Input::Get();
        for (const InputEvent& event : input.Events()) {
            if (input.IsTyping()) Edit(event);
        }
        const double idle = Clock::Get().Now(Time::Real) - mLastShown;
        mCaret->SetEnabled(input.IsTyping() && std::fmod(idle, 2 * kBlinkSeconds) < kBlinkSeconds);
    }

private:
    void Write(const std::string& words) {
        mEditor.FinishComposition();
        mEditor.SetText(words + " ");
        Input::Get().SetTyping(true);
        Show();
    }

    void Edit(const InputEvent& event) {
        using enum InputEvent::Kind;
        if (event.kind != Key && event.kind != Text && event.kind != Composition) return;
        if (mEditor.Apply(event) == LineEditor::Outcome::Submitted || event.key == Key::Back) {
            mEditor.FinishComposition();
            Input::Get().SetTyping(false);
        }
        Show();
    }

    void Show() {
        mTyped->SetText(mEditor.ShownText());
        mHint->SetEnabled(mTyped->Text().empty());
        mCount->SetText(fmt::format("{} / {}", CountLetters(mTyped->Text()), kMostLetters));

        const Rect caret = mTyped->Layout().CaretAt(mEditor.ShownCaret());
        mCaret->Object().SetPosition(caret.Center());
        mCaret->SetSize({kCaretWidth, caret.Size().y});
        mLastShown = Clock::Get().Now(Time::Real);
    }

    Link<TextRenderer> mTyped;
    Link<TextRenderer> mHint;
    Link<TextRenderer> mCount;
    Link<SpriteRenderer> mCaret;
    LineEditor mEditor;
    double mLastShown = 0;
};

DESCRIBE(TextPage) {
    FIELD(mTyped);
    FIELD(mHint);
    FIELD(mCount);
    FIELD(mCaret);
    OPERATION(Write);
}

} // namespace gallery
