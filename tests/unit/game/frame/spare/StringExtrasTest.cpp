/*
 * Pins down how the string helpers split lists, compare and recase letters beyond ASCII, and
 * decode escapes, including empty and malformed input.
 */
#include "game/frame/spare/StringExtras.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using testing::ElementsAre;

TEST(StringExtras, ListsLoseWhatIsNoIndexOrEmpty) {
    // Only numbers above 0 pass as an index, so 0 is dropped along with -2 and x.
    EXPECT_THAT(Text::Split2Index("3,0,-2,x,7"), ElementsAre(3, 7));
    EXPECT_THAT(Text::Split2Str("a,,b,", ","), ElementsAre("a", "b"));
}

TEST(StringExtras, LettersAreWholeCharacters) {
    EXPECT_TRUE(IsLowerEquals("ÉTÉ I", "été i"));
    EXPECT_FALSE(IsLowerEquals("", ""));
    EXPECT_EQ(ToDisplayCamelCase("StageÉclair"), "Stage éclair");
    EXPECT_EQ(ToDisplayCamelCase(""), "");
    EXPECT_EQ(Text::ToCamelCase("ÉCole"), "éCole");
    EXPECT_EQ(Text::ToCamelCase("É"), "É");
    EXPECT_TRUE(IsAlphaNumericKorean("루미7a"));
    EXPECT_FALSE(IsAlphaNumeric("루미7a"));
    for (const char* bad : {"", "ㄱ", "a b", "a\n", "\xea\xb0"}) EXPECT_FALSE(IsAlphaNumericKorean(bad)) << bad;
}

TEST(StringExtras, EscapesBecomeTheirLettersAndABrokenOneStays) {
    // The two halves of the surrogate pair join into one character.
    EXPECT_EQ(DecodeEscapeChars(R"(caf\u00e9 \ud83c\udf08 \u00zz \u12)"), R"(café 🌈 \u00zz \u12)");
}

} // namespace
} // namespace game
