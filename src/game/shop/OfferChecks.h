#pragma once

#include "game/tables/TextIds.h"

#include <optional>

namespace game {

struct ShopTable;
enum class ShopTabTalbeType;

namespace UIUtils {

// Where these two answer no, they show the toast, if one is given.

/// Whether the offer's limit allows another purchase.
bool LimitCountCheck(const ShopTable& offer, std::optional<TextId> toast = {});
/// Whether the offer's pause after the last purchase is over.
bool CooltimeCheck(const ShopTable& offer, std::optional<TextId> toast = {});

/// Whether something free can be taken on this tab now. For an offer that is only pausing, it notes in the tables when
/// the badges should be looked at again.
bool FreeItemCheck(ShopTabTalbeType tab);
/// The same for all tabs behind the top bar's gold.
bool TopWidgetFreeGoldCheck();

} // namespace UIUtils
} // namespace game
