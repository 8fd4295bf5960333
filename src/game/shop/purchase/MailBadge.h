#pragma once

#include "game/protocol/MailBodies.h"

/// Says that the mailbox holds something new. Each account has its own on this device.
namespace game::MailBadge {

bool IsShown();
/// Raises `EventMailBadge`.
void Set(bool isShown);
/// After some letters were opened: `left` is the mailbox now, and `known` how many of those the player has seen.
void Renew(const std::vector<Mail>& left, size_t known);

} // namespace game::MailBadge
