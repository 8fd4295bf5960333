#include "bench/Bench.h"
#include "engine/core/Assets.h"
#include "engine/motion/AnimationController.h"
#include "engine/scene/Prefab.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowDialogCommon.h"
#include "play/StartContent.h"
#include "support/EngineTest.h"

namespace game {
namespace {

// From the call to the end of its first picture. The screen is one pixel, so that filling it doesn't count.
BENCH(windows) {
    EngineOptions options = HeadlessOptions();
    options.screenWidth = options.screenHeight = 1;
    Engine engine(options);
    play::StartContent::Instance()->Start();
    UIManager& windows = *UIManager::Instance();

    const auto bestMilliseconds = [&](const std::function<void()>& putAway) {
        double best = 1;
        for (int round = 0; round < 20; ++round) {
            // Another text each time, as in play: none has been laid out before.
            const std::string text = fmt::format("You need {} more gold.\nVisit the shop?", round);
            best = std::min(best, bench::Time([&] {
                                UIWindowDialogCommon::Open(DialogButtonOptionType::EdgeAndButtonThree, text,
                                                           TextId::OfflineQuestion);
                                engine.Tick();
                                const Result<> drawn = engine.Draw();
                                ASSERT(drawn);
                            }));
            putAway();
            engine.Tick();
        }
        return best * 1000;
    };
    bench::AtMost("windows/from-template-ms", bestMilliseconds([&] {
                      windows.RemoveAllUI();
                      Assets::Get().Forget<Prefab>();
                      Assets::Get().Forget<AnimationController>();
                  }),
                  5);
    bench::AtMost("windows/reopened-ms", bestMilliseconds([&] { windows.InActiveWindowSubTopLayer(); }), 1);
}

} // namespace
} // namespace game
