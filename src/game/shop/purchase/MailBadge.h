#pragma once

/// Says that the mailbox holds something new. Each account has its own on this device.
namespace game::MailBadge {

bool IsShown();
/// Raises `EventMailBadge`.
void Set(bool isShown);

} // namespace game::MailBadge
