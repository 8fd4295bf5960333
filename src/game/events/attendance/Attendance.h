#pragma once

#include "game/frame/Game.h"

namespace game {

// The gift of the day. The rows of attendance.csv follow each other in a ring, and each day on which the player comes
// goes one row on; days away skip nothing.

bool OnAttendRewardMessage(const struct AttendRewardMsg& message);
/// Takes today's gift: the one after this row, or the very first.
struct AttendRewardMsg {
    int16_t index = 0; ///< The row of the last gift.

    static constexpr auto kHandler = OnAttendRewardMessage;
};

} // namespace game
