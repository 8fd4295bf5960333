#include "engine/device/Window.h"

#include "engine/Engine.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/browser/PageText.h"
#include "engine/device/Application.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/device/TickPacer.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/TextField.h"

#include <emscripten/em_js.h>
#include <emscripten/emscripten.h>
#include <emscripten/html5_webgl.h>

namespace engine {
namespace {

using Kind = InputEvent::Kind;

// clang-format off
EM_JS(void, OpenCanvas, (), { PageWindow.open(); });
EM_JS(int, CanvasWidth, (), { return PageWindow.canvas.width; });
EM_JS(int, CanvasHeight, (), { return PageWindow.canvas.height; });
EM_JS(float, NotchPixels, (), { return PageWindow.notch; });
EM_JS(float, SidePixels, (), { return PageWindow.sides; });
EM_JS(float, FootPixels, (), { return PageWindow.foot; });
/// Safari has none, and no browser knows of strength.
EM_JS(void, Vibrate, (float seconds), { if (navigator.vibrate) navigator.vibrate(1000 * seconds); });
EM_JS(void, RunPage, (), { PageWindow.run(); });
EM_JS(void, RestPage, (), { PageWindow.rest(); });
EM_JS(void, FollowTyping, (float left, float top, float right, float bottom, const char* line, size_t caret), {
    PageKeyboard.follow({ left, top, right, bottom }, UTF8ToString(line), UTF8ToString(line, caret).length);
});
EM_JS(void, EndTyping, (), { PageKeyboard.end(); });
// clang-format on

class PageWindow final : public Window {
public:
    std::pair<int, int> Size() const override { return {CanvasWidth(), CanvasHeight()}; }
    Result<> ShowPicture() override;
    Result<> Run(const std::function<int()>& haste) override;

    /// `now` counts milliseconds.
    void Tick(double now);
    /// On a display that is faster than the game, some pictures would be the same as the last.
    bool HasNews() const { return mHasNews; }
    /// After the player has quit: some pictures more, the last of which is whole, and stays.
    void DrawStill() { mPicturesToRest = 60; }

private:
    void FollowScreen();

    std::function<int()> mHaste;
    TickPacer mPacer;
    double mLast = 0;
    bool mHasNews = false;
    int mPicturesToRest = 0;
};

PageWindow* gWindow = nullptr;

void FollowKeyboard() {
    if (!Input::Get().IsTyping()) {
        // The picture sinks back then, and must not slip away under a finger that taps a button.
        if (Input::Get().Touches().empty()) EndTyping();
        return;
    }
    const Application& application = Application::Get();
    const Vec2 screen = Screen::Get().Size();
    const Rect place{application.typingPlace.min / screen, application.typingPlace.max / screen};
    FollowTyping(place.min.x, 1 - place.max.y, place.max.x, 1 - place.min.y, application.typedLine.c_str(),
                 application.typedCaret);
}

Result<> PageWindow::Run(const std::function<int()>& haste) {
    mHaste = haste;
    gWindow = this;
    RunPage();
    return {};
}

void PageWindow::FollowScreen() {
    Screen& screen = Screen::Get();
    const Vec2 before = screen.Size();
    screen.Resize(CanvasWidth(), CanvasHeight());
    mHasNews |= screen.Size() != before; // A canvas of another size is empty.
    const float scale = screen.PixelsPerUIUnit();
    screen.SetNotch(NotchPixels() / scale, SidePixels() / scale, FootPixels() / scale);
}

Result<> PageWindow::ShowPicture() {
    FollowScreen();
    mHasNews = false;
    return Engine::Get().Draw();
}

void PageWindow::Tick(double now) {
    Engine& engine = Engine::Get();
    if (engine.QuitRequested()) {
        if (!engine.IsHidden()) RestPage();
        mHasNews = mPicturesToRest-- > 0;
        return;
    }
    if (engine.IsHidden()) return;
    FollowScreen();
    const double elapsed = (now - std::exchange(mLast, now)) / 1000;
    const int due = mPacer.TicksDue(elapsed * kTicksPerSecond) * (mHaste ? mHaste() : 1);
    for (int tick = 0; tick < due && !engine.QuitRequested(); ++tick) engine.Tick();
    if (due == 0) return;
    mHasNews = true;
    FollowKeyboard();
    if (const auto rumble = std::exchange(Application::Get().rumble, {})) Vibrate(rumble->seconds);
}

} // namespace

Result<std::unique_ptr<Window>> Window::Open(const std::string&, int, int) {
    OpenCanvas();
    EmscriptenWebGLContextAttributes wishes; // The page has made it with others, which hold.
    emscripten_webgl_init_context_attributes(&wishes);
    wishes.majorVersion = 2;
    const EMSCRIPTEN_WEBGL_CONTEXT_HANDLE context = emscripten_webgl_create_context("#game", &wishes);
    if (context <= 0 || emscripten_webgl_make_context_current(context) != EMSCRIPTEN_RESULT_SUCCESS)
        return Fail("This browser offers no WebGL 2");
    if (emscripten_is_webgl_context_lost(context)) return Fail("The browser has taken the canvas away");
    return std::make_unique<PageWindow>();
}

} // namespace engine

