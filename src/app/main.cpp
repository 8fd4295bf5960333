/*
 * Plays in a window, plays a script without one, or saves a gallery sheet, as the command line
 * says. `Run` settles the options and checks them before anything is opened, then picks one of the
 * three. Both ways of playing hold a `Session` while they run and may record the play.
 */
#include "app/Folders.h"
#include "app/GallerySheet.h"
#include "app/Session.h"
#include "engine/core/Log.h"
#include "engine/device/Window.h"
#include "gallery/Pages.h"
#include "script/Player.h"
#include "script/Recorder.h"
#include "script/Script.h"

#include <random>

namespace app {
namespace {

using namespace engine;

Result<> PlayInWindow(Options options) {
    const Result<std::unique_ptr<Window>> window = Window::Open("Lumi's Loft", options.width, options.height);
    if (!window)
        return Fail("{}; take pictures instead with ./play --script FILE (see ./play --help).", window.Reason());

    // The seed is drawn before the heading is made, so that a recording can name the one in use.
    if (!options.seed) options.seed = std::random_device()();
    if (options.player.empty()) options.player = PlayerFolder();
    // Made before the window's real size replaces the one asked for.
    const std::string heading = options.Heading();
    std::tie(options.width, options.height) = (*window)->Size();

    Result<> shown;
    // The callback can't return a failure through the constructor, so it leaves it in `shown`,
    // which is checked right after.
    const Session session(options, EngineOptions::Mode::Windowed, [&] { shown = (*window)->ShowPicture(); });
    if (!shown) return shown;
    std::optional<Recorder> recorder;
    if (!options.record.empty() && !recorder.emplace(options.record, heading).CanWrite()) {
        LogError("can't write {}: this play is not recorded.", options.record.string());
    }
    return (*window)->Run();
}

Result<> PlayWithoutScreen(const Options& options, std::string_view script) {
    const Session session(options);
    std::optional<Recorder> recorder;
    // Here a recording that can't be written ends the play, while in a window it is only logged.
    if (!options.record.empty() && !recorder.emplace(options.record, options.Heading()).CanWrite())
        return Fail("can't write {}.", options.record.string());
    if (PlayScript(options.script.string(), script)) return {};
    return Fail("{} did not play as written.", options.script.string());
}

Result<> Run(std::span<const std::string_view> words) {
    Options options;
    if (Result<> read = options.Read(words); !read) return read;
    if (options.help) {
        fmt::print("{}", Usage());
        return {};
    }

    // Without a script the text stays empty, and the steps below run on it all the same.
    Result<std::string> script = "";
    if (!options.script.empty()) script = ReadFile(options.script == "-" ? "/dev/stdin" : options.script);
    if (!script) return script.Why();
    if (Result<> read = options.ReadHeading(*script); !read)
        return Fail("{}:1: {}", options.script.string(), read.Reason());
    // Once more, since the command line overrules the script's heading.
    if (Result<> read = options.Read(words); !read) return read;
    if (const auto page = gallery::FindPage(options.page); !page) return page.Why();

    // A sheet goes before any play, even if a script is named too. Without a seed it takes 1 and
    // not a random one.
    if (!options.sheet.empty()) return player::Save(GallerySheet(options.seed.value_or(1)), options.sheet);
    return options.script.empty() ? PlayInWindow(options) : PlayWithoutScreen(options, *script);
}

} // namespace
} // namespace app

int main(int argc, char** argv) {
    // The temporary vector lives until `Run` has returned, so the span over it stays valid.
    const engine::Result<> result = app::Run(std::vector<std::string_view>(argv + 1, argv + argc));
    if (!result) engine::Log(engine::LogLevel::Error, result.Reason());
    return result ? 0 : 1;
}
