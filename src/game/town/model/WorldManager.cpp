/*
 * Turns the save's town records into live buildings and residents for one visit to the lobby, and
 * answers questions about them. SetMyWorld first adds to the save what is lacking, then fills the
 * tables from it. A field leads to an id in mConstructTable, and the id to a building in
 * mBuildingTable; lookups by field and sums over buildings pass through GetBuilding, which hides
 * the removed ones. Update drives production only while the lobby is open and there is a session.
 */
#include "game/town/model/WorldManager.h"

#include "engine/core/Describe.h"
#include "game/frame/LoginState.h"
#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/lookups/Indexing.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "game/tables/rows/StageRows.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/model/ResidentRules.h"
#include "game/town/world/World.h"
#include "game/town/world/WorldController.h"

namespace game {
namespace {

// One who is ailing but still has gold doesn't count here, and GetGoldGetPims leaves that one out
// as well.
bool IsHeldUpByAilment(const PimWrappingData& resident) {
    return resident.IsAiling() && !resident.hasGold();
}

/// A field that is newer than the save, or whose building the tables have lost, begins as for a new player.
void FillBareFields() {
    const auto& start = GameTableManager::Instance()->AccountConf();
    if (!start) return;
    CachingManager& save = *CachingManager::Instance();
    std::set<int> filled;
    // A record at level 0 doesn't fill its field, since SetMyWorld doesn't put it up either.
    for (const auto& [id, record] : save.GameCache().worldCache.buildings) {
        if (record.lv != 0 && TableStore::GetNullableData<BuildingTable>(record.type)) filled.insert(record.p);
    }
    // The lists are read in pairs, a type with its field, and the tail of the longer one is
    // ignored: five types and four fields make four buildings at most.
    for (size_t i = 0; i < std::min(start->buildingInit.size(), start->buildingPos.size()); ++i) {
        const int type = start->buildingInit[i];
        const int field = start->buildingPos[i];
        if (filled.contains(field) || !TableStore::GetNullableData<BuildingTable>(type)) continue;
        const int64_t id = save.GetFreeWorldId(TimeManager::DeviceTime());
        save.AddBuilding({.id = id, .type = type, .lv = 1, .p = field, .d = 1});
    }
}

/// Residents come with their stages. Whoever cleared one before there was a town has missed them.
void WelcomeMissedResidents() {
    CachingManager& save = *CachingManager::Instance();
    for (const RowRef<NormalStageTable>& stage : TableStore::Rows<NormalStageTable>()) {
        // A stage whose verirodId is 0 or less brings nobody. With a best stage of 12, index 12
        // still counts. IsHavePim lets this run at every SetMyWorld without adding anyone twice.
        const bool isMissed = stage->verirodId > 0 && stage->index <= save.GetBestClearStageNormal();
        if (isMissed && !save.IsHavePim(stage->verirodId)) save.AddPim(stage->verirodId);
    }
}

} // namespace

DESCRIBE(WorldManager) {}

void WorldManager::OnCreated() {
    UIEvent::AddEvent<EventSaveReplaced, &WorldManager::OnSaveReplaced>(*this);
}

// Clearing destroys the wrapped buildings and residents, so pointers got from the getters end here
// and must be fetched again.
void WorldManager::SetMyWorld() {
    mConstructTable.clear();
    mBuildingTable.clear();
    mBuildingProduceBeginQueue.clear();
    mPimTable.clear();
    // Both of these write to the save, so they must come before the loops that read it; else their
    // additions would be missing until the next SetMyWorld.
    FillBareFields();
    WelcomeMissedResidents();
    const WorldCache& world = CachingManager::Instance()->GameCache().worldCache;
    for (const auto& [id, record] : world.buildings) {
        if (record.lv == 0 || record.p == BuildingWrappingData::DELTE_FIELD_ID) continue;
        auto building = std::make_unique<BuildingWrappingData>(record);
        // GetBuildingList and GetPoint use mainTable() without a test, and rely on this line to
        // keep buildings without a row out.
        if (!building->mainTable()) continue;
        mBuildingTable[id] = std::move(building);
        // If two records name one field, the one read first stands there. The other can still be
        // found by its id, but GetPoint doesn't count it.
        mConstructTable.try_emplace(record.p, id);
    }
    for (const auto& [id, record] : world.pims) {
        // An id that a building has too is passed over. The numbers start at 1: the right side of
        // an assignment is evaluated first, so the size doesn't yet include this resident.
        if (!world.buildings.contains(id))
            mPimTable[id] = std::make_unique<PimWrappingData>(record, static_cast<int>(mPimTable.size()) + 1);
    }
}

// Outside a visit there is nothing to redo. Within one the order matters: tables first, then the
// world, then the events, so that listeners find the new town.
void WorldManager::OnSaveReplaced() {
    if (!mIsLobby) return;
    SetMyWorld();
    if (mWorldController) mWorldController->ShowAnew();
    UIEvent::Invoke<EventBuildingChange>();
    UIEvent::Invoke<EventVesselsRefrsh>();
}

void WorldManager::RegistWorldController(WorldController& controller) {
    mWorldController = controller;
}

void WorldManager::OnEnterLobby() {
    mIsLobby = true;
    mIsFirstFrameCheck = true;
}

void WorldManager::OnExitLobby() {
    mIsLobby = false;
    if (mWorldController) mWorldController->Clear();
    Object().Destroy();
}

// The flag falls only after both production checks have run, and not while there is no session, so
// the first check waits for the login.
void WorldManager::Update() {
    if (!mIsLobby || !LoginState::Current().hasSession) return;
    OnUpdateBuildingProduce();
    OnUpdatePimProduce();
    mIsFirstFrameCheck = false;
}

BuildingWrappingData* WorldManager::GetBuilding(int64_t buildingId) const {
    const auto* found = mBuildingTable.Find(buildingId);
    return found && !(*found)->IsDeleted() ? found->get() : nullptr;
}

BuildingWrappingData* WorldManager::GetConstrutedBuilding(int fieldId) const {
    const auto found = mConstructTable.find(fieldId);
    return found == mConstructTable.end() ? nullptr : GetBuilding(found->second);
}

// Goes in order of field id. The visitor must not add or remove fields, as it runs inside the
// loop.
template <class Visit> void WorldManager::ForEachStanding(Visit visit) const {
    for (const auto& [fieldId, buildingId] : mConstructTable) {
        if (BuildingWrappingData* building = GetBuilding(buildingId)) visit(*building);
    }
}

std::vector<BuildingWrappingData*> WorldManager::GetBuildingList(BuildingFunctionType functionType) const {
    std::vector<BuildingWrappingData*> buildings;
    ForEachStanding([&](BuildingWrappingData& building) {
        if (building.mainTable()->functionType == functionType) buildings.push_back(&building);
    });
    return buildings;
}

std::vector<BuildingWrappingData*> WorldManager::GetMyBuildingList() const {
    std::vector<BuildingWrappingData*> buildings;
    ForEachStanding([&](BuildingWrappingData& building) { buildings.push_back(&building); });
    return buildings;
}

PimWrappingData* WorldManager::GetPim(int64_t pimId) const {
    const auto* found = mPimTable.Find(pimId);
    return found ? found->get() : nullptr;
}

std::vector<PimWrappingData*> WorldManager::GetMyPimList() const {
    std::vector<PimWrappingData*> residents;
    for (const auto& [id, resident] : mPimTable) residents.push_back(resident.get());
    return residents;
}

PimWrappingData* WorldManager::GetPimWithOwnLook(int look) const {
    const std::vector<PimWrappingData*> residents = GetMyPimList();
    const auto found = std::ranges::find(residents, look, &PimWrappingData::OwnLook);
    return found == residents.end() ? nullptr : *found;
}

std::vector<PimWrappingData*> WorldManager::GetGoldGetPims() const {
    std::vector<PimWrappingData*> residents = GetMyPimList();
    std::erase_if(residents, [](const PimWrappingData* each) { return !each->hasGold() || each->IsAiling(); });
    return residents;
}

bool WorldManager::IsExistDebuffPim() const {
    return std::ranges::any_of(mPimTable, [](const auto& entry) { return IsHeldUpByAilment(*entry.second); });
}

// Can be null even if IsExistDebuffPim says true, because the figure is sought in the world that
// is shown now.
Pim* WorldManager::GetDebuffPim() const {
    const World* world = WorldController::GetCurrentWorld();
    const auto ailing =
        std::ranges::find_if(mPimTable, [](const auto& entry) { return IsHeldUpByAilment(*entry.second); });
    return world && ailing != mPimTable.end() ? world->GetPim(ailing->first) : nullptr;
}

std::vector<int> WorldManager::GetUseCostumeIndex() const {
    std::vector<int> worn;
    for (const auto& [id, resident] : mPimTable) {
        const int costume = resident->data().c;
        if (costume != 0 && std::ranges::count(worn, costume) == 0) worn.push_back(costume);
    }
    return worn;
}

// Houses with first stats 3 and 5 give 1 + 3 + 5 = 9. A building whose list is too short for
// statIndex adds nothing; statIndex must not be negative, as it is cast to an unsigned index.
int WorldManager::GetPoint(BuildingFunctionType type, int statIndex) const {
    using enum BuildingFunctionType;
    int points = type == House || type == Farm ? 1 : 0;
    ForEachStanding([&](const BuildingWrappingData& building) {
        const auto& [of, stats] = std::tie(building.mainTable()->functionType, building.mainTable()->baseStats);
        if (of == type && statIndex < std::ssize(stats)) points += stats[static_cast<size_t>(statIndex)];
    });
    return points;
}

int WorldManager::GetTotalVerirodNeedHousePoint() const {
    int points = 0;
    // Residents, unlike buildings, are kept even without a row, hence OrBlank.
    for (const auto& [id, resident] : mPimTable) points += OrBlank(resident->mainTable()).housePoint;
    return points;
}

int WorldManager::GetTotalVerirodNeedHunngerPoint() const {
    int points = 0;
    for (const auto& [id, resident] : mPimTable) points += OrBlank(resident->mainTable()).hunngerPoint;
    return points;
}

float WorldManager::GetShopRefreshRatio() const {
    constexpr float kWhole = 10000;
    constexpr float kLeast = 0.1f;
    // 2500 points give 1 - 0.25 = 0.75. From 9000 points on it stays at 0.1, so the wait never
    // falls to nothing.
    return std::clamp(1 - static_cast<float>(GetPoint(BuildingFunctionType::ShopSupport)) / kWhole, kLeast, 1.0f);
}

TownComfort WorldManager::GetComfort() const {
    using enum BuildingFunctionType;
    return {.food = GetPoint(Farm),
            .foodNeeded = GetTotalVerirodNeedHunngerPoint(),
            .housing = GetPoint(House),
            .housingNeeded = GetTotalVerirodNeedHousePoint(),
            .hungerControl = GetPoint(ControlHungger),
            .sleepyControl = GetPoint(ControlSleepy)};
}

} // namespace game
