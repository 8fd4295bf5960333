#pragma once

#include "engine/core/OrderedMap.h"
#include "game/frame/MonoSingleton.h"
#include "game/town/model/BuildingWrappingData.h"
#include "game/town/model/PimWrappingData.h"

#include <deque>
#include <map>

namespace game {

class Pim;
class WorldController;
struct TownComfort;
enum class BuildingFunctionType;
enum class BuildingSize;
enum class BuildingUICategory;
enum class WhenLacking;

/// One line of the list of what can be built.
struct BuildingConstructData {
    RowRef<BuildingTable> building;
    bool isSelect = true; ///< Else it is shown dimmed.
};

/// The town as the lobby knows it: what stands on each field, who lives there, and what both bring. It begins and ends
/// with a visit to the lobby. Commands change it, and views show it.
class WorldManager : public MonoSingleton<WorldManager> {
    COMPONENT(WorldManager, Component);

public:
    using MoveToShop = std::function<void()>;

    bool IsDestroy() const override { return true; }

    // ---- A visit. The lobby scene calls these in this order.
    /// Reads the save's town. Runs again when the save is replaced, after which the world is shown anew.
    void SetMyWorld();
    void RegistWorldController(WorldController& controller);
    void OnEnterLobby();
    void OnExitLobby();

    // ---- Who and what is there. Null, or empty, for what isn't.
    BuildingWrappingData* GetBuilding(int64_t buildingId) const;
    BuildingWrappingData* GetConstrutedBuilding(int fieldId) const;
    std::vector<BuildingWrappingData*> GetBuildingList(BuildingFunctionType functionType) const;
    std::vector<BuildingWrappingData*> GetMyBuildingList() const;
    PimWrappingData* GetPim(int64_t pimId) const;
    std::vector<PimWrappingData*> GetMyPimList() const;
    /// The resident whose own look this is. Null before the move.
    PimWrappingData* GetPimWithOwnLook(int look) const;
    /// Whose gold can be collected.
    std::vector<PimWrappingData*> GetGoldGetPims() const;
    bool IsExistDebuffPim() const;
    /// The figure of the first who is ailing.
    Pim* GetDebuffPim() const;
    /// The costumes that are worn, by item.
    std::vector<int> GetUseCostumeIndex() const;

    // ---- What the buildings do together.
    /// The sum of that stat; housing and food begin at 1.
    int GetPoint(BuildingFunctionType type, int statIndex = 0) const;
    int GetTotalVerirodNeedHousePoint() const;
    int GetTotalVerirodNeedHunngerPoint() const;
    /// By how much workshops shorten the wait for the toy shop's next shelf; from 0.1 to 1.
    float GetShopRefreshRatio() const;
    TownComfort GetComfort() const;

    // ---- What may be done.
    bool IsConstructible(int buildingIndex) const;
    bool CheckBuildConditions(std::span<const int> requirements) const;
    bool CheckBuildCondition(int requirement) const;
    bool IsLevelUpCondition(int64_t buildingId) const;
    /// Rocks lie on it.
    bool IsLockField(int fieldId) const;
    bool IsOpenField(int fieldId) const;
    bool IsMoveableBuilding(int64_t buildingId, int targetFieldId) const;
    std::map<BuildingUICategory, std::vector<BuildingConstructData>> GetConstructBuildingList(BuildingSize size) const;
    // Whether the player can pay. Where the dialog is shown, its way to the shop runs `onMoveShop` first.
    bool ConstructGoodsCostCheck(int buildingIndex, WhenLacking whenLacking, const MoveToShop& onMoveShop = {}) const;
    bool BuildingLevelUpGoodsCostCheck(int64_t buildingId, WhenLacking whenLacking,
                                       const MoveToShop& onMoveShop = {}) const;
    bool OpenFieldGoodsCostCheck(int fieldId, WhenLacking whenLacking, const MoveToShop& onMoveShop = {}) const;

    // ---- Changes, for the commands alone. They change the save's records too. Null: refused, and nothing has changed.
    BuildingWrappingData* OpenField(int fieldId);
    BuildingWrappingData* ConstructBuilding(int buildingIndex, int fieldId);
    bool LevelUpBuilding(int64_t buildingId);
    /// Answers the open field that it leaves behind.
    BuildingWrappingData* DestoryBuiling(int64_t buildingId);
    bool MoveBuilding(int64_t buildingId, int targetFieldId);

    void OnCreated() override;
    void Update() override;

private:
    template <class Visit> void ForEachStanding(Visit visit) const;
    /// What stands on that field becomes this. Null if the save refuses the new record.
    BuildingWrappingData* PutOnField(int fieldId, const BuildingTable& building);
    bool AreRequirementsMet(const BuildingTable& building) const;
    void OnSaveReplaced();

    // Production (WorldManager.Produce.cpp)
    void OnUpdateBuildingProduce();
    void OnUpdatePimProduce();
    void CheckBuildnigProduceBegin(int64_t now);

    Ref<WorldController> mWorldController;
    bool mIsLobby = false;
    bool mIsFirstFrameCheck = false;
    OrderedMap<int64_t, std::unique_ptr<BuildingWrappingData>> mBuildingTable; ///< The removed ones too.
    std::map<int, int64_t> mConstructTable;                                    ///< What stands on each field.
    OrderedMap<int64_t, std::unique_ptr<PimWrappingData>> mPimTable;
    std::deque<int64_t> mBuildingProduceBeginQueue;
    int64_t mLastBeginRequestTime = 0;
};

} // namespace game
