#pragma once

#include <cstdint>

namespace game {

void OnAvatarGachaMessage(const struct AvatarGachaMsg& message);

/// Trades one of an item for one of another.
struct AvatarGachaMsg {
    int useItemIndex = 0;
    int gachaItemIndex = 0;

    static constexpr auto kHandler = OnAvatarGachaMessage;
};

/// Queues the entry for an item that the shop has granted. Gold goes by the id 0 in it; hearts get none.
void AddShopBuyGainLog(int itemIndex, int64_t quantity);

} // namespace game
