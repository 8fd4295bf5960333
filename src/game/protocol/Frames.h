#pragma once

// The text frames of the socket, for game and server alike: socket.io over Engine.IO 4, as far as we use it.

#include "engine/core/TypeInfo.h"
#include "game/frame/Game.h"

namespace game {

inline constexpr std::string_view kSocketPath = "/socket.io/?EIO=4&transport=websocket";
/// Where a server hands out the packages that ship with the game, to devices that have it from there.
inline constexpr std::string_view kBuiltInPackages = "/packages/built-in/";

inline constexpr std::string_view kPingFrame = "2";
inline constexpr std::string_view kPongFrame = "3";
inline constexpr std::string_view kDisconnectFrame = "41";

/// The server's first frame. Times are milliseconds.
struct OpenPacket {
    std::string sid;
    int pingInterval = 3000;
    int pingTimeout = 10000;
};

/// A request, an answer or a push, under the name of its body.
struct SocketIOEvent {
    std::string name; ///< Letters and digits only, so it is safe to log.
    std::string data; ///< MessagePack. In the frame it is Base64.
};

struct Frame {
    enum class Kind { Open, Close, Ping, Pong, Disconnect, Event, Ignored };

    Kind kind = Kind::Ignored;
    OpenPacket open;
    SocketIOEvent event;
};

std::string OpenFrame(const OpenPacket& open);
/// `42["name","Base64 of the data"]`
std::string EventFrame(std::string_view name, std::string_view data);

/// Safe for any text. The reason of a failure quotes none of it.
Result<Frame> DecodeFrame(std::string_view text);

} // namespace game
