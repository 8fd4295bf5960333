#pragma once

#include "game/protocol/ResponseError.h"

namespace game::UIUtils {

/// If the server has refused for lack of hearts, diamonds or gold: says so, then opens the shop. False for other codes.
bool LackErrorCheck(ResponseError code);

} // namespace game::UIUtils
