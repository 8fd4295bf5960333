#pragma once

#include "game/protocol/RewardItem.h"

#include <functional>
#include <vector>

namespace game {

bool OnPimGoldGet(const struct PimGoldGetMsg&);
/// Collects a resident's gold.
struct PimGoldGetMsg {
    int64_t pimId = 0;
    std::function<void(int64_t pimId, const std::vector<RewardItem>&)> callback; ///< Only if there was some.

    static constexpr auto kHandler = OnPimGoldGet;
};

bool OnPimGoldGetAll(const struct PimGoldGetAllMsg&);
/// Collects that of several, for the clock tower.
struct PimGoldGetAllMsg {
    std::vector<int64_t> pimIds;
    std::function<void(const std::vector<int64_t>& pimIds, const std::vector<RewardItem>&)> callback; ///< As above.

    static constexpr auto kHandler = OnPimGoldGetAll;
};

} // namespace game
