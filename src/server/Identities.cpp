/*
 * Turns what a client says of itself into identities that can be looked up: device ids hashed,
 * provider ids as they are once their token matches.
 */
#include "server/Identities.h"

#include "game/frame/Encodings.h"
#include "server/Call.h"

#include <openssl/crypto.h>

namespace server {

std::optional<Identity> DeviceIdentity(std::string_view udid) {
    if (udid.empty() || udid.size() > kLongestWord) return std::nullopt;
    return Identity{LoginType::DeviceID, GetHmacSHA256(udid, "device")};
}

std::optional<Identity> ProvenIdentity(int16_t loginType, std::string_view uid, std::string_view token,
                                       std::string_view signingKey) {
    const auto type = static_cast<LoginType>(loginType);
    // The cast lets any number through, so one without a name ends here. So does DeviceID, which
    // would bypass the hash in `DeviceIdentity`.
    const bool isProvider = type != LoginType::None && type != LoginType::DeviceID && !EnumName(type).empty();
    if (!isProvider || uid.empty() || uid.size() > kLongestWord) return std::nullopt;
    if (!IsSameSecret(token, StandInToken(type, uid, signingKey))) return std::nullopt;
    return Identity{type, std::string(uid)};
}

bool MayTryName(Call& call, const Identity& identity, const std::string& device) {
    if (call.origin == 0) return true;
    const std::optional<int64_t> holder = call.store.HolderOf(identity);
    // Without the test of `holder`, two empty answers would count as equal.
    const bool isKnown =
        holder && (call.store.HasVisited(device, *holder) || call.store.HolderOf({.uid = device}) == holder);
    return isKnown || call.nameTries.Admit(call.origin, call.now, identity, call.catalogue.settings.namesADay);
}

int64_t OriginOf(std::string_view address, std::string_view signingKey) {
    if (address.empty()) return 0;
    const size_t hash = std::hash<std::string>()(GetHmacSHA256(signingKey, address));
    // The shift leaves 63 bits, so this can't overflow or reach 0: a hash of 7 gives -4.
    return -1 - static_cast<int64_t>(hash >> 1);
}

bool IsSameSecret(std::string_view a, std::string_view b) {
    // CRYPTO_memcmp reads equally many bytes from both, so the sizes come first.
    return a.size() == b.size() && CRYPTO_memcmp(a.data(), b.data(), a.size()) == 0;
}

} // namespace server
