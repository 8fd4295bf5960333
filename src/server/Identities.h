#pragma once

#include "server/store/Account.h"

namespace server {

struct Call;

/// Bytes, of an id, a token, a zone and the like.
inline constexpr size_t kLongestWord = 256;

/// A device's id is its account's secret, so only a hash of it is stored. Empty for what is no id.
std::optional<Identity> DeviceIdentity(std::string_view udid);

/// Empty unless `token` is the provider's proof that the player is `uid`.
std::optional<Identity> ProvenIdentity(int16_t loginType, std::string_view uid, std::string_view token,
                                       std::string_view signingKey);

/// Whether a player on `device`, a fingerprint, may learn if somebody has this identity. Names that players thought up
/// stand in every dictionary, so a network tries only so many a day. Games that were played on the device don't count.
bool MayTryName(Call& call, const Identity& identity, const std::string& device);

/// A number below 0 that stands for a network address, and doesn't tell it. It is 0 for none.
int64_t OriginOf(std::string_view address, std::string_view signingKey);

/// Takes as long wherever they differ.
bool IsSameSecret(std::string_view a, std::string_view b);

} // namespace server
