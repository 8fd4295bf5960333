#pragma once

#include "engine/core/Enum.h"

namespace game {

/// The screens that a button, or a row of the tables, can send the player to. `UIServices::OpenShortcut` goes there.
/// One that bears the name of a timed event opens that.
NAMED_ENUM(Shortcuts, SHOP_CHAR, SHOP_GOLD, SHOP_DIA, SHOP_PACKAGE, SHOP_HEART, SHOP_COSTUME, FRIEND, CHAR, GACHA,
           DAILYQUEST, QUEST, STAGELIST, MAIL, BATTLEPASS, ATTENDANCE, GOLD, RUN, BOOSTER, BOMB, BINGO, SCORE, CONTINUE,
           WAKE, ROULETTE, MARBLE, FORTUNE, CAPSULE, FLORIST, THEMESHOP, STAGE, MAGICPOT, TREASURE, WAFFLE, NIGHTSHIFT,
           VESSELS);

} // namespace game
