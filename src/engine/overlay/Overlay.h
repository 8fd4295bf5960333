#pragma once

#include "engine/core/Color.h"
#include "engine/device/Input.h"
#include "engine/overlay/OverlayFont.h"
#include "engine/scene/Component.h"
#include "engine/text/ShownWords.h"

struct ImGuiContext;

namespace engine {

class Painter;

constexpr Color kOverlayPlum = Color::Rgb(0x4b3450);
constexpr Color kOverlayCream = Color::Rgb(0xfff1d9);

/// Labels and buttons for developers, over everything else. Its measures are pixels from the screen's *top* left.
/// A touch that begins on one of its buttons or panels never reaches the game.
///
///     Overlay::Open().Add(*this, [this] { if (Overlay::Get().Button(area, "Win")) Win(); });
class Overlay : public Component, public Service<Overlay> {
public:
    /// Makes it on first use; it then lasts as long as the engine.
    static Overlay& Open();
    Overlay();
    ~Overlay() override;

    /// `pass` says what is shown, at the end of every tick while `owner` lives. It may be repeated within a tick,
    /// so it changes things only in answer to a button or to the keyboard.
    void Add(Referable& owner, std::function<void()> pass);

    // Within a pass.

    /// Grows up and to the right from `lowerLeft`. Touches go through it.
    void Label(Vec2 lowerLeft, std::string_view text);
    /// True once for each tap.
    bool Button(const Rect& area, const char* text);
    /// What was typed since the last pass. For as long as some pass asks, the game gets no keys.
    std::span<const InputEvent> TakeKeyboard();

    // Within a pass, for panels that use Dear ImGui themselves.

    /// A window without frame that catches touches; close it with `ImGui::End`.
    void BeginPanel(const char* id, const Rect& area);
    /// Every text goes through here, so that the font gets its letters and scripts can find it.
    void Note(std::string_view text, const Rect& area);
    /// For what Dear ImGui only gets right in its next frame, such as scrolling to a new line.
    void RepeatPass() { mRepeatPass = true; }

    /// The words that it shows, in the order in which they were drawn.
    std::vector<ShownWords> Words() const;

    void OnCreated() override;
    void OnDestroyed() override;
    void LateUpdate() override;

private:
    struct Pass {
        Ref<Referable> owner;
        std::function<void()> run;
    };
    struct Noted {
        size_t length = 0; ///< Of its stretch of `mNotedText`.
        Vec2 middle;
    };

    bool Intercept(const InputEvent& event);
    bool InterceptTouch(const InputEvent& event);
    bool Covers(Vec2 screenPoint) const;
    void RunPasses();
    void Paint(Painter& painter);

    ImGuiContext* mContext;
    OverlayFont mFont;
    std::deque<Pass> mPasses; ///< A pass may add another.
    bool mRepeatPass = false;

    // What the last pass has shown.
    std::vector<Rect> mCovered;
    std::vector<Noted> mNoted;
    std::string mNotedText;
    bool mHasKeyboard = false;

    bool mGameWasTyping = false;  ///< When the keyboard was taken from it.
    std::vector<int> mOwnTouches; ///< The first of them works the buttons.
    std::vector<InputEvent> mTyped;
};

} // namespace engine
