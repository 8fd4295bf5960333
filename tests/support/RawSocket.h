#pragma once

#include "engine/net/Transport.h"

/// A connection to a loopback port that is light enough to have thousands of, and rude enough to send anything.
class RawSocket final : public engine::SocketLink {
public:
    /// Where nobody listens, it is closed from the start.
    explicit RawSocket(uint16_t port);
    ~RawSocket() override;
    RawSocket(const RawSocket&) = delete;
    RawSocket& operator=(const RawSocket&) = delete;

    /// One that has asked to become the game's WebSocket. Wait for its first frame before sending any.
    /// Further lines of the request's head end with "\r\n".
    static std::unique_ptr<RawSocket> ToGame(uint16_t port, std::string_view furtherLines = "");

    void Send(std::string frame) override;
    /// It doesn't wait. `Closed` comes again and again.
    std::optional<engine::SocketEvent> Next() override;

    /// Waits until all is written; false if the other side has gone.
    bool Write(std::string_view bytes) const;
    /// All that comes until the other side closes, or says nothing for so long.
    std::string ReadToEnd(int patienceMilliseconds = 20'000);
    int Descriptor() const { return mDescriptor; }

private:
    void ReadWhatIsThere();
    std::optional<std::string> TakeFrame();

    int mDescriptor;
    bool mIsClosed = false;
    bool mHasUpgraded = false;
    std::string mReceived;
};
