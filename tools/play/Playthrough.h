#pragma once

#include "app/desktop/FolderLock.h"
#include "play/Session.h"
#include "script/Recorder.h"
#include "script/Tape.h"

namespace server {
class LocalServer;
}

namespace play {

/// A player's device for the length of a play: its folder, its clock, the bundled server in the same process, and the
/// game, which can end and start again on them.
class Playthrough {
public:
    enum class Ending { InOrder, Crash };

    /// Without `options.player` the folder is one to throw away. `showFirstPicture` is for a window.
    static Result<std::unique_ptr<Playthrough>> Begin(Options options,
                                                      EngineOptions::Mode mode = EngineOptions::Mode::Headless,
                                                      std::function<void()> showFirstPicture = {});
    ~Playthrough();

    /// The clock goes on from where it stood. Afterwards there is a new engine.
    Result<> Restart(Ending ending);
    /// Writes what is done until the game ends as a script.
    Result<> Record(const Path& file);
    /// Writes what one hears from now on, until `StopTape` or the end of the game.
    void StartTape(const Path& file);
    Result<> StopTape();
    Result<> StartServer();
    Result<> StopServer();

    /// Null with --server.
    server::LocalServer* Server() const { return mServer.get(); }
    const Path& Folder() const { return mOptions.player; }

private:
    Playthrough(Options options, EngineOptions::Mode mode) : mOptions(std::move(options)), mMode(mode) {}

    Result<> Prepare();
    Result<> PreparePage();
    void StartGame(std::function<void()> showFirstPicture);
    void Connect();
    void Crash();

    Options mOptions;
    EngineOptions::Mode mMode;
    std::optional<TemporaryFolder> mThrowAwayFolder;
    std::optional<TemporaryFolder> mPageFolder;
    std::unique_ptr<app::FolderLock> mLock;
    std::shared_ptr<server::LocalServer> mServer;
    std::optional<Session> mSession;
    std::optional<Recorder> mRecorder;
    std::optional<player::Tape> mTape;
    Path mTapeFile;
};

} // namespace play
