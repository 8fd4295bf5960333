#include "play/Reached.h"

#include "app/StartUp.h"
#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/scenes/Messages.h"
#include "game/stage/commands/StageEnd.h"
#include "game/stage/commands/StageStart.h"
#include "game/tables/lookups/StageTables.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "game/tables/rows/ItemRows.h"
#include "play/StartContent.h"
#include "simulator/Lessons.h"

namespace play {
namespace {

using namespace game;

bool HoldsASave(const Path& folder) {
    std::error_code missing;
    const std::filesystem::recursive_directory_iterator files(folder / Device::kLocalFolder, missing);
    return std::ranges::any_of(files, [](const auto& entry) { return entry.is_regular_file(); });
}

void Win(int16_t stageId) {
    const RowRef<StageTableBase> stage = StageTables::GetStageTable(StageModeType::Normal, stageId);
    Send(StageStartMsg{.stageId = stageId});
    CachingManager::Instance()->SpendHeartOfStage();
    SettleStageEnd({.stageId = stageId, .result = kStageWon, .score = stage->starScore.front()});
}

} // namespace

Result<> WriteSaveThatHasReached(const Options& options) {
    if (HoldsASave(options.SaveFolder()))
        return Fail("--reached makes a new player, but {} holds a save already.", options.SaveFolder().string());

    const Engine engine(options.ForEngine(EngineOptions::Mode::Headless));
    if (options.date) Clock::Get().PretendUtc(*options.date * 1000);
    app::PrepareDevice(options);
    play::StartContent::Instance()->Start();
    const int next = CachingManager::ConvertStageIndex(options.reached);
    if (!StageTables::GetStageTable(StageModeType::Normal, next)) return Fail("There is no stage {}.", options.reached);

    CachingManager& save = *CachingManager::Instance();
    save.Initialize();
    save.ExpireDataInitialize();
    const int64_t allHearts = save.GetItemCount(GoodsType::Heart);
    for (int stage = kFirstNormalStage; stage < next; ++stage) Win(static_cast<int16_t>(stage));
    if (options.lessons) simulator::SeeLessons(next);
    else simulator::SeeLessons();
    save.AddItem(GoodsType::Heart, allHearts - save.GetItemCount(GoodsType::Heart));
    save.WriteGameCaching(SyncId::Change);
    // A write that has failed leaves the state dirty.
    if (save.GameCache().IsDirty) return Fail("--reached can't write its save in {}.", options.SaveFolder().string());
    return {};
}

} // namespace play
