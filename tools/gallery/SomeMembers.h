#pragma once

#include "game/protocol/GuildBodies.h"

namespace gallery {

/// Six members of a guild, or applicants; one has the longest name that there can be. Keys count from 100 times
/// `state`.
std::vector<game::GuildMemberData> SomeMembers(game::GuildJoinState state);

} // namespace gallery
