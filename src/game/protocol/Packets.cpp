/*
 * Joins and splits messages in two layers: the envelope is converted to or from MessagePack as a
 * record, while the body goes in or out as packed bytes, so its type need not be known here.
 */
#include "game/protocol/Packets.h"

namespace game {
namespace {

constexpr std::string_view kBodyKey = "body";

template <class Packet> Result<Packet> Unpack(std::string_view bytes) {
    // `Self` is inherited from the base, so this reads the envelope alone; `body` views `bytes`,
    // which must outlive the packet.
    auto envelope = FromMessagePack<typename Packet::Self>(bytes);
    if (!envelope) return envelope.Why();
    return Packet{std::move(*envelope), FindPackedMember(bytes, kBodyKey)};
}

} // namespace

std::string PackRequest(const PacketBase& envelope, std::string_view body) {
    return WithPackedMember(ToMessagePack(envelope), kBodyKey, body);
}

std::string PackAnswer(const RSPacketBase& envelope, std::string_view body) {
    return WithPackedMember(ToMessagePack(envelope), kBodyKey, body);
}

Result<RQPacket> UnpackRequest(std::string_view bytes) {
    return Unpack<RQPacket>(bytes);
}

Result<RSPacket> UnpackAnswer(std::string_view bytes) {
    return Unpack<RSPacket>(bytes);
}

} // namespace game
