#pragma once

#include "engine/overlay/Console.h"
#include "game/frame/Format.h"
#include "game/frame/MonoSingleton.h"
#include "game/frame/Strings.h"

namespace engine {
class ConsoleWindow;
}

namespace game {

/// Flags by which a developer's build bends the rules. None is defined at present.
enum class CheatKey : uint32_t {};

constexpr Color kConsoleRed = Color::Rgb(0xff0000);
constexpr Color kConsoleGreen = Color::Rgb(0x00ff00);
constexpr Color kConsoleYellow = Color::Rgb(0xffeb04);

/// The "..." button at the left edge, and the console that it opens. GuildConsole.cpp shows how to add a command.
class ConsoleManager : public MonoSingleton<ConsoleManager> {
    COMPONENT(ConsoleManager, Component);

public:
    /// Sets the console up, closed, unless it is there already. Output before that is dropped.
    Console& Initialize();
    /// Nothing happens without manager or console.
    static void Unregister(std::string_view keyword);

    void Output(std::string_view format, const auto&... values) { Print(Text::Format(format, values...)); }
    void OutputColor(Color color, std::string_view format, const auto&... values) {
        Print(ToColorTag(Text::Format(format, values...), color));
    }
    void Clean();
    void Toggle();
    void Close();

    void AddCheat(CheatKey cheat) { mConsoleCheat |= static_cast<uint32_t>(cheat); }
    void RemoveCheat(CheatKey cheat) { mConsoleCheat &= ~static_cast<uint32_t>(cheat); }
    /// Whether one of these flags is set. Never makes the manager.
    static bool HasCheat(CheatKey cheat);

    void OnCreated() override;

private:
    static std::string CleanConsole(Console::Arguments arguments);
    void Print(std::string_view text);
    void DrawButton();

    uint32_t mConsoleCheat = 0;
    Link<ConsoleWindow> mConsoleWindow;
};

} // namespace game
