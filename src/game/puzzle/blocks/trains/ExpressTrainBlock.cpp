#include "engine/core/Describe.h"
#include "game/puzzle/blocks/trains/TrainBlock.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"

namespace game {

/// Drives as far as rails lie before it; `TrainRailSpawner` lays them. Hits mean nothing to it.
class ExpressTrainBlock final : public TrainBlock {
    COMPONENT(ExpressTrainBlock, TrainBlock);

public:
    void OnDamage(BlockAnchor) override {}

private:
    int TakeMoveCount() override { return GetLastRailStepCount(); }

    int GetLastRailStepCount() const {
        const std::optional<int> place = GetCoordToWaypoint();
        if (!place) return 0;
        const int station = static_cast<int>(RailWaypoints().size()) - 1;
        int reach = *place;
        while (IsLaid(reach + 1)) ++reach;
        // The station needs no rail of its own.
        return (reach + 1 >= station ? station : reach) - *place;
    }

    bool IsLaid(int place) const {
        const std::optional<Cell> cell = GetWaypoint(place);
        const Tile* floor = cell ? Board().Grid().FindLyingIn(TileLayer::Lower, *cell) : nullptr;
        return floor && floor->GetBlockSubType() == BlockSubType::TrainRail;
    }
};

DESCRIBE(ExpressTrainBlock) {}

} // namespace game
