/*
 * Compares the engine's coroutines with plain std::function callbacks, 100,000 of each. One side
 * starts routines that wait for a frame and lets a tick resume them; the other fills a vector and
 * calls it. Both add to the same sum.
 */
#include "bench/Bench.h"
#include "engine/Engine.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

constexpr int kCount = 100'000;

Routine AddNextFrame(Ref<Component> owner, int64_t* sum, int amount) {
    co_await NextFrame();
    // Checked after the wait, as the owner may be gone by then.
    if (owner) *sum += amount;
}

// Both sides put off the same work, and so carry the same three values.
BENCH(routines) {
    Engine engine;
    const Ref<Component> owner = SceneObject::Create("owner").Add<Component>();
    // One pass adds 4,999,950,000, too much for 32 bits.
    int64_t sum = 0;
    std::vector<std::function<void()>> callbacks;

    const auto routines = [&] {
        for (int i = 0; i < kCount; ++i) owner->StartRoutine(AddNextFrame(owner, &sum, i));
        engine.Tick();
    };
    const auto functions = [&] {
        for (int i = 0; i < kCount; ++i) {
            callbacks.emplace_back([owner, &sum, i] {
                if (owner) sum += i;
            });
        }
        for (const auto& callback : callbacks) callback();
        // Keeps the vector's capacity, so later rounds don't pay for its growth.
        callbacks.clear();
    };
    const double ratio =
        bench::BestRatio(20, [&] { return bench::Time(routines); }, [&] { return bench::Time(functions); });
    bench::AtMost("routines/std-function", ratio, 3);
}

} // namespace
} // namespace engine
