/*
 * Checks how values are read from text and printed again. After reads two texts into the same
 * value, so one table can show both what a good second text makes of it and that a refused one
 * leaves the first value as it was.
 */
#include "engine/core/ValueTypes.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

NAMED_ENUM(Mood, Glum = -1, Calm, Glad = 5);

/// What a value is written as after it has read both texts; "!" in front if it refused the second.
template <class T> std::string After(std::string_view first, std::string_view second) {
    T value{};
    EXPECT_TRUE(kValueType<T>.parse(&value, first)) << first;
    const Result<> read = kValueType<T>.parse(&value, second);
    return (read ? "" : "!") + kValueType<T>.print(&value);
}

TEST(ValueTypesTest, TextIsReadWholeOrLeavesTheValueAlone) {
    // Spaces around a number and a leading plus are accepted, but nothing may be left over. An
    // enum is read by name only, so "5" is refused although Glad is 5. One number fills both
    // halves of a Vec2. Lists of numbers may be split by commas, but are printed with semicolons,
    // which also keep the commas inside a Vec2 apart. A colour without alpha gets ff.
    const std::pair<std::string, const char*> cases[] = {
        {After<int>("1", " +42 "), "42"},
        {After<int>("1", "4.5"), "!1"},
        {After<uint8_t>("1", "256"), "!1"},
        {After<float>("1", "nan"), "!1"},
        {After<float>("1", "0,5"), "!1"},
        {After<bool>("true", "no"), "!true"},
        {After<Mood>("Glum", "Glad"), "Glad"},
        {After<Mood>("Calm", "5"), "!Calm"},
        {After<Vec2>("1,2", "3"), "3,3"},
        {After<Vec2>("1,2", "3,x"), "!1,2"},
        {After<Color>("#102030", "#a0b0c080"), "#a0b0c080"},
        {After<Color>("#102030", "#-12345"), "!#102030ff"},
        {After<std::vector<int>>("1,2,3", ""), ""},
        {After<std::vector<int>>("1,2", "3,x"), "!1; 2"},
        {After<std::vector<Vec2>>("", "1,2; 3,4"), "1,2; 3,4"},
        {After<std::vector<Color>>("", "#102030, #405060"), "#102030ff; #405060ff"},
        {After<std::array<int, 2>>("1,2", "3,4,5"), "!1; 2"},
    };
    for (const auto& [written, expected] : cases) EXPECT_EQ(written, expected);
}

} // namespace
} // namespace engine
