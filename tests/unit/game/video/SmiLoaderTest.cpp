/*
 * Feeds SMI texts to the parser and looks up subtitle files for each language. The parser returns
 * entries of place, start time and text, or nothing if the text as a whole cannot be used; a
 * broken entry is skipped without losing the later ones.
 */
#include "game/video/SmiLoader.h"

#include "game/tables/LocailManager.h"
#include "support/GameTest.h"

namespace game {
namespace {

using enum SubtitlePlace;

TEST(SmiParsing, ReadsEntriesAndGetsPastBrokenOnes) {
    // Line breaks in the source vanish and only <br> makes one, so Hello and World join. A Start
    // that is no number counts as 0, but a SYNC without Start is dropped. A text with {an8} goes
    // to the top, and a < that opens no tag becomes [.
    const std::pair<std::string, Subtitles> cases[] = {
        {"<SYNC Start=1500><P Class=KRCC>Hello\r\n<! <SYNC Start=9> >\nWorld\n<SYNC Start= 2000 "
         ">&nbsp;\n</BODY>\nafter",
         {{Bottom, 1500, "HelloWorld"}, {Bottom, 2000, ""}}},
        {"<SYNC Start=soon>a\n<SYNC>b\n</BODY>", {{Bottom, 0, "a"}}},
        {"<SYNC Start=1>{an8}Hi<br>there\n</BODY>", {{Top, 1, "[00ffff]{an8}Hi\nthere"}}},
        {"<SYNC Start=1><font color=red>Hi</font> > you <3\n</BODY>", {{Bottom, 1, "Hi  you [3"}}},
        {"<SYNC Start=1\nlost\n<SYNC Start=2><P Class=KRCC\nlost\n<SYNC Start=3>kept\n</BODY>", {{Bottom, 3, "kept"}}},
        {"<SYNC Start=1>without\nan end", {{Bottom, 1, "withoutan end"}}},
    };
    for (const auto& [body, entries] : cases)
        EXPECT_EQ(SmiLoader::SMIParsing("\xEF\xBB\xBF<SAMI>\r\n<HEAD>\n<BODY>\n" + body), entries) << body;
    for (const char* text : {"", "<sami>\n<BODY>\n", "<SAMI>\n<SYNC Start=1>no body"})
        EXPECT_FALSE(SmiLoader::SMIParsing(text)) << text;
}

using SmiLoaderTest = GameTest;

TEST_F(SmiLoaderTest, EachLanguageFindsItsSubtitles) {
    for (const Language& language : kLanguages) {
        LocailManager::Instance()->ChangeLanguage(language.type, LocailManager::Choice::ForThisRun);
        // Japanese has no subtitles at all, and Korean has the opening but not the cottage.
        const bool hasAny = language.type != SystemLanguage::Japanese;
        SCOPED_TRACE(language.countryCode);
        EXPECT_EQ(SmiLoader::GetPath("a", Origin::BuiltIn).value_or(""),
                  hasAny ? fmt::format("{}/a", language.countryCode) : "");
        EXPECT_EQ(SmiLoader::OpenFromResourceSMI("opening.smi").has_value(), hasAny);
        EXPECT_EQ(SmiLoader::OpenFromBundleSMI("cottage.smi").has_value(),
                  hasAny && language.type != SystemLanguage::Korean);
    }
}

} // namespace
} // namespace game
