/*
 * Builds all services inside one struct, leads them through a fixed order of steps per tick, and
 * takes them down again. Other threads hand in work through a locked queue, which is emptied early
 * in the tick. Drawing is a step of its own, so many ticks can pass between two pictures. At the
 * end, components and quit actions run while the services still exist.
 */
#include "engine/Engine.h"

#include "engine/audio/Audio.h"
#include "engine/audio/SilentSpeaker.h"
#include "engine/core/Assets.h"
#include "engine/core/DiskQueue.h"
#include "engine/core/Random.h"
#include "engine/core/Scheduler.h"
#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/device/Input.h"
#include "engine/device/Preferences.h"
#include "engine/device/Screen.h"
#include "engine/motion/Timers.h"
#include "engine/motion/TweenPlayer.h"
#include "engine/net/Network.h"
#include "engine/physics/Physics.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "engine/text/Fonts.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/ui/TouchRouter.h"

#ifdef __GLIBC__
#include <malloc.h>
#endif

#include <mutex>

namespace engine {

/// Each may use those above it, also while it ends.
struct Engine::Services {
    explicit Services(const EngineOptions& options)
        // Without a screen there is no frame to lose, and a script must play the same each time.
        : disk(options.mode == EngineOptions::Mode::Windowed ? DiskQueue::Pace::Background : DiskQueue::Pace::AtOnce),
          chance(options.seed),
          screen(options.screenWidth, options.screenHeight),
          preferences(options.playerFolder),
          secrets(options.playerFolder),
          device(options.mode == EngineOptions::Mode::Windowed ? Device::Kind::Real : Device::Kind::StandIn),
          graphics(options.mode == EngineOptions::Mode::Windowed ? Graphics::Target::Window
                                                                 : Graphics::Target::Offscreen),
          audio(options.mode == EngineOptions::Mode::Windowed ? OpenSpeaker() : std::make_unique<SilentSpeaker>()) {}

    // The queue and its lock come first, so they outlive all the services below, which end in
    // reverse order.
    std::mutex postedLock;
    std::vector<std::function<void()>> posted;
    DiskQueue disk;

    Clock clock;
    Chance chance;
    Screen screen;
    Preferences preferences;
    ProtectedStore secrets;
    Device device;
    Application application;
    Network network;
    Input input;
    TouchRouter touchRouter;
    Graphics graphics;

    Assets assets;
    Audio audio;
    Fonts fonts;
    GlyphAtlas glyphs;

    Physics physics;

    Scheduler scheduler;
    TweenPlayer tweens;
    Timers timers;

    Scenes scenes;
    World world;
};

Engine::Engine(EngineOptions options) : mOptions(std::move(options)) {
#ifdef __GLIBC__
    // Or each thread that decodes pictures leaves a heap of its own behind: 80 MB in the lobby.
    mallopt(M_ARENA_MAX, 1);
#endif
    // This must come before the services, since preferences and secrets take the folder when they
    // are built. `mTemporaryFolder` is also declared before `mServices`, so the folder outlives
    // whatever writes into it.
    if (mOptions.playerFolder.empty()) mOptions.playerFolder = mTemporaryFolder.emplace().Where();
    mServices = std::make_unique<Services>(mOptions);
    for (const Path& folder : mOptions.contentFolders)
        mServices->assets.Mount(std::make_shared<FolderSource>(folder, mOptions.packedFolders));
}

Engine::~Engine() {
    mServices->world.Tell(&Component::OnApplicationQuit);
    mEnding = true;
    // Each action is taken off the list before it runs, so it may call `AtQuit` itself. With A and
    // B given, B runs first; if B adds C, C runs next and A last.
    while (!mAtQuit.empty()) {
        const std::function<void()> action = std::move(mAtQuit.back());
        mAtQuit.pop_back();
        action();
    }
    // Components end here, while `mServices` is still whole and they can reach the other services.
    mServices->world.Clear();
}

void Engine::Tick() {
    Services& the = *mServices;
    // The clock goes first, because later steps compare times and frame numbers with it. Audio
    // follows before any game code, so a sound that begins in this tick stays at its start until
    // the next one.
    the.clock.Advance();
    the.audio.Tick();
    RunPosted();
    the.input.BeginTick();
    the.touchRouter.Route();

    // The clock may ask for no step or for several. `FixedUpdate` precedes the physics step, so
    // what it sets counts in that same step.
    for (int step = 0; step < the.clock.FixedSteps(); ++step) {
        the.world.Run(Hook::FixedUpdate);
        the.physics.Step();
    }

    the.world.Run(Hook::Update);

    // These stand between `Update` and `LateUpdate`, so that `LateUpdate` sees what tweens, timers
    // and scheduled work have moved in this tick.
    the.tweens.Advance();
    the.timers.RunDue();
    the.scheduler.RunDue();

    the.world.Run(Hook::LateUpdate);
    the.scheduler.RunEndOfFrame();
    the.world.Bury();
    the.scenes.Advance();

    // Saving comes last, when the tick's own code has made its changes.
    the.secrets.SaveSoon();
    the.preferences.SaveSoon();
}

Result<> Engine::Draw() {
    // This hook runs once per drawing, not per tick: two drawings without a tick between them run
    // it twice.
    mServices->world.Run(Hook::BeforeDraw);
    return mServices->graphics.Draw();
}

void Engine::TellHidden(bool hidden) {
    if (std::exchange(mHidden, hidden) == hidden) return;
    Services& the = *mServices;
    // This happens on the way out and on the way back, so no touch lasts across the switch.
    for (const Touch& touch : the.input.Touches())
        the.input.Push({.kind = InputEvent::Kind::Cancel, .touch = touch.id});
    hidden ? the.audio.Suspend() : the.audio.Resume();
    the.world.Tell(hidden ? &Component::OnApplicationPause : &Component::OnApplicationResume);
}

void Engine::AtQuit(std::function<void()> action) {
    mAtQuit.push_back(std::move(action));
}

void Engine::Post(std::function<void()> action) {
    const std::scoped_lock lock(mServices->postedLock);
    mServices->posted.push_back(std::move(action));
}

void Engine::RunPosted() {
    // The lock is held only while the list is swapped for an empty one. An action may therefore
    // call `Post`, which would otherwise wait for a lock its own thread holds.
    const auto takeAll = [this] {
        const std::scoped_lock lock(mServices->postedLock);
        return std::exchange(mServices->posted, {});
    };
    // What an action posts still runs in this tick, in a further round, until a round finds
    // nothing.
    for (auto actions = takeAll(); !actions.empty(); actions = takeAll()) {
        for (const auto& action : actions) action();
    }
}

} // namespace engine
