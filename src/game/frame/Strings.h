#pragma once

// Reading and testing texts. All are UTF-8, and the device's language plays no part. Format.h builds texts.

#include "engine/core/Color.h"
#include "game/frame/Game.h"

#include <string>
#include <string_view>
#include <vector>

namespace game {

// A text that is no such number is logged and reads as 0. An empty one reads as 0 too, but as -1 for `ToInt`.
int ToInt(std::string_view text);
uint8_t ToByte(std::string_view text);
uint32_t ToUint(std::string_view text);
int64_t ToLong(std::string_view text);
uint64_t ToULong(std::string_view text);
float ToFloat(std::string_view text);
double ToDouble(std::string_view text);

/// "1,2,,3" gives 1 2 0 3. Without separators each character is a number: "123" gives 1 2 3.
std::vector<uint8_t> ToByteList(std::string_view text, std::string_view separators = "");

/// "<color=#FF0000FF>text</color>", which the developers' console understands.
std::string ToColorTag(std::string_view text, Color color);

namespace Text {

/// Each as the player sees it: with its accents, however many bytes it has.
std::vector<std::string_view> Letters(std::string_view text);
/// Each character of `separators` parts the text; with none, white space does. An empty text has no pieces.
std::vector<std::string_view> SplitAtAny(std::string_view text, std::string_view separators);

// The numbers among those pieces; unreadable ones are dropped.
std::vector<int> Split2Int(std::string_view text, std::string_view separators = "");
std::vector<float> Split2Float(std::string_view text, std::string_view separators = "");

} // namespace Text
} // namespace game
