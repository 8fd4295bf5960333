#include "bench/Bench.h"
#include "game/tables/GameTableManager.h"
#include "play/StartContent.h"
#include "support/ShippedContent.h"

namespace game {
namespace {

BENCH(packages) {
    double best = INFINITY;
    for (int round = 0; round < 5; ++round) {
        const ShippedContent shipped;
        best = std::min(best, bench::Time([] {
                            AssetBundleManager::Instance()->Initialize(PackageForm::Zips);
                            play::StartContent::Instance()->Start();
                        }));
        ASSERT(GameTableManager::Instance()->SystemConf());
    }
    // That includes decoding all effects, which the game spreads over its loading window.
    bench::AtMost("tables/from-packages-ms", best * 1000, 250);
}

} // namespace
} // namespace game
