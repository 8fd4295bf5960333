#pragma once

// Envelopes with their bodies. A body stays packed here, since only the event's name tells its type:
//
//     PackAnswer({.code = 0, .syncId = "7"}, ToMessagePack(RSBPushAgree{}));
//     FromMessagePack<RQBPushAgree>(UnpackRequest(bytes)->body);

#include "engine/core/MessagePack.h"
#include "game/protocol/Envelopes.h"

namespace game {

/// `body` is a view into the bytes that were unpacked; empty where it is nil or missing.
struct RQPacket : PacketBase {
    std::string_view body;
};

struct RSPacket : RSPacketBase {
    std::string_view body;

    bool IsError() const { return code != 0 || body.empty(); }
};

/// An empty `body` travels as nil.
std::string PackRequest(const PacketBase& envelope, std::string_view body);
std::string PackAnswer(const RSPacketBase& envelope, std::string_view body);

Result<RQPacket> UnpackRequest(std::string_view bytes);
Result<RSPacket> UnpackAnswer(std::string_view bytes);

} // namespace game
