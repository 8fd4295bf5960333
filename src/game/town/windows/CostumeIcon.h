#pragma once

#include <string>

namespace game {

class PimWrappingData;
enum class VeriRodDebuffStateType;

/// A picture of whoever wears this item; 0 is the look of a newcomer.
std::string CostumeIcon(int costumeItem);
/// A resident while something ails it: without its hat, and with the face that it pulls on the hill.
std::string AilingPicture(const PimWrappingData& resident, VeriRodDebuffStateType ailment);

} // namespace game
