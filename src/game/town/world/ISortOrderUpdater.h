#pragma once

#include "engine/core/Math.h"
#include "game/frame/Game.h"

#include <cstdint>

namespace game {

/// Something that a zone draws by how far back it stands. It covers a range of sorting orders.
class ISortOrderUpdater {
public:
    /// Decides between two that stand equally far back; unique within a zone.
    virtual int64_t GetSortID() const = 0;
    /// Moves its range, which then begins at this order.
    virtual void SetSortingOrder(int baseSortingOrder) = 0;
    virtual int GetMinSortingOrder() const = 0;
    virtual int GetMaxSortingOrder() const = 0;
    /// Its foot, in the zone's space.
    virtual Vec2 GetSortOrderPosition() const = 0;

protected:
    ~ISortOrderUpdater() = default;
};

} // namespace game
