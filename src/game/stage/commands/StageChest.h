#pragma once

#include <cstdint>

namespace game {

bool OnStageClearGachaRewardMessage(const struct StageClearGachaRewardMsg& message);

/// Gives what the chest of a cleared stage holds, and writes the save. A chest that is open already is refused.
struct StageClearGachaRewardMsg {
    int16_t stageIndex = 0;
    int itemIndex = 0;
    int ItemCount = 0;

    static constexpr auto kHandler = OnStageClearGachaRewardMessage;
};

} // namespace game
