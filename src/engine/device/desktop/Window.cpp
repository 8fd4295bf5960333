#include "engine/device/Window.h"

#include "engine/Engine.h"
#include "engine/core/Clock.h"
#include "engine/device/Application.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/device/TickPacer.h"

#include <SDL.h>

#include <chrono>
#include <thread>

namespace engine {
namespace {

using Kind = InputEvent::Kind;
using TrueClock = std::chrono::steady_clock;

bool HasDisplay() {
    // Without this folder Wayland's library can't work, and says so on the terminal when SDL tries it.
    if (!SDL_getenv("XDG_RUNTIME_DIR")) SDL_SetHint(SDL_HINT_VIDEODRIVER, "x11");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
    // Left to itself, SDL falls back to drivers that show nothing.
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    return SDL_getenv("SDL_VIDEODRIVER") || (driver != "offscreen" && driver != "dummy");
}

SDL_Point FitOnDisplay(int width, int height) {
    constexpr float kMostOfDisplay = 0.92f;
    SDL_Rect display{0, 0, width, height};
    SDL_GetDisplayUsableBounds(0, &display);
    const Vec2 size{static_cast<float>(width), static_cast<float>(height)};
    const Vec2 room = Vec2{static_cast<float>(display.w), static_cast<float>(display.h)} * kMostOfDisplay / size;
    const Vec2 fitted = size * std::min({1.0f, room.x, room.y});
    return {static_cast<int>(std::lround(fitted.x)), static_cast<int>(std::lround(fitted.y))};
}

void NoteHeldLetter(const SDL_KeyboardEvent& event) {
    const SDL_Keycode key = event.keysym.sym;
    if (key >= SDLK_a && key <= SDLK_z) Input::Get().SetHeld(static_cast<char>(key), event.type == SDL_KEYDOWN);
}

Key KeyOf(const SDL_KeyboardEvent& event) {
    switch (event.keysym.sym) {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK: return event.repeat ? Key::None : Key::Back;
    case SDLK_RETURN:
    case SDLK_KP_ENTER: return Key::Enter;
    case SDLK_LEFT: return Key::Left;
    case SDLK_RIGHT: return Key::Right;
    case SDLK_UP: return Key::Up;
    case SDLK_DOWN: return Key::Down;
    case SDLK_BACKSPACE: return Key::Backspace;
    case SDLK_DELETE: return Key::Delete;
    case SDLK_HOME: return Key::Home;
    case SDLK_END: return Key::End;
    case SDLK_TAB: return Key::Tab;
    case SDLK_F5: return Key::Reload;
    case SDLK_v: return event.keysym.mod & KMOD_CTRL ? Key::Paste : Key::None;
    default: return Key::None;
    }
}

void PlaceInputMethod(SDL_Window* window, const Rect& screenArea) {
    SDL_Point size{};
    SDL_GetWindowSize(window, &size.x, &size.y);
    const Vec2 scale = Vec2{static_cast<float>(size.x), static_cast<float>(size.y)} / Screen::Get().Size();
    const Rect area{screenArea.min * scale, screenArea.max * scale};
    const SDL_Rect place{static_cast<int>(area.min.x), size.y - static_cast<int>(area.max.y),
                         static_cast<int>(area.Size().x), static_cast<int>(area.Size().y)};
    SDL_SetTextInputRect(&place);
}

Vec2 MousePoint(SDL_Window* window, int x, int y) {
    int width = 1;
    int height = 1;
    SDL_GetWindowSize(window, &width, &height);
    return Screen::Get().PointAt(
        {static_cast<float>(x) / static_cast<float>(width), static_cast<float>(y) / static_cast<float>(height)});
}

void ShakePads(Application::Rumble rumble) {
    if (!SDL_WasInit(SDL_INIT_JOYSTICK) && SDL_InitSubSystem(SDL_INIT_JOYSTICK) != 0) return;
    const auto strength = static_cast<Uint16>(Clamp01(rumble.strength) * 0xffff);
    for (int index = 0; index < SDL_NumJoysticks(); ++index) {
        SDL_Joystick* pad = SDL_JoystickFromInstanceID(SDL_JoystickGetDeviceInstanceID(index));
        SDL_JoystickRumble(pad ? pad : SDL_JoystickOpen(index), strength, strength,
                           static_cast<Uint32>(rumble.seconds * 1000));
    }
}

class DesktopWindow final : public Window {
public:
    ~DesktopWindow() override;

