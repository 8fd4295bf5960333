#pragma once

#include <cstdint>

namespace game {

/// Gives the player what they buy for other goods, before those are taken. Gold and diamonds count as bought with money
/// as far as their price was.
void AddBoughtGoods(int itemId, int64_t count, int moneyType, int64_t price);

} // namespace game
