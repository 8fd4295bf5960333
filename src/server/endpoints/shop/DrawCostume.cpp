/*
 * Draws one costume prize at random, weighted by rating, and answers with its type and value.
 */
#include "game/protocol/ShopBodies.h"
#include "server/Endpoint.h"

#include <random>

namespace server {
namespace {

/// The game takes the price and grants the prize itself, so nothing is stored.
Answer<RSShopBuyGacha> DrawCostume(Call& call, const RQShopBuyGacha& request) {
    std::vector<const RandomShopTable*> prizes;
    std::vector<int> weights;
    for (const RandomShopTable& prize : call.catalogue.prizes) {
        // A rating below 1 keeps a prize out of the draw. With the ratings 30 and 10, the first
        // comes up three times in four.
        if (prize.shopGroup != request.type || prize.rating < 1) continue;
        prizes.push_back(&prize);
        weights.push_back(prize.rating);
    }
    // An empty list must be refused before the draw, which picks an element by its index.
    if (prizes.empty() || request.type != call.catalogue.contents.costumeRandomshopGroup)
        return ResponseError::NO_PRODUCT;

    const std::string secret = call.surroundings.newSecret();
    std::seed_seq seed(secret.begin(), secret.end());
    std::mt19937 chance(seed);
    const RandomShopTable& drawn = *prizes[std::discrete_distribution<size_t>(weights.begin(), weights.end())(chance)];
    return RSShopBuyGacha{drawn.typeItem, drawn.valueItem};
}

const Endpoint kEndpoint(DrawCostume, Access::Player);

} // namespace
} // namespace server
