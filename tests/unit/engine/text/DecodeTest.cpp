/*
 * Checks that DecodeText picks the encoding by the byte order mark, takes UTF-8 without one, and
 * puts U+FFFD for what is broken.
 */
#include "engine/text/Decode.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

using namespace std::string_literals;

TEST(Decode, AByteOrderMarkChoosesTheEncodingAndBrokenCharactersAreReplaced) {
    const struct {
        std::string bytes;
        std::string text;
        std::optional<size_t> fault;
    } cases[] = {
        {"\xEF\xBB\xBFindex,한", "index,한"},
        {"\xFF\xFEi\0\x5C\xD5\x3D\xD8\x00\xDE"s, "i한😀"},
        {"\xFE\xFF\0i\xD5\x5C"s, "i한"},
        {"\xFF\xFE\0\0\x00\xF6\x01\0"s, "😀"},
        {"\xFF\xFEi\0\x3D\xD8x\0y"s, "i\uFFFDx\uFFFD", 1},
        {"a long se\xF1or \xED\x95", "a long se\uFFFDor \uFFFD\uFFFD", 9},
    };
    for (const auto& [bytes, text, fault] : cases) {
        const DecodedText decoded = DecodeText(bytes);
        EXPECT_EQ(decoded.utf8, text);
        EXPECT_EQ(decoded.firstFault, fault) << text;
    }
}

} // namespace
} // namespace engine
