#pragma once

#include "engine/core/Math.h"
#include "game/tables/rows/ConfigurationRows.h"

namespace game {

enum class PhaseWayType { None, Right, Left, Up, Down };

/// Where the boards of a stage would lie if each phase had its own, in UI units. Our phases are rows of one board.
class PhaseWay {
public:
    void SetPhaseWay(PhaseWayType way, const SystemConfiguration& rules) {
        mWay = way;
        mPhaseSize = rules.puzzlePhaseDistance + rules.puzzleBlockSize * rules.puzzleMaxWidth;
    }

    /// Phase 1 lies at the origin.
    Vec2 GetPhasePosition(int phaseNum) const {
        const auto distance = static_cast<float>(mPhaseSize * std::max(0, phaseNum - 1));
        switch (mWay) {
        case PhaseWayType::Right: return {distance, 0};
        case PhaseWayType::Left: return {-distance, 0};
        case PhaseWayType::Up: return {0, distance};
        case PhaseWayType::Down: return {0, -distance};
        default: return {};
        }
    }

private:
    PhaseWayType mWay = PhaseWayType::Right;
    int mPhaseSize = 0;
};

} // namespace game
