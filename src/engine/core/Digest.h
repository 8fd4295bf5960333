#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string_view>

namespace engine {

using Digest = std::array<uint8_t, 32>;

/// SHA-256 of all that it was given, piece by piece.
class DigestMaker {
public:
    DigestMaker();
    ~DigestMaker();

    void Add(std::string_view bytes);
    /// Once, at the end.
    Digest Finish();

private:
    struct State;

    std::unique_ptr<State> mState;
};

inline Digest DigestOf(std::string_view bytes) {
    DigestMaker maker;
    maker.Add(bytes);
    return maker.Finish();
}

/// HMAC with SHA-256.
Digest SignatureOf(std::string_view bytes, std::string_view key);

} // namespace engine