    Result<> Open(const std::string& title, int width, int height);
    std::pair<int, int> Size() const override;
    Result<> ShowPicture() override;
    Result<> Run(const std::function<int()>& haste) override;

private:
    void Receive(const SDL_Event& event);
    void ReceiveMouse(const SDL_Event& event);
    void ReceiveFinger(const SDL_Event& event);
    void GrantWishes();

    SDL_Window* mWindow = nullptr;
    SDL_GLContext mContext = nullptr;
    bool mPinching = false; ///< The mouse was pressed with Ctrl held.
};

Result<> DesktopWindow::Open(const std::string& title, int width, int height) {
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    if (!HasDisplay()) return Fail("There is no display to open a window on");

    struct Dialect {
        int profile, major, minor;
    };
    const SDL_Point size = FitOnDisplay(width, height);
    for (const Dialect dialect :
         {Dialect{SDL_GL_CONTEXT_PROFILE_ES, 3, 0}, Dialect{SDL_GL_CONTEXT_PROFILE_CORE, 3, 3}}) {
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, dialect.profile);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, dialect.major);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, dialect.minor);
        SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
        for (const SDL_GLattr channel : {SDL_GL_RED_SIZE, SDL_GL_GREEN_SIZE, SDL_GL_BLUE_SIZE})
            SDL_GL_SetAttribute(channel, 8);

        if (mWindow) SDL_DestroyWindow(mWindow);
        mWindow = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y,
                                   SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
        if (mWindow) mContext = SDL_GL_CreateContext(mWindow);
        if (!mContext) continue;
        SDL_GL_SetSwapInterval(1);
        return {};
    }
    return Fail("This display offers neither OpenGL ES 3.0 nor OpenGL 3.3 ({})", SDL_GetError());
}

DesktopWindow::~DesktopWindow() {
    if (mContext) SDL_GL_DeleteContext(mContext);
    if (mWindow) SDL_DestroyWindow(mWindow);
    SDL_Quit();
}

std::pair<int, int> DesktopWindow::Size() const {
    std::pair<int, int> size;
    SDL_GL_GetDrawableSize(mWindow, &size.first, &size.second);
    return size;
}

Result<> DesktopWindow::ShowPicture() {
    Result<> drawn = Engine::Get().Draw();
    if (drawn) SDL_GL_SwapWindow(mWindow);
    return drawn;
}

Result<> DesktopWindow::Run(const std::function<int()>& haste) {
    Engine& engine = Engine::Get();
    const Application& application = Application::Get();
    TickPacer pacer;
    for (TrueClock::time_point last = TrueClock::now(); !engine.QuitRequested();) {
        const auto [width, height] = Size();
        Screen::Get().Resize(width, height);
        for (SDL_Event event; SDL_PollEvent(&event);) Receive(event);

        const TrueClock::time_point now = TrueClock::now();
        const int due =
            pacer.TicksDue(std::chrono::duration<double>(now - last).count() * kTicksPerSecond) * (haste ? haste() : 1);
        last = now;
        if (!engine.IsHidden() || application.runInBackground) {
            for (int tick = 0; tick < due && !engine.QuitRequested(); ++tick) engine.Tick();
        }
        GrantWishes();

        if (Result<> shown = engine.IsHidden() ? Result<>() : ShowPicture(); !shown) return shown;
        // Where the swap has waited for the display, there is nothing left to wait for.
        const std::chrono::duration<double> picture(1.0 / std::max(application.targetFrameRate, kTicksPerSecond / 2));
        if (TrueClock::now() < now + picture * 0.8) std::this_thread::sleep_until(now + picture);
    }
    return {};
}

