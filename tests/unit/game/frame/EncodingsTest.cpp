/*
 * Pins the HMAC-SHA256 signature and the form escaping to exact Base64 texts, so that a single
 * changed byte shows.
 */
#include "game/frame/Encodings.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(Encodings, SignsAsPublished) {
    // The second case of RFC 4231.
    EXPECT_EQ(GetHmacSHA256("Jefe", "what do ya want for nothing?"), "W9zBRr9gdU5qBCQmCJV1x1oAPwidJzmDnexYuWTsOEM=");
    EXPECT_EQ(GetHmacSHA256({}, {}), "thNnmggU2ex3L5XXeMNfxf8Wl8STcVZTxscSFEKSxa0=");
}

TEST(Encodings, AFormTextIsEscapedAndThenInBase64) {
    EXPECT_EQ(GetURLEncoding(""), "");
    // The hex digits are in lower case, the tilde is escaped too, and é goes as its two UTF-8
    // bytes.
    EXPECT_EQ(GetURLEncoding("a (1)+é~"), "YSsoMSklMmIlYzMlYTklN2U="); // a+(1)%2b%c3%a9%7e
}

} // namespace
} // namespace game
