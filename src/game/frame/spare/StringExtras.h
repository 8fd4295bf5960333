#pragma once

#include "game/frame/Strings.h"

namespace game {

// All three are false for an empty text.
bool IsLowerEquals(std::string_view text, std::string_view other);
bool IsAlphaNumeric(std::string_view text);
/// ASCII letters, digits and whole Hangul syllables.
bool IsAlphaNumericKorean(std::string_view text);

/// "StageClear" gives "Stage clear".
std::string ToDisplayCamelCase(std::string_view text);
/// "caf\u00e9" gives "café".
std::string DecodeEscapeChars(std::string_view text);
/// `url` with this build's version as its query; empty when `settingUrl` is.
std::string GetApplicationVersionURL(std::string_view url, std::string_view settingUrl);

namespace Text {

/// As `SplitAtAny`, without the empty pieces.
std::vector<std::string> Split2Str(std::string_view text, std::string_view separators = "");
/// The numbers above 0 in a list with commas.
std::vector<int> Split2Index(std::string_view text);
/// Lowers the first character, unless it is the only one.
std::string ToCamelCase(std::string_view text);

} // namespace Text

} // namespace game
