// The complete town behind the lobby. Drawing is clipped to one pixel, since a phone's graphics chip does the filling.

#include "bench/Bench.h"
#include "engine/scene/Prefab.h"
#include "game/save/CachingManager.h"
#include "game/town/model/WorldManager.h"
#include "game/town/world/World.h"
#include "game/town/world/WorldController.h"
#include "play/StartContent.h"
#include "support/Allocations.h"
#include "support/CompleteTown.h"
#include "support/EngineTest.h"

#include <GLES3/gl31.h>

namespace game {
namespace {

BENCH(town) {
    Engine engine(HeadlessOptions());
    play::StartContent::Instance()->Start();
    CachingManager::Instance()->Initialize();
    CachingManager::Instance()->ExpireDataInitialize();
    BuildCompleteTown();
    Instantiate("scenes/LobbyScene", nullptr);
    WorldController::ShowTown();
    WorldManager::Instance()->OnEnterLobby();

    float step = 3;
    const std::function<void()> frame = [&] {
        const float y = WorldController::GetCurrentWorld()->Object().Position().y;
        if (std::abs(y) > 900) step = std::copysign(step, -y);
        WorldController::Instance()->OnDragFromUI({0, step});
        engine.Tick();
        ASSERT(engine.Draw());
    };
    frame();
    glEnable(GL_SCISSOR_TEST);
    glScissor(0, 0, 1, 1);
    constexpr int kFrames = 1200;
    // Until each routine of the residents has run once: its memory is kept for the next.
    for (int i = 0; i < 8 * kFrames; ++i) frame();

    std::vector<double> milliseconds;
    milliseconds.reserve(kFrames);
    const size_t allocations = AllocationCount();
    for (int i = 0; i < kFrames; ++i) {
        milliseconds.push_back(1000 * bench::Time(frame));
        glFinish();
    }
    glDisable(GL_SCISSOR_TEST);
    std::ranges::sort(milliseconds);
    bench::AtMost("town/milliseconds-a-frame", milliseconds[kFrames * 95 / 100], 2);
    bench::AtMost("town/allocations", static_cast<double>(AllocationCount() - allocations), 0);
}

} // namespace
} // namespace game
