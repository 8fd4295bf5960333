/*
 * Tells whether a cash product can be bought now, and books nothing. The player's limit is checked
 * last, so a product that is off sale yields NO_PRODUCT even if the limit is reached.
 */
#include "game/protocol/ShopBodies.h"
#include "server/Endpoint.h"
#include "server/Purchases.h"

namespace server {
namespace {

Answer<RSShopBuyCheckBody> CheckProduct(Call& call, const RQShopBuyCheckBody& request) {
    const ShopTable* product = CashProduct(call.catalogue, request.productId);
    if (!product || product->onSale != 1 || !call.catalogue.CanGive(product->itemId)) return ResponseError::NO_PRODUCT;
    if (IsSoldOut(call, call.account, *product)) return ResponseError::PURCHASED_LIMIT;
    return RSShopBuyCheckBody();
}

const Endpoint kEndpoint(CheckProduct, Access::Player);

} // namespace
} // namespace server
