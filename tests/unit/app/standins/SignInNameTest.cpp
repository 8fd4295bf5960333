/*
 * Checks how names for signing in are drawn and read back: a drawn name survives loose typing but
 * not a wrong letter, and other names are only trimmed.
 */
#include "app/standins/SignInName.h"

#include <gtest/gtest.h>

namespace game::SignInName {
namespace {

constexpr std::string_view kLetters = "BCDFGHJKLMNPRSTVWXZ";

TEST(SignInNameTest, ADrawnNameIsNewAndNoWrongLetterOrSwappedPairPasses) {
    const std::string name = Draw();
    EXPECT_NE(name, Draw());
    EXPECT_EQ(Read(name), name);
    for (size_t i = 0; i < name.size(); ++i) {
        if (name[i] == ' ') continue;
        for (const char other : kLetters) {
            std::string typed = name;
            typed[i] = other;
            // Only the letter that already stood in this place leaves the name valid.
            EXPECT_EQ(Read(typed), other == name[i] ? name : "") << typed;
        }
        for (size_t j = 0; j < i; ++j) {
            std::string typed = name;
            std::swap(typed[i], typed[j]);
            // Swapping two equal letters changes nothing, so such a pair would still pass.
            if (name[j] != ' ' && name[i] != name[j]) EXPECT_EQ(Read(typed), "") << typed;
        }
    }
}

TEST(SignInNameTest, HoweverADrawnNameIsTypedItIsTheSameAndOthersCountAsTheyStand) {
    constexpr std::string_view kDrawn = "KTRBN WXCDF GHJLS";
    // The name ending in GHJLK differs from the drawn one in its last letter alone and is refused.
    // The one of 14 letters is one short of the drawn name's 15, and stays as typed.
    for (const auto& [typed, name] : std::initializer_list<std::pair<std::string_view, std::string_view>>{
             {"ktrbnwxcdfghjls", kDrawn},
             {" Ktrbn - Wxcdf. Ghjls ", kDrawn},
             {"KTRBN—WXCDF—GHJLS", kDrawn},
             {"ｋｔｒｂｎ　ＷＸＣＤＦ　ＧＨＪＬＳ", kDrawn},
             {"KTRBN WXCDF GHJLK", ""},
             {"", ""},
             {"  ", ""},
             {"max", "max"},
             {" Max M. ", "Max M."},
             {"1001", "1001"},
             {"xXxDarkKnightXxX", "xXxDarkKnightXxX"},
             {"xxxxxxxxxx", "xxxxxxxxxx"},
             {"dfghjkldfghjkl", "dfghjkldfghjkl"},
             {"별별", "별별"},
         })
        EXPECT_EQ(Read(typed), name) << typed;
}

} // namespace
} // namespace game::SignInName
