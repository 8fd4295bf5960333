#pragma once

#include <cstdint>
#include <string>

namespace game {

enum class ItemType;

namespace UIUtils {

/// "1,234,567", or as the player's language writes it.
std::string GetCountComma(int64_t value);
/// "12.05" for 1205, likewise.
std::string GetHundredths(int64_t value);
/// "12%"
std::string GetCountPersent(int value);
/// "Gold 1,200"; empty for an item that doesn't exist.
std::string GetItemNameQuantity(int index, int64_t quantity);
/// "x1,200": so many of a thing whose picture or name stands beside it.
std::string GetCountForX(int64_t quantity);
/// "Gold x1,200", for the id of a text.
std::string GetQuantityForX(int name, int64_t quantity);
/// `NONE` for an item that doesn't exist.
ItemType GetItemType(int itemIndex);

} // namespace UIUtils
} // namespace game
