#pragma once

#include <cstdint>
#include <functional>
#include <string_view>

namespace game {

enum class GoodsType;
enum class WhenLacking { StaySilent, ShowDialog };

namespace UIUtils {

/// Whether the player can pay the price; advertisements and cash always can be paid. If the player confirms the
/// dialog, `onMoveShop` runs, and then they are sent to where such goods are had.
bool GoodsCheck(GoodsType type, int64_t price, WhenLacking whenLacking, std::function<void()> onMoveShop = {});
/// Empty for what can't run short.
std::string_view GetLackText(GoodsType type);
/// Whether there is room for so many more hearts. If not, a toast says why.
bool IsRecivedHeart(int count);
/// Whether "take all" takes this item.
bool IsRecived(int itemIndex);

} // namespace UIUtils
} // namespace game
