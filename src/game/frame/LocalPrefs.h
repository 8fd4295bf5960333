#pragma once

#include "game/frame/Format.h"
#include "game/frame/LocalPrefKeys.h"

/// Small values that survive a restart but are no part of the save. Reading an absent key stores its default.
namespace game::LocalPrefs {

bool HasKey(std::string_view key);
void DeleteKey(std::string_view key);

std::string GetKey(std::string_view format, const auto&... values) {
    return Text::Format(format, values...);
}

int GetIntFromKey(std::string_view key, int defaultValue);
void SetIntFromKey(std::string_view key, int value);

float GetFloatFromKey(std::string_view key, float defaultValue);
void SetFloatFromKey(std::string_view key, float value);

std::string GetStringFromKey(std::string_view key);
void SetStringFromKey(std::string_view key, std::string_view value);

/// Kept as an int; only 1 is true.
bool GetBoolFromKey(std::string_view key, bool defaultValue);
void SetBoolFromKey(std::string_view key, bool value);

/// Kept as a text. This default is not stored, and a text that is no number is emptied and reads as 0.
int64_t GetLongFromKey(std::string_view key, int64_t defaultValue);
void SetLongFromKey(std::string_view key, int64_t value);

} // namespace game::LocalPrefs
