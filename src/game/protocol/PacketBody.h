#pragma once

#include "engine/core/TypeInfo.h"
#include "game/frame/Game.h"

#include <concepts>

namespace game {

/// The body of a request or an answer: a plain described record, which travels as the event of its own name.
/// A request also names its endpoint, in `kApi`. Field names and record names are the wire's: never change one.
/// One that changes the save which the server keeps says so in `kIsChange`.
template <class T>
concept PacketBody = std::same_as<typename T::Self, T>;

template <PacketBody Body> std::string_view GetPacketName() {
    return Body::StaticType().name;
}

} // namespace game
