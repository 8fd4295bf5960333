/*
 * Reads and writes small keyed values in one of two stores: the three last-login keys belong to
 * the protected store, other keys to the plain preferences. Each access picks its store through
 * StoreFor, which first moves login values still lying among the plain ones. The int, float and
 * string getters share GetOrStore, while bools travel as ints and 64-bit numbers as decimal text.
 */
#include "game/frame/LocalPrefs.h"

#include "engine/core/Text.h"
#include "engine/device/Preferences.h"

namespace game::LocalPrefs {
namespace {

/// In one file, so that no crash parts them.
constexpr std::array kLastLogin = {PREFS_STRING_AUTH_TYPE, PREFS_STRING_AUTH_USER_ID, PREFS_STRING_AUTH_ACCTOKEN};

/// Earlier installations kept these among the plain values.
void MoveLastLogin(Preferences& plain, ProtectedStore& secrets) {
    for (const std::string_view key : kLastLogin) {
        // A value already in the protected store wins, so a repeated move can't put an older login
        // over it.
        if (secrets.Has(key)) continue;
        if (const auto* text = plain.Find<std::string>(key)) secrets.Set(key, *text);
        if (const int* number = plain.Find<int>(key)) secrets.Set(key, *number);
    }
    // The plain copies go only after this save. A crash before their removal leaves them in place,
    // and the next use of a login key starts the move again.
    secrets.SaveNow();
    for (const std::string_view key : kLastLogin) plain.Remove(key);
}

KeyValueFile& StoreFor(std::string_view key) {
    Preferences& plain = Preferences::Get();
    if (std::ranges::count(kLastLogin, key) == 0) return plain;

    ProtectedStore& secrets = ProtectedStore::Get();
    const auto isPlain = [&plain](std::string_view old) { return plain.Has(old); };
    // One leftover plain key is enough to run the move for all three.
    if (std::ranges::any_of(kLastLogin, isPlain)) MoveLastLogin(plain, secrets);
    return secrets;
}

template <class T> T GetOrStore(std::string_view key, const T& defaultValue) {
    KeyValueFile& store = StoreFor(key);
    if (!store.Has(key)) store.Set(key, defaultValue);
    // If the key exists but yields no T, the caller gets the default and the stored value stays as
    // it is.
    const T* value = store.Find<T>(key);
    return value ? *value : defaultValue;
}

} // namespace

bool HasKey(std::string_view key) {
    return StoreFor(key).Has(key);
}

void DeleteKey(std::string_view key) {
    StoreFor(key).Remove(key);
}

int GetIntFromKey(std::string_view key, int defaultValue) {
    return GetOrStore(key, defaultValue);
}

void SetIntFromKey(std::string_view key, int value) {
    StoreFor(key).Set(key, value);
}

float GetFloatFromKey(std::string_view key, float defaultValue) {
    return GetOrStore(key, defaultValue);
}

void SetFloatFromKey(std::string_view key, float value) {
    StoreFor(key).Set(key, value);
}

std::string GetStringFromKey(std::string_view key) {
    return GetOrStore(key, std::string());
}

void SetStringFromKey(std::string_view key, std::string_view value) {
    StoreFor(key).Set(key, std::string(value));
}

bool GetBoolFromKey(std::string_view key, bool defaultValue) {
    return GetIntFromKey(key, defaultValue ? 1 : 0) == 1;
}

void SetBoolFromKey(std::string_view key, bool value) {
    SetIntFromKey(key, value ? 1 : 0);
}

int64_t GetLongFromKey(std::string_view key, int64_t defaultValue) {
    // Checked first because GetStringFromKey would store an empty text for an absent key, and
    // later reads would no longer give defaultValue.
    if (!HasKey(key)) return defaultValue;
    const std::optional<int64_t> number = ParseNumber<int64_t>(GetStringFromKey(key));
    if (!number) SetStringFromKey(key, "");
    return number.value_or(0);
}

void SetLongFromKey(std::string_view key, int64_t value) {
    SetStringFromKey(key, std::to_string(value));
}

} // namespace game::LocalPrefs
