#pragma once

#include "game/protocol/RewardItem.h"

#include <optional>
#include <string_view>
#include <vector>

namespace game {

struct RSShopBuyGacha;

/// One line of a list of odds.
struct WrappingProbabilityData {
    int itemIndex = 0;
    int itemCount = 0;
    int rating = 0; ///< Its weight among the lines.
    int name = 0;   ///< A text.
};

namespace CostumeDraw {

struct Price {
    int itemId = 0;
    int count = 0;
};

/// A ticket while the player has one.
Price NextPrice();
/// Then whatever is drawn comes back as its exchange.
bool OwnsAll();
/// Takes the price and grants the prize: what was drawn or, if the player owns that, its exchange. None if the price
/// can't be paid any more.
std::optional<RewardItem> Settle(const RSShopBuyGacha& drawn, Price price);

/// What can be drawn and isn't hidden, by item id.
std::vector<WrappingProbabilityData> Odds();
/// The resident in that costume; empty for any other item.
std::string_view PictureOf(int itemId);

} // namespace CostumeDraw
} // namespace game
