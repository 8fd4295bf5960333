#pragma once

namespace game {

enum class GoodsType;
enum class ShopTabTalbeType;

namespace UIUtils {

/// Shows the shop on this tab, and takes an open buy popup away.
void CreateShopUI(ShopTabTalbeType tab);
/// The same, but a buy popup stays.
void CreateLobbyShopUI(ShopTabTalbeType tab);
void CreateShopHeartUI();
/// Sends the player to where such goods are had: a tab of the shop, or for stars the next stage.
void MoveShop(GoodsType type);

} // namespace UIUtils
} // namespace game
