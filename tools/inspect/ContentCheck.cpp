#include "inspect/ContentCheck.h"

#include "engine/core/Assets.h"
#include "game/packages/AssetBundleManager.h"
#include "game/packages/PackageList.h"

#include <algorithm>
#include <set>

namespace inspect {
namespace {

constexpr std::array kChecks{
    CheckFiles, CheckReferences, CheckBounds, CheckRows,   CheckStages, CheckTexts,  CheckBlocks, CheckLevels,
    CheckShop,  CheckLessons,    CheckTown,   CheckAssets, CheckServer, CheckQuests, CheckEvents, CheckGifts,
};

} // namespace

std::vector<Problem> CheckContent() {
    for (const PackageFolder& package : kPackages) AssetBundleManager::Instance()->LoadFileAssetBundle(package.name);
    // An asset tells its mistakes only while it loads.
    Assets::Get().Forget();

    const ProblemCollector collector;
    const Sheets sheets;
    // What a mistyped table lacks would be missed all over the others.
    if (collector.Problems().empty()) {
        for (const auto check : kChecks) check(sheets);
    }

    std::vector<Problem> problems;
    std::set<std::string> said;
    for (const Problem& problem : collector.Problems()) {
        if (said.insert(problem.ToString()).second) problems.push_back(problem);
    }
    std::ranges::stable_sort(problems, {}, [](const Problem& problem) { return std::tie(problem.file, problem.line); });
    return problems;
}

} // namespace inspect
