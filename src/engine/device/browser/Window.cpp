#include "engine/device/Window.h"

#include "engine/Engine.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/device/Application.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/device/TickPacer.h"

#include <emscripten/em_js.h>
#include <emscripten/emscripten.h>
#include <emscripten/html5_webgl.h>

namespace engine {
namespace {

using Kind = InputEvent::Kind;

// clang-format off
EM_JS(char*, OpenCanvas, (), { return PageWindow.open(); });
EM_JS(int, CanvasWidth, (), { return PageWindow.canvas.width; });
EM_JS(int, CanvasHeight, (), { return PageWindow.canvas.height; });
EM_JS(void, RunPage, (), { PageWindow.run(); });
// clang-format on

class PageWindow final : public Window {
public:
    std::pair<int, int> Size() const override { return {CanvasWidth(), CanvasHeight()}; }
    Result<> ShowPicture() override { return Engine::Get().Draw(); }
    Result<> Run(const std::function<int()>& haste) override;

    /// `now` counts milliseconds.
    void Tick(double now);

private:
    std::function<int()> mHaste;
    TickPacer mPacer;
    double mLast = 0;
};

PageWindow* gWindow = nullptr;

Result<> PageWindow::Run(const std::function<int()>& haste) {
    mHaste = haste;
    gWindow = this;
    RunPage();
    return {};
}

void PageWindow::Tick(double now) {
    const auto [width, height] = Size();
    Screen::Get().Resize(width, height);
    const double last = std::exchange(mLast, now);
    const double elapsed = last == 0 ? 0 : (now - last) / 1000;
    const int due = mPacer.TicksDue(elapsed * kTicksPerSecond) * (mHaste ? mHaste() : 1);
    for (int tick = 0; tick < due; ++tick) Engine::Get().Tick();
}

} // namespace

Result<std::unique_ptr<Window>> Window::Open(const std::string&, int, int) {
    const std::unique_ptr<char, decltype(&std::free)> canvas(OpenCanvas(), std::free);
    EmscriptenWebGLContextAttributes wishes;
    emscripten_webgl_init_context_attributes(&wishes);
    wishes.majorVersion = 2;
    wishes.alpha = wishes.depth = wishes.antialias = false;
    const EMSCRIPTEN_WEBGL_CONTEXT_HANDLE context = emscripten_webgl_create_context(canvas.get(), &wishes);
    if (context <= 0 || emscripten_webgl_make_context_current(context) != EMSCRIPTEN_RESULT_SUCCESS)
        return Fail("This browser offers no WebGL 2");
    return std::make_unique<PageWindow>();
}

} // namespace engine

// What the page calls.
extern "C" {

EMSCRIPTEN_KEEPALIVE void PageTick(double now) {
    engine::gWindow->Tick(now);
}

EMSCRIPTEN_KEEPALIVE void PageDraw() {
    if (const engine::Result<> drawn = engine::gWindow->ShowPicture(); !drawn) engine::LogError("{}", drawn.Reason());
}

/// Kinds: 0 press, 1 move, 2 release, 3 cancel. Places are fractions of the canvas, from its top left.
EMSCRIPTEN_KEEPALIVE void PageTouch(int kind, int touch, float x, float y) {
    constexpr std::array kKinds{engine::Kind::Press, engine::Kind::Move, engine::Kind::Release, engine::Kind::Cancel};
    engine::Input::Get().Push(
        {.kind = kKinds.at(kind), .position = engine::Screen::Get().PointAt({x, y}), .touch = touch});
}

EMSCRIPTEN_KEEPALIVE void PageKey(const char* name) {
    if (const auto key = engine::ParseEnum<engine::Key>(name))
        engine::Input::Get().Push({.kind = engine::Kind::Key, .key = *key});
}

EMSCRIPTEN_KEEPALIVE void PageHidden(bool hidden) {
    engine::Engine::Get().TellHidden(hidden);
}
}
