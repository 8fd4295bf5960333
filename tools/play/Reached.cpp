/*
 * Makes a save by playing a new player forward without the game's scenes. An engine is started on
 * the options' folder, the tables are loaded, each earlier stage is won through the game's own
 * messages, and the earnings go into buildings. The order counts: the stage lookup needs the
 * tables, and the town needs what the wins have paid. The helpers share the game's singletons, so
 * they work only while that engine stands.
 */
#include "play/Reached.h"

#include "app/StartUp.h"
#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/scenes/Messages.h"
#include "game/shop/GoodsCheck.h"
#include "game/stage/commands/StageEnd.h"
#include "game/stage/commands/StageStart.h"
#include "game/tables/lookups/StageTables.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "game/tables/rows/ItemRows.h"
#include "game/town/commands/BuildingConstruct.h"
#include "game/town/commands/BuildingLevelUp.h"
#include "game/town/commands/OpenField.h"
#include "game/town/model/WorldManager.h"
#include "play/StartContent.h"
#include "play/WholeTown.h"
#include "simulator/Lessons.h"
#include "simulator/Round.h"

namespace play {
namespace {

using namespace game;

/// Pip comes before it, to the light of the first Cottage. The lessons until then need bare fields.
constexpr int kFirstWithATown = 13;

// With the error code, a folder that isn't there gives an empty walk and the answer no, instead of
// an exception. Empty folders don't count either: it takes a regular file, at whatever depth.
bool HoldsASave(const Path& folder) {
    std::error_code missing;
    const std::filesystem::recursive_directory_iterator files(folder / Device::kLocalFolder, missing);
    return std::ranges::any_of(files, [](const auto& entry) { return entry.is_regular_file(); });
}

// The score is the stage's own second threshold, index 1 of its list. The heart is spent here
// because only the start's message and the settlement are used; the caller evens out the hearts
// afterwards.
void Win(int16_t stageId) {
    const RowRef<StageTableBase> stage = StageTables::GetStageTable(StageModeType::Normal, stageId);
    Send(StageStartMsg{.stageId = stageId});
    CachingManager::Instance()->SpendHeartOfStage();
    SettleStageEnd({.stageId = stageId, .result = kStageWon, .score = stage->starScore.at(1)});
}

/// False once the player can't pay for more. Each price is looked at first, since some commands open a dialog.
bool Build(const TownWish& wish) {
    // Levels are bought while at least this much gold is left: at 1000 one more is tried, at 999
    // none. It is looked at before a level and not after, so the last one can take the gold below
    // it.
    constexpr int kSpareGold = 1000;
    const WorldManager& town = *WorldManager::Instance();
    if (town.IsLockField(wish.field) && !Send(OpenFieldMsg{.fieldId = wish.field})) return false;
    if (!town.ConstructGoodsCostCheck(wish.building, WhenLacking::StaySilent)) return false;
    if (!Send(BuildingConstructMsg{.fieldId = wish.field, .buildingIndex = wish.building})) return false;
    // Levels go by the id of what now stands in the field, not by the index it was built from, so
    // this has to follow the construction.
    const int64_t id = town.GetConstrutedBuilding(wish.field)->id();
    while (CachingManager::Instance()->GetGoldCount() >= kSpareGold &&
           town.BuildingLevelUpGoodsCostCheck(id, WhenLacking::StaySilent)) {
        if (!Send(BuildingLevelUpMsg{id})) break;
    }
    // Also true when levelling stopped early: the building stands, and the next wish checks its
    // own price.
    return true;
}

void BuildTown() {
    WorldManager::Instance()->SetMyWorld();
    // The first wish that fails ends the building. Later ones aren't tried, even if they would
    // cost less.
    for (const TownWish& wish : kWholeTown) {
        if (!Build(wish)) return;
    }
}

} // namespace

Result<> WriteSaveThatHasReached(const Options& options) {
    if (HoldsASave(options.SaveFolder()))
        return Fail("--reached makes a new player, but {} holds a save already.", options.SaveFolder().string());

    const Engine engine(options.ForEngine(EngineOptions::Mode::Headless));
    // The option is in seconds and the clock in milliseconds. It is set before the device and the
    // save start, so that they already see this date.
    if (options.date) Clock::Get().PretendUtc(*options.date * 1000);
    app::PrepareDevice(options);
    play::StartContent::Instance()->Start();
    const int next = CachingManager::ConvertStageIndex(options.reached);
    if (!StageTables::GetStageTable(StageModeType::Normal, next))
        return simulator::NoSuchStage(StageModeType::Normal, next);

    CachingManager& save = *CachingManager::Instance();
    save.Initialize();
    save.ExpireDataInitialize();
    // Noted before the first win, since each win spends a heart.
    const int64_t allHearts = save.GetItemCount(GoodsType::Heart);
    constexpr int64_t kNoServer = 0;
    // In one write, since each waits for the disk.
    save.UpdateGameCache(kNoServer, [&] {
        for (int stage = kFirstNormalStage; stage < next; ++stage) Win(static_cast<int16_t>(stage));
        if (options.reached >= kFirstWithATown) BuildTown();
    });
    if (options.lessons) simulator::SeeLessons(next);
    else simulator::SeeLessons();
    // Brings the count back to the one noted, whichever way it has moved: with 5 noted, 2 left add
    // 3, and 7 left add -2.
    save.AddItem(GoodsType::Heart, allHearts - save.GetItemCount(GoodsType::Heart));
    save.WriteGameCaching(SyncId::Change);
    // A write that has failed leaves the state dirty.
    if (save.GameCache().IsDirty) return Fail("--reached can't write its save in {}.", options.SaveFolder().string());
    return {};
}

} // namespace play
