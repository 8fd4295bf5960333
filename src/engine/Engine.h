#pragma once

#include "engine/core/Files.h"
#include "engine/core/Service.h"

#include <functional>
#include <memory>
#include <vector>

namespace engine {

struct EngineOptions {
    /// With `Headless` the engine touches neither window nor sound device, and draws only when asked to.
    enum class Mode { Headless, Windowed };

    Mode mode = Mode::Headless;
    int screenWidth = 1080;
    int screenHeight = 1920;
    uint64_t seed = 1;
    /// Read-only content; of two that have a file, the later gives it.
    std::vector<Path> contentFolders;
    /// Folders below those ("tables/") that aren't read, since the game mounts packages in their place.
    std::vector<std::string> packedFolders;
    /// Where the player's files are written. Empty: a temporary folder that ends with the engine.
    Path playerFolder;
};

/// Owns all services and runs them, one tick after the other. Make one, add objects, call `Tick`.
class Engine : public Service<Engine> {
public:
    explicit Engine(EngineOptions options = {});
    /// Tells all components that the application quits, runs what `AtQuit` was given, then ends the world.
    ~Engine();

    /// 1/60 s passes.
    void Tick();
    /// Draws the present state; `Graphics::ReadPicture` gives it.
    Result<> Draw();

    const EngineOptions& Options() const { return mOptions; }
    const Path& PlayerFolder() const { return mOptions.playerFolder; }

    /// Nobody sees the game, or somebody does again: sound waits, fingers are taken off, and all components hear of it.
    /// Who tells it twice changes nothing.
    void TellHidden(bool hidden);
    bool IsHidden() const { return mHidden; }

    /// Whoever calls `Tick` stops doing so.
    void RequestQuit() { mQuitRequested = true; }
    bool QuitRequested() const { return mQuitRequested; }
    /// The one given last runs first.
    void AtQuit(std::function<void()> action);
    /// True from the moment at which all components have heard of the quit.
    bool IsEnding() const { return mEnding; }

    /// The one way in from another thread: `action` runs on the main thread at the start of a tick.
    void Post(std::function<void()> action);

private:
    struct Services;

    void RunPosted();

    EngineOptions mOptions;
    std::optional<TemporaryFolder> mTemporaryFolder;
    bool mHidden = false;
    bool mQuitRequested = false;
    bool mEnding = false;
    std::vector<std::function<void()>> mAtQuit;
    std::unique_ptr<Services> mServices;
};

} // namespace engine
