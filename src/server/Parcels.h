#pragma once

// A package comes as one letter, the parcel. It grants nothing, and gives way to a letter for each of its items.

#include "server/Call.h"

namespace server {

/// What the letter held when it was sent, whatever the tables say by now. Those of former versions go by the tables.
/// Empty if it is no parcel, or if nobody knows what is in it.
std::optional<PackageTable> PackageIn(Call& call, const Mail& mail);

/// For a letter of `call.account`.
void Unpack(Call& call, const Mail& parcel, const PackageTable& package);

/// Games skip letters with items that they don't know, and so would never open a parcel that has left the tables.
void UnpackForgottenParcels(Call& call);

} // namespace server
