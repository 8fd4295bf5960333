#pragma once

#include "engine/core/TypeInfo.h"
#include "game/frame/Game.h"

namespace game {

/// One reward that was granted.
struct RewardItem {
    int16_t byMail = 0;   ///< Not 0: it went into the mailbox instead of the inventory.
    int16_t replaced = 0; ///< 1: the player had it already, and got its exchange goods, which this names.
    int16_t lv = 0;
    int16_t exp = 0;
    int itemId = 0;
    int quantity = 0;
    int64_t heartRT = 0;
    int64_t total = 0; ///< How many the player has after the grant.
    int64_t expire = 0;

    bool operator==(const RewardItem&) const = default;

    DESCRIBED(RewardItem);
};

} // namespace game
