#pragma once

// A package comes as one letter, the parcel. It grants nothing, and gives way to a letter for each of its items.

#include "server/Call.h"

namespace server {

/// What the letter held when it was sent, whatever the tables say by now. Those of former versions go by the tables.
/// Empty if it is no parcel, or if nobody knows what is in it.
std::optional<PackageTable> PackageIn(Call& call, const Mail& mail);

/// For a letter of `call.account`.
void Unpack(Call& call, const Mail& parcel, const PackageTable& package);

/// That of `call.account`. Parcels that have left the tables are unpacked first: a game skips letters with items that
/// it doesn't know, and so would never open them.
std::vector<Mail> ReadMailbox(Call& call);

} // namespace server
