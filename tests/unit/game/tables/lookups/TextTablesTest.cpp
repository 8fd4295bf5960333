/*
 * Checks which table a text id is looked up in, what a change of language replaces, and how typed
 * text is filtered. Built-in and other tables are filled apart, because they are loaded by
 * different calls and can be in different languages for a while.
 */
#include "support/LogLines.h"
#include "support/TablesTest.h"

namespace game {
namespace {

using TextTablesTest = TablesTest;

TEST_F(TextTablesTest, TheIdDecidesWhichTableIsAskedAndTheFirstFileWins) {
    AddBuiltInTable("text_system_en.csv", "index,text\n100000000,system\n7,misplaced\n");
    AddTable("text_en.csv", "index,text\n99999999,game\n5,first\n100000001,misplaced\n");
    AddTable("text_server_en.csv", "index,text\n5,second\n6,server\n");
    Load();
    // From 100000000 up the system table is asked, below it the other two. A row in the wrong
    // table is not found, and 5 comes from text_en although the server file has it too.
    for (const auto [id, text] :
         {std::pair{100000000, "system"}, {99999999, "game"}, {5, "first"}, {6, "server"}, {7, ""}, {100000001, ""}}) {
        EXPECT_EQ(TextTables::GetText(id), text) << id;
    }
}

TEST_F(TextTablesTest, AnotherLanguageLeavesNothingOfTheOldOne) {
    AddBuiltInTable("text_system_en.csv", "index,text\n100000001,Yes\n100000002,No\n");
    AddBuiltInTable("text_system_es.csv", "index,text\n100000001,Sí\n");
    AddTable("text_en.csv", "index,text\n1,Star\n2,Moon\n");
    AddTable("text_es.csv", "index,text\n1,Estrella\n");
    const auto texts = [] {
        return fmt::format("{}/{}/{}/{}", TextTables::GetText(100000001), TextTables::GetText(100000002),
                           TextTables::GetText(1), TextTables::GetText(2));
    };
    Load();
    Tables().SetCountryCode("es");
    Tables().LoadReourceLocailTable();
    // This call renews the built-in texts alone. "No" has no Spanish row and is gone rather than
    // left in English, while Star and Moon wait for the bundle tables.
    EXPECT_EQ(texts(), "Sí//Star/Moon");
    Tables().LoadBundleTables().Finish();
    EXPECT_EQ(texts(), "Sí//Estrella/");
    Tables().SetCountryCode("en");
    Tables().ReloadTextTable();
    EXPECT_EQ(texts(), "Yes/No/Star/Moon");
}

TEST_F(TextTablesTest, AMissingTextIsLoggedOnceAndOnlyForDevelopers) {
    Load();
    LogLines log;
    // The second 5 and the 0 add no line, and neither does 6 once the manner is Silent.
    for (const int id : {5, 5, 0}) TextTables::GetText(id);
    Tables().SetManner(TableStore::Manner::Silent);
    TextTables::GetText(6);
    EXPECT_EQ(log.Take(), std::vector<std::string>{"There is no text 5."});
}

TEST_F(TextTablesTest, ForbiddenWordsAreFoundInAnyCaseButMaskedOnlyInTheirOwn) {
    AddBuiltInTable("text_filter_all.csv", "index,text\n1,\n2,Bad\n3,adé\n4,바보\n5,💩\n");
    Load();
    // The whole text must match, apart from case and the spaces around it, the wide one included.
    // A blank text does not match the empty first row.
    EXPECT_TRUE(TextTables::CompareFilter("\u3000 ADÉ\n"));
    EXPECT_FALSE(TextTables::CompareFilter("too bad"));
    EXPECT_FALSE(TextTables::CompareFilter("  "));
    EXPECT_EQ(TextTables::ContainsFilter("too BADÉ today"), "Bad");
    EXPECT_FALSE(TextTables::ContainsFilter("fine"));
    // Masking minds the case, so BAD stays. The last sign is one code point but gets two stars, as
    // it takes two UTF-16 units.
    EXPECT_EQ(TextTables::ChangeFilter(" BAD BadBad Badé adé 바보 💩", '*'), " BAD ****** ***é *** ** **");
}

TEST_F(TextTablesTest, WideSpacesAndEmojiAreRecognised) {
    EXPECT_TRUE(TextTables::CheckingSpecialText("a\u3000b"));
    EXPECT_FALSE(TextTables::CheckingSpecialText("a b、"));
    EXPECT_TRUE(TextTables::CheckingEmoji("hi 😀"));
    EXPECT_FALSE(TextTables::CheckingEmoji("루미 ♥"));
    // This character lies beyond the 16-bit range, as many emoji do, so needing a surrogate pair
    // is not enough to make an emoji.
    EXPECT_FALSE(TextTables::CheckingEmoji("𠮷田")) << "a surname";
}

} // namespace
} // namespace game
