#pragma once

/// Says that bought goods wait in the mailbox. Each account has its own on this device.
namespace game::MailBadge {

bool IsShown();
/// Raises `EventMailBadge`.
void Set(bool isShown);

} // namespace game::MailBadge
