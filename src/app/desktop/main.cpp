/*
 * Starts the desktop game and keeps its server running. The words of the command line become
 * options, and `Play` then takes the folder's lock, starts the child server, opens the window and
 * sets up the engine, in that order. Its locals go in the reverse order, so the engine ends before
 * the server, and the server before the lock.
 */
#include "app/StartUp.h"
#include "app/desktop/BundledServer.h"
#include "app/desktop/FolderLock.h"
#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "game/packages/Folders.h"

#include <random>

namespace app {
namespace {

using namespace engine;

/// Null where none is wanted. If it can't start, the game goes on offline.
std::unique_ptr<BundledServer> StartBundledServer(const Options& options) {
    if (options.offline || !options.server.empty()) return nullptr;
    Result<std::unique_ptr<BundledServer>> server =
        BundledServer::Start(BundledServer::DataFolderIn(options.player), options.events);
    if (!server) LogWarning("{}", server.Reason());
    return server ? std::move(*server) : nullptr;
}

/// Sees to it that the game's server runs.
class ServerKeeper final : public Component {
public:
    explicit ServerKeeper(BundledServer& server) : mServer(server) {}

    void Update() override { mServer.Tend(); }

private:
    BundledServer& mServer;
};

/// For a `LogListener` that keeps a player's terminal quiet.
void PrintOnlyErrors(LogLevel level, std::string_view line) {
    // `%s` needs a closing zero, which a string_view doesn't promise, hence the copy.
    if (level >= LogLevel::Error) std::fprintf(stderr, "error: %s\n", std::string(line).c_str());
}

Result<> Play(Options options) {
    std::optional<LogListener> quiet;
    if (!options.developer) quiet.emplace(PrintOnlyErrors, LogListener::Terminal::Silenced);
    if (!options.seed) options.seed = std::random_device()();
    if (options.player.empty()) options.player = game::PlayerFolder();
    // The server's data lies inside this folder, so the lock must be held before the child starts.
    const Result<std::unique_ptr<FolderLock>> lock = FolderLock::Take(options.player);
    if (!lock) return lock.Why();

    const std::unique_ptr<BundledServer> bundled = StartBundledServer(options);
    const std::string address = bundled ? bundled->Address() : options.server;

    const Result<std::unique_ptr<Window>> window = OpenWindow(options);
    if (!window) return window.Why();

    const Engine engine(options.ForEngine(EngineOptions::Mode::Windowed));
    PrepareDevice(options);
    ShowSplash();
    if (Result<> shown = (*window)->ShowPicture(); !shown) return shown;
    // `options.server` may be set while the game is to stay offline, so an address alone isn't
    // enough.
    if (!address.empty() && !options.offline) UseServer(MakeSystemTransport(), address);
    StartUp(options);
    // Without `KeepAcrossScenes` the keeper would go with its scene, and nobody would start an
    // ended child again.
    if (bundled) SceneObject::Create("_ServerKeeper").Add<ServerKeeper>(*bundled).Object().KeepAcrossScenes();
    return (*window)->Run();
}

Result<> Run(std::span<const std::string_view> words) {
    Options options;
    while (!words.empty()) {
        // `ReadOne` has to take what it has read off `words`, or this loop wouldn't end.
        if (Result<> read = options.ReadOne(words); !read) return read;
    }
    if (!options.help) return Play(options);
    fmt::print("{}", kUsage);
    return {};
}

} // namespace
} // namespace app

int main(int argc, char** argv) {
    const engine::Result<> result = app::Run(std::vector<std::string_view>(argv + 1, argv + argc));
    if (!result) engine::Log(engine::LogLevel::Error, result.Reason());
    return result ? 0 : 1;
}
