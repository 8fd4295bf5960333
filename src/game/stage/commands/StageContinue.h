#pragma once

#include <cstdint>

namespace game {

bool OnStageContinueMessage(const struct StageContinueMsg& message);

/// Pays for more moves, writes the save, and lets the stage go on. The sender has checked that there are enough
/// diamonds. It is refused, and costs nothing, unless the stage is offering a continue.
struct StageContinueMsg {
    int16_t stageId = 0;
    int price = 0; ///< Diamonds; 0 after an advertisement.

    static constexpr auto kHandler = OnStageContinueMessage;
};

} // namespace game
