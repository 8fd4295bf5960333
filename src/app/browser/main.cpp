#include "app/StartUp.h"
#include "engine/core/Enum.h"
#include "engine/core/Log.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/TextTables.h"

#include <emscripten/em_js.h>

#include <random>

namespace app {
namespace {

using namespace engine;

// clang-format off
EM_JS(char*, AskServer, (), { return stringToNewUTF8(location.host); });
// clang-format on

/// The page goes on when `main` has returned, and ends without a word, so the game is never taken down.
Result<> Play() {
    static Options options;
    const std::unique_ptr<char, decltype(&std::free)> server(AskServer(), std::free);
    options.player = "/player";
    options.seed = std::random_device()();
    options.zips = false;

    static Result<std::unique_ptr<Window>> window = OpenWindow(options);
    if (!window) return window.Why();
    static const Engine engine(options.ForEngine(EngineOptions::Mode::Windowed));
    PrepareDevice(options);
    ShowSplash();
    if (Result<> shown = (*window)->ShowPicture(); !shown) return shown;
    UseServer(MakeSystemTransport(), server.get());
    StartUp(options);
    return (*window)->Run();
}

} // namespace
} // namespace app

int main() {
    if (const engine::Result<> begun = app::Play(); !begun) engine::Log(engine::LogLevel::Error, begun.Reason());
}

/// For words that the page shows in the game's place. `name` is that of a `TextId`.
extern "C" EMSCRIPTEN_KEEPALIVE const char* PageText(const char* name) {
    static std::string text;
    text = game::TextTables::GetText(engine::ParseEnum<game::TextId>(name).value());
    return text.c_str();
}
