/*
 * Carries one play from its folders and save to its end, with restarts and crashes in between.
 * `Begin` prepares the player's folder and only then starts the session, which calls back into
 * `Connect` to give the game a server. `Restart` builds a new session on the same options, lock
 * and folders, so the game finds what the last one saved. The playthrough owns the bundled server
 * and also hands it to the game, so the session is taken down before the server.
 */
#include "play/Playthrough.h"

#include "app/StartUp.h"
#include "app/desktop/BundledServer.h"
#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "game/net/WebManager.h"
#include "game/packages/BundleManifest.h"
#include "game/packages/Folders.h"
#include "game/packages/ResourceUtils.h"
#include "game/patch/PatchManager.h"
#include "game/save/CachingManager.h"
#include "game/scenes/GameSceneManager.h"
#include "play/Reached.h"
#include "server/LocalServer.h"
#include "server/Neighbours.h"

#include <thread>

namespace play {
namespace {

namespace fs = std::filesystem;

/// Makes `to` hold what `from` holds. `to` itself stays, since it is locked.
void Mirror(const Path& from, const Path& to) {
    std::error_code ignored;
    // Listed in full before anything is removed, since changing a folder while iterating over it
    // has no defined result.
    const std::vector<fs::directory_entry> old(fs::directory_iterator(to, ignored), {});
    for (const fs::directory_entry& entry : old) fs::remove_all(entry, ignored);
    fs::copy(from, to, fs::copy_options::recursive, ignored);
}

/// A script runs its ticks as fast as it can, and time-outs count ticks. So a real server needs some slowing down:
/// to true speed while it is waited for, and a little for its pongs.
class PaceForRealServer final : public Component {
public:
    void Update() override {
        using namespace game;
        // True speed matters before the connection stands, while a request is open, and during
        // patching.
        const bool waits = !WebManager::IsConnectServer() || WebManager::Instance()->HasRequests() ||
                           GameSceneManager::Instance()->GetCurSceneType() == GameSceneType::PatchScene;
        std::this_thread::sleep_for(std::chrono::duration<float>(waits ? kTickSeconds : kTickSeconds / 16));
    }
};

} // namespace

Result<std::unique_ptr<Playthrough>> Playthrough::Begin(Options options, EngineOptions::Mode mode,
                                                        std::function<void()> showFirstPicture) {
    std::unique_ptr<Playthrough> playthrough(new Playthrough(std::move(options), mode));
    // On failure the half-built playthrough is destroyed here, with any lock and temporary folder
    // it has taken.
    if (Result<> prepared = playthrough->Prepare(); !prepared) return prepared.Why();
    playthrough->StartGame(std::move(showFirstPicture));
    return playthrough;
}

Playthrough::~Playthrough() {
    if (const Result<> saved = StopTape(); !saved) LogError("{}", saved.Reason());
    // Without a session, as after a failed `Prepare`, there may be no engine to ask.
    if (mSession) Engine::Get().RequestQuit(); // The end of a play is no crash.
}

Result<> Playthrough::Prepare() {
    // Without a screen, a play begins at the same moment each time unless a date is given.
    if (mMode == EngineOptions::Mode::Headless && !mOptions.date) mOptions.date = kFixedDate;
    if (!mOptions.level.empty()) mOptions.player.clear();
    // The gallery, the simulator and a single level need no folder, lock or save.
    if (!mOptions.IsWholeGame()) return {};

    // The folder belongs to the playthrough, not to the session, so it outlives a restart.
    if (mOptions.player.empty()) mOptions.player = mThrowAwayFolder.emplace().Where();
    // Taken before anything is written, so that two plays don't write to the same folder.
    Result<std::unique_ptr<app::FolderLock>> lock = app::FolderLock::Take(mOptions.player);
    if (!lock) return lock.Why();
    mLock = std::move(*lock);
    if (mOptions.asPage) {
        if (Result<> prepared = PreparePage(); !prepared) return prepared;
    }
    // Done here and not in `StartGame`, so a restart doesn't put the progress back to this stage.
    return mOptions.reached > 0 ? WriteSaveThatHasReached(mOptions) : Result<>();
}

/// Of the packages a page has only the list at first, and those that the title needs.
Result<> Playthrough::PreparePage() {
    const Path made = game::ContentFolders().front();
    const Path page = mPageFolder.emplace().Where();
    const Path packages = game::ResourceUtils::BUILT_ASSETS_DIR;
    std::error_code error;
    fs::create_directory(page / packages, error);
    for (const fs::directory_entry& entry : fs::directory_iterator(made, error)) {
        // Each call with `error` resets it, so the steps after a failure are skipped to keep the
        // first reason for the message. All but the packages is linked, which saves copying it.
        if (!error && entry.path().filename() != packages)
            fs::create_symlink(entry, page / entry.path().filename(), error);
    }
    for (const std::string_view file :
         std::initializer_list<std::string_view>{game::BundleManifest::kFileName, "fonts", "tables"})
        if (!error) fs::copy_file(made / packages / file, page / packages / file, error);
    if (error) return Fail("the page's content can't be prepared: {}", error.message());
    mOptions.madeContent = page;
    return {};
}

void Playthrough::StartGame(std::function<void()> showFirstPicture) {
    // The hook keeps `this`, so the playthrough must stay at its address while the session lives.
    mSession.emplace(mOptions, mMode, Session::Hooks{[this] { Connect(); }, std::move(showFirstPicture)});
}

void Playthrough::Connect() {
    if (!mOptions.IsWholeGame()) return;
    // A named server takes the place of the bundled one, and `offline` rules out both.
    if (!mOptions.server.empty()) {
        if (mOptions.offline) return;
        app::UseServer(MakeSystemTransport(), mOptions.server);
        if (mMode == EngineOptions::Mode::Headless)
            SceneObject::Create("_Pace").Add<PaceForRealServer>().Object().KeepAcrossScenes();
    } else if (!mOptions.offline) {
        // Only a warning: the game starts without a server.
        if (const Result<> started = StartServer(); !started) LogWarning("{}", started.Reason());
    }
}

Result<> Playthrough::Restart(Ending ending) {
    mRecorder.reset();
    // A tape that can't be saved stops the restart while the old session is still running.
    if (Result<> saved = StopTape(); !saved) return saved;
    // Read while the old session's clock still runs; one second on, time doesn't go back across
    // the restart.
    mOptions.date = Clock::Get().UtcSeconds() + 1;
    // Without a lock there is no player's folder to restore, so a crash becomes an ordinary end.
    if (ending == Ending::Crash && mLock) {
        Crash();
    } else {
        // Asked for first, so that taking the session down doesn't count as a crash.
        Engine::Get().RequestQuit();
        mSession.reset();
        mServer.reset();
    }
    // The new session calls `Connect` again, which makes a new bundled server, as the old one is
    // gone by now.
    StartGame({});
    return {};
}

// Whatever the game writes while it is taken down is undone.
void Playthrough::Crash() {
    // Writes already begun are finished first, so the copy below doesn't catch a file halfway.
    game::CachingManager::Instance()->WaitForWrites();
    if (mServer) mServer->Crash();
    const TemporaryFolder asItWas;
    Mirror(mOptions.player, asItWas.Where());
    mSession.reset();
    mServer.reset();
    Mirror(asItWas.Where(), mOptions.player);
}

Result<> Playthrough::Record(const Path& file) {
    if (mRecorder.emplace(file, mOptions.Heading()).CanWrite()) return {};
    return Fail("can't write {}.", file.string());
}

void Playthrough::StartTape(const Path& file) {
    mTape.emplace();
    mTapeFile = file;
}

Result<> Playthrough::StopTape() {
    Result<> saved = mTape ? mTape->Save(mTapeFile) : Result<>();
    // Dropped even if saving failed, so a later call, such as the destructor's, succeeds and
    // doesn't save it twice.
    mTape.reset();
    return saved;
}

Result<> Playthrough::StartServer() {
    if (!mOptions.IsWholeGame() || !mOptions.server.empty()) return Fail("there is no bundled server in this play.");
    if (mServer) {
        // A server that was stopped is started again as the same object, with no new setup.
        if (!mServer->IsRunning()) mServer->Start();
        return {};
    }
    const auto server = server::LocalServer::Make({.content = game::ContentFolders(),
                                                   .dataFolder = app::BundledServer::DataFolderIn(Folder()),
                                                   .isBundled = true});
    if (!server) return Fail("the bundled server can't start: {}", server.Reason());
    mServer = *server;
    if (const Result<> noted = mServer->Web().OfferedPackages().LeaveNote(); !noted) LogWarning("{}", noted.Reason());
    // Events and neighbours are in place before `UseServer` lets the game ask for them.
    mServer->Content().eventsNow = mOptions.events;
    server::SettleNeighbours(mServer->Stored(), server::Neighbours::Yes, Clock::Get().UtcSeconds());
    app::UseServer(mServer, "127.0.0.1:8080");
    if (mOptions.asPage)
        game::PatchManager::Instance()->FetchBuiltInFrom(
            fmt::format("http://127.0.0.1:8080{}", game::kBuiltInPackages));
    return {};
}

Result<> Playthrough::StopServer() {
    if (!mOptions.IsWholeGame() || !mOptions.server.empty()) return Fail("there is no bundled server in this play.");
    // The server is stopped but kept, so `StartServer` can bring it back; stopping it twice does
    // no more.
    if (mServer && mServer->IsRunning()) mServer->Stop();
    return {};
}

} // namespace play
