/*
 * Times the town's first update after its residents were left alone for a given while. The
 * benchmark sets up the content, a save with four residents and a login, and enters the lobby.
 * MillisecondsAfter then moves the residents' times back and measures one update, for a year and
 * for a short absence.
 */
#include "bench/Bench.h"
#include "game/frame/LoginState.h"
#include "game/frame/TimeManager.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/town/model/WorldManager.h"
#include "play/StartContent.h"
#include "support/EngineTest.h"

namespace game {
namespace {

constexpr int64_t kYear = 365 * 24 * 60 * 60;
constexpr int64_t kTick = 301;
constexpr double kFrameMilliseconds = 1000.0 / 60;

/// The first update of a visit, with all residents away for so long. It writes the save.
double MillisecondsAfter(int64_t seconds) {
    WorldManager& town = *WorldManager::Instance();
    // Set anew in each call, so a measurement doesn't start from what the update before it left.
    for (auto& [id, resident] : CachingManager::Instance()->GameCache().worldCache.pims) {
        resident.p = 0;
        resident.s = 0;
        resident.e = TimeManager::Now() - seconds;
    }
    // Loads the changed residents before the clock starts.
    town.SetMyWorld();
    return 1000 * bench::Time([&] { town.Update(); });
}

BENCH(town_life) {
    Engine engine(HeadlessOptions());
    play::StartContent::Instance()->Start();
    CachingManager& save = *CachingManager::Instance();
    save.Initialize();
    save.ExpireDataInitialize();
    for (const int resident : {4001, 4002, 4003, 4004}) save.AddPim(resident);
    LoginState::Set({.loggedIn = true, .hasSession = true, .userKey = 7});
    WorldManager::Instance()->OnEnterLobby();

    // The result is dropped: this run takes the costs that arise only once.
    MillisecondsAfter(kTick);
    bench::AtMost("town_life/ms-after-a-year", MillisecondsAfter(kYear), 5);
    bench::AtMost("town_life/ms-of-a-tick", MillisecondsAfter(kTick), kFrameMilliseconds / 4);
}

} // namespace
} // namespace game
