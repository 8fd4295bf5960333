/*
 * Lists the members of the mail requests and answers for their type descriptions; both answers
 * carry a count and mails, and opening adds the rewards.
 */
#include "game/protocol/MailBodies.h"

#include "engine/core/Describe.h"

namespace game {

DESCRIBE(RQMailListPacketBody) {}

DESCRIBE(RSMailListPacketBody) {
    FIELD(count);
    FIELD(mails);
}

DESCRIBE(RQMailOpenPacketBody) {
    FIELD(mails);
    FIELD(gold);
    FIELD(diamond);
    FIELD(heart);
    FIELD(star);
    FIELD(items);
    FIELD(openedMails);
}

DESCRIBE(RSMailOpenPacketBody) {
    FIELD(count);
    FIELD(mails);
    FIELD(openMails);
    FIELD(rewardItems);
}

} // namespace game
