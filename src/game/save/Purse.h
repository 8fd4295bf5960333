#pragma once

// How goods add up, in the save and in the totals that some requests carry along.

#include "game/save/CachingManager.h"

namespace game {

struct ItemTable;

// What is spent comes from the bought part first.
void AddTo(GoldTabData& gold, int64_t count, Paid paid = Paid::No);
void AddTo(DiaTabData& diamonds, int64_t count, Paid paid = Paid::No);
/// Of an item that runs out, `count` adds time.
void AddTo(ItemApiData& stack, const ItemTable& row, int64_t count);

} // namespace game
