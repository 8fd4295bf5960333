/*
 * Checks which font each letter of a text is drawn with, what happens when none has it, and how
 * roles and their fonts are loaded. FontsUsed lays out a text and lists the font of each glyph, so
 * a whole choice is compared as one string. Tests that change roles do so through fonts/roles.txt
 * or SetRole before they lay out text.
 */
#include "engine/text/Fonts.h"

#include "engine/core/Assets.h"
#include "engine/text/TextLayout.h"
#include "support/EngineTest.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

using testing::HasSubstr;
using FontsTest = EngineTest;

std::string FontsUsed(std::string_view text, const TextFormat& format = {}) {
    TextLayout layout;
    layout.Update(text, format);
    std::string names;
    // Spaces place no glyph, so they add no name.
    for (const PlacedGlyph& glyph : layout.Glyphs()) names += fmt::format("{} ", glyph.font->Name());
    return names;
}

TEST_F(FontsTest, EachLetterComesFromTheFirstFontThatCanDrawIt) {
    // Jua lists "똠", but has no outline for it.
    EXPECT_EQ(FontsUsed("가 똠 a"), "jua noto_kr jua ");
    EXPECT_EQ(FontsUsed("𠮷"), "mplus ") << "of the surname 𠮷田";
    // A font given by the format is tried first; what it lacks comes from the others.
    EXPECT_EQ(FontsUsed("a가", {.font = Assets::Get().Load<Font>("quicksand")}), "quicksand jua ");
}

TEST_F(FontsTest, HaveTheLettersOfCommonNames) {
    const std::string names =
        "Андрій Їжак Ўладзімір Ђорђе Қанат Әсел Ұлан Өмір Γιώργος Μαΐρη Nguyễn Đặng Łukasz İbrahim "
        "Işıl Þórdís Ștefan Əli 王喆 侴祎 刘晞 赵赟 黃筱瑀 髙橋 﨑山 濵田 𠮷田 晧 뷁 ｱﾊﾟ \ufa4f \uf929";
    EXPECT_EQ(Fonts::Get().ChainOf(FontRole::Title).MissingLetters(names), "");
}

TEST_F(FontsTest, AWordIsInOneFontIfAnyHasItWhole) {
    const std::pair<std::string, std::string> cases[] = {
        {"Zoë7 a", "quicksand quicksand quicksand quicksand jua "},
        {"a’b", "jua quicksand jua "}, // Jua has no "’", as many of our words do.
        {"가똠 가", "noto_kr noto_kr jua "},
        {"Lü가", "quicksand quicksand jua "},
        {"Юрій", "inter inter inter inter "},
        {"Ωώ", "inter inter "},
        {"王喆", "noto_sc noto_sc "},
    };
    for (const auto& [text, fonts] : cases) EXPECT_EQ(FontsUsed(text), fonts) << text;
}

TEST_F(FontsTest, NamesTheLettersThatAChainLacks) {
    // Each missing letter is named once, in the order of the text, and white space is not counted.
    EXPECT_EQ(FontChain({"jua"}).MissingLetters("가 똠\tñ\n똠😀"), "똠ñ😀");
    EXPECT_EQ(FontChain({"quicksand"}).MissingLetters("¿Ñandú? ¡Ação! 0123456789"), "");
    EXPECT_EQ(FontChain({"noto_sc"}).MissingLetters("点击方块，OK！點"), "點");
    EXPECT_EQ(FontChain({"noto_tc"}).MissingLetters("點擊方塊，OK！击"), "击");
}

TEST_F(FontsTest, AsksForLettersThatOtherFontsMayHave) {
    // Leaves quicksand alone in the role, so the other letters depend on being asked for.
    AddContent("fonts/roles.txt", "Title quicksand");
    std::string asked;
    for (const std::string letter : {"a", "♥", "齋", "𠮷", "🐑"}) {
        Fonts::Get().onMissingLetter = [&] { asked += letter; };
        FontsUsed(letter);
    }
    EXPECT_EQ(asked, "♥齋𠮷");
}

TEST_F(FontsTest, ABadFontIsNamedWhenFirstNeededAndPassedOver) {
    AddContent("fonts/broken.otf", "no font at all");
    Fonts::Get().SetRole(FontRole::Title, {"quicksand", "broken", "absent"});
    // quicksand has the "a", so the two bad fonts behind it are not opened and nothing is reported
    // yet.
    EXPECT_EQ(FontsUsed("a"), "quicksand ");
    EXPECT_EQ(TakeProblems(), "");

    // Now the search passes both bad fonts, reports each, and ends at noto_kr, which is not in the
    // role's list.
    EXPECT_EQ(FontsUsed("가나"), "noto_kr noto_kr ");
    EXPECT_THAT(TakeProblems(), AllOf(HasSubstr("fonts/broken.otf is no font"), HasSubstr("fonts/absent.otf")));
}

TEST_F(FontsTest, AreOpenedOnceWhileTheirRolesStand) {
    const auto serial = [] { return Fonts::Get().ChainOf(FontRole::Title).First()->Serial(); };
    // The serial would differ if ForgetUnused had dropped the font and it had been opened anew.
    const uint32_t opened = serial();
    Assets::Get().ForgetUnused();
    EXPECT_EQ(serial(), opened);
}

TEST_F(FontsTest, AMistypedRoleIsNamedAndItsTextsStayEmpty) {
    AddContent("fonts/roles.txt", "# fonts\nTitel jua");
    EXPECT_EQ(FontsUsed("a b"), "");
    EXPECT_THAT(TakeProblems(), HasSubstr("fonts/roles.txt:2: there is no role \"Titel\""));
}

} // namespace
} // namespace engine
