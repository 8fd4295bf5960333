#pragma once

#include <cstdint>

namespace game {

bool OnAdGoldDoneMessage(const struct AdGoldDoneMsg& message);

/// Gold, for an advertisement that a stage's result may offer.
struct AdGoldDoneMsg {
    int16_t no = 0; ///< The number of this view today.
    int gold = 0;
    static constexpr auto kHandler = OnAdGoldDoneMessage;
};

} // namespace game
