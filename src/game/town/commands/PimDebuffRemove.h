#pragma once

#include <functional>

namespace game {

bool OnPimDebuffRemove(const struct PimDebuffRemoveMsg&);
/// Cures a resident.
struct PimDebuffRemoveMsg {
    bool bFreeAD = false; ///< An advertisement has paid for it.
    int64_t pimId = 0;
    std::function<void(int64_t pimId)> callback; ///< Only if it is cured.

    static constexpr auto kHandler = OnPimDebuffRemove;
};

} // namespace game
