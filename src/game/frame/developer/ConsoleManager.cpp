/*
 * Puts a button on the screen that opens and closes the developers' console, and passes text and
 * commands on to it. The window is made by the first `Initialize` or `Toggle`; until then `Print`,
 * `Clean` and `Close` do nothing. The cheat flags are kept apart from it and work without it.
 */
#include "game/frame/developer/ConsoleManager.h"

#include "engine/core/Describe.h"
#include "engine/device/Screen.h"
#include "engine/overlay/ConsoleWindow.h"
#include "engine/overlay/Overlay.h"

namespace game {

DESCRIBE(ConsoleManager) {}

void ConsoleManager::OnCreated() {
    Overlay::Open().Add(*this, [this] { DrawButton(); });
}

void ConsoleManager::DrawButton() {
    const Vec2 screen = Screen::Get().Size();
    // On a screen of 1000 by 500 the button starts at (5, 400) and measures 60 by 20.
    const Vec2 corner{5, 0.8f * screen.y};
    if (Overlay::Get().Button({corner, corner + Vec2{0.06f, 0.04f} * screen}, "...")) Toggle();
}

Console& ConsoleManager::Initialize() {
    // Later calls end here, so the two commands below are registered once per window.
    if (mConsoleWindow) return mConsoleWindow->GetConsole();

    mConsoleWindow = SceneObject::Create("Console Root", &Object()).Add<ConsoleWindow>();
    Console& console = mConsoleWindow->GetConsole();
    const auto help = [&console](Console::Arguments arguments) {
        return console.Help(arguments.empty() ? "" : arguments[0]);
    };
    // "help [command]": prints the list of the registered commands.
    console.Register({"도움말", "등록된 코맨드 리스트 출력", "도움말 [코맨드]", help});
    // "clean console": clears the text of the console window.
    console.Register({"콘솔정리", "콘솔창 텍스트 초기화", "콘솔정리", CleanConsole});
    return console;
}

void ConsoleManager::Unregister(std::string_view keyword) {
    // `IsInstance` is asked first, so that removing a command doesn't call for a manager that
    // isn't there.
    if (IsInstance() && Instance()->mConsoleWindow) Instance()->mConsoleWindow->GetConsole().Unregister(keyword);
}

void ConsoleManager::Print(std::string_view text) {
    if (mConsoleWindow) mConsoleWindow->GetConsole().Print(text);
}

void ConsoleManager::Clean() {
    if (mConsoleWindow) mConsoleWindow->GetConsole().Clear();
}

void ConsoleManager::Close() {
    if (mConsoleWindow) mConsoleWindow->SetOpen(false);
}

void ConsoleManager::Toggle() {
    // The first press has no window yet, and the next line needs one.
    Initialize();
    mConsoleWindow->SetOpen(!mConsoleWindow->IsOpen());
}

bool ConsoleManager::HasCheat(CheatKey cheat) {
    // With several flags in `cheat`, one that is set is enough; with none the answer is false.
    return IsInstance() && (Instance()->mConsoleCheat & static_cast<uint32_t>(cheat)) != 0;
}

std::string ConsoleManager::CleanConsole(Console::Arguments) {
    if (IsInstance()) Instance()->Clean();
    // "The commands that were typed are cleared."
    return ToColorTag("입력된 코맨드 키워드 정리", kConsoleYellow);
}

} // namespace game
