#pragma once

namespace game {

bool OnStageStarGachaRewardMessage(const struct StageStarGhacaRewardMsg& message);

/// Trades collected star pieces for the prize of a draw. Nothing sends it.
struct StageStarGhacaRewardMsg {
    int itemIndex = 0;
    int ItemCount = 0;

    static constexpr auto kHandler = OnStageStarGachaRewardMessage;
};

} // namespace game