// What the page calls. Texts are ours from then on.
extern "C" {

EMSCRIPTEN_KEEPALIVE void PageTick(double now) {
    engine::gWindow->Tick(now);
}

EMSCRIPTEN_KEEPALIVE void PageDraw() {
    if (!engine::gWindow->HasNews()) return;
    if (const engine::Result<> drawn = engine::gWindow->ShowPicture(); !drawn) engine::LogError("{}", drawn.Reason());
}

EMSCRIPTEN_KEEPALIVE void PageDrawStill() {
    engine::gWindow->DrawStill();
}

/// Kinds: 0 press, 1 move, 2 release, 3 cancel. Places are fractions of the canvas, from its top left.
EMSCRIPTEN_KEEPALIVE void PageTouch(int kind, int touch, float x, float y) {
    constexpr std::array kKinds{engine::Kind::Press, engine::Kind::Move, engine::Kind::Release, engine::Kind::Cancel};
    engine::Input::Get().Push(
        {.kind = kKinds.at(kind), .position = engine::Screen::Get().PointAt({x, y}), .touch = touch});
}

/// In notches, away from the hand.
EMSCRIPTEN_KEEPALIVE void PageWheel(float notches, float x, float y) {
    engine::Input::Get().Push(
        {.kind = engine::Kind::Wheel, .position = engine::Screen::Get().PointAt({x, y}), .amount = notches});
}

EMSCRIPTEN_KEEPALIVE void PageKey(char* name) {
    if (const auto key = engine::ParseEnum<engine::Key>(engine::TakeText(name)))
        engine::Input::Get().Push({.kind = engine::Kind::Key, .key = *key});
}

/// `composition` stands at the caret, and isn't part of the line.
EMSCRIPTEN_KEEPALIVE void PageLine(char* line, size_t caret, char* composition) {
    engine::Input& input = engine::Input::Get();
    input.Push({.kind = engine::Kind::Line, .text = engine::TakeText(line), .caret = caret});
    if (std::string text = engine::TakeText(composition); !text.empty())
        input.Push({.kind = engine::Kind::Composition, .text = std::move(text)});
}

/// Whether one types after a finger has gone up there.
EMSCRIPTEN_KEEPALIVE bool PageWantsKeyboard(float x, float y) {
    const engine::Touch* touch = engine::Input::Get().PrimaryTouch();
    if (touch && !touch->ended && touch->panned) return false;
    const engine::HitBox* box = engine::TouchRouter::TopmostAt(engine::Screen::Get().PointAt({x, y}));
    return box && box->Object().FindAbove<engine::TextField>(engine::Inactive::Skip);
}

EMSCRIPTEN_KEEPALIVE void PageKeyboardClosed() {
    if (engine::Input::Get().IsTyping())
        engine::Input::Get().Push({.kind = engine::Kind::Key, .key = engine::Key::Back});
}

EMSCRIPTEN_KEEPALIVE void PageHidden(bool hidden) {
    engine::Engine::Get().TellHidden(hidden);
}
}
