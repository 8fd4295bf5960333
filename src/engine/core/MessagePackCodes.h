#pragma once

// The first bytes of MessagePack's values. Only its reader and its writer include this.

#include <cstddef>
#include <cstdint>

namespace engine::message_pack {

inline constexpr uint8_t kNil = 0xC0;
inline constexpr uint8_t kFalse = 0xC2;
inline constexpr uint8_t kTrue = 0xC3;
inline constexpr uint8_t kFloat32 = 0xCA;
inline constexpr uint8_t kFloat64 = 0xCB;
inline constexpr uint8_t kSmallNegative = 0xE0;

// Each of these is followed by the codes of its wider forms, every one twice as wide as the one before.
inline constexpr uint8_t kBinary8 = 0xC4;
inline constexpr uint8_t kExtension8 = 0xC7;
inline constexpr uint8_t kUnsigned8 = 0xCC;
inline constexpr uint8_t kSigned8 = 0xD0;
inline constexpr uint8_t kFixedExtension1 = 0xD4;
inline constexpr uint8_t kText8 = 0xD9;

/// Values that have a length. A short one is added to `shortCode`; after `code16` comes the code of 32 bits.
struct Family {
    uint8_t shortCode;
    size_t longestShort;
    uint8_t code16;
};
inline constexpr Family kMap{0x80, 15, 0xDE};
inline constexpr Family kArray{0x90, 15, 0xDC};
inline constexpr Family kText{0xA0, 31, 0xDA};

} // namespace engine::message_pack
