/*
 * Checks the UTF-8 helpers that step through, count, cut, compose and convert text by letters as
 * readers see them. The stepping test joins known letters into one string and walks over it, so
 * each must also part correctly from its neighbours.
 */
#include "engine/text/Unicode.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Unicode, StepsByWhatAReaderTakesForOneLetter) {
    // Two flags in a row must split into pairs, "\r\n" counts once, and each broken byte is a
    // letter of its own.
    const std::vector<std::string> letters = {
        "a", "e\u0301", "한", "\u1112\u1161\u11ab", "👨‍👩‍👧", "👍🏽", "🇰🇷", "🇧🇷", "\r\n", "\xff", "\xe2"};
    std::string text;
    for (const std::string& letter : letters) text += letter;

    EXPECT_EQ(CountLetters(text), letters.size());
    size_t begin = 0;
    for (const std::string& letter : letters) {
        EXPECT_EQ(NextLetter(text, begin), begin + letter.size()) << letter;
        EXPECT_EQ(PreviousLetter(text, begin + letter.size()), begin) << letter;
        begin += letter.size();
    }
    EXPECT_EQ(FirstLetters(text, 2), "ae\u0301");
    EXPECT_EQ(FirstLetters(text, 99), text);
}

TEST(Unicode, ChangesCaseBeyondAscii) {
    EXPECT_EQ(ToLower("AÇÃO Ñ I 한"), "ação ñ i 한");
    // The ß stays, as its capital form would be two letters.
    EXPECT_EQ(ToUpper("ação ñ i ß"), "AÇÃO Ñ I ß");
}

TEST(Unicode, JoinsAccentsWithTheirLettersAndKeepsOldChineseForms) {
    EXPECT_EQ(Composed("Jose\u0301 Nguye\u0302\u0303n \u30cf\u309a \u1112\u1161\u11ab"), "José Nguyễn パ 한");
    // Standard composition would replace the compatibility character U+FA19 with another one.
    for (const std::string same : {"\ufa19", "ﾊﾟ", "👨‍👩‍👧", "\xe2\x82z", ""})
        EXPECT_EQ(Composed(same), same);
}

TEST(Unicode, BrokenBytesBecomeMarksAndSwallowNothing) {
    // Each broken byte gives one mark, and the z after an unfinished sequence survives.
    EXPECT_EQ(ToCodePoints("\xe2\x82z\xc0\xaf"), U"\ufffd\ufffdz\ufffd\ufffd");
}

} // namespace
} // namespace engine
