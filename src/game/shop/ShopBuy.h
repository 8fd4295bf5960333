#pragma once

namespace game {

bool OnShopBuyMessage(const struct ShopBuyMsg& message);

/// Settles an offer that needs no store: takes the price, grants the goods, counts the purchase and writes the save.
/// For an advertisement's offer the sender has shown that, and seen before that there is room for the goods. A refusal
/// changes nothing, and tells the player why.
struct ShopBuyMsg {
    int shopTableIndex = 0;

    static constexpr auto kHandler = OnShopBuyMessage;
};

} // namespace game