void DesktopWindow::Receive(const SDL_Event& event) {
    Input& input = Input::Get();
    switch (event.type) {
    case SDL_QUIT: Engine::Get().RequestQuit(); break;
    case SDL_WINDOWEVENT:
        Engine::Get().TellHidden(SDL_GetWindowFlags(mWindow) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN));
        break;
    case SDL_APP_WILLENTERBACKGROUND: Engine::Get().TellHidden(true); break;
    case SDL_APP_DIDENTERFOREGROUND: Engine::Get().TellHidden(false); break;
    case SDL_KEYUP: NoteHeldLetter(event.key); break;
    case SDL_KEYDOWN:
        NoteHeldLetter(event.key);
        if (const Key key = KeyOf(event.key); key != Key::None) input.Push({.kind = Kind::Key, .key = key});
        break;
    case SDL_TEXTINPUT: input.Push({.kind = Kind::Text, .text = event.text.text}); break;
    case SDL_TEXTEDITING: input.Push({.kind = Kind::Composition, .text = event.edit.text}); break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
    case SDL_MOUSEMOTION:
    case SDL_MOUSEWHEEL: ReceiveMouse(event); break;
    case SDL_FINGERDOWN:
    case SDL_FINGERUP:
    case SDL_FINGERMOTION: ReceiveFinger(event); break;
    default: break;
    }
}

void DesktopWindow::ReceiveMouse(const SDL_Event& event) {
    Input& input = Input::Get();
    if (event.type == SDL_MOUSEWHEEL) {
        input.Push({.kind = Kind::Wheel,
                    .position = MousePoint(mWindow, event.wheel.mouseX, event.wheel.mouseY),
                    .amount = event.wheel.preciseY});
    } else if (event.type == SDL_MOUSEMOTION) {
        const float upwards = static_cast<float>(-event.motion.yrel) / Screen::Get().PixelsPerUIUnit();
        if (mPinching) input.Push({.kind = Kind::Pinch, .amount = upwards});
        else input.Push({.kind = Kind::Move, .position = MousePoint(mWindow, event.motion.x, event.motion.y)});
    } else {
        const bool down = event.type == SDL_MOUSEBUTTONDOWN;
        mPinching = down && (SDL_GetModState() & KMOD_CTRL);
        if (mPinching) return;
        const int button = event.button.button;
        input.Push({.kind = down ? Kind::Press : Kind::Release,
                    .position = MousePoint(mWindow, event.button.x, event.button.y),
                    .touch = button == SDL_BUTTON_LEFT    ? kLeftMouseButton
                             : button == SDL_BUTTON_RIGHT ? kRightMouseButton
                                                          : kMiddleMouseButton});
    }
}

void DesktopWindow::ReceiveFinger(const SDL_Event& event) {
    const Kind kind = event.type == SDL_FINGERDOWN ? Kind::Press
                      : event.type == SDL_FINGERUP ? Kind::Release
                                                   : Kind::Move;
    Input::Get().Push({.kind = kind,
                       .position = Screen::Get().PointAt({event.tfinger.x, event.tfinger.y}),
                       .touch = static_cast<int>(event.tfinger.fingerId & 0x7fffffff)});
}

void DesktopWindow::GrantWishes() {
    Application& application = Application::Get();
    if (Input::Get().IsTyping()) PlaceInputMethod(mWindow, application.typingPlace);
    if (const bool typing = Input::Get().IsTyping(); typing != (SDL_IsTextInputActive() == SDL_TRUE)) {
        typing ? SDL_StartTextInput() : SDL_StopTextInput();
    }
    SDL_SetRelativeMouseMode(application.cursorLocked ? SDL_TRUE : SDL_FALSE);
    application.keepAwake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
    if (const auto rumble = std::exchange(application.rumble, {})) ShakePads(*rumble);
}

} // namespace

Result<std::unique_ptr<Window>> Window::Open(const std::string& title, int width, int height) {
    auto window = std::make_unique<DesktopWindow>();
    if (Result<> opened = window->Open(title, width, height); !opened) return opened.Why();
    return window;
}

} // namespace engine
