/*
 * Checks the reading of numbers, lists and enum values from text, and the colour tags. Bad input
 * yields a fallback value and not an exception, and the log tells whether it counted as an error.
 * The tests therefore compare values and captured log lines together.
 */
#include "game/frame/Strings.h"

#include "game/frame/EnumUtil.h"
#include "support/LogLines.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using testing::ElementsAre;

TEST(Strings, BadNumbersAreLoggedAndMissingOnesAreNot) {
    LogLines log;
    EXPECT_EQ(ToInt(" +42 "), 42);
    // Empty text is no error, but its fallback differs: -1 for an int, 0 for a long.
    EXPECT_EQ(ToInt(""), -1);
    EXPECT_EQ(ToLong(""), 0);
    EXPECT_EQ(ToLong("9223372036854775807"), INT64_MAX);
    EXPECT_EQ(ToFloat("1,000.5"), 1000.5f);
    EXPECT_EQ(ToDouble("-2e-1"), -0.2);
    EXPECT_THAT(log.Take(), ElementsAre());

    // Text that cannot be read gives 0 and not -1, so the two cases stay apart.
    EXPECT_EQ(ToInt("12a"), 0);
    EXPECT_EQ(ToByte("256"), 0);
    EXPECT_THAT(log.Take(), ElementsAre("StringExtension.ToInt() : 12a Parsing Error!",
                                        "StringExtension.ToByte() : 256 Parsing Error!"));
}

TEST(Strings, ListsAreSplit) {
    LogLines log;
    EXPECT_THAT(ToByteList("1,2,,3", ","), ElementsAre(1, 2, 0, 3));
    // Without a separator each character is an item, after the outer blanks are trimmed. The
    // Korean letter has three bytes but gives one 0.
    EXPECT_THAT(ToByteList(" 1 2가"), ElementsAre(1, 0, 2, 0));
    EXPECT_EQ(log.Take().size(), 2);
    // Each character of the second argument separates. Unlike in a byte list, the unreadable x is
    // dropped and not replaced by 0.
    EXPECT_THAT(Text::Split2Int("3,0;-2,x", ",;"), ElementsAre(3, 0, -2));
    EXPECT_THAT(Text::Split2Float("0.5\t2  x"), ElementsAre(0.5f, 2));
}

TEST(Strings, ColorTagsCutTheirChannels) {
    // 0.5 * 255 is 127.5, which is cut to 7F where rounding would give 80. The alpha of 0 is
    // ignored and written as FF.
    EXPECT_EQ(ToColorTag("Hi", {1, 0.5f, 0, 0}), "<color=#FF7F00FF>Hi</color>");
    EXPECT_EQ(ToColorTag("Hi", Color::Rgb(0xffeb04)), "<color=#FFEB04FF>Hi</color>");
    EXPECT_EQ(ToColorTag("", kWhite), "EmptyException");
}

NAMED_ENUM(Outcome, None, StageClear, Perfect = 4);

TEST(EnumUtil, ReadsNamesFlagsAndNumbers) {
    EXPECT_EQ(ToEnum<Outcome>(" stageclear "), Outcome::StageClear);
    // Names joined by a comma are combined as bits: 1 | 4 is 5.
    EXPECT_EQ(ToEnum<Outcome>("StageClear, Perfect"), Outcome{5});
    EXPECT_EQ(ToEnum<Outcome>("9"), Outcome{9});
    for (const char* bad : {"", "Perfect,", "Clear"}) EXPECT_FALSE(EnumUtil::TryParse<Outcome>(bad)) << bad;
    EXPECT_FALSE(EnumUtil::TryParse<Outcome>("perfect", LetterCase::Exact));
    EXPECT_EQ(EnumUtil::Parse<Outcome>(4), Outcome::Perfect);
    // A number without a name falls back to None here, whereas ToEnum above keeps the 9 that it
    // reads from text.
    EXPECT_EQ(EnumUtil::Parse<Outcome>(9), Outcome::None);
}

} // namespace
} // namespace game
