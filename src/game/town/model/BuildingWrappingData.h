#pragma once

#include "engine/core/Ref.h"
#include "game/frame/Game.h"
#include "game/tables/RowRef.h"
#include "game/town/model/ProduceStateType.h"

#include <span>

namespace game {

struct BuildingData;
struct BuildingTable;
enum class BuildingSize;

/// A rock, an open field or a building: its record in the save, its row, and what it produces.
/// `WorldManager` owns it, and keeps it until the save is replaced or the lobby is left, even if it `IsDeleted`: hold a
/// `Ref` or its id.
class BuildingWrappingData : public Referable {
public:
    /// The field of a record that was removed.
    static constexpr int DELTE_FIELD_ID = -1;

    explicit BuildingWrappingData(const BuildingData& record);

    /// The record in the save; one at level 0, which nobody keeps, once the save has let go of it.
    BuildingData& data() const;
    const RowRef<BuildingTable>& mainTable() const { return mMainTable; }

    int64_t id() const { return mId; }
    int type() const;
    int level() const; ///< That of its row, as are the rest down to `IsMoveable`.
    int fieldId() const;
    BuildingSize Size() const;
    std::span<const int> BaseStats() const;
    bool IsDeleteable() const;
    bool IsMoveable() const;
    bool IsDeleted() const;
    bool IsFlip() const;
    void SetFlip(bool isFlip);

    bool IsLevelUpable() const;
    bool IsMaxLevel() const;
    bool LevelUp();
    bool Delete();

    // Production
    /// Whether it takes its time to produce: a balloon dock, or a well.
    bool IsTimeCheckBuilding() const;
    ProduceStateType ProduceState() const { return mProduceState; }
    void SetProduceState(ProduceStateType state) { mProduceState = state; }
    ProduceStateType OnUpdateProduce(int64_t now);
    // What the server has answered; false if nobody waits for that.
    bool ProduceBegin(bool isComplete, int64_t expected);
    bool ProduceCheck(bool isComplete, int64_t expected);
    bool HasProduct() const { return mHasProduct; }
    /// True once for each product.
    bool UseProduct();

private:
    int64_t mId = 0;
    RowRef<BuildingTable> mMainTable;
    ProduceStateType mProduceState = ProduceStateType::NONE;
    bool mHasProduct = false;
};

} // namespace game
