/*
 * Brings up one engine and starts in it what the options ask for: the whole game, the simulator, a
 * single level or the gallery. The constructor does it in a fixed order, with the hooks called on
 * the way, and returns once the chosen thing is started. Everything but the whole game shares a
 * start without scenes. A level that can't be opened throws nothing: it is logged, and the engine
 * is asked to quit, which callers have to look for.
 */
#include "play/Session.h"

#include "app/AppServices.h"
#include "app/DeveloperTools.h"
#include "app/StartUp.h"
#include "engine/audio/Audio.h"
#include "engine/core/Log.h"
#include "gallery/Gallery.h"
#include "game/frame/LoginState.h"
#include "game/puzzle/board/level/LevelDrawing.h"
#include "game/save/CachingManager.h"
#include "play/StartContent.h"
#include "simulator/PuzzleKickStart.h"
#include "simulator/screens/PuzzleSimulatorMainUI.h"

namespace play {
namespace {

EngineOptions EngineOptionsOf(const Options& options, EngineOptions::Mode mode) {
    EngineOptions engineOptions = options.ForEngine(mode);
    // Made content takes the place of the first folder only, and the others stay behind it. The
    // list must not be empty here.
    if (!options.madeContent.empty()) engineOptions.contentFolders.front() = options.madeContent;
    return engineOptions;
}

/// The game's content and windows without its scenes. A person's own save is left alone.
void StartWithoutScenes(const Options& options) {
    play::StartContent::Instance()->Start();
    game::UIServices::Install(std::make_unique<app::AppServices>());
    if (options.player.empty()) game::CachingManager::Instance()->Initialize();
    if (options.developer) app::StartDeveloperTools();
}

void OpenLevel(const Path& file) {
    Result<game::Level> level = game::ReadLevelFromDisk(file);
    const Result<> started = level ? simulator::PuzzleKickStart::Start(std::move(*level)) : level.Why();
    if (started) return;
    LogError("{}", started.Reason());
    Engine::Get().RequestQuit();
}

} // namespace

Session::Session(const Options& options, EngineOptions::Mode mode, const Hooks& hooks)
    : mEngine(EngineOptionsOf(options, mode)) {
    // A window without a date keeps the clock as it is. The date is set before the first hook, so
    // that whatever starts there, and all that is loaded later, sees the same time.
    if (options.date || mode == EngineOptions::Mode::Headless)
        Clock::Get().PretendUtc(options.date.value_or(kFixedDate) * 1000);
    if (hooks.beforeStart) hooks.beforeStart();
    app::PrepareDevice(options);
    if (options.IsWholeGame()) app::ShowSplash();
    if (hooks.beforeLoading) hooks.beforeLoading();

    if (options.IsWholeGame()) {
        app::StartUp(options);
        return;
    }
    StartWithoutScenes(options);
    if (mode == EngineOptions::Mode::Windowed) Audio::Get().Preload();
    if (options.simulator) {
        simulator::PuzzleSimulatorMainUI::OpenScene(options.tasks);
        return;
    }
    if (!options.gallery) {
        OpenLevel(options.level);
        return;
    }
    game::LoginState::Set({.loggedIn = true}); // Or all that needs the server would wear its offline mark.
    // When windows are asked for, no page opens, since the caller draws them itself in this
    // session.
    if (options.windows.empty()) gallery::Open(options.page);
}

} // namespace play
