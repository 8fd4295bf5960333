#pragma once

#include <vector>

namespace game {

bool OnMissionRewardMessage(const struct MissionRewardMsg& message);
/// Takes the rewards of these missions, and shows them together. What isn't done, or has been taken, is left out.
struct MissionRewardMsg {
    std::vector<int> indexArray;

    static constexpr auto kHandler = OnMissionRewardMessage;
};

} // namespace game
