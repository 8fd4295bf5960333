#pragma once

#include <string>

namespace game {

enum class VeriRodDebuffStateType;

/// A picture of whoever wears this item; 0 is the look of a newcomer.
std::string CostumeIcon(int costumeItem);
/// The same resident while something ails it: without its hat, and with the face that it pulls on the hill.
std::string AilingPicture(int costumeItem, VeriRodDebuffStateType ailment);

} // namespace game
