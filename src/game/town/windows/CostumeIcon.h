#pragma once

#include <string>

namespace game {

/// A picture of whoever wears this item; 0 is the look of a newcomer.
std::string CostumeIcon(int costumeItem);

} // namespace game
