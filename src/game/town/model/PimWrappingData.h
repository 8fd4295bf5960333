#pragma once

#include "engine/core/Math.h"
#include "engine/core/Ref.h"
#include "game/frame/Game.h"
#include "game/tables/RowRef.h"
#include "game/town/model/ProduceStateType.h"

namespace game {

struct PimData;
struct VeriRodDebuffTable;
struct VeriRodTable;

/// A resident: its record in the save, its row, and where it stands in the round of growing happy, giving gold, and
/// catching an ailment now and then. `WorldManager` owns it until the save is replaced: keep a `Ref` or its id.
class PimWrappingData : public Referable {
public:
    PimWrappingData(const PimData& record, int createIndex);

    PimData& data() const;
    const RowRef<VeriRodTable>& mainTable() const { return mMainTable; }
    int64_t id() const { return mId; }
    /// Its place among the residents, from 1.
    int CreateIndex() const { return mCreateIndex; }
    /// "pip/pip.prefab": a resident's body is its costume.
    std::string GetPimPrefabName() const;
    /// The item that is its own look.
    int OwnLook() const;
    /// "moss": how its pictures begin.
    std::string Name() const;
    /// "moss_pyjamas_idle": in Pip's pyjamas. Pip's own pictures have no such word.
    std::string PictureInPyjamas(std::string_view mood) const;

    int pathId() const { return mPathId; }
    /// Back to the path of its row.
    void InitPimPathID();
    Vec2 position; ///< Where its figure stands, in the zone.

    ProduceStateType produceState() const { return mProduceState; }
    void SetProduceState(ProduceStateType state) { mProduceState = state; }
    /// Its gold is ready; an ailing one keeps it until it is cured.
    bool hasGold() const;
    bool IsAiling() const;
    /// Null for a resident who is well.
    RowRef<VeriRodDebuffTable> Ailment() const;

    /// Lives through the ticks that are due (ResidentRules.h); true if any was.
    bool UpdateVerirodHappyPoint(int64_t now);
    void UpdatePimGoldGet();
    void UpdateDebuffRemove(int64_t now);

private:
    int64_t mId = 0;
    RowRef<VeriRodTable> mMainTable;
    int mCreateIndex = 0;
    int mPathId = 0;
    ProduceStateType mProduceState = ProduceStateType::NONE;
};

} // namespace game
