#pragma once

namespace game {

bool OnShopBuyGachaMessage(const struct ShopBuyGachaMsg& message);

/// Settles a draw: takes its price, grants its prize, writes the save and uploads it. It is refused, and changes
/// nothing, if the price has been spent elsewhere while the server was drawing.
struct ShopBuyGachaMsg {
    int priceIndex = 0; ///< An item.
    int priceCount = 0;
    int itemIndex = 0;
    int itemCount = 0;

    static constexpr auto kHandler = OnShopBuyGachaMessage;
};

} // namespace game
