#pragma once

#include <cstdint>

namespace game {

bool OnAdGoldDoneMessage(const struct AdGoldDoneMsg& message);
bool OnAdStageHeartMessage(const struct AdStageHeartMsg& message);

// Each counts a view that was watched, gives its goods, writes the save and shows them.

struct AdGoldDoneMsg {
    int16_t no = 0; ///< The number of this view today.
    int gold = 0;
    static constexpr auto kHandler = OnAdGoldDoneMessage;
};

struct AdStageHeartMsg {
    static constexpr auto kHandler = OnAdStageHeartMessage;
};

} // namespace game
