#include "bench/Bench.h"
#include "engine/core/Assets.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Prefab.h"
#include "support/EngineTest.h"

namespace engine {
namespace {

double BestMilliseconds(const std::function<void()>& work) {
    double best = bench::Time(work);
    for (int round = 1; round < 20; ++round) best = std::min(best, bench::Time(work));
    return best * 1000;
}

// The page Motion is larger than a window: about 100 objects from six templates, and two animations.
BENCH(templates) {
    const Engine engine(HeadlessOptions());
    const auto copy = [] { Assets::Get().Load<Prefab>("gallery/motion")->MakeDetached(kUILayer); };
    const auto readAndCopy = [&] {
        Assets::Get().Forget<Prefab>();
        Assets::Get().Forget<AnimationController>();
        copy();
    };
    bench::AtMost("templates/read-and-built-ms", BestMilliseconds(readAndCopy), 5);
    bench::AtMost("templates/copied-ms", BestMilliseconds(copy), 1);
}

} // namespace
} // namespace engine
