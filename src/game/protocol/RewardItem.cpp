/*
 * Lists the fields by which a granted reward travels inside answers such as
 * `RSMailOpenPacketBody`.
 */
#include "game/protocol/RewardItem.h"

#include "engine/core/Describe.h"

namespace game {

DESCRIBE(RewardItem) {
    FIELD(byMail);
    FIELD(replaced);
    FIELD(lv);
    FIELD(exp);
    FIELD(itemId);
    FIELD(quantity);
    FIELD(heartRT);
    FIELD(total);
    FIELD(expire);
}

} // namespace game
