/*
 * Computes SHA-256 digests and HMAC signatures with OpenSSL; the constructor starts a digest,
 * `Add` feeds it piece by piece, and `Finish` ends it.
 */
#include "engine/core/Digest.h"

#include "engine/core/Assert.h"

#include <openssl/evp.h>
#include <openssl/hmac.h>

namespace engine {

struct DigestMaker::State {
    // The deleter is OpenSSL's own, since the context comes from its allocator.
    std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context{EVP_MD_CTX_new(), EVP_MD_CTX_free};
};

DigestMaker::DigestMaker() : mState(std::make_unique<State>()) {
    // The context is null when memory runs out, so it is tested before the start.
    const bool ready = mState->context && EVP_DigestInit(mState->context.get(), EVP_sha256());
    ASSERT(ready);
}

DigestMaker::~DigestMaker() = default;

void DigestMaker::Add(std::string_view bytes) {
    EVP_DigestUpdate(mState->context.get(), bytes.data(), bytes.size());
}

Digest DigestMaker::Finish() {
    Digest digest{};
    // The null pointer declines the length, which is 32 bytes for every SHA-256.
    EVP_DigestFinal(mState->context.get(), digest.data(), nullptr);
    return digest;
}

Digest SignatureOf(std::string_view bytes, std::string_view key) {
    // The library reads a null pointer as "no key", and not as an empty one.
    const auto start = [](std::string_view text) {
        return reinterpret_cast<const unsigned char*>(text.empty() ? "" : text.data());
    };
    Digest digest{};
    // `HMAC` returns a pointer to the digest, or null on failure, which becomes the bool.
    const bool signedWell = HMAC(EVP_sha256(), start(key), static_cast<int>(key.size()), start(bytes), bytes.size(),
                                 digest.data(), nullptr);
    ASSERT(signedWell);
    return digest;
}

} // namespace engine
