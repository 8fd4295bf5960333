#pragma once

#include "engine/core/Enum.h"

namespace game {

/// What a building or a resident is about to bring. It is never saved: each visit to the lobby finds it out anew.
NAMED_ENUM(ProduceStateType, NONE, RQ_BEGIN, RS_BEGIN, PRODUCE, COMPLETE, WAIT_GET, RQ_PRODUCE_CHECK, RS_PRODUCE_CHECK,
           CREATE_DEBUFF, WAIT_REMOVE_DEBUFF);

} // namespace game
