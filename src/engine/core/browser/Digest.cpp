/*
 * Computes SHA-256 digests and HMAC signatures with LibTomCrypt; the constructor starts a digest,
 * `Add` feeds it piece by piece, and `Finish` ends it.
 */
#include "engine/core/Digest.h"

#include <tomcrypt.h>

namespace engine {
namespace {

const unsigned char* Start(std::string_view bytes) {
    return reinterpret_cast<const unsigned char*>(bytes.data());
}

} // namespace

struct DigestMaker::State {
    hash_state hash{};
};

DigestMaker::DigestMaker() : mState(std::make_unique<State>()) {
    sha256_init(&mState->hash);
}

DigestMaker::~DigestMaker() = default;

void DigestMaker::Add(std::string_view bytes) {
    // An empty view may hold a null pointer, which the library's argument check refuses.
    if (!bytes.empty()) sha256_process(&mState->hash, Start(bytes), bytes.size());
}

Digest DigestMaker::Finish() {
    Digest digest{};
    // This ends the state and nothing starts it anew, so one maker gives one digest.
    sha256_done(&mState->hash, digest.data());
    return digest;
}

Digest SignatureOf(std::string_view bytes, std::string_view key) {
    // The library wants no empty key. Blocks are filled up with zeros, so one zero signs alike.
    constexpr std::string_view kEmptyKey{"\0", 1};
    if (key.empty()) key = kEmptyKey;
    // Static, so that the hash is registered once and its index serves later calls.
    static const int sha256 = register_hash(&sha256_desc);
    Digest digest{};
    unsigned long size = digest.size();
    hmac_memory(sha256, Start(key), key.size(), Start(bytes), bytes.size(), digest.data(), &size);
    return digest;
}

} // namespace engine
