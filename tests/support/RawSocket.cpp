/*
 * Speaks just enough HTTP and WebSocket over a blocking loopback TCP socket to act as a game
 * client. `ToGame` writes the upgrade request, and `Send` wraps text in a client frame. Incoming
 * bytes gather in `mReceived`, from which `TakeFrame` cuts whole frames for `Next`, while
 * `ReadToEnd` hands the same buffer out raw. `mIsClosed` is set by a failed connect or by the end
 * of reading, and is not reset.
 */
#include "support/RawSocket.h"

#include "game/protocol/Frames.h"

#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

using engine::SocketEvent;

RawSocket::RawSocket(uint16_t port) : mDescriptor(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
    const int yes = 1;
    // Small frames leave at once instead of being held back to be joined with later ones.
    setsockopt(mDescriptor, IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
    const sockaddr_in place{.sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}};
    mIsClosed = connect(mDescriptor, reinterpret_cast<const sockaddr*>(&place), sizeof place) != 0;
}

RawSocket::~RawSocket() {
    // A reset, since thousands of orderly closes would keep the machine's ports busy for a minute.
    const linger atOnce{.l_onoff = 1, .l_linger = 0};
    setsockopt(mDescriptor, SOL_SOCKET, SO_LINGER, &atOnce, sizeof atOnce);
    close(mDescriptor);
}

std::unique_ptr<RawSocket> RawSocket::ToGame(uint16_t port, std::string_view furtherLines) {
    auto socket = std::make_unique<RawSocket>(port);
    socket->Write(fmt::format("GET {} HTTP/1.1\r\nHost: 127.0.0.1\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n"
                              "Sec-WebSocket-Key: AAAAAAAAAAAAAAAAAAAAAA==\r\nSec-WebSocket-Version: 13\r\n{}\r\n",
                              game::kSocketPath, furtherLines));
    return socket;
}

void RawSocket::Send(std::string frame) {
    // Below 126 the length fits in the second byte; 126 there announces two length bytes, and 127
    // eight, highest first. A frame of 300 bytes has code 126, then 0x01 and 0x2c.
    const int lengthBytes = frame.size() < 126 ? 0 : frame.size() < 65536 ? 2 : 8;
    const size_t lengthCode = lengthBytes == 0 ? frame.size() : lengthBytes == 2 ? 126 : 127;
    // 0x81 marks a text message that is complete in one frame. The 0x80 in the second byte says
    // that a mask follows, which the protocol demands of a client.
    std::string head{'\x81', static_cast<char>(0x80 | lengthCode)};
    for (int byte = lengthBytes - 1; byte >= 0; --byte) head += static_cast<char>(frame.size() >> (8 * byte));
    const std::string maskThatChangesNothing(4, '\0');
    Write(head + maskThatChangesNothing + frame);
}

// Frames that are already buffered go first, so that what arrived before the close is still
// delivered before `Closed`.
std::optional<SocketEvent> RawSocket::Next() {
    std::optional<std::string> frame = TakeFrame();
    if (!frame) {
        ReadWhatIsThere();
        frame = TakeFrame();
    }
    if (frame) return SocketEvent{SocketEvent::Kind::Text, std::move(*frame)};
    return mIsClosed ? std::optional(SocketEvent{SocketEvent::Kind::Closed}) : std::nullopt;
}

bool RawSocket::Write(std::string_view bytes) const {
    while (!bytes.empty()) {
        const ssize_t count = send(mDescriptor, bytes.data(), bytes.size(), MSG_NOSIGNAL);
        if (count <= 0) return false;
        bytes.remove_prefix(static_cast<size_t>(count));
    }
    return true;
}

std::string RawSocket::ReadToEnd(int patienceMilliseconds) {
    pollfd readable{.fd = mDescriptor, .events = POLLIN};
    while (!mIsClosed && poll(&readable, 1, patienceMilliseconds) > 0) ReadWhatIsThere();
    return std::exchange(mReceived, {});
}

void RawSocket::ReadWhatIsThere() {
    std::array<char, 16384> buffer;
    while (!mIsClosed) {
        const ssize_t count = recv(mDescriptor, buffer.data(), buffer.size(), MSG_DONTWAIT);
        if (count > 0) mReceived.append(buffer.data(), static_cast<size_t>(count));
        else mIsClosed = count == 0 || errno != EAGAIN;
        // A partly filled buffer means that nothing more is waiting. The signed size matters:
        // `count` may be -1, which must compare as smaller.
        if (count < std::ssize(buffer)) return;
    }
}

std::optional<std::string> RawSocket::TakeFrame() {
    // The answer to the upgrade ends with an empty line. It is cut off once, whatever its status,
    // and frames that came in the same read stay.
    if (!mHasUpgraded) {
        const size_t endOfHead = mReceived.find("\r\n\r\n");
        if (endOfHead == std::string::npos) return std::nullopt;
        mReceived.erase(0, endOfHead + 4);
        mHasUpgraded = true;
    }
    if (mReceived.size() < 2) return std::nullopt;
    const size_t lengthCode = mReceived[1] & 0x7f;
    const size_t headSize = lengthCode < 126 ? 2 : lengthCode == 126 ? 4 : 10;
    if (mReceived.size() < headSize) return std::nullopt;
    size_t length = headSize == 2 ? lengthCode : 0;
    // The cast keeps bytes from 0x80 up from turning negative. 0x01 and 0x2c give 1 << 8 | 44 =
    // 300.
    for (size_t i = 2; i < headSize; ++i) length = length << 8 | static_cast<unsigned char>(mReceived[i]);
    if (mReceived.size() < headSize + length) return std::nullopt;

    const bool isText = mReceived[0] == '\x81';
    std::string frame = mReceived.substr(headSize, length);
    mReceived.erase(0, headSize + length);
    // Frames other than whole text ones are dropped, and the one behind them is tried.
    return isText ? std::optional(std::move(frame)) : TakeFrame();
}
