#pragma once

// What the player is told when two can't be friends, and what their lists lose by it.

#include "game/protocol/ResponseError.h"

#include <functional>

namespace game {

/// Whether it is clear already that this player can't be asked, or that an invitation can't be accepted.
bool CheckCantRequestAndPopup(int64_t friendKey);
bool CheckCantApproveAndPopup(int64_t friendKey);

/// For the code with which the server has refused.
void RequestErrorProcess(ResponseError code, int64_t friendKey);
void ApproveErrorProcess(ResponseError code, int64_t friendKey);

/// Asks that player, or tells why not. `onAsked` runs once they are asked, also if they were before.
void AskToBeFriends(int64_t friendKey, std::function<void()> onAsked);

} // namespace game
