#pragma once

#include <cstddef>

/// Says that the mailbox holds something new. Each account has its own on this device.
namespace game::MailBadge {

bool IsShown();
/// Raises `EventMailBadge`.
void Set(bool isShown);
/// After some letters were opened: so many are left, and so many of those the player has seen.
void Renew(size_t left, size_t known);

} // namespace game::MailBadge
