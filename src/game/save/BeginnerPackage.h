#pragma once

// The welcome basket: an offer that begins once, at a set stage, and runs for a set time by the server's clock.

#include <cstdint>

namespace game {

/// Begins the offer if it is due, and the server's time is known.
void SettingBeginnerPackage();
/// From now on the lobby doesn't open the offer by itself.
void SettingBeginnerPackagePopupData();
/// Whether the offer runs, and can still be bought.
bool IsBeginnerPackageShowWidget();
bool IsBeginnerPackageShowPopup();
/// Seconds; below 0 once the offer is over, and 0 without the server's time.
int64_t GetBeginnerRemainTime();

/// Whether that shop row exists, and its limit allows another purchase.
bool CanBuyLimitItem(int index);

} // namespace game
