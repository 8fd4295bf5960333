/*
 * Checks the text formatter with its number, padding and time styles, and the logger built on the
 * same placeholders. Captured log lines are part of the result: good formats must log nothing, and
 * a bad one exactly one line. Each capture begins before the calls it judges.
 */
#include "game/frame/Format.h"

#include "game/frame/DLogger.h"
#include "support/LogLines.h"

#include <gmock/gmock.h>

namespace game {
namespace {

NAMED_ENUM(Fruit, Plum, Pear);

TEST(Format, FillsEachStyle) {
    // 1.005f lies slightly below 1.005 yet gives 1.01, so rounding goes by the short decimal
    // digits and not by the binary value. Halves go away from zero, and a negative that rounds to
    // zero loses its sign. An enum value without a name prints as its number. 90000 seconds are
    // one day and one hour, hence the leading "1.".
    const std::tuple<const char*, FormatArgument, const char*> cases[] = {
        {"{0}{0} 개", 7, "77 개"},
        {"{0}", 0.1f, "0.1"},
        {"{0}", true, "True"},
        {"{0}", Fruit::Pear, "Pear"},
        {"{0}", Fruit{9}, "9"},
        {"{{{0}}}", "a", "{a}"},
        {"{0:d2}", 7, "07"},
        {"{0:D3}", -7, "-007"},
        {"{0:d2}", 123, "123"},
        {"{0:n0}", 999, "999"},
        {"{0:n0}", INT64_MIN, "-9,223,372,036,854,775,808"},
        {"{0:n0}", 999999.5, "1,000,000"},
        {"{0:F2}", 1.005f, "1.01"},
        {"{0:F3}", 2, "2.000"},
        {"{0:F2}", -0.001, "0.00"},
        {"{0:X2}", 10, "0A"},
        {"{0:0}", 2.5f, "3"},
        {"{0:00.0}", 2.25, "02.3"},
        {"{0,3}|{0,-3:d2}|", 7, "  7|07 |"},
        {"{0:hh:mm:ss}", std::chrono::seconds(3723), "01:02:03"},
        {"{0:hh:mm:ss}", std::chrono::seconds(90000), "1.01:00:00"},
    };
    LogLines log;
    for (const auto& [format, argument, expected] : cases) EXPECT_EQ(Text::Format(format, argument), expected);
    // Without arguments the text is returned untouched, doubled braces included.
    EXPECT_EQ(Text::Format("{0} {{"), "{0} {{");
    EXPECT_THAT(log.Take(), testing::IsEmpty());
}

TEST(Format, WhatCannotBeFilledStaysAndIsLoggedOnce) {
    for (const std::string bad :
         {"{1}", "{", "}", "{0", "{}", "{name}", "{-1}", "{0:q}", "{0:d99999}", "{0,99999999}"}) {
        LogLines log;
        // The bad piece stands on both sides of a good one, which must still be filled. Two bad
        // pieces in one call give one log line, and the huge widths are refused like the other
        // errors.
        EXPECT_EQ(Text::Format(bad + " {0} " + bad, 7), bad + " 7 " + bad);
        EXPECT_EQ(log.Take().size(), 1) << bad;
    }
}

TEST(Format, JoinsValues) {
    EXPECT_EQ(Text::StringBuild("pop_", 3, "_", 0.5f), "pop_3_0.5");
    // Bytes must print as numbers and not as characters.
    EXPECT_EQ(ToStringShowInner(std::vector<uint8_t>{3, 4}), "{3,4}");
}

TEST(DLogger, MarksItsLines) {
    LogLines log;
    DLogger::Log("{0} 남음");
    DLogger::Error("{0} 남음", 7);
    DLogger::ProfileLog("{1}");
    // The first line keeps its {0} because no argument was passed. Thirteen digits and dashes,
    // such as 2027-03-17-12, come before the minutes and seconds.
    EXPECT_THAT(log.Take(),
                testing::ElementsAre("[DLogger] {0} 남음", "[DLogger] <color=red>7 남음</color>",
                                     testing::MatchesRegex(R"(\[DLogger\] <color=green>\[[0-9-]{13}:..:..\]</color> )"
                                                           R"(\{1\} TotalAllocatedMemory:\[[0-9]+\]MB)")));
}

} // namespace
} // namespace game
